#pragma once

#include <string>

namespace game
{
// Tells how grown-ups get through the gates. Several parties say what they know before an event is sent: who asks, which question it
// is, how it was answered. Each entry stays until it is overwritten or all are cleared.
class AgeGateTelemetry
{
public:
    static void AddProperty(const std::string& key, std::string value);
    static void ClearAgeGateTelemetry();

    static void OpenExitGate();
    static void CloseExitGate();
    static void AttemptAgeGate();
    static void OpenGate();
    static void CloseGate();

    // Whether one of the maker's games was found on this device; "true" or "false".
    static std::string IsAppInstalled(const std::string& appName);
};
}
