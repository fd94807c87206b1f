#pragma once

#include "engine/base/Colour.h"
#include "engine/tween/Sequence.h"

#include <vector>

namespace engine
{
class Camera;
class Light;
class Material;

// What can be tweened. Places are those in the world where it does not say "local"; angles are local. Each takes so many
// seconds, or units a second after AtSpeed(). Tweens of single axes run side by side on one object.

enum class eAlong
{
    X,
    Y,
    Z,
};

Tween MoveTo(Ref<SceneObject> object, Vector3 place, float seconds);
Tween MoveTo(Ref<SceneObject> object, eAlong axis, float place, float seconds);
Tween MoveBy(Ref<SceneObject> object, Vector3 way, float seconds);
Tween MoveLocalTo(Ref<SceneObject> object, Vector3 place, float seconds);
Tween MoveLocalTo(Ref<SceneObject> object, eAlong axis, float place, float seconds);
Tween MoveLocalBy(Ref<SceneObject> object, Vector3 way, float seconds);

Tween ScaleTo(Ref<SceneObject> object, Vector3 scale, float seconds);
Tween ScaleTo(Ref<SceneObject> object, float scale, float seconds);
Tween ScaleTo(Ref<SceneObject> object, eAlong axis, float scale, float seconds);

enum class eTurn
{
    // From 0 to 340 degrees is 20 back.
    SHORTEST,
    // Each angle runs from its present value to the new one.
    AS_GIVEN,
    // The angles are added about its own axes, as TurnBy does, or about those of the world.
    ADD_OWN,
    ADD_WORLD,
};
Tween TurnTo(Ref<SceneObject> object, Vector3 degrees, float seconds, eTurn way = eTurn::SHORTEST);
// About its own axes or those of the world, as often as the angle says: 540 degrees are one and a half turns.
Tween TurnBy(Ref<SceneObject> object, Vector3 degrees, float seconds);
Tween TurnWorldBy(Ref<SceneObject> object, Vector3 degrees, float seconds);

enum class ePath
{
    STRAIGHT,
    // A smooth curve through all points (Catmull-Rom).
    CURVED,
};
// From where the object is through all points, at an even speed. With `lookAhead` it faces the place that lies so far ahead, as
// a part of the whole way.
Tween MoveAlong(Ref<SceneObject> object, std::vector<Vector3> points, float seconds, ePath path = ePath::CURVED, float lookAhead = 0);
Tween MoveLocalAlong(Ref<SceneObject> object, std::vector<Vector3> points, float seconds, ePath path = ePath::CURVED, float lookAhead = 0);

// Swings out and back to where it was, so often in a second, less and less. With an elasticity of 0 it never swings to the
// other side, with 1 as far as to this one.
Tween PunchMove(Ref<SceneObject> object, Vector3 way, float seconds, int swings = 10, float elasticity = 1);
Tween PunchTurn(Ref<SceneObject> object, Vector3 degrees, float seconds, int swings = 10, float elasticity = 1);
Tween PunchScale(Ref<SceneObject> object, Vector3 growth, float seconds, int swings = 10, float elasticity = 1);

struct sShake
{
    // In a second.
    int m_Swings = 10;
    // Each swing leads back across the middle, and up to so many degrees aside.
    float m_Randomness = 90;
    bool m_FadesOut = true;
};
// As far as the strength along each axis.
Tween ShakeMove(Ref<SceneObject> object, Vector3 strength, float seconds, sShake shake = {});
Tween ShakeTurn(Ref<SceneObject> object, Vector3 degrees, float seconds, sShake shake = {});
Tween ShakeScale(Ref<SceneObject> object, Vector3 strength, float seconds, sShake shake = {});

Tween ColourTo(Ref<Material> material, Colour colour, float seconds, std::string_view name = "_Color");
Tween FadeTo(Ref<Material> material, float alpha, float seconds, std::string_view name = "_Color");
Tween NumberTo(Ref<Material> material, std::string_view name, float number, float seconds);
Tween FieldOfViewTo(Ref<Camera> camera, float degrees, float seconds);

// Any value that can be read and set. The target says whose it is: the tween ends with it. None for a plain value.
Tween Animate(Ref<Object> target, std::function<float()> get, std::function<void(float)> set, float to, float seconds);
}
