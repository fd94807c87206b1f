// Tweens along a path.

#include "engine/tween/Motions.h"

#include "engine/tween/Way.h"

namespace engine
{
namespace
{
// Leads an object along a way through given points, in its parent's space or the world's, and can
// turn it to face where it is going. The way is not built until Begin, so Apply and Distance need
// that call first.
class PathMotion : public Motion
{
public:
    PathMotion(Ref<SceneObject> object, std::vector<Vector3> points, bool isLocal, ePath path, float lookAhead)
        : m_Object(object), m_Points(std::move(points)), m_IsLocal(isLocal), m_IsCurved(path == ePath::CURVED), m_LookAhead(lookAhead)
    {
    }

    void Begin() override
    {
        // The object's present place becomes the first point. It goes into a copy, so that a
        // further Begin does not find the old start among the points.
        std::vector<Vector3> points = m_Points;
        points.insert(points.begin(), m_IsLocal ? m_Object->LocalPosition() : m_Object->Position());
        m_Way = Way(points, m_IsCurved);
    }
    void Apply(double ratio, double passes) override
    {
        // Each finished pass shifts the whole way by the step from its start to its end: with a
        // step of 5, the third pass begins 10 further on.
        const Vector3 offset = (m_Way.At(1) - m_Way.At(0)) * float(passes), place = m_Way.At(ratio) + offset;
        if (m_IsLocal)
            m_Object->SetLocalPosition(place);
        else
            m_Object->SetPosition(place);
        // At the end it looks on as it came.
        const Vector3 ahead = m_Way.At(ratio + m_LookAhead) + offset - place;
        // A zero vector has no direction to face.
        if (m_LookAhead <= 0 || ahead == Vector3())
            return;
        // On a local way the direction is in the parent's space and has to be brought into the
        // world's.
        if (const Ref<SceneObject> parent = m_Object->Parent(); parent && m_IsLocal)
            m_Object->SetForward(parent->DirectionToWorld(ahead));
        else
            m_Object->SetForward(ahead);
    }
    float Distance() const override { return m_Way.Length(); }

private:
    Ref<SceneObject> m_Object;
    std::vector<Vector3> m_Points;
    bool m_IsLocal, m_IsCurved;
    float m_LookAhead;
    Way m_Way{{}, false};
};
}

Tween MoveAlong(Ref<SceneObject> object, std::vector<Vector3> points, float seconds, ePath path, float lookAhead)
{
    return Tweens::Start(object, std::make_unique<PathMotion>(object, std::move(points), false, path, lookAhead), seconds);
}

Tween MoveLocalAlong(Ref<SceneObject> object, std::vector<Vector3> points, float seconds, ePath path, float lookAhead)
{
    return Tweens::Start(object, std::make_unique<PathMotion>(object, std::move(points), true, path, lookAhead), seconds);
}
}
