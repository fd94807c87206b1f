#pragma once

#include "engine/Engine.h"

namespace game
{
class BasicTrain;

// Sits on springs below all that is seen of a car: it leans into bends, and rocks when the car starts and stops.
class TrainSway : public Component
{
    ENGINE_CLASS(TrainSway, Component)

public:
    // After the car.
    static constexpr int LATE_ORDER = -5;

protected:
    void OnEnable() override { m_IsKnown = false; }
    void OnLateFrame() override;

private:
    struct sSpring
    {
        void Follow(float target, float seconds);
        float m_Angle = 0, m_Speed = 0;
    };
    void Measure(float& lean, float& nod);

    Ref<BasicTrain> m_Train;

    // In the last frame.
    bool m_IsKnown = false;
    sPose m_Pose;
    float m_Speed = 0;
    sSpring m_Lean, m_Nod;
};
}
