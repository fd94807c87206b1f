#pragma once

#include "engine/base/Object.h"
#include "telemetry/TelemetryEvent.h"

namespace game
{
using engine::Ref;

class Hashtable;
class ProductAnalyticsConfiguration;

// The owner's collector. The first document that switches it on decides where it is and what it hears; later ones change only
// which events are wanted.
class ProductAnalyticsWrapper
{
public:
    static constexpr const char* INSTALL_DATE_KEY = "INSTALL_DATE";
    static constexpr const char* TOTAL_NUMBER_OF_SESSION_KEY = "TOTAL_NB_SESSIONS";

    // Makes the telemetry service and asks for the configuration. Once a run.
    static void Load();
    static Ref<ProductAnalyticsConfiguration> Configuration();
    // Whether a document has switched it on.
    static bool Initialized();

    // Before that these do nothing.
    static void LogEvent(const std::string& eventName, TelemetryParameters parameters);
    static void SetUser(TelemetryParameters properties);
    static void ChangeUser(const Hashtable& changes);
};
}
