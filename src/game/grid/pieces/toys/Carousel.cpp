/*
 * Ride and rest start each other: the tween's end starts the timer, whose end calls Spin.
 */
#include "game/grid/pieces/toys/Carousel.h"

#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(Carousel, m_CarouselPivot)

namespace
{
// With 1440 degrees that is four turns, 48 degrees a second.
constexpr float RIDE_SECONDS = 30;
}

void Carousel::Init()
{
    m_SpinDelay.m_OnDone = [this] { Spin(); };
    m_SpinDelay.m_IsHandlingPauseManager = true;
    Spin();
}

void Carousel::Spin()
{
    m_SpinTweener.Kill();
    if (m_CarouselPivot)
        m_SpinTweener =
            TurnBy(m_CarouselPivot, {0, ROTATION_AMOUNT, 0}, RIDE_SECONDS).Ease(eEase::LINEAR).OnComplete(this, &Carousel::OnSpinDone);
}
}
