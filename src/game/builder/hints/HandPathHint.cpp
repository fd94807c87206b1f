/*
 * Shows the hand shrinking from LIFTED_SCALE to its normal size as it presses, and growing back as
 * it lifts, with the trail switched on only while it travels.
 */
#include "game/builder/hints/HandPathHint.h"

namespace game
{
ENGINE_FIELDS(HandPathHint, m_Trail)

void HandPathHint::SetTrailActive(bool isActive)
{
    if (m_Trail)
        m_Trail->Owner()->SetActive(isActive);
}

void HandPathHint::ShowHintObject()
{
    if (PlaceAtStart(LIFTED_SCALE))
        ScaleHintTo(1, m_ShowDuration).Ease(eEase::OUT_BOUNCE).OnComplete(this, &HandPathHint::MoveHintOnPath);
}

void HandPathHint::MoveHintOnPath()
{
    Super::MoveHintOnPath();
    SetTrailActive(true);
}

void HandPathHint::HideHintObject()
{
    ScaleHintTo(LIFTED_SCALE, m_HideDuration).Ease(eEase::LINEAR).OnComplete(this, &HandPathHint::OnHintBehaviourEnded);
    SetTrailActive(false);
}

void HandPathHint::OnHintBehaviourEnded()
{
    Super::OnHintBehaviourEnded();
    // Hidden even when another run follows, since PlaceAtStart shows it again.
    m_HintObject->SetActive(false);
}

void HandPathHint::StopHint()
{
    Super::StopHint();
    if (m_HintObject)
        m_HintObject->SetActive(false);
}
}
