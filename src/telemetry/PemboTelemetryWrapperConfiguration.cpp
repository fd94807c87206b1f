/*
 * Reads the telemetry settings from a JSON document into public fields, with a default for what
 * the document leaves out. Loading reaches beyond this object: it also tells
 * TelemetryServiceManager which services are active.
 */
#include "telemetry/PemboTelemetryWrapperConfiguration.h"

#include "persistence/configuration/ReadSetting.h"
#include "telemetry/services/TelemetryServiceManager.h"

namespace game
{
ENGINE_FIELDS(PemboTelemetryWrapperConfiguration)

namespace
{
constexpr std::string_view LIST_OF_SERVICES = "ListOfServices", MODULES_USER_PROPERTIES = "ModulesUserProperties";
}

const std::vector<std::string>& PemboTelemetryWrapperConfiguration::Defaults::MODULES_USER_PROPERTIES()
{
    // Built at the first call, so that it is ready whenever a configuration is constructed, even
    // during static initialization.
    static const std::vector<std::string> s_Modules{
        "AgeGate",          "ProductAnalytics",       "PemboSettings",    "PemboTelemetryWrapper",
        "com.pembo.abtest", "com.pembo.pembonetwork", "DataServerClient", "RateThisApp"};
    return s_Modules;
}

void PemboTelemetryWrapperConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    IsConsoleEnabled = ReadSetting(values, "ShowConsoleWindow", false);
    IsServiceDebuggingEnabled = ReadSetting(values, "EnableServiceDebug", false);
    IsServiceLoggingEnabled = ReadSetting(values, "EnableServiceLogging", false);
    IsSearchAdAttributesEnabled = ReadSetting(values, "EnableSearchAdsAttributes", false);
    AppNameLocalizationKey = ReadSetting(values, "AppTitleLocalizationKey", Defaults::APP_NAME_LOCALIZATION_KEY);
    EmailRecipient = ReadSetting(values, "EmailRecipient", Defaults::EMAIL_RECIPIENT);
    // Read as a double and cut to whole seconds: 90.7 becomes 90.
    TimerCutoff = int(ReadSetting(values, "TimerCutoff", double(Defaults::TIMER_CUTOFF)));
    // Without a list all of them are active, with an empty one none is.
    ListOfServices = values.GetTexts(LIST_OF_SERVICES);
    TelemetryServiceManager::UpdateActiveServices(ListOfServices, !values.ContainsKey(LIST_OF_SERVICES));
    // The document adds to the defaults and can't remove any: two more names give 8 + 2 = 10, an
    // empty list gives 8. Starting from the defaults keeps a second load from piling up names.
    // Without the key the present list stays.
    if (values.ContainsKey(MODULES_USER_PROPERTIES))
    {
        ModulesUserProperties = Defaults::MODULES_USER_PROPERTIES();
        const std::vector<std::string> more = values.GetTexts(MODULES_USER_PROPERTIES);
        ModulesUserProperties.insert(ModulesUserProperties.end(), more.begin(), more.end());
    }
    IsEventNameCollectionEnabled = false;
}
}
