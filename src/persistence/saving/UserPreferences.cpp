/*
 * Hands out the names of four user settings and three events by reference from per-run objects, so
 * a caller that assigns a new name changes it for everyone who asks later. Deleting goes through
 * SaveManager and then tells the listeners.
 */
#include "persistence/saving/UserPreferences.h"

#include "core/log/Depembo.h"

namespace game
{
namespace
{
PerRun<std::string> s_MusicEnabledKey([] { return std::string("MusicEnabled"); });
PerRun<std::string> s_SoundEffectsEnabledKey([] { return std::string("SoundEffectsEnabled"); });
PerRun<std::string> s_VoiceoversEnabledKey([] { return std::string("VoiceoversEnabled"); });
PerRun<std::string> s_MobileDataEnabledKey([] { return std::string("MobileDataEnabled"); });
PerRun<Event<std::string, Value>> s_PreferenceSaved, s_PreferenceLoaded;
PerRun<Event<std::string>> s_PreferenceDeleted;
}

std::string& UserPreferences::MusicEnabledKey() { return *s_MusicEnabledKey; }
std::string& UserPreferences::SoundEffectsEnabledKey() { return *s_SoundEffectsEnabledKey; }
std::string& UserPreferences::VoiceoversEnabledKey() { return *s_VoiceoversEnabledKey; }
std::string& UserPreferences::MobileDataEnabledKey() { return *s_MobileDataEnabledKey; }
Event<std::string, Value>& UserPreferences::PreferenceSaved() { return *s_PreferenceSaved; }
Event<std::string, Value>& UserPreferences::PreferenceLoaded() { return *s_PreferenceLoaded; }
Event<std::string>& UserPreferences::PreferenceDeleted() { return *s_PreferenceDeleted; }

// Checks only that the key has text, not that a value is stored under it.
bool UserPreferences::HasKey(std::string_view key)
{
    if (key.empty())
        Depembo::LogError("PemboSettings", "Key is null or empty.");
    return !key.empty();
}

void UserPreferences::Delete(std::string_view key)
{
    SaveManager::Instance()->Remove(key);
    // Raised after the removal, and also for a key that had no value.
    PreferenceDeleted().Raise(std::string(key));
}
}
