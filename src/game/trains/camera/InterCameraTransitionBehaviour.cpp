#include "game/trains/camera/InterCameraTransitionBehaviour.h"

#include "engine/base/Angles.h"
#include "engine/base/Numbers.h"
#include "engine/tween/Motions.h"

namespace game
{
namespace
{
// What a camera looks at: the higher one at the board, the lower one at what lies before it.
Vector3 AimOf(const SceneObject& camera, const SceneObject& other)
{
    constexpr float NEARBY = 2;
    const float way = Vector3::Distance(camera.Position(), other.Position());
    return camera.Position() + camera.Forward() * (camera.Position().y > other.Position().y ? way : std::min(way, NEARBY));
}

// How far aside the way between the two leads, so that it doesn't go through the engine. Beside a loop there is always room.
Vector3 FindDetour(Vector3 from, Vector3 to, const SceneObject& engine)
{
    constexpr float ROOM = 1.7f;
    const Vector3 way = to - from;
    const float nearest = Clamp01(Vector3::Dot(engine.Position() - from, way) / Vector3::Dot(way, way));
    const Vector3 off = Lerp(from, to, nearest) - engine.Position();
    const float aside = Vector3::Dot(off, engine.Right());
    return off.Length() < ROOM ? engine.Right() * (std::copysign(ROOM, aside) - aside) : Vector3();
}

// Against north, in degrees.
float Heading(Vector3 way) { return ToDegrees(std::atan2(way.x, way.z)); }

// Looks that way with the sky above. From straight overhead the heading leads up, so that flying over a thing turns nobody round at once.
Quaternion LookUpright(Vector3 way, float heading)
{
    const float down = -way.Normalized().y;
    const Vector3 ahead = Quaternion::FromAngles({0, heading, 0}) * Vector3{0, 0, 1};
    return Quaternion::Look(way, Vector3{0, std::sqrt(std::max(0.0f, 1 - down * down)), 0} + ahead * down);
}
}

ENGINE_FIELDS(InterCameraTransitionBehaviour, m_TranslationDuration, m_RotationDuration, m_TranslationEaseType, m_RotationEaseType)

void InterCameraTransitionBehaviour::StartTransitionSequence(Ref<Camera> transitionCamera, Ref<Camera> targetCamera,
                                                             Ref<SceneObject> engine)
{
    m_Flight.Kill();
    m_TransitionCamera = transitionCamera;
    const Ref<SceneObject> flying = transitionCamera->Owner(), target = targetCamera->Owner();
    flying->SetLocalScale({1, 1, 1});
    const float widening = std::min(m_TranslationDuration, m_RotationDuration) / 2;
    // All the way it keeps the layout in sight: what it looks at moves from the one view to the other.
    const Vector3 first = AimOf(*flying, *target), last = AimOf(*target, *flying);
    // In a spiral the driving camera leans with its engine. It straightens on the way.
    const Quaternion lean = Quaternion::Look(flying->Forward()).Inverse() * flying->Rotation();
    const float heading = Heading(flying->Forward()), round = DeltaAngle(heading, Heading(target->Forward()));
    const auto look = [=](float part)
    {
        const Quaternion there = LookUpright(Lerp(first, last, part) - flying->Position(), heading + round * part) * Slerp(lean, {}, part);
        flying->SetRotation(Slerp(there, target->Rotation(), part * part * part));
    };
    const Vector3 start = flying->Position(), end = target->Position(), detour = engine ? FindDetour(start, end, *engine) : Vector3();
    const auto move = [=](float part)
    {
        // The engine is near the lower end.
        const float bow = std::sin(std::numbers::pi_v<float> * std::sqrt(start.y < end.y ? part : 1 - part));
        flying->SetPosition(Lerp(start, end, part) + detour * bow);
    };
    const Tween way = Animate(flying, [] { return 0.0f; }, move, 1, m_TranslationDuration);
    const Tween turn = Animate(flying, [] { return 0.0f; }, look, 1, m_RotationDuration);
    m_Flight = Sequence()
                   .Append(way.Ease(m_TranslationEaseType))
                   .Join(turn.Ease(m_RotationEaseType))
                   .Join(FieldOfViewTo(transitionCamera, targetCamera->FieldOfView(), widening).Ease(eEase::LINEAR))
                   .OnComplete(this, &InterCameraTransitionBehaviour::OnTransitionComplete);
}

void InterCameraTransitionBehaviour::OnTransitionComplete()
{
    // Whoever is told may start the next flight.
    m_TransitionCamera = nullptr;
    if (const auto tell = std::exchange(m_OnTransitionEnded, {}))
        tell();
}
}
