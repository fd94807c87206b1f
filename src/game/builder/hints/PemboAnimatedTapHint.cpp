/*
 * Adds a looping clip to the tap hint, started after the base start and stopped before the base
 * handles the behaviour's end.
 */
#include "game/builder/hints/PemboAnimatedTapHint.h"

namespace game
{
ENGINE_FIELDS(PemboAnimatedTapHint, m_Animatior)

void PemboAnimatedTapHint::StartHint()
{
    Super::StartHint();
    if (!m_Animatior)
        return;
    m_HintObject->SetActive(true);
    m_Animatior->Play("PULSE", {.m_WrapMode = eAnimationWrap::LOOP});
}

void PemboAnimatedTapHint::OnHintBehaviourEnded()
{
    if (m_Animatior)
        m_Animatior->Stop();
    Super::OnHintBehaviourEnded();
}
}
