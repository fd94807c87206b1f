/*
 * Passes one speed on to all wheels, but only when it changes and all are loaded, since each call
 * restarts their tweens.
 */
#include "game/trains/looks/TrainWheelsAnimationController.h"

#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(TrainWheelsAnimationController, m_AutoAnimate, m_WheelAnimators)

bool TrainWheelsAnimationController::AreWheelsLoaded() const
{
    // Empty entries count as loaded, or one of them would hold up the rest for good.
    return std::ranges::all_of(m_WheelAnimators, [](const Ref<TrainWheelAnimator>& wheel) { return !wheel || wheel->IsWheelLoaded(); });
}

void TrainWheelsAnimationController::RotateWheels(float speedRatio)
{
    if (speedRatio == m_LastWheelSpeed || !AreWheelsLoaded())
        return;
    // Stored only after the check above, so a speed asked for too early is still taken when the
    // caller repeats it.
    m_LastWheelSpeed = speedRatio;
    for (const Ref<TrainWheelAnimator>& wheel : m_WheelAnimators)
        if (wheel)
            wheel->RotateWheel(speedRatio);
}

void TrainWheelsAnimationController::OnPhysicsStep()
{
    if (m_AutoAnimate && !PauseManager::IsPaused())
        RotateWheels(AUTO_ANIMATION_SPEED);
}
}
