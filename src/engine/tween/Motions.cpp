/*
 * Makes tweens that lead a value to a goal, or on by an amount. The public functions choose how it
 * is read and written, and Lead packs that into a ValueMotion and gives it to Tweens::Start.
 * Vectors of an object pass through LeadVector or LeadAxis, while materials and cameras bring
 * their own lambdas. The start value is not read when the tween is made, but in Begin, which has
 * to come before Apply and Distance.
 */
#include "engine/tween/Motions.h"

#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"

namespace engine
{
namespace
{
float Length(float way) { return std::abs(way); }
float Length(Vector3 way) { return way.Length(); }
// The changes of all channels added up: from black to white with the same alpha it is 3.
float Length(Colour way) { return std::abs(way.r) + std::abs(way.g) + std::abs(way.b) + std::abs(way.a); }

// Leads a value from what it is to another one.
template <class T, class Get, class Set>
class ValueMotion : public Motion
{
public:
    // What is given may be a goal or an amount, so it is put into both fields, and Begin replaces
    // the one that it is not.
    ValueMotion(Get get, Set set, T to, bool isRelative)
        : m_Get(std::move(get)), m_Set(std::move(set)), m_To(to), m_Way(to), m_IsRelative(isRelative)
    {
    }

    void Begin() override
    {
        // From 2, a goal of 5 gives a way of 3, while a relative 5 gives a goal of 7.
        m_From = m_Get();
        if (m_IsRelative)
            m_To = m_From + m_Way;
        else
            m_Way = m_To - m_From;
    }
    void BeginAgain() override
    {
        // Keeps the way and moves the goal, also for a motion that was given a fixed goal: after 2
        // to 5, it goes from 5 to 8.
        m_From = m_Get();
        m_To = m_From + m_Way;
    }
    void Apply(double ratio, double passes) override
    {
        // Finished passes count as whole ways: from 2 with a way of 3, half through the third
        // pass, the value is 2 + 3 * 2.5 = 9.5.
        ratio += passes;
        // Start and goal are set as they are, since from + way can miss the goal by a rounding
        // error.
        m_Set(ratio == 0 ? m_From : ratio == 1 ? m_To : m_From + m_Way * float(ratio));
    }
    // Until Begin has run, the way of a motion with a goal still holds that goal.
    float Distance() const override { return Length(m_Way); }

private:
    Get m_Get;
    Set m_Set;
    T m_From{}, m_To, m_Way;
    bool m_IsRelative;
};

// The type of the goal decides T, so the getter has to return, and the setter to take, something
// that fits it.
template <class T, class Get, class Set>
Tween Lead(Ref<Object> target, Get get, Set set, T to, float seconds, bool isRelative = false)
{
    return Tweens::Start(target, std::make_unique<ValueMotion<T, Get, Set>>(std::move(get), std::move(set), to, isRelative), seconds);
}

using VectorGetter = Vector3 (SceneObject::*)() const;
using VectorSetter = void (SceneObject::*)(Vector3);

// A vector of an object, such as its place.
Tween LeadVector(Ref<SceneObject> object, VectorGetter get, VectorSetter set, Vector3 to, float seconds, bool isRelative = false)
{
    // The lambdas hold copies of all they use, as they run long after this function has returned.
    return Lead(object, [=] { return ((*object).*get)(); }, [=](Vector3 value) { ((*object).*set)(value); }, to, seconds, isRelative);
}

// One axis of it. The others stay as they are, whoever moves them.
Tween LeadAxis(Ref<SceneObject> object, VectorGetter get, VectorSetter set, eAlong axis, float to, float seconds)
{
    static constexpr float Vector3::* AXES[]{&Vector3::x, &Vector3::y, &Vector3::z};
    // The axis serves as an index, so the values of eAlong have to be 0, 1 and 2 for x, y and z.
    const auto part = AXES[int(axis)];
    const auto change = [=](float value)
    {
        // Read anew at each step: a vector kept from the start would undo a second tween that
        // moves another axis at the same time.
        Vector3 all = ((*object).*get)();
        all.*part = value;
        ((*object).*set)(all);
    };
    return Lead(object, [=] { return ((*object).*get)().*part; }, change, to, seconds);
}
}

Tween MoveTo(Ref<SceneObject> object, Vector3 place, float seconds)
{
    return LeadVector(object, &SceneObject::Position, &SceneObject::SetPosition, place, seconds);
}

Tween MoveTo(Ref<SceneObject> object, eAlong axis, float place, float seconds)
{
    return LeadAxis(object, &SceneObject::Position, &SceneObject::SetPosition, axis, place, seconds);
}

Tween MoveBy(Ref<SceneObject> object, Vector3 way, float seconds)
{
    // The goal is reckoned from the place at Begin, not from the place at this call.
    return LeadVector(object, &SceneObject::Position, &SceneObject::SetPosition, way, seconds, true);
}

Tween MoveLocalTo(Ref<SceneObject> object, Vector3 place, float seconds)
{
    return LeadVector(object, &SceneObject::LocalPosition, &SceneObject::SetLocalPosition, place, seconds);
}

Tween MoveLocalTo(Ref<SceneObject> object, eAlong axis, float place, float seconds)
{
    return LeadAxis(object, &SceneObject::LocalPosition, &SceneObject::SetLocalPosition, axis, place, seconds);
}

Tween MoveLocalBy(Ref<SceneObject> object, Vector3 way, float seconds)
{
    return LeadVector(object, &SceneObject::LocalPosition, &SceneObject::SetLocalPosition, way, seconds, true);
}

Tween ScaleTo(Ref<SceneObject> object, Vector3 scale, float seconds)
{
    return LeadVector(object, &SceneObject::LocalScale, &SceneObject::SetLocalScale, scale, seconds);
}

Tween ScaleTo(Ref<SceneObject> object, float scale, float seconds) { return ScaleTo(object, Vector3{scale, scale, scale}, seconds); }

Tween ScaleTo(Ref<SceneObject> object, eAlong axis, float scale, float seconds)
{
    return LeadAxis(object, &SceneObject::LocalScale, &SceneObject::SetLocalScale, axis, scale, seconds);
}

// Materials, cameras, lights

Tween ColourTo(Ref<Material> material, Colour colour, float seconds, std::string_view name)
{
    // The name is copied into a string for each lambda, because the view may point to text that is
    // gone by the time the tween runs.
    return Lead(
        material, [=, name = std::string(name)] { return material->GetColour(name); },
        [=, name = std::string(name)](Colour value) { material->SetColour(name, value); }, colour, seconds);
}

Tween FadeTo(Ref<Material> material, float alpha, float seconds, std::string_view name)
{
    // Only alpha is led. The rest of the colour is read back at each step, so changes made to it
    // meanwhile stay.
    return Lead(
        material, [=, name = std::string(name)] { return material->GetColour(name).a; }, [=, name = std::string(name)](float value)
        { material->SetColour(name, material->GetColour(name).WithAlpha(value)); }, alpha, seconds);
}

Tween NumberTo(Ref<Material> material, std::string_view name, float number, float seconds)
{
    return Lead(
        material, [=, name = std::string(name)] { return material->GetNumber(name); },
        [=, name = std::string(name)](float value) { material->SetNumber(name, value); }, number, seconds);
}

Tween FieldOfViewTo(Ref<Camera> camera, float degrees, float seconds)
{
    return Lead(camera, [=] { return camera->FieldOfView(); }, [=](float value) { camera->SetFieldOfView(value); }, degrees, seconds);
}

// Anything

Tween Animate(Ref<Object> target, std::function<float()> get, std::function<void(float)> set, float to, float seconds)
{
    // The target is only handed on to Tweens::Start; the value is reached through the two
    // functions alone.
    return Lead(target, std::move(get), std::move(set), to, seconds);
}
}
