/*
 * Moves an object or a camera to a goal over time, by a component on a helper object of its own.
 * InterpolateObject and InterpolateCamera only fill in the goal and the settings; StartAnimation
 * sets Run going, which reads the present place, blends towards the goal frame by frame and then
 * sets it exactly. Finishing and StopAnimation both lead to End, which destroys the helper and
 * calls the callback if wanted. Pauses by the owner and by the game share m_IsPaused, and
 * m_IsPausedByGame remembers which of them set it.
 */
#include "core/animation/InterpolationAnimation.h"

#include <numbers>

namespace game
{
ENGINE_FIELDS(InterpolationAnimation)

namespace
{
// The same direction, counted so that the way from it to the other is at most half a turn.
float NearTo(float other, float angle)
{
    // Brings the angle into 0 to 360 first, which works for one that is at most a turn outside.
    // With a goal of 10, a start of 350 becomes -10, so the way is 20 degrees up and not 340 down.
    // With a goal of 350, a start of 10 becomes 370.
    angle = angle < 0 ? angle + 360 : angle > 360 ? angle - 360 : angle;
    if (std::abs(angle - other) <= 180 || angle == 180)
        return angle;
    return angle > 180 ? angle - 360 : angle + 360;
}
}

float InterpolationAnimation::GetInterpolationRatio(float startValue, float endValue, float currentValue, eEaseInOutType type)
{
    // An end that is not above the start would divide by zero. Time past the end is cut to 1,
    // where each curve gives 1 as well; Run needs that to leave its loop. A quarter of the way
    // gives about 0.146 for QUAD, 0.0625 for EXPO and 0.4375 for QUAD_EASE_OUT.
    const float t = Clamp01((currentValue - startValue) / (std::max(startValue, endValue) - startValue));
    switch (type)
    {
    case eEaseInOutType::QUAD:
        return Clamp01(0.5f - 0.5f * std::cos(std::numbers::pi_v<float> * t));
    case eEaseInOutType::EXPO:
        return t * t;
    case eEaseInOutType::CUBIQUE:
        return t * t * t;
    case eEaseInOutType::QUAD_EASE_OUT:
        return Clamp01(2 * t - t * t);
    default:
        return t;
    }
}

// On an object of its own, so that it goes with what it moves and nothing else on that is disturbed.
Ref<InterpolationAnimation> InterpolationAnimation::Make(Ref<SceneObject> animatedObj)
{
    return World::Current().Create(animatedObj->Name() + "_interpolation", animatedObj)->AddComponent<InterpolationAnimation>();
}

Ref<InterpolationAnimation> InterpolationAnimation::InterpolateObject(Ref<SceneObject> animatedObj, Vector3 newPosition, Vector3 newAngle,
                                                                      Vector3 newScale, float duration, eEaseInOutType easeInOutType,
                                                                      InterpolationCompleteDelegate onComplete, bool canPause,
                                                                      bool useUnscaledTime)
{
    const auto animation = Make(animatedObj);
    animation->m_AnimatedObj = animatedObj;
    animation->m_Goal = {newPosition, newAngle, newScale};
    animation->m_Duration = duration;
    animation->m_EaseInOutType = easeInOutType;
    animation->m_OnComplete = std::move(onComplete);
    animation->m_CanPause = canPause;
    animation->m_IsUsingUnscaledTime = useUnscaledTime;
    return animation;
}

Ref<InterpolationAnimation> InterpolationAnimation::InterpolateCamera(Ref<Camera> animatedCamera, Vector3 newPosition, Vector3 newAngle,
                                                                      float newSize, float duration, eEaseInOutType easeInOutType,
                                                                      InterpolationCompleteDelegate onComplete, bool canPause)
{
    const Ref<SceneObject> object = animatedCamera->Owner();
    // The camera's present scale is passed as the goal, so the movement leaves it alone.
    const auto animation =
        InterpolateObject(object, newPosition, newAngle, object->LocalScale(), duration, easeInOutType, std::move(onComplete), canPause);
    animation->m_AnimatedCamera = animatedCamera;
    // Present and Place use these two only when m_AnimatedCamera is set. For a plain object they
    // stay 0 in start and goal alike, so they never make the two differ.
    animation->m_Goal.m_HalfHeight = animation->m_Goal.m_FieldOfView = newSize;
    return animation;
}

void InterpolationAnimation::StartAnimation()
{
    // The exchange lets Run start once at most.
    if (!std::exchange(m_IsStarted, true) && Owner()->IsActive())
        Start(Run());
}

void InterpolationAnimation::StopAnimation(bool callCompleteDelegate)
{
    // One that was never started is left alone, and a second call does nothing.
    if (m_IsStarted && !std::exchange(m_IsStopped, true))
        End(callCompleteDelegate);
}

void InterpolationAnimation::Pause(bool isPaused)
{
    // Ending a pause is allowed even for one that cannot pause.
    if (m_CanPause || !isPaused)
        m_IsPaused = isPaused;
}

void InterpolationAnimation::OnPaused()
{
    // Remembers whether the game caused this pause. If the owner had paused before, this is false,
    // and OnResumed leaves the animation paused.
    m_IsPausedByGame = m_CanPause && !m_IsPaused;
    m_IsPaused |= m_IsPausedByGame;
}

// What its owner has paused stays so.
void InterpolationAnimation::OnResumed()
{
    if (std::exchange(m_IsPausedByGame, false))
        m_IsPaused = false;
}

Routine InterpolationAnimation::Run()
{
    // The start is read a frame later, so whatever else moves the object in between still counts.
    co_yield NextFrame();
    sPlace start = Present();
    start.m_Angles = {NearTo(m_Goal.m_Angles.x, start.m_Angles.x), NearTo(m_Goal.m_Angles.y, start.m_Angles.y),
                      NearTo(m_Goal.m_Angles.z, start.m_Angles.z)};
    // With no duration or nothing to change, the loop is skipped unless there is a pause, and the
    // goal is set at once.
    const bool isMoving = m_Duration > 0 && start != m_Goal;
    float elapsed = 0;
    // A pause also holds back the end, even when the ratio has reached 1. For a LINEAR second in
    // frames of 0.4 the ratio is 0.4, 0.8 and 1, and the animation ends in the frame after.
    for (float ratio = 0; m_IsPaused || (isMoving && ratio < 1); co_yield NextFrame())
    {
        if (m_IsPaused)
            continue;
        elapsed += m_IsUsingUnscaledTime ? RealFrameTime() : FrameTime();
        ratio = GetInterpolationRatio(0, m_Duration, elapsed, m_EaseInOutType);
        Place({Lerp(start.m_Position, m_Goal.m_Position, ratio), Lerp(start.m_Angles, m_Goal.m_Angles, ratio),
               Lerp(start.m_Scale, m_Goal.m_Scale, ratio), Lerp(start.m_HalfHeight, m_Goal.m_HalfHeight, ratio),
               Lerp(start.m_FieldOfView, m_Goal.m_FieldOfView, ratio)});
    }
    // Sets the exact goal, free of rounding, and is the only placing when the loop did nothing.
    Place(m_Goal);
    End(true);
}

InterpolationAnimation::sPlace InterpolationAnimation::Present() const
{
    sPlace place;
    place.m_Position = m_IsLocal ? m_AnimatedObj->LocalPosition() : m_AnimatedObj->Position();
    place.m_Angles = m_IsLocal ? m_AnimatedObj->LocalAngles() : m_AnimatedObj->Angles();
    place.m_Scale = m_AnimatedObj->LocalScale();
    if (m_AnimatedCamera)
    {
        place.m_HalfHeight = m_AnimatedCamera->HalfHeight();
        place.m_FieldOfView = m_AnimatedCamera->FieldOfView();
    }
    return place;
}

void InterpolationAnimation::Place(const sPlace& place)
{
    if (m_IsLocal)
    {
        m_AnimatedObj->SetLocalPosition(place.m_Position);
        m_AnimatedObj->SetLocalAngles(place.m_Angles);
    }
    else
    {
        m_AnimatedObj->SetPosition(place.m_Position);
        m_AnimatedObj->SetAngles(place.m_Angles);
    }
    // The scale is the local one whether or not m_IsLocal is set, as in Present.
    m_AnimatedObj->SetLocalScale(place.m_Scale);
    if (m_AnimatedCamera)
    {
        m_AnimatedCamera->SetHalfHeight(place.m_HalfHeight);
        m_AnimatedCamera->SetFieldOfView(place.m_FieldOfView);
    }
}

void InterpolationAnimation::End(bool callCompleteDelegate)
{
    StopRoutines();
    Destroy(Owner());
    // Taken out of the field, so it can be called once at most. This relies on Destroy not running
    // OnDestroy at once, which would empty the field first.
    const auto onComplete = std::exchange(m_OnComplete, {});
    if (onComplete && callCompleteDelegate)
        onComplete(m_AnimatedObj);
}

// Destroyed from outside before its end, the animation drops the callback without calling it.
void InterpolationAnimation::OnDestroy() { m_OnComplete = {}; }
}
