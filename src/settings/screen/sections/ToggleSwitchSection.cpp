/*
 * Binds a switch to a setting that is kept. OnCreate sets the switch from LoadState, and changes
 * it reports while the section is enabled go to SaveState. The three sound sections read from
 * UserPreferences but write through SoundSwitches, while the camera section uses Surroundings for
 * both.
 */
#include "settings/screen/sections/ToggleSwitchSection.h"

#include "engine/ar/Surroundings.h"
#include "persistence/saving/UserPreferences.h"
#include "settings/SoundSwitches.h"

namespace game
{
ENGINE_FIELDS(ToggleSwitchSection, m_ToggleSwitch)
ENGINE_FIELDS(MusicSection)
ENGINE_FIELDS(SoundEffectsSection)
ENGINE_FIELDS(VoiceoversSection)
ENGINE_FIELDS(CameraSection)

void ToggleSwitchSection::OnCreate()
{
    Super::OnCreate();
    // The state is read once, at creation; enabling the section again doesn't read it anew.
    if (m_ToggleSwitch)
        m_ToggleSwitch->SetOn(LoadState());
}

void ToggleSwitchSection::RegisterDelegates()
{
    if (m_ToggleSwitch)
        m_ToggleSwitch->ValueChanged.AddOnce(this, &ToggleSwitchSection::OnValueChanged);
}

void ToggleSwitchSection::UnregisterDelegates()
{
    if (m_ToggleSwitch)
        m_ToggleSwitch->ValueChanged.Remove(this, &ToggleSwitchSection::OnValueChanged);
}

bool MusicSection::LoadState() const { return UserPreferences::MusicEnabled(); }
void MusicSection::SaveState(bool isOn) { SoundSwitches::SetMusicEnabled(isOn); }

bool SoundEffectsSection::LoadState() const { return UserPreferences::SoundEffectsEnabled(); }
void SoundEffectsSection::SaveState(bool isOn) { SoundSwitches::SetSoundEffectsEnabled(isOn); }

bool VoiceoversSection::LoadState() const { return UserPreferences::VoiceoversEnabled(); }
void VoiceoversSection::SaveState(bool isOn) { SoundSwitches::SetVoiceoversEnabled(isOn); }

// On a device without a camera the section counts as disabled, so SetConfiguration hides it and
// UpdateEnabledStatus doesn't bring it back.
bool CameraSection::IsSectionEnabled() const { return Super::IsSectionEnabled() && Surroundings::HasCamera(); }
bool CameraSection::LoadState() const { return Surroundings::IsCameraAllowed(); }
void CameraSection::SaveState(bool isOn) { Surroundings::AllowCamera(isOn); }
}
