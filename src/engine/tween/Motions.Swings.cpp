// Tweens that swing around a value and end where they began.

#include "engine/tween/Motions.h"

#include "engine/base/Random.h"

#include <numbers>

namespace engine
{
namespace
{
// Place, angles or scale of an object.
struct sPart
{
    // Pointers to a getter and its setter, so that one motion class serves place, angles and scale
    // alike.
    Vector3 (SceneObject::*m_Get)() const;
    void (SceneObject::*m_Set)(Vector3);
};
constexpr sPart PLACE{&SceneObject::LocalPosition, &SceneObject::SetLocalPosition},
    ANGLES{&SceneObject::LocalAngles, &SceneObject::SetLocalAngles}, SCALE{&SceneObject::LocalScale, &SceneObject::SetLocalScale};

// Remembers the value at Begin and adds an offset to it, which the derived classes work out from
// the time. Offsets are never added to each other, so no error builds up.
class SwingMotion : public Motion
{
public:
    SwingMotion(Ref<SceneObject> object, sPart part) : m_Object(object), m_Part(part) {}

    void Begin() override { m_Middle = ((*m_Object).*m_Part.m_Get)(); }
    // At both ends the remembered value itself is written, without asking for an offset. The
    // passes are ignored, so a repeated swing stays around the same middle.
    void Apply(double ratio, double) override
    {
        ((*m_Object).*m_Part.m_Set)(ratio <= 0 || ratio >= 1 ? m_Middle : m_Middle + Offset(float(ratio)));
    }

protected:
    // From the middle, at a part of the time.
    virtual Vector3 Offset(float time) const = 0;

private:
    Ref<SceneObject> m_Object;
    sPart m_Part;
    Vector3 m_Middle;
};

// A wave along one fixed direction that dies away evenly until the end.
class PunchMotion : public SwingMotion
{
public:
    PunchMotion(Ref<SceneObject> object, sPart part, Vector3 strength, float swings, float elasticity)
        : SwingMotion(object, part), m_Strength(strength), m_Swings(swings), m_Elasticity(elasticity)
    {
    }

protected:
    Vector3 Offset(float time) const override
    {
        // Each swing is half a wave, so a whole number of them ends at 0. With 4 swings the wave
        // is 1 at time 0.125 and -1 at 0.375.
        const float swing = std::sin(time * m_Swings * std::numbers::pi_v<float>);
        // Only the swings back are scaled by the elasticity. With 0.5, the wave above gives 0.875
        // of the strength at 0.125 and -0.3125 of it at 0.375.
        return m_Strength * ((1 - time) * (swing < 0 ? swing * m_Elasticity : swing));
    }

private:
    Vector3 m_Strength;
    float m_Swings, m_Elasticity;
};

// Moves between random ends that are drawn beforehand, so that Offset gives the same place for the
// same time within a pass. Begin has to fill the ends before Offset may be called.
class ShakeMotion : public SwingMotion
{
public:
    ShakeMotion(Ref<SceneObject> object, sPart part, Vector3 strength, int swings, const sShake& shake)
        : SwingMotion(object, part), m_Strength(strength), m_Swings(swings), m_Shake(shake)
    {
    }

    void Begin() override
    {
        SwingMotion::Begin();
        Scatter();
    }
    // New ends for the next pass cause no jump, as every set begins and ends in the middle.
    void NextPass(eLoop) override { Scatter(); }

protected:
    Vector3 Offset(float time) const override
    {
        const float place = time * float(m_Swings);
        // There is one more end than there are swings. The last swing is the limit because a ratio
        // just below 1 can become 1 as a float, and the end after it would not exist.
        const auto swing = std::min(std::size_t(place), m_Ends.size() - 2);
        // At time 0.25 with 10 swings, place is 2.5: swing 2, half done.
        const float part = place - float(swing);
        // Gently from one end to the next.
        return Lerp(m_Ends[swing], m_Ends[swing + 1], part * part * (3 - 2 * part));
    }

private:
    // The ends of all swings, the first and the last of which are the middle.
    void Scatter()
    {
        Random& random = Dice();
        const auto side = [&] { return Vector3{random.Float(-1, 1), random.Float(-1, 1), random.Float(-1, 1)}; };
        m_Ends.assign(1, {});
        Vector3 direction = side().Normalized();
        // Adds the ends between the two middles, one fewer than there are swings.
        for (int i = 1; i < m_Swings; ++i)
        {
            // Each end lies opposite the one before, turned by a random angle around a random
            // axis. With a randomness of 0 the object goes to and fro on one line.
            direction = Quaternion::Around(side(), random.Float(0, m_Shake.m_Randomness)) * -direction;
            // The strength counts for each axis, so 0 keeps one still. Fading with 10 swings, the
            // first end has 0.9 of it and the ninth 0.1.
            m_Ends.push_back(direction * m_Strength * (m_Shake.m_FadesOut ? 1 - float(i) / float(m_Swings) : 1.0f));
        }
        m_Ends.push_back({});
    }
    // Its own, so that what the game draws does not depend on what shakes.
    static Random& Dice()
    {
        static PerRun<Random> s_Dice([] { return Random(7); });
        return *s_Dice;
    }

    Vector3 m_Strength;
    int m_Swings;
    sShake m_Shake;
    std::vector<Vector3> m_Ends;
};

// At least out and back.
int CountSwings(int perSecond, float seconds) { return std::max(int(float(perSecond) * seconds), 2); }

Tween Punch(Ref<SceneObject> object, sPart part, Vector3 strength, float seconds, int swings, float elasticity)
{
    // The number of swings is per second: 10 within half a second make 5.
    auto motion = std::make_unique<PunchMotion>(object, part, strength, float(CountSwings(swings, seconds)), elasticity);
    // Linear, as the motion has its own fading; another ease would make the swings uneven in
    // length.
    return Tweens::Start(object, std::move(motion), seconds, eEase::LINEAR);
}

Tween Shake(Ref<SceneObject> object, sPart part, Vector3 strength, float seconds, const sShake& shake)
{
    auto motion = std::make_unique<ShakeMotion>(object, part, strength, CountSwings(shake.m_Swings, seconds), shake);
    return Tweens::Start(object, std::move(motion), seconds, eEase::LINEAR);
}
}

Tween PunchMove(Ref<SceneObject> object, Vector3 way, float seconds, int swings, float elasticity)
{
    return Punch(object, PLACE, way, seconds, swings, elasticity);
}
Tween PunchTurn(Ref<SceneObject> object, Vector3 degrees, float seconds, int swings, float elasticity)
{
    return Punch(object, ANGLES, degrees, seconds, swings, elasticity);
}
Tween PunchScale(Ref<SceneObject> object, Vector3 growth, float seconds, int swings, float elasticity)
{
    return Punch(object, SCALE, growth, seconds, swings, elasticity);
}

Tween ShakeMove(Ref<SceneObject> object, Vector3 strength, float seconds, sShake shake)
{
    return Shake(object, PLACE, strength, seconds, shake);
}
Tween ShakeTurn(Ref<SceneObject> object, Vector3 degrees, float seconds, sShake shake)
{
    return Shake(object, ANGLES, degrees, seconds, shake);
}
Tween ShakeScale(Ref<SceneObject> object, Vector3 strength, float seconds, sShake shake)
{
    return Shake(object, SCALE, strength, seconds, shake);
}
}
