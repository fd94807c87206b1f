#include "telemetry/collector/InstallAttributionConfiguration.h"

#include "telemetry/PemboTelemetryWrapperInitializer.h"

namespace game
{
ENGINE_FIELDS(InstallAttributionConfiguration)

void InstallAttributionConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    if (values.empty())
        return;
    m_Enabled = values.TryGetValue<bool>("Enabled").value_or(false);
    m_ApiKey =
        values.TryGetValue<std::string>("ApiKey").value_or(FrameworkSettings::Of<PemboTelemetryWrapperSettings>()->InstallAttributionKey());
    m_AppID = values.TryGetValue<std::string>("AppID").value_or("");
    m_DebugLogging = values.TryGetValue<bool>("DebugLogging").value_or(false);
    m_AnonymizeUser = values.TryGetValue<bool>("AnonymizeUser").value_or(true);
    m_ServerUrl = values.TryGetValue<std::string>("ServerUrl").value_or("");
}
}
