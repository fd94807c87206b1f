/*
 * Drives a car by the colour of the signal it last approached. That colour sets the speed, OnFrame
 * moves the car and OnLateFrame turns its wheels.
 */
#include "tests/engine/sample/Car.h"

namespace game
{
ENGINE_FIELDS(Car, m_TopSpeed, m_Wheels)

void Car::Approach(Ref<Signal> signal)
{
    if (m_Signal)
        m_Signal->Changed.Remove(this, &Car::OnSignalChanged);
    m_Signal = signal;
    m_Signal->Changed.AddOnce(this, &Car::OnSignalChanged);
    // The event tells only of later changes, so the present colour is applied here.
    OnSignalChanged(m_Signal->Colour());
}

void Car::OnSignalChanged(eSignal colour)
{
    m_Speed = colour == eSignal::GREEN ? m_TopSpeed : 0;
    m_Signal->SetWaiting(colour == eSignal::RED ? Ref(this) : nullptr);
}

void Car::OnFrame() { Owner()->SetPosition(Owner()->Position() + Owner()->Forward() * (m_Speed * FrameTime())); }

void Car::OnLateFrame()
{
    // One unit of distance is one full turn.
    for (const Ref<SceneObject>& wheel : m_Wheels)
        wheel->SetLocalAngles(wheel->LocalAngles() + Vector3{m_Speed * FrameTime() * 360, 0, 0});
}
}
