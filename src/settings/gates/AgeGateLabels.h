/*
 * Ties the labels of a gate to the text widgets of its card, so that whoever uses IAgeGateLabels
 * needn't know which texts the card has.
 */
#pragma once

#include "settings/gates/IAgeGateLabels.h"
#include "ui/toolkit/PUIText.h"

namespace game
{
// The texts of a card. Each may be missing.
class AgeGateLabels : public Component, public IAgeGateLabels
{
    ENGINE_CLASS(AgeGateLabels, Component)

public:
    std::string GetLabel(eAgeGateLabel label) const override;
    void SetLabel(eAgeGateLabel label, const std::string& text) override;

private:
    Ref<PUIText> Find(eAgeGateLabel label) const;

    Ref<PUIText> m_ChallengePromptText, m_TitleText, m_TopTitleText, m_MiddleTitleText, m_BottomTitleText, m_UserInputText;
};
}
