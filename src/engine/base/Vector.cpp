/*
 * Holds the vector functions that need an arc tangent, a step along a line or the shared
 * smoothing.
 */
#include "engine/base/Vector.h"

#include "engine/base/Angles.h"
#include "engine/base/Smooth.h"

namespace engine
{
namespace
{
template <class T>
T Move(T from, T to, float step)
{
    const float distance = T::Distance(from, to);
    // Testing the distance first also avoids dividing by zero when both points coincide, as long
    // as step is not negative. From 0 towards 10 a step of 4 gives 4, and from 8 it gives 10.
    return distance <= step ? to : from + (to - from) * (step / distance);
}
}

// By the arc tangent, which also tells small angles apart.
float Vector2::SignedAngle(Vector2 from, Vector2 to) { return ToDegrees(std::atan2(Cross(from, to), Dot(from, to))); }
float Vector3::Angle(Vector3 a, Vector3 b) { return ToDegrees(std::atan2(Cross(a, b).Length(), Dot(a, b))); }

Vector3 MoveTowards(Vector3 from, Vector3 to, float step) { return Move(from, to, step); }

Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float smoothTime, float frameTime, float highestSpeed)
{
    return Smooth(from, to, velocity, smoothTime, frameTime, highestSpeed, Vector3::Dot);
}
}
