/*
 * Finds the two ids that stand for the user and keeps them in memory for the run. LoadData must
 * come first: it fills the shared record from the saved values, and an id found in an older place
 * is moved to the current one. The accessors only read that record, while SavePublicId changes the
 * record and the saved value together.
 */
#include "persistence/cloud/PersistentData.h"

#include "core/json/PemboJson.h"
#include "core/log/Depembo.h"
#include "engine/data/Cryptography.h"
#include "persistence/cloud/KeyPairInterop.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
constexpr std::string_view DEPEMBO_TAG = "CloudSaving";
// The record of the maker's network, which had the id before.
constexpr const char* NETWORK_SAVE_KEY = "PemboNetwork";

struct sIdentities
{
    std::string m_PrivateId, m_PublicId;
    bool m_IsLoaded = false;
    bool m_IsNew = false;
};
PerRun<sIdentities> s_Identities;

// Never with an id: who knows one can read what is saved under it.
void Log(const std::string& message) { Depembo::Log(DEPEMBO_TAG, "-CloudSaving- " + message); }

// It was a secure value once.
std::string TakeSecurePrivateId(SaveManager& saves)
{
    constexpr const char* KEY = PersistentData::PRIVATE_SAVE_KEY;
    if (!saves.ContainsEncryptedKey(KEY))
        return "";
    const std::string id = saves.Load(KEY, "");
    // Removed before LoadPrivateId saves the id again under this same key, since a later removal
    // could take the new value with it.
    saves.Remove(KEY);
    return id;
}

std::string FindOlderPrivateId(SaveManager& saves)
{
    std::string record = saves.Load(NETWORK_SAVE_KEY, "");
    if (record.empty())
        record = KeyPairInterop::LoadPemboTelemetrySharedPreferencesKey(NETWORK_SAVE_KEY);
    // The backup's own key is asked only when there is no record at all; a record without the id
    // gives an empty text.
    const std::string id = record.empty() ? KeyPairInterop::LoadPemboTelemetrySharedPreferencesKey(PersistentData::PRIVATE_SAVE_KEY)
                                          : PemboJson::hashtableFromJson(record).TryGetValue<std::string>("PemboID").value_or("");
    if (!id.empty())
        Log(std::string("Detected ") +
            (record.empty() ? "SharedPreferences private ID under the PEMBO_UNIQUE_USER_ID key"
                            : "Pembo Network persistent data hashtable") +
            ". Moving the private ID to current saved location as part of an update.");
    return id;
}

// The order decides which id wins: the secure one, the current place, the older places, and last a
// new one. An id from anywhere else is saved in the current place, so the next run finds it there.
std::string LoadPrivateId(SaveManager& saves)
{
    std::string id = TakeSecurePrivateId(saves);
    if (id.empty())
        id = saves.Load(PersistentData::PRIVATE_SAVE_KEY, "");
    else
        saves.Save(PersistentData::PRIVATE_SAVE_KEY, id);
    if (!id.empty())
        return id;
    id = FindOlderPrivateId(saves);
    // An id that was only moved does not count as new.
    s_Identities->m_IsNew = id.empty();
    if (id.empty())
        id = MakeGuid();
    saves.Save(PersistentData::PRIVATE_SAVE_KEY, id);
    return id;
}
}

void PersistentData::LoadData(const std::function<void()>& loadComplete)
{
    if (!s_Identities->m_IsLoaded)
    {
        SaveManager& saves = *SaveManager::Instance();
        s_Identities->m_PrivateId = LoadPrivateId(saves);
        s_Identities->m_PublicId = saves.Load(PUBLIC_SAVE_KEY, "");
        if (!s_Identities->m_PublicId.empty())
            Log("Loaded Public ID.");
        s_Identities->m_IsLoaded = true;
    }
    // Told before LoadData returns, also when the ids were loaded by an earlier call.
    if (loadComplete)
        loadComplete();
}

const std::string& PersistentData::PrivateId() { return s_Identities->m_PrivateId; }
const std::string& PersistentData::PublicId() { return s_Identities->m_PublicId; }
bool PersistentData::NewPrivateId() { return s_Identities->m_IsNew; }

void PersistentData::SavePublicId(const std::string& value)
{
    s_Identities->m_PublicId = value;
    SaveManager::Instance()->Save(PUBLIC_SAVE_KEY, value);
}
}
