/*
 * Keeps a knob's place, a ratio and a value in step. Touches, the two step buttons and
 * SetCurrentValue all reach SetRatio, which clamps the ratio, derives the value, places the knob
 * and tells observers. Places are measured along one axis in the slider's own space.
 */
#include "ui/widgets/buttons/UISlider.h"

#include "ui/cameras/CameraManager.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(UISlider, m_MinButton, m_MinBound, m_MinValue, m_MaxButton, m_MaxBound, m_MaxValue, m_ValueVelocity, m_Slider,
              m_TouchPriority, m_SwallowsTouches, m_Camera, m_InitialRatio, m_IsHorizontal, m_UseMultiTouches)

namespace
{
// 0 where there is no way at all.
float Share(float part, float whole) { return whole != 0 ? part / whole : 0; }
}

void UISlider::OnCreate()
{
    m_Touch.RegisterTouchComponent(m_TouchPriority);
    m_Touch.GetTouchHandler().m_swallowsTouches = m_SwallowsTouches;
    m_Touch.GetTouchHandler().m_HandleMultipleTouch = m_UseMultiTouches;
    if (!m_Camera)
        m_Camera = CameraManager::Instance()->GUICamera();
    if (m_MinButton && m_MaxButton)
    {
        m_MinButton->ButtonDownResponse.Add(this, &UISlider::StepDown);
        m_MaxButton->ButtonDownResponse.Add(this, &UISlider::StepUp);
    }
    const auto place = [this](Ref<SceneObject> bound)
    {
        const Vector3 local = Owner()->ToLocal(bound->Position());
        return m_IsHorizontal ? local.x : local.y;
    };
    m_Start = place(m_MinBound);
    m_End = place(m_MaxBound);
    // Needs both ends, so it comes after they are measured. Observers already added are told the
    // first value.
    SetRatio(m_InitialRatio);
}

void UISlider::OnDestroy()
{
    Super::OnDestroy();
    m_Touch.UnregisterTouchComponent();
    if (m_MinButton)
        m_MinButton->ButtonDownResponse.Remove(this, &UISlider::StepDown);
    if (m_MaxButton)
        m_MaxButton->ButtonDownResponse.Remove(this, &UISlider::StepUp);
}

void UISlider::SetRatio(float ratio)
{
    m_Ratio = Clamp01(ratio);
    m_CurrentValue = Lerp(m_MinValue, m_MaxValue, m_Ratio);
    const float place = Lerp(m_Start, m_End, m_Ratio), depth = m_Slider->LocalPosition().z;
    // The other axis is 0, so the knob stays on the slider's own line wherever the finger strays.
    m_Slider->SetPosition(Owner()->ToWorld(m_IsHorizontal ? Vector3{place, 0, depth} : Vector3{0, place, depth}));
    NotifyObservers(m_CurrentValue);
}

// With values from 10 to 20, 15 gives 0.5, and 25 gives 1.5, which SetRatio clamps to 1. Equal
// ends give 0.
void UISlider::SetCurrentValue(float value) { SetRatio(Share(value - m_MinValue, m_MaxValue - m_MinValue)); }

bool UISlider::OnTouchBegan(const TouchEvent& event)
{
    UpdateRatio(event);
    return true;
}

void UISlider::UpdateRatio(const TouchEvent& event)
{
    const Vector3 finger = Owner()->ToLocal(m_Camera->ScreenToWorld({event.m_Position.x, event.m_Position.y, 0}));
    // With ends at -200 and 200, a finger at 100 has gone 300 of 400, which is 0.75.
    SetRatio(Share((m_IsHorizontal ? finger.x : finger.y) - m_Start, std::abs(m_End - m_Start)));
}
}
