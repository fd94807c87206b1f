#include "telemetry/collector/ReportedId.h"

#include "engine/data/Bytes.h"
#include "engine/data/Cryptography.h"
#include "persistence/dataserver/CountryCodes.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
std::string MakeReportedId(const std::string& key, bool mayBeKnownAgain)
{
    // The last known country is among what was saved.
    const Ref<SaveManager> saves = SaveManager::Instance();
    if (!mayBeKnownAgain || CountryCodes::IsGdpr(DataServerClient::ClientCountryCode()))
        return MakeGuid();
    // Only this device has it, so not even who knows all accounts can tell whose reports these are.
    constexpr const char* KEY = "ReportedPlayer";
    if (!saves->ContainsKey(KEY))
        saves->Save(KEY, MakeGuid());
    return ToHex(Sha256(key + saves->Load(KEY, "")));
}
}
