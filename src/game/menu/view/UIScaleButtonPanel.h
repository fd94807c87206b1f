/*
 * Declares a panel that scales its owner between a shown and a hidden size, and optionally handles
 * a button along with it.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace engine
{
class Collider;
}

namespace game
{
class UIButton;

// A button that pops up and shrinks away. Hidden, it can't be pressed.
class UIScaleButtonPanel : public Component
{
    ENGINE_CLASS(UIScaleButtonPanel, Component)

public:
    // For a duration: the panel's own.
    static constexpr float OWN_DURATION = -1;

    // Once, by itself.
    void Initialize();
    // Does nothing unless the panel is hidden. A duration of 0 still goes through a tween, unlike
    // in Hide.
    void Show(float duration = OWN_DURATION, float delay = 0);
    void Hide(float duration = OWN_DURATION);
    // True from the start of the shrinking, not from its end.
    bool IsHidden() const { return m_IsHidden; }
    float AnimationDuration() const { return std::max(m_ShowDuration, m_HideDuration); }

    // Called when the hidden scale is reached, which is at once for a duration of 0.
    std::function<void()> m_OnHidden;

protected:
    void OnCreate() override { Initialize(); }
    void OnDestroy() override { m_ScaleTweener.Kill(); }

private:
    void SetPressable(bool isPressable);
    void OnHidden();

    Vector3 m_ShowLocalScale{1, 1, 1}, m_HideLocalScale;
    float m_ShowDuration = 0.5f, m_HideDuration = 0.2f;
    eEase m_ShowEaseType = eEase::OUT_BACK, m_HideEaseType = eEase::IN_QUAD;
    bool m_HideOnStart = false;
    Ref<UIButton> m_UIButton;

    Ref<Collider> m_ButtonCollider;
    Tween m_ScaleTweener;
    bool m_Initialized = false, m_IsHidden = false;
};
}
