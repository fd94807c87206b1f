#pragma once

#include "engine/render/Camera.h"
#include "settings/screen/ISettingsConfigurable.h"
#include "ui/dialogs/PUIView.h"

namespace game
{
class SettingsSection;

// The screen for parents: a row for each thing that can be set, read or opened.
class SettingsView : public PUIView
{
    ENGINE_CLASS(SettingsView, PUIView)

public:
    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnViewOpened() override;
    void OnFocusGain() override;
    void OnViewClosed() override;
    void OnDestroy() override;

private:
    void OnConfigurationUpdated(Ref<SettingsConfiguration> configuration);
    void ApplyCustomButtons(const SettingsConfiguration& configuration);
    void UpdateEnabledSections();
    void SwitchCamerasOn();

    // What all rows hang below.
    Ref<SceneObject> m_Content;
    std::vector<Ref<SettingsSection>> m_Sections;
    std::vector<Ref<SceneObject>> m_CustomRows;
    // Those of what lies behind, which nobody sees.
    std::vector<Ref<Camera>> m_SwitchedOffCameras;
};
}
