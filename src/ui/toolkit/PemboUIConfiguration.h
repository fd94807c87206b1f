#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// What a document from outside says about one button.
class ButtonEffectsSettings
{
public:
    ButtonEffectsSettings() = default;
    explicit ButtonEffectsSettings(const Hashtable& settings);

    // Where the button leads; empty when the document doesn't say.
    const std::string& FlowAction() const { return m_FlowAction; }
    // Whether a grown-up is asked for before. Keeps the value when the document doesn't say.
    void UseAgeGate(bool& currentValue) const { currentValue = m_UseAgeGate.value_or(currentValue); }

private:
    std::string m_FlowAction;
    std::optional<bool> m_UseAgeGate;
};

// Changes what buttons do without a new version of the game:
// { "ButtonEffects": { "PrivacyPolicy": { "FlowAction": "GO_TO_LEGAL_PROMPT", "UseAgeGate": true } } }
class PemboUIConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(PemboUIConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "PemboUI"; }
    // One without the section leaves what there is.
    void LoadFromJsonFile(const JSONFile& document) override;

    // By the id of the button's effect.
    const std::map<std::string, ButtonEffectsSettings>& GetButtonEffectsSettings() const { return m_ButtonEffectsSettings; }

private:
    std::map<std::string, ButtonEffectsSettings> m_ButtonEffectsSettings;
};
}
