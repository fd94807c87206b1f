/*
 * Reads and writes the texts of a card by their label. A text that the card lacks reads as empty
 * and ignores what is set.
 */
#include "settings/gates/AgeGateLabels.h"

namespace game
{
ENGINE_FIELDS(AgeGateLabels, m_ChallengePromptText, m_TitleText, m_TopTitleText, m_MiddleTitleText, m_BottomTitleText, m_UserInputText)

Ref<PUIText> AgeGateLabels::Find(eAgeGateLabel label) const
{
    // The label is the index, so this order must match that of eAgeGateLabel.
    return std::array{
        m_ChallengePromptText, m_TitleText, m_TopTitleText, m_MiddleTitleText, m_BottomTitleText, m_UserInputText}[std::size_t(label)];
}

std::string AgeGateLabels::GetLabel(eAgeGateLabel label) const
{
    const Ref<PUIText> text = Find(label);
    return text ? text->GetText() : "";
}

void AgeGateLabels::SetLabel(eAgeGateLabel label, const std::string& value)
{
    if (const Ref<PUIText> text = Find(label))
    {
        // An empty value hides the text's object, and a later one shows it again.
        text->Owner()->SetActive(!value.empty());
        text->SetValue(value);
    }
}
}
