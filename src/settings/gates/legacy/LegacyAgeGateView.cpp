/*
 * Puts an older gate together when its object is created, with the AgeGate, the parts around it
 * and the question, and later hands each result to one of three hooks before the base class gets
 * it.
 */
#include "settings/gates/legacy/LegacyAgeGateView.h"

#include "settings/gates/legacy/LegacyAgeGateViewUI.h"

namespace game
{
ENGINE_FIELDS(LegacyAgeGateView, m_CloseButton, m_FullScreenCloseButton, m_LeavingNote, m_NbFailsAllowed)

void LegacyAgeGateView::OnCreate()
{
    m_AgeGate = Owner()->AddComponent<AgeGate>();
    m_AgeGate->SetChallengeType(GetChallengeType());
    m_AgeGate->SetMaxRetryCount(m_NbFailsAllowed);
    Owner()->AddComponent<LegacyAgeGateViewUI>()->SetParts(m_CloseButton, m_FullScreenCloseButton, m_LeavingNote);
    // The overrides cast the gate's challenge to their own kind, so the type has to be set before
    // this.
    ConfigureChallenge();
    m_AgeGate->InitializeChallenge();
    Super::OnCreate();
}

void LegacyAgeGateView::OnAgeGateResultReceived(AgeGate::eResult result)
{
    if (result == AgeGate::eResult::SUCCESS)
        OnSuccess();
    else if (result == AgeGate::eResult::FAILED)
        OnFailed();
    else
        OnCancelled();
    Super::OnAgeGateResultReceived(result);
}
}
