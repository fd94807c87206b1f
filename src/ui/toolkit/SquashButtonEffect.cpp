/*
 * Squashes its object on a press and lets it spring back once the way down is over and the widget
 * is no longer pressed. OnFrame watches for both while m_IsDown is set.
 */
#include "ui/toolkit/SquashButtonEffect.h"

#include "engine/canvas/Selectable.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(SquashButtonEffect)

void SquashButtonEffect::OnButtonPressed(Ref<IPUIButton>)
{
    Tweens::Kill(Owner());
    m_IsDown = true;
    m_WayDown = ScaleTo(Owner(), {1.04f, 0.9f, 1}, 0.06f);
}

// A short tap goes all the way down, too.
void SquashButtonEffect::OnFrame()
{
    const Ref<Selectable> key = m_IsDown ? Get<Selectable>() : nullptr;
    if (!m_IsDown || !m_WayDown.IsOver() || (key && key->State() == eSelectionState::PRESSED))
        return;
    m_IsDown = false;
    ScaleTo(Owner(), {1, 1, 1}, 0.3f).Ease(eEase::OUT_BACK, 4);
}

void SquashButtonEffect::OnDisable()
{
    Super::OnDisable();
    if (!std::exchange(m_IsDown, false))
        return;
    // With m_IsDown cleared, OnFrame no longer brings the scale back, so it is reset here at once.
    Tweens::Kill(Owner());
    Owner()->SetLocalScale({1, 1, 1});
}
}
