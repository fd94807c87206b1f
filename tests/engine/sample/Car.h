#pragma once

#include "engine/Engine.h"
#include "tests/engine/sample/Signal.h"

namespace game
{
// An engine or wagon on the track. It stops at red signals.
class Car : public Component
{
    ENGINE_CLASS(Car, Component)

public:
    // After the drive loop, before the cameras.
    static constexpr int LATE_ORDER = 10;

    void Approach(Ref<Signal> signal);
    float Speed() const { return m_Speed; }

protected:
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void OnSignalChanged(eSignal colour);

    float m_TopSpeed = 2;
    std::vector<Ref<SceneObject>> m_Wheels;

    float m_Speed = 0;
    Ref<Signal> m_Signal;
};
}
