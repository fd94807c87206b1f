#pragma once

#include "engine/tween/Ease.h"
#include "ui/toolkit/PUIImage.h"
#include "ui/toolkit/PUIToggle.h"

namespace game
{
// A knob that slides from one end of its groove to the other.
class PUIToggleSwitch : public PUIToggle
{
    ENGINE_CLASS(PUIToggleSwitch, PUIToggle)

public:
    void SetStyle(Ref<PUIStyleResource> style) override;
    // For a style that shows what the keys have chosen by a darker groove.
    void DarkenHighlightedStates();

protected:
    void OnCreate() override;
    void OnStart() override { m_IsStarted = true; }
    void ShowValue(bool isInstant) override;

private:
    // From 0 for off to 1 for on.
    void UpdateInterpolation(float ratio);

    Ref<Image> m_Background, m_Foreground;
    // Where the knob rests.
    Ref<RectTransform> m_OffPositionAnchor, m_OnPositionAnchor;
    Ref<RectTransform> m_StateIndicator;
    eEase m_EaseType = eEase::IN_QUAD;
    float m_AnimationDuration = 0;

    Colour m_BackgroundColorActive = WHITE, m_BackgroundColorInactive = WHITE;
    // What is set before the player has seen it needs no way there.
    bool m_IsStarted = false;
};
}
