#pragma once

#include <string>

namespace game
{
// Tells that a grown-up has opened the privacy policy.
class NativeWebViewTelemetry
{
public:
    static constexpr const char* PRIVACY_POLICY_EVENT = "MainMenu_PrivacyPolicy";

    static void LogOpenURLTelemetry(const std::string& url);
    // Empty where there is none.
    static std::string GetPrivacyPolicyURL();
};
}
