#pragma once

#include "game/trains/looks/TrainWheelAnimator.h"

namespace game
{
// Turns all wheels of a car.
class TrainWheelsAnimationController : public Component
{
    ENGINE_CLASS(TrainWheelsAnimationController, Component)

public:
    bool AreWheelsLoaded() const;
    // In turns a second.
    void RotateWheels(float speedRatio);

protected:
    void OnPhysicsStep() override;

private:
    // Those of a car that is only looked at.
    static constexpr float AUTO_ANIMATION_SPEED = 2;

    bool m_AutoAnimate = false;
    std::vector<Ref<TrainWheelAnimator>> m_WheelAnimators;
    float m_LastWheelSpeed = 0;
};
}
