/*
 * Declares the list of languages, whose toggles are copies of one template below one group and
 * stay in m_Buttons until the next Rebuild.
 */
#pragma once

#include "settings/screen/sections/SettingsSection.h"
#include "ui/toolkit/PUIToggleGroup.h"

namespace game
{
class LanguageToggleButton;

// All languages that the game speaks. One that is chosen is seen and heard at once.
class LanguageSection : public SettingsSection
{
    ENGINE_CLASS(LanguageSection, SettingsSection)

protected:
    void OnEnable() override;
    // The languages come from the localization service, so the configuration isn't read.
    void Initialize(Ref<SettingsConfiguration>) override { Rebuild(); }
    void RegisterDelegates() override;
    void UnregisterDelegates() override;

private:
    void Rebuild();
    void AddButton(const Locale& locale, const std::string& text);
    void SetActiveButton(const Locale& locale);
    void OnActiveToggleChanged(Ref<Toggle> toggle);
    void OnLocaleUpdated(const Locale& locale) { SetActiveButton(locale); }

    Ref<PUIToggleGroup> m_ToggleGroup;
    Ref<LanguageToggleButton> m_ToggleTemplate;
    // In the order of the supported locales; empty if the group or the template is missing.
    std::vector<Ref<LanguageToggleButton>> m_Buttons;
};
}
