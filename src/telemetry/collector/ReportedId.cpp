#include "telemetry/collector/ReportedId.h"

#include "engine/data/Bytes.h"
#include "engine/data/Cryptography.h"
#include "engine/device/DeviceFacts.h"
#include "persistence/dataserver/CountryCodes.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
std::string MakeReportedId(const std::string& key, bool mayBeKnownAgain)
{
    // The last known country is among what was saved.
    SaveManager::PrewarmInstance();
    if (!mayBeKnownAgain || CountryCodes::IsGdpr(DataServerClient::ClientCountryCode()))
        return MakeGuid();
    // The device's identifier never leaves it, so not even who knows all accounts can tell whose reports these are.
    return ToHex(Sha256(key + DeviceFacts().m_Identifier));
}
}
