/*
 * Gives the older gates that are answered with digits their keypad and labels, and lets two of
 * them adjust their question before it is asked.
 */
#include "settings/gates/legacy/NumberAgeGateView.h"

#include "settings/gates/legacy/LegacyAgeGateKeypad.h"
#include "settings/gates/legacy/LegacyAgeGateLabels.h"
#include "settings/gates/questions/MixedAudienceChallenge.h"
#include "settings/gates/questions/SequenceChallenge.h"

namespace game
{
ENGINE_FIELDS(NumberAgeGateView, m_TitleText, m_CodeText, m_InputText, m_NumberPadButtons, m_OKButton, m_ResetInputButton)
ENGINE_FIELDS(BirthYearAgeGateView)
ENGINE_FIELDS(MultiplicationAgeGateView)
ENGINE_FIELDS(SequenceAgeGateView, m_InputLength)
ENGINE_FIELDS(YearsAgeOldGateView, m_MinimumAge)

void NumberAgeGateView::OnCreate()
{
    Owner()->AddComponent<LegacyAgeGateKeypad>()->SetButtons(m_NumberPadButtons, m_OKButton, m_ResetInputButton);
    const Ref<LegacyAgeGateLabels> labels = Owner()->AddComponent<LegacyAgeGateLabels>();
    labels->m_TitleText = m_TitleText;
    labels->m_ChallengePromptText = m_CodeText;
    labels->m_UserInputText = m_InputText;
    // Comes last because the base adds the AgeGate and starts the question, by which time keypad
    // and labels have to be on the object.
    Super::OnCreate();
}

void SequenceAgeGateView::ConfigureChallenge()
{
    // If the gate holds another kind of question, or none, the cast gives null and the length is
    // not used.
    if (auto* const sequence = dynamic_cast<SequenceChallenge*>(m_AgeGate->Challenge()))
        sequence->SetLength(m_InputLength);
}

void YearsAgeOldGateView::ConfigureChallenge()
{
    // With 13, a typed 12 fails, and 13 is the lowest age that can pass.
    if (auto* const age = dynamic_cast<MixedAudienceChallenge*>(m_AgeGate->Challenge()))
        age->SetMinAge(m_MinimumAge);
}
}
