#include "telemetry/collector/ReportedId.h"

#include "device/HardwareManager.h"
#include "engine/data/Bytes.h"
#include "engine/data/Cryptography.h"
#include "persistence/dataserver/CountryCodes.h"
#include "persistence/dataserver/DataServerClient.h"

namespace game
{
std::string MakeReportedId(const std::string& key, bool mayBeKnownAgain)
{
    const std::string player = HardwareManager::Instance()->UUID();
    const bool isLasting = mayBeKnownAgain && !player.empty() && !CountryCodes::IsGdpr(DataServerClient::ClientCountryCode());
    return isLasting ? ToHex(Sha256(key + player)) : MakeGuid();
}
}
