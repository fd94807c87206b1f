/*
 * Gives the user's id, which is made as a GUID when none has been saved yet.
 */
#include "persistence/PersistentData.h"

#include "engine/data/Cryptography.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
const std::string& PersistentData::PrivateId()
{
    static PerRun<std::string> s_PrivateId(
        []
        {
            constexpr const char* KEY = "PEMBO_UNIQUE_USER_ID";
            const Ref<SaveManager> saves = SaveManager::Instance();
            // A saved id must not be replaced, or the same user would count as a new one.
            if (!saves->ContainsKey(KEY))
                saves->Save(KEY, MakeGuid());
            return saves->Load(KEY, "");
        });
    return *s_PrivateId;
}
}
