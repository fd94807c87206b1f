/*
 * Shows and hides a button by scaling its owner. m_IsHidden changes as soon as Show or Hide is
 * called, not when the motion ends, so a repeated call does nothing and an opposite one replaces
 * the running tween. Pressing is possible from the start of Show until the start of Hide.
 */
#include "game/menu/view/UIScaleButtonPanel.h"

#include "engine/physics/Collider.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/GenericFunctions.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(UIScaleButtonPanel, m_ShowLocalScale, m_HideLocalScale, m_ShowDuration, m_HideDuration, m_ShowEaseType, m_HideEaseType,
              m_HideOnStart, m_UIButton)

void UIScaleButtonPanel::Initialize()
{
    if (std::exchange(m_Initialized, true))
        return;
    if (m_UIButton)
        m_ButtonCollider = Owner()->GetBelow<Collider>(true);
    if (m_HideOnStart)
        Hide(0);
}

void UIScaleButtonPanel::SetPressable(bool isPressable)
{
    // The qualified name calls the base version, even if UIButton has a SetEnabled of its own.
    if (m_UIButton)
        m_UIButton->Component::SetEnabled(isPressable);
    if (m_ButtonCollider)
        m_ButtonCollider->SetEnabled(isPressable);
}

void UIScaleButtonPanel::Show(float duration, float delay)
{
    if (!std::exchange(m_IsHidden, false))
        return;
    if (m_UIButton)
        m_UIButton->Owner()->SetActive(true);
    SetPressable(true);
    m_ScaleTweener.Kill();
    m_ScaleTweener =
        ScaleTo(Owner(), m_ShowLocalScale, duration == OWN_DURATION ? m_ShowDuration : duration).Ease(m_ShowEaseType).Delay(delay);
}

void UIScaleButtonPanel::Hide(float duration)
{
    if (std::exchange(m_IsHidden, true))
        return;
    SetPressable(false);
    m_ScaleTweener.Kill();
    // Without a tween there is no OnComplete, so OnHidden is called directly.
    if (duration == 0)
    {
        Owner()->SetLocalScale(m_HideLocalScale);
        return OnHidden();
    }
    m_ScaleTweener = ScaleTo(Owner(), m_HideLocalScale, duration == OWN_DURATION ? m_HideDuration : duration)
                         .Ease(m_HideEaseType)
                         .OnComplete(this, &UIScaleButtonPanel::OnHidden);
}

void UIScaleButtonPanel::OnHidden()
{
    // Only a button shrunk to nothing is switched off; with a hidden scale of, say, 0.5 it stays
    // active.
    if (m_UIButton && GenericFunctions::AreVectorSimilar(Owner()->LocalScale(), {}))
        m_UIButton->Owner()->SetActive(false);
    // Called through a copy, so the callback may replace m_OnHidden while it runs.
    if (const auto hidden = m_OnHidden)
        hidden();
}
}
