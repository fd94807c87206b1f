// Tweens that turn.

#include "engine/tween/Motions.h"

namespace engine
{
namespace
{
// Leads the local angles as three numbers, not as a rotation, so that a turn may go past 360
// degrees unless the shortest way is asked for.
class TurnToMotion : public Motion
{
public:
    TurnToMotion(Ref<SceneObject> object, Vector3 to, eTurn way) : m_Object(object), m_To(to), m_IsShortest(way == eTurn::SHORTEST) {}

    void Begin() override
    {
        m_From = m_Object->LocalAngles();
        m_Way = m_To - m_From;
        // From 350 to 10 the plain difference is -340, the shortest way +20.
        if (m_IsShortest)
            m_Way = {DeltaAngle(m_From.x, m_To.x), DeltaAngle(m_From.y, m_To.y), DeltaAngle(m_From.z, m_To.z)};
    }
    void BeginAgain() override
    {
        // Starts from wherever the object is now and goes the same way once more, so the goal
        // moves along.
        m_From = m_Object->LocalAngles();
        m_To = m_From + m_Way;
    }
    void Apply(double ratio, double passes) override
    {
        ratio += passes;
        // Both ends are written exactly, without the rounding of the sum. After the shortest way
        // from 350 the angle is thus 10, not 370.
        m_Object->SetLocalAngles(ratio == 0 ? m_From : ratio == 1 ? m_To : m_From + m_Way * float(ratio));
    }
    float Distance() const override { return m_Way.Length(); }

private:
    Ref<SceneObject> m_Object;
    Vector3 m_From, m_To, m_Way;
    bool m_IsShortest;
};

// Adds a turn to the rotation that the object had. Wheels do this for hours, so it is always counted from the beginning.
class TurnByMotion : public Motion
{
public:
    TurnByMotion(Ref<SceneObject> object, Vector3 degrees, bool isInWorld) : m_Object(object), m_Degrees(degrees), m_IsInWorld(isInWorld) {}

    void Begin() override { m_From = m_IsInWorld ? m_Object->Rotation() : m_Object->LocalRotation(); }
    void Apply(double ratio, double passes) override
    {
        // Reckoned as a double and cut to less than a full turn before it becomes a float: 360
        // degrees a pass, after 10000 passes and a quarter, are 90, with no loss of precision.
        const auto part = [&](float degrees) { return float(std::fmod(degrees * (ratio + passes), 360)); };
        const Quaternion turn = Quaternion::FromAngles({part(m_Degrees.x), part(m_Degrees.y), part(m_Degrees.z)});
        // The order decides the axes: with the turn on the left it goes around the world's, on the
        // right around the object's own.
        if (m_IsInWorld)
            m_Object->SetRotation(turn * m_From);
        else
            m_Object->SetLocalRotation(m_From * turn);
    }
    float Distance() const override { return m_Degrees.Length(); }

private:
    Ref<SceneObject> m_Object;
    Vector3 m_Degrees;
    bool m_IsInWorld;
    Quaternion m_From;
};
}

Tween TurnTo(Ref<SceneObject> object, Vector3 degrees, float seconds, eTurn way)
{
    // The two kinds that add are turns by an amount and need the other motion; TurnToMotion knows
    // only goals.
    if (way == eTurn::ADD_OWN || way == eTurn::ADD_WORLD)
        return way == eTurn::ADD_OWN ? TurnBy(object, degrees, seconds) : TurnWorldBy(object, degrees, seconds);
    return Tweens::Start(object, std::make_unique<TurnToMotion>(object, degrees, way), seconds);
}

Tween TurnBy(Ref<SceneObject> object, Vector3 degrees, float seconds)
{
    return Tweens::Start(object, std::make_unique<TurnByMotion>(object, degrees, false), seconds);
}

Tween TurnWorldBy(Ref<SceneObject> object, Vector3 degrees, float seconds)
{
    return Tweens::Start(object, std::make_unique<TurnByMotion>(object, degrees, true), seconds);
}
}
