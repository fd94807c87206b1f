/*
 * Finds the text mesh that belongs to a label and reads or writes its text; for a label without a
 * mesh Find gives null, so that reading yields an empty text and writing does nothing.
 */
#include "settings/gates/legacy/LegacyAgeGateLabels.h"

#include "ui/widgets/text/BoundedText.h"

namespace game
{
ENGINE_FIELDS(LegacyAgeGateLabels)

Ref<TextMesh> LegacyAgeGateLabels::Find(eAgeGateLabel label) const
{
    return label == eAgeGateLabel::CHALLENGE_PROMPT ? m_ChallengePromptText
           : label == eAgeGateLabel::TITLE          ? m_TitleText
           : label == eAgeGateLabel::USER_INPUT     ? m_UserInputText
                                                    : nullptr;
}

std::string LegacyAgeGateLabels::GetLabel(eAgeGateLabel label) const
{
    const Ref<TextMesh> mesh = Find(label);
    return mesh ? mesh->Text() : "";
}

void LegacyAgeGateLabels::SetLabel(eAgeGateLabel label, const std::string& text)
{
    if (const Ref<TextMesh> mesh = Find(label))
    {
        // An empty text hides the whole object, and a later one that isn't empty shows it again.
        mesh->Owner()->SetActive(!text.empty());
        if (const Ref<BoundedText> fitted = mesh->Get<BoundedText>())
            fitted->UpdateText(text);
        else
            mesh->SetText(text);
    }
}
}
