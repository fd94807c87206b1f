#pragma once

#include "core/animation/InterpolationAnimation.h"
#include "core/notifications/Observer.h"

namespace engine
{
class AudioClip;
}

namespace game
{
// A group of controls that slides in from the side, and out again.
class UIPanel : public Observer
{
    ENGINE_CLASS(UIPanel, Observer)

public:
    // At the end of each slide, and when one is broken off: whether it is hidden.
    Event<bool> PanelAnimationComplete;

    // From the moment at which it begins to go.
    bool IsHidden() const { return m_IsHidden; }

    // One that can pause stands still while the game is paused; unscaled time runs on when the game's time is slowed.
    virtual void Show(bool playSFX = true, bool canPause = true, bool useUnscaledTime = false);
    virtual void Hide(bool playSFX = true, bool canPause = true, bool useUnscaledTime = false);
    virtual void Hide(float duration, bool playSFX, bool canPause, bool useUnscaledTime);
    virtual void HideImmediate(bool stopAnimation);
    void Toggle(bool display);
    // Notes where it belongs. Once, by itself.
    virtual void Initialize();

    // From its place to where it hides.
    Vector3 m_HiddenPositionDiff;
    float m_AnimationDuration = 0.3f;

protected:
    void OnStart() override;
    // A slide has ended.
    virtual void InterpolationCompleteDelegate(Ref<SceneObject> animatedObject);

    // Placed where it is shown, it jumps away at the start; or it is placed where it hides.
    bool m_HideOnStart = false;
    bool m_HiddenAtStart = false;

private:
    void Animate(Vector3 position, float duration, bool canPause, bool useUnscaledTime);
    void Place(Vector3 position);
    void StopAnimation();

    // Whether its places are those under the parent.
    bool m_IsLocal = true;
    Ref<AudioClip> m_SFXShow, m_SFXHide;
    eEaseInOutType m_EaseType = eEaseInOutType::QUAD;

    Vector3 m_DisplayedPosition;
    Ref<InterpolationAnimation> m_CurrentAnimation;
    bool m_IsInitialized = false;
    bool m_IsHidden = false;
};
}
