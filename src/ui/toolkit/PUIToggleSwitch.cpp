/*
 * Turns the toggle's value into a ratio from which both the groove's colour and the knob's place
 * are mixed. A change of value either jumps to the end or runs an animation that feeds
 * UpdateInterpolation step by step.
 */
#include "ui/toolkit/PUIToggleSwitch.h"

#include "core/colour/ColorExtensions.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(PUIToggleSwitch, m_Background, m_Foreground, m_OffPositionAnchor, m_OnPositionAnchor, m_StateIndicator, m_EaseType,
              m_AnimationDuration)

void PUIToggleSwitch::OnCreate()
{
    Super::OnCreate();
    // A group that insists on one active toggle would keep a lone switch from being turned off.
    if (const Ref<ToggleGroup> group = Get<ToggleGroup>())
        group->SetAllowsNone(true);
}

void PUIToggleSwitch::SetStyle(Ref<PUIStyleResource> style)
{
    Super::SetStyle(style);
    if (!style || !ShouldStyleBackground())
        return;
    m_BackgroundColorActive = style->ToggleSwitchColors().m_Normal;
    m_BackgroundColorInactive = style->ToggleSwitchColors().m_Disabled;
    if (m_Foreground)
        m_Foreground->SetColour(style->NeutralColor());
    // Shows the new colours at once, without a slide.
    ShowValue(true);
}

void PUIToggleSwitch::DarkenHighlightedStates()
{
    sColourBlock colours = Colours();
    // Starts from the inactive colour, which is white until SetStyle has set it, so the style has
    // to come first.
    colours.m_Highlighted = ColorExtensions::Darken(m_BackgroundColorInactive, 0.5f);
    SetColours(colours);
}

void PUIToggleSwitch::ShowValue(bool isInstant)
{
    Super::ShowValue(isInstant);
    // An earlier slide would go on moving the knob against the new one.
    Tweens::Kill(this);
    const float from = IsOn() ? 0 : 1, to = 1 - from;
    if (isInstant || !m_IsStarted)
        return UpdateInterpolation(to);
    // Shared by both functions of the animation, which outlive this call.
    const auto ratio = std::make_shared<float>(from);
    const auto slide = [this, ratio](float value) { UpdateInterpolation(*ratio = value); };
    Animate(this, [ratio] { return *ratio; }, slide, to, m_AnimationDuration).Ease(m_EaseType);
}

void PUIToggleSwitch::UpdateInterpolation(float ratio)
{
    if (m_Background && ShouldStyleBackground())
        m_Background->SetColour(Lerp(m_BackgroundColorInactive, m_BackgroundColorActive, ratio));
    // The anchors are read at each step, so the knob follows them if they move. A ratio of 0.25
    // puts it a quarter of the way to the on position.
    if (m_StateIndicator && m_OffPositionAnchor && m_OnPositionAnchor)
        m_StateIndicator->Owner()->SetPosition(
            Lerp(m_OffPositionAnchor->Owner()->Position(), m_OnPositionAnchor->Owner()->Position(), ratio));
}
}
