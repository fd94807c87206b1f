/*
 * Applies the choices for music, sound effects and voiceovers to the audio managers and keeps them
 * in the preferences. Load first moves values from their old names to the present ones, then sends
 * the stored choices through the same setters that a change by hand uses.
 */
#include "settings/SoundSwitches.h"

#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "engine/data/Preferences.h"
#include "persistence/saving/UserPreferences.h"

namespace game
{
namespace
{
void TransferValue(std::string_view fromKey, const std::string& toKey, bool defaultValue)
{
    if (!Preferences().Has(fromKey) || toKey.empty())
        return;
    // The value is copied before the old one is deleted, since afterwards there would be nothing
    // left to read. With "isMusicOn" kept as false, false is saved under the music key and
    // "isMusicOn" goes.
    UserPreferences::Save(toKey, UserPreferences::Load(fromKey, defaultValue));
    UserPreferences::Delete(fromKey);
}

// What earlier versions have kept, once.
void TransferLegacySettings()
{
    TransferValue("isCellDataEnabled", UserPreferences::MobileDataEnabledKey(), false);
    TransferValue("isMusicOn", UserPreferences::MusicEnabledKey(), true);
    TransferValue("isSFXOn", UserPreferences::SoundEffectsEnabledKey(), true);
    TransferValue("isVOSFXOn", UserPreferences::VoiceoversEnabledKey(), true);
}
}

void SoundSwitches::Load()
{
    TransferLegacySettings();
    // The values have just been read, so false spares writing them back.
    SetMusicEnabled(UserPreferences::MusicEnabled(), false);
    SetSoundEffectsEnabled(UserPreferences::SoundEffectsEnabled(), false);
    SetVoiceoversEnabled(UserPreferences::VoiceoversEnabled(), false);
}

void SoundSwitches::SetMusicEnabled(bool isEnabled, bool saveState)
{
    if (saveState)
        UserPreferences::Save(UserPreferences::MusicEnabledKey(), isEnabled);
    // The choice is already saved here, so it is kept even while there is no manager to carry it
    // out.
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->MuteMusic(!isEnabled);
}

void SoundSwitches::SetSoundEffectsEnabled(bool isEnabled, bool saveState)
{
    if (saveState)
        UserPreferences::Save(UserPreferences::SoundEffectsEnabledKey(), isEnabled);
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->MuteSFX(!isEnabled);
}

void SoundSwitches::SetVoiceoversEnabled(bool isEnabled, bool saveState)
{
    if (saveState)
        UserPreferences::Save(UserPreferences::VoiceoversEnabledKey(), isEnabled);
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->EnableVO(isEnabled);
    // Voiceovers are switched in two places, and either may be absent without holding up the
    // other.
    if (const Ref<VoiceoverManager> voices = VoiceoverManager::Instance())
        voices->SetEnabled(isEnabled);
}
}
