/*
 * Grows an object from a fraction of its size when enabled, and restores the full size when
 * disabled.
 */
#include "ui/toolkit/PopIn.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(PopIn, m_Interval)

void PopIn::OnEnable()
{
    constexpr float FIRST_SIZE = 0.3f, SECONDS = 0.35f;
    Owner()->SetLocalScale(m_FullSize * FIRST_SIZE);
    // At 0.07 seconds, the child with index 3 waits 0.21.
    ScaleTo(Owner(), m_FullSize, SECONDS).Ease(eEase::OUT_BACK).Delay(m_Interval * float(Owner()->ChildIndex()));
}

void PopIn::OnDisable()
{
    Tweens::Kill(Owner());
    Owner()->SetLocalScale(m_FullSize);
}
}
