/*
 * Starts from the host addresses and key of the device settings, which a JSON file may then
 * replace.
 */
#include "app/NetworkConfiguration.h"

#include "app/DeviceSettings.h"

namespace game
{
ENGINE_FIELDS(NetworkConfiguration)

NetworkConfiguration::NetworkConfiguration()
    : m_HostUrls(DeviceSettings::Get()->m_HostUrls), m_PublicKey(DeviceSettings::Get()->m_PublicKey)
{
}

void NetworkConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    // An empty document changes nothing, not even m_Enabled.
    if (values.empty())
        return;
    m_Enabled = values.GetValue("Enabled", true);
    // A missing key returns to the device's, while missing HostUrls keep the current list.
    m_PublicKey = values.GetValue("PublicKey", DeviceSettings::Get()->m_PublicKey);
    if (const ArrayList* const urls = values.GetList("HostUrls"))
        m_HostUrls = ToList<std::string>(*urls);
}
}
