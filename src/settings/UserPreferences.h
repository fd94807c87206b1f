#pragma once

#include "persistence/saving/SaveManager.h"

namespace game
{
// What the family has chosen for this device: sounds, languages, how finely is drawn.
class UserPreferences
{
public:
    template <class T>
    static T Load(std::string_view key, T defaultValue)
    {
        return SaveManager::Instance()->Load(key, defaultValue);
    }
    // An empty key is an error in the log.
    template <class T>
    static void Save(std::string_view key, const T& value)
    {
        if (key.empty())
            return LogError("A preference without a name can't be kept");
        SaveManager::Instance()->Save(key, value);
    }

    static bool VoiceoversEnabled() { return Load("VoiceoversEnabled", true); }
};
}
