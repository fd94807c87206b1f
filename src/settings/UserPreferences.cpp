/*
 * Holds the names under which the sound and mobile data choices are kept, the events that tell of
 * changes to preferences, and the setters that make a choice heard. Load carries old values over,
 * then applies what is stored. The names can be changed through the references handed out here,
 * and the setters and the transfer look them up anew on each call.
 */
#include "settings/UserPreferences.h"

#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "core/log/Depembo.h"
#include "engine/data/Preferences.h"

namespace game
{
namespace
{
// These names hold until someone assigns others through the accessors below.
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

// Tells whether the key has a name at all, not whether a value is stored under it.
bool UserPreferences::HasKey(std::string_view key)
{
    if (key.empty())
        Depembo::LogError("PemboSettings", "Key is null or empty.");
    return !key.empty();
}

void UserPreferences::Delete(std::string_view key)
{
    SaveManager::Instance()->Remove(key);
    // Raised after the removal, so a listener that looks the key up no longer finds what was
    // deleted.
    PreferenceDeleted().Raise(std::string(key));
}

void UserPreferences::Load()
{
    // Has to come first: otherwise a choice kept under an old name would be passed over by the
    // calls below.
    TransferLegacySettings();
    SetMusicEnabled(MusicEnabled(), false);
    SetSoundEffectsEnabled(SoundEffectsEnabled(), false);
    SetVoiceoversEnabled(VoiceoversEnabled(), false);
}

// What earlier versions have kept, once.
void UserPreferences::TransferLegacySettings()
{
    // Mobile data is the one choice that falls back to false; the sounds fall back to true.
    TransferValue("isCellDataEnabled", MobileDataEnabledKey(), false);
    TransferValue("isMusicOn", MusicEnabledKey(), true);
    TransferValue("isSFXOn", SoundEffectsEnabledKey(), true);
    TransferValue("isVOSFXOn", VoiceoversEnabledKey(), true);
}

void UserPreferences::TransferValue(std::string_view fromKey, const std::string& toKey, bool defaultValue)
{
    // With no old value there is nothing to carry over, and the new key keeps what it has. With an
    // empty new key the old value stays where it is instead of being lost.
    if (!Preferences().Has(fromKey) || toKey.empty())
        return;
    Save(toKey, Load(fromKey, defaultValue));
    Delete(fromKey);
}

void UserPreferences::SetMusicEnabled(bool isEnabled, bool saveState)
{
    // With saveState false the choice is heard but the stored one stays, as when Load applies it.
    if (saveState)
        Save(MusicEnabledKey(), isEnabled);
    // The manager counts the other way round: enabled true becomes mute false.
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->MuteMusic(!isEnabled);
}

void UserPreferences::SetSoundEffectsEnabled(bool isEnabled, bool saveState)
{
    if (saveState)
        Save(SoundEffectsEnabledKey(), isEnabled);
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->MuteSFX(!isEnabled);
}

void UserPreferences::SetVoiceoversEnabled(bool isEnabled, bool saveState)
{
    if (saveState)
        Save(VoiceoversEnabledKey(), isEnabled);
    // Unlike the two mutes above, this one takes the choice as it is.
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->EnableVO(isEnabled);
    if (const Ref<VoiceoverManager> voices = VoiceoverManager::Instance())
        voices->SetEnabled(isEnabled);
}
}
