#pragma once

#include "engine/tween/Ease.h"
#include "ui/toolkit/CanvasHelpers.h"

namespace game
{
// Scrolls the list below it to what the keys have chosen there. Fingers see what they touch, and need no help.
class PUIAutoScroller : public Component, public IFollowHandler
{
    ENGINE_CLASS(PUIAutoScroller, Component)

public:
    void ScrollToPosition(Ref<SceneObject> target);
    // With which part of the list shown the target is well in view, from 0 for its end to 1.
    float GetVerticalNormalizedPosition(Ref<SceneObject> target) const;

    void OnFollow(Ref<SceneObject> selected) override;

protected:
    void OnCreate() override { m_Scroller = Owner()->GetBelow<ScrollView>(); }

private:
    // From the lower edge of the list to that of the target, and to its upper one.
    Vector2 Span(Ref<SceneObject> target) const;
    bool IsInView(Ref<SceneObject> target) const;

    eEase m_EaseType = eEase::OUT_QUAD;
    float m_AnimationDuration = 0.5f;
    // So far from the edges of the screen.
    float m_EdgePadding = 100;

    Ref<ScrollView> m_Scroller;
};
}
