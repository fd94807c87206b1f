/*
 * Gives a random id or a SHA-256 of key and player id, so that two keys give the same player
 * different names.
 */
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
    // First, since the last known country comes with it.
    const std::string& player = HardwareManager::Instance()->UUID();
    // Either condition alone gives a new id on each call, so a caller must keep it for the run.
    if (!mayBeKnownAgain || CountryCodes::IsGdpr(DataServerClient::ClientCountryCode()))
        return MakeGuid();
    return ToHex(Sha256(key + player));
}
}
