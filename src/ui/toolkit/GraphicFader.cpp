/*
 * Fades a list of graphics with one tween that belongs to this component. The first graphic tells
 * the starting alpha, and all of them get the same value.
 */
#include "ui/toolkit/GraphicFader.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(GraphicFader, m_TargetGraphics, m_EaseInType, m_EaseOutType, m_IsVisibleOnAwake, m_ToggleRaycastTarget, m_EaseInDuration,
              m_EaseOutDuration, m_MaxAlpha, m_MinAlpha)

void GraphicFader::OnStart()
{
    if (m_IsVisibleOnAwake)
        return;
    SetAlpha(m_MinAlpha);
    if (m_ToggleRaycastTarget)
        SetTargetGraphicRaycastsEnabled(false);
}

void GraphicFader::FadeIn()
{
    const Tween fade = CrossFadeAlpha(m_MaxAlpha, m_EaseInDuration, m_EaseInType);
    // Touches count only once the fade in is over; during a fade out they count until its end.
    if (m_ToggleRaycastTarget)
        fade.OnComplete([this] { SetTargetGraphicRaycastsEnabled(true); });
}

void GraphicFader::FadeOut()
{
    const Tween fade = CrossFadeAlpha(m_MinAlpha, m_EaseOutDuration, m_EaseOutType);
    if (m_ToggleRaycastTarget)
        fade.OnComplete([this] { SetTargetGraphicRaycastsEnabled(false); });
}

Tween GraphicFader::CrossFadeAlpha(float alpha, float seconds, eEase ease)
{
    // Otherwise two fades would write the same alpha. The completion of the old one mustn't switch
    // touches after the new one has begun.
    Tweens::Kill(this);
    // A fade out stopped at 0.4 goes from 0.4 to 1 on FadeIn, in the full m_EaseInDuration.
    return Animate(this, [this] { return GetAlpha(); }, [this](float value) { SetAlpha(value); }, alpha, seconds).Ease(ease);
}

float GraphicFader::GetAlpha() const
{
    // An empty first entry gives 0 too, even if others are set.
    return m_TargetGraphics.empty() || !m_TargetGraphics.front() ? 0 : m_TargetGraphics.front()->GetColour().a;
}

void GraphicFader::SetAlpha(float alpha)
{
    for (const Ref<Graphic>& graphic : m_TargetGraphics)
        if (graphic)
            graphic->SetColour(graphic->GetColour().WithAlpha(alpha));
}

void GraphicFader::SetTargetGraphicRaycastsEnabled(bool isEnabled)
{
    for (const Ref<Graphic>& graphic : m_TargetGraphics)
        if (graphic)
            graphic->SetTakesTouches(isEnabled);
}
}
