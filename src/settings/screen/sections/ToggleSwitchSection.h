#pragma once

#include "settings/screen/sections/SettingsSection.h"
#include "ui/toolkit/PUIToggleSwitch.h"

namespace game
{
// Something that can be switched on and off. It acts at once, and is kept.
class ToggleSwitchSection : public SettingsSection
{
    ENGINE_CLASS(ToggleSwitchSection, SettingsSection)

protected:
    void OnCreate() override;
    void RegisterDelegates() override;
    void UnregisterDelegates() override;

    virtual bool LoadState() const = 0;
    virtual void SaveState(bool isOn) = 0;

private:
    void OnValueChanged(bool isOn) { SaveState(isOn); }

    Ref<PUIToggleSwitch> m_ToggleSwitch;
};

class MusicSection : public ToggleSwitchSection
{
    ENGINE_CLASS(MusicSection, ToggleSwitchSection)

protected:
    bool LoadState() const override;
    void SaveState(bool isOn) override;
};

class SoundEffectsSection : public ToggleSwitchSection
{
    ENGINE_CLASS(SoundEffectsSection, ToggleSwitchSection)

protected:
    bool LoadState() const override;
    void SaveState(bool isOn) override;
};

class VoiceoversSection : public ToggleSwitchSection
{
    ENGINE_CLASS(VoiceoversSection, ToggleSwitchSection)

protected:
    bool LoadState() const override;
    void SaveState(bool isOn) override;
};

// Whether the railway may stand on the family's own table, seen through the camera. Not offered where there is none.
class CameraSection : public ToggleSwitchSection
{
    ENGINE_CLASS(CameraSection, ToggleSwitchSection)

protected:
    bool IsSectionEnabled() const override;
    bool LoadState() const override;
    void SaveState(bool isOn) override;
};
}
