#pragma once

#include "settings/screen/ISettingsConfigurable.h"
#include "ui/toolkit/FlowButtonEffect.h"
#include "ui/toolkit/IPUIStylable.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
// The upper edge of the settings: the way home, and the title.
class SettingsHeader : public Component, public ISettingsConfigurable, public IPUIStylable
{
    ENGINE_CLASS(SettingsHeader, Component)

public:
    void SetConfiguration(Ref<SettingsConfiguration> configuration) override;
    void SetStyle(Ref<PUIStyleResource> style) override;

protected:
    void OnCreate() override;

private:
    Ref<Graphic> m_Background;
    Ref<PUIText> m_TitleText;
    std::string m_LandscapeLocalizationKey = "SETTINGS_TITLE_LABEL", m_PortraitLocalizationKey = "SETTINGS_TITLE_LABEL_PORTRAIT";
    Ref<FlowButtonEffect> m_HomeButtonFlowEffect;
};

// The version of the game, for whoever needs help.
class SettingsVersionText : public Component
{
    ENGINE_CLASS(SettingsVersionText, Component)

protected:
    void OnCreate() override;

private:
    Ref<PUIText> m_Text;
};
}
