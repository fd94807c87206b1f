/*
 * Reads the settings of install attribution from a document. A document without values changes
 * nothing, while one with values sets each field anew, with the defaults given here for what it
 * lacks.
 */
#include "telemetry/collector/InstallAttributionConfiguration.h"

#include "persistence/configuration/ReadSetting.h"
#include "telemetry/PemboTelemetryWrapperInitializer.h"

namespace game
{
ENGINE_FIELDS(InstallAttributionConfiguration)

void InstallAttributionConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    if (values.empty())
        return;
    m_Enabled = ReadSetting(values, "Enabled", false);
    m_ApiKey = ReadSetting(values, "ApiKey", FrameworkSettings::Of<PemboTelemetryWrapperSettings>()->InstallAttributionKey());
    m_AppID = ReadSetting(values, "AppID", "");
    m_DebugLogging = ReadSetting(values, "DebugLogging", false);
    m_AnonymizeUser = ReadSetting(values, "AnonymizeUser", true);
    m_ServerUrl = ReadSetting(values, "ServerUrl", "");
}
}
