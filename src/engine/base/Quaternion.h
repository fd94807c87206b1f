#pragma once

#include "engine/base/Vector.h"

namespace engine
{
// A turn in space.
struct Quaternion
{
    float x = 0, y = 0, z = 0, w = 1;

    // The right one comes first.
    constexpr Quaternion operator*(Quaternion o) const
    {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x, w * o.z + x * o.y - y * o.x + z * o.w,
                w * o.w - x * o.x - y * o.y - z * o.z};
    }
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    constexpr Vector3 operator*(Vector3 v) const
    {
        const Vector3 u{x, y, z};
        const Vector3 t = Vector3::Cross(u, v) * 2;
        return v + t * w + Vector3::Cross(u, t);
    }

    // Degrees, turned about z, then x, then y.
    static Quaternion FromAngles(Vector3 degrees);
    // Each in 0 to below 360. Whole degrees come out exactly.
    Vector3 ToAngles() const;

    static Quaternion Around(Vector3 axis, float degrees);
    // Leads z along `forward`, and y as near to `up` as it can be.
    static Quaternion Look(Vector3 forward, Vector3 up = {0, 1, 0});
    // The shortest turn that leads one direction to another.
    static Quaternion FromTo(Vector3 from, Vector3 to);
    // Degrees from one to the other, 0 to 180.
    static float Angle(Quaternion a, Quaternion b);
};

// Along the shorter arc. The ratio counts as 0 below 0 and as 1 above 1.
Quaternion Slerp(Quaternion from, Quaternion to, float ratio);
// Turns the direction and blends the length.
Vector3 Slerp(Vector3 from, Vector3 to, float ratio);

// Into 0 to below 360, exactly for whole degrees.
inline Vector3 WrapAngles(Vector3 degrees) { return {WrapAngle(degrees.x), WrapAngle(degrees.y), WrapAngle(degrees.z)}; }
}
