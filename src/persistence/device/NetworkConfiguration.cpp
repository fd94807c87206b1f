/*
 * Starts with the hosts and the key from the settings and lets a later document replace them.
 */
#include "persistence/device/NetworkConfiguration.h"

#include "persistence/device/DeviceSettings.h"

namespace game
{
ENGINE_FIELDS(NetworkConfiguration)

void NetworkConfiguration::OnCreate()
{
    Super::OnCreate();
    const Held<DeviceSettings> settings = DeviceSettings::Get();
    m_HostUrls = settings->m_HostUrls;
    m_PublicKey = settings->m_PublicKey;
}

void NetworkConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    if (values.empty())
        return;
    // What the document leaves out is treated differently: Enabled becomes true, the key comes
    // from the settings, and the host list stays as it is.
    m_Enabled = values.GetValue("Enabled", true);
    m_PublicKey = values.GetValue("PublicKey", DeviceSettings::Get()->m_PublicKey);
    if (const ArrayList* const urls = values.GetList("HostUrls"))
        m_HostUrls = ToList<std::string>(*urls);
}
}
