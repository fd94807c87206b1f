#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Graphic.h"
#include "engine/tween/Ease.h"
#include "engine/tween/Tween.h"

namespace game
{
// Fades some graphics in and out together. Fingers go through them while they are hidden.
class GraphicFader : public Component
{
    ENGINE_CLASS(GraphicFader, Component)

public:
    void FadeIn();
    void FadeOut();
    // From where they are now. A fade that runs ends there, and nobody hears of it.
    Tween CrossFadeAlpha(float alpha, float seconds, eEase ease);
    // That of the first one; 0 without any.
    float GetAlpha() const;
    void SetAlpha(float alpha);
    void SetTargetGraphicRaycastsEnabled(bool isEnabled);

protected:
    void OnStart() override;

private:
    std::vector<Ref<Graphic>> m_TargetGraphics;
    eEase m_EaseInType = eEase::IN_QUAD, m_EaseOutType = eEase::OUT_QUAD;
    bool m_IsVisibleOnAwake = true;
    bool m_ToggleRaycastTarget = true;
    float m_EaseInDuration = 0.25f, m_EaseOutDuration = 0.25f;
    float m_MaxAlpha = 1, m_MinAlpha = 0;
};
}
