#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Which services hear of events, and what else can be set of the telemetry from outside.
class PemboTelemetryWrapperConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(PemboTelemetryWrapperConfiguration, FilterableConfiguration)

public:
    struct Defaults
    {
        static constexpr const char* APP_NAME_LOCALIZATION_KEY = "APP_TITLE";
        static constexpr const char* EMAIL_RECIPIENT = "telemetry@pembo.example";
        // Seconds: 60 days.
        static constexpr int TIMER_CUTOFF = 5184000;
        // The parts of the app whose versions are reported.
        static const std::vector<std::string>& MODULES_USER_PROPERTIES();
    };

    std::string Key() const override { return "Telemetry"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    bool IsConsoleEnabled = false;
    // Whether the names of all events are gathered in a file, for developers. Code can switch it on; reading a document switches it off.
    bool IsEventNameCollectionEnabled = false;
    bool IsServiceDebuggingEnabled = false;
    bool IsServiceLoggingEnabled = false;
    bool IsSearchAdAttributesEnabled = false;
    std::string AppNameLocalizationKey = Defaults::APP_NAME_LOCALIZATION_KEY;
    std::string EmailRecipient = Defaults::EMAIL_RECIPIENT;
    // In seconds. A timed event that has lasted longer is a mistake.
    int TimerCutoff = Defaults::TIMER_CUTOFF;
    std::vector<std::string> ListOfServices;
    std::vector<std::string> ModulesUserProperties = Defaults::MODULES_USER_PROPERTIES();
};
}
