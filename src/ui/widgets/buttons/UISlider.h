#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/touch/TouchableComponent.h"

namespace engine
{
class Camera;
}

namespace game
{
class UIButton;

// A knob that the finger moves between two ends. Observers are told its value.
class UISlider : public SubjectObserver, public ITouchable
{
    ENGINE_CLASS(UISlider, SubjectObserver)

public:
    // From 0 at the lower end to 1 at the upper one.
    float Ratio() const { return m_Ratio; }
    virtual void SetRatio(float ratio);
    float CurrentValue() const { return m_CurrentValue; }
    void SetCurrentValue(float value);

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override { UpdateRatio(event); }
    void OnTouchEnded(const TouchEvent&) override {}

protected:
    void OnCreate() override;
    void OnDestroy() override;
    virtual void UpdateRatio(const TouchEvent& event);

private:
    void StepDown() { SetRatio(m_Ratio - m_ValueVelocity * FrameTime()); }
    void StepUp() { SetRatio(m_Ratio + m_ValueVelocity * FrameTime()); }

    // Both or none: they move the knob step by step, at so much of its way in a second.
    Ref<UIButton> m_MinButton, m_MaxButton;
    float m_ValueVelocity = 0.4f;
    // Where its way ends. The upper end lies further to the right, or higher.
    Ref<SceneObject> m_MinBound, m_MaxBound;
    float m_MinValue = 0, m_MaxValue = 1;
    Ref<SceneObject> m_Slider;
    float m_InitialRatio = 0.5f;
    bool m_IsHorizontal = true;
    eTouchPriority m_TouchPriority = eTouchPriority::INTERFACE6;
    bool m_SwallowsTouches = true, m_UseMultiTouches = true;
    // That of the controls when none is set.
    Ref<Camera> m_Camera;

    TouchableComponent m_Touch{this, true};
    // Along its way, in the slider's own space.
    float m_Start = 0, m_End = 0;
    float m_Ratio = 0.5f, m_CurrentValue = 0.5f;
};
}
