#pragma once

#include "engine/Engine.h"
#include "engine/text/TextMesh.h"
#include "settings/gates/IAgeGateLabels.h"

namespace game
{
// Texts that stand in the world: the question and what was typed.
class LegacyAgeGateLabels : public Component, public IAgeGateLabels
{
    ENGINE_CLASS(LegacyAgeGateLabels, Component)

public:
    // Empty for labels that it has no text for.
    std::string GetLabel(eAgeGateLabel label) const override;
    void SetLabel(eAgeGateLabel label, const std::string& text) override;

    Ref<TextMesh> m_ChallengePromptText, m_TitleText, m_UserInputText;

private:
    Ref<TextMesh> Find(eAgeGateLabel label) const;
};
}
