/*
 * A tween turns the wheel and takes the carts along at each step; its end starts the timer for the
 * next ride.
 */
#include "game/grid/pieces/toys/FerrisWheel.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(FerrisWheel, m_Carts, m_CartPivots, m_WheelPivot)

namespace
{
// Three turns, at 36 degrees a second.
constexpr Vector3 RIDE{1080, 0, 0};
constexpr float RIDE_SECONDS = 30;
}

void FerrisWheel::Init()
{
    m_SpinDelay.m_OnDone = [this] { Spin(); };
    m_SpinDelay.m_IsHandlingPauseManager = true;
    Spin();
}

void FerrisWheel::Spin()
{
    m_SpinTweener.Kill();
    if (m_WheelPivot)
        m_SpinTweener = TurnBy(m_WheelPivot, RIDE, RIDE_SECONDS)
                            .Ease(eEase::LINEAR)
                            .OnStep(this, &FerrisWheel::OnSpinUpdate)
                            .OnComplete(this, &FerrisWheel::OnSpinDone);
}

void FerrisWheel::OnSpinUpdate()
{
    // Only positions are taken over, so the carts do not tilt with the wheel. The shorter list
    // sets the limit.
    for (std::size_t i = 0; i < std::min(m_Carts.size(), m_CartPivots.size()); ++i)
        m_Carts[i]->SetPosition(m_CartPivots[i]->Position());
}
}
