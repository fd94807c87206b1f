/*
 * Spins a wheel with an endless tween that is replaced at each change of speed. The wheel is
 * either set beforehand or comes from an AutoLoader's notification, and until it is there
 * RotateWheel does nothing.
 */
#include "game/trains/looks/TrainWheelAnimator.h"

#include "core/notifications/Notification.h"
#include "engine/tween/Motions.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(TrainWheelAnimator, m_ForwardRotationSign, m_AutoLoader, m_WheelTransform)

void TrainWheelAnimator::OnCreate()
{
    Super::OnCreate();
    // With a loader the wheel counts as loaded only once the loader reports it, even if one is
    // already set.
    if (m_AutoLoader)
        m_AutoLoader->RegisterObserver(this);
    else
        m_WheelLoaded = bool(m_WheelTransform);
}

void TrainWheelAnimator::OnDestroy()
{
    Super::OnDestroy();
    // The tween has no end of its own.
    m_RotationTweener.Kill();
}

void TrainWheelAnimator::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    if (Cast<AutoLoader>(subject) && news && news->Key == AutoLoader::AUTO_LOAD_COMPLETE_KEY)
        if (const auto wheel = news->Get<Ref<SceneObject>>(0))
            OnWheelLoadedManually(*wheel);
}

void TrainWheelAnimator::OnWheelLoadedManually(Ref<SceneObject> wheel)
{
    m_WheelTransform = wheel;
    m_WheelLoaded = bool(wheel);
}

void TrainWheelAnimator::RotateWheel(float speedRatio)
{
    if (!m_WheelLoaded)
        return;
    m_RotationTweener.Kill();
    if (speedRatio == 0)
        return;
    // A ratio of 2 with sign -1 gives -720 degrees in each round of one second. Rounds add up, so
    // half a turn goes on from where it ended and doesn't jump back.
    m_RotationTweener = TurnBy(m_WheelTransform, {m_ForwardRotationSign * 360 * speedRatio, 0, 0}, ONE_ROTATION_DURATION);
    m_RotationTweener.Ease(eEase::LINEAR).Forever(eLoop::INCREMENTAL);
}
}
