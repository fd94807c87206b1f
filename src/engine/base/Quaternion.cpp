/*
 * Builds turns from angles, axes and directions, reads them back as angles and blends them.
 * Products apply their right side first, which fixes the order z, x, y that FromAngles and
 * ToAngles must share. Look falls back on FromTo, and FromTo on Around, where the directions given
 * leave the axis open. Blending two vectors goes through FromTo and the blend of quaternions.
 */
#include "engine/base/Quaternion.h"

#include "engine/base/Angles.h"

#include <algorithm>

namespace engine
{
namespace
{
// What single precision has blurred: an angle this close to a whole degree was meant to be one.
float Snap(double radians)
{
    // 89.9999 becomes 90, and 359.9999 becomes 360, which wraps to 0.
    const double degrees = ToDegrees(radians);
    const double whole = std::round(degrees);
    return WrapAngle(float(std::abs(degrees - whole) < 2e-4 ? whole : degrees));
}
}

Quaternion Quaternion::FromAngles(Vector3 degrees)
{
    const auto about = [](double angle, int axis)
    {
        // A quaternion holds half the angle: 90 degrees about y gives y = w = sin 45° = 0.7071.
        const float s = float(std::sin(ToRadians(angle) / 2)), c = float(std::cos(ToRadians(angle) / 2));
        return Quaternion{axis == 0 ? s : 0, axis == 1 ? s : 0, axis == 2 ? s : 0, c};
    };
    return about(degrees.y, 1) * about(degrees.x, 0) * about(degrees.z, 2);
}

Vector3 Quaternion::ToAngles() const
{
    // Rows of the rotation matrix, in double: near a quarter turn about x single precision loses half its digits.
    const double X = x, Y = y, Z = z, W = w, n = 2 / (X * X + Y * Y + Z * Z + W * W);
    const double sinX = -n * (Y * Z - W * X);
    const double up = 1 - n * (X * X + Z * Z), upX = n * (X * Y + W * Z);
    // Never negative, so x comes out within a quarter turn either way, and y and z take up the
    // rest.
    const double cosX = std::hypot(up, upX);
    // With x at a quarter turn, y and z turn about the same line and only their combination can be
    // known. All of it goes to y: the angles 90, 30, 10 come back as 90, 20, 0.
    if (cosX < 1e-6)
        return {Snap(std::atan2(sinX, cosX)), Snap(std::atan2(-n * (X * Z - W * Y), 1 - n * (Y * Y + Z * Z))), 0};
    return {Snap(std::atan2(sinX, cosX)), Snap(std::atan2(n * (X * Z + W * Y), 1 - n * (X * X + Y * Y))), Snap(std::atan2(upX, up))};
}

Quaternion Quaternion::Around(Vector3 axis, float degrees)
{
    const double half = ToRadians(double(degrees)) / 2;
    const Vector3 v = axis.Normalized() * float(std::sin(half));
    return {v.x, v.y, v.z, float(std::cos(half))};
}

Quaternion Quaternion::Look(Vector3 forward, Vector3 up)
{
    const Vector3 z = forward.Normalized();
    if (z == Vector3())
        return {};
    Vector3 x = Vector3::Cross(up, z).Normalized();
    // Looking straight along `up` leaves the roll open; the shortest turn from z settles it.
    if (x == Vector3())
        return FromTo({0, 0, 1}, z);
    const Vector3 y = Vector3::Cross(z, x);
    // From the axes of the rotation matrix, by its largest part, which loses the least.
    const float parts[] = {1 + x.x + y.y + z.z, 1 + x.x - y.y - z.z, 1 - x.x + y.y - z.z, 1 - x.x - y.y + z.z};
    // The parts are four times the squares of w, x, y and z and add up to 4, so the largest is at
    // least 1 and the division holds. Looking along -z gives 0, 0, 4, 0: the third case returns y
    // = 1, where dividing by w would fail.
    const auto largest = std::max_element(std::begin(parts), std::end(parts));
    const float twice = std::sqrt(*largest), rest = 0.5f / twice;
    switch (largest - std::begin(parts))
    {
    case 0:
        return {(y.z - z.y) * rest, (z.x - x.z) * rest, (x.y - y.x) * rest, twice / 2};
    case 1:
        return {twice / 2, (x.y + y.x) * rest, (z.x + x.z) * rest, (y.z - z.y) * rest};
    case 2:
        return {(x.y + y.x) * rest, twice / 2, (y.z + z.y) * rest, (z.x - x.z) * rest};
    default:
        return {(z.x + x.z) * rest, (y.z + z.y) * rest, twice / 2, (x.y - y.x) * rest};
    }
}

Quaternion Quaternion::FromTo(Vector3 from, Vector3 to)
{
    const Vector3 a = from.Normalized(), b = to.Normalized();
    // The cross product has the length sin θ and this is 1 + cos θ, in the same proportion as sine
    // and cosine of half the angle. At 90 degrees both are 1, and dividing by √2 gives 0.7071
    // each.
    const float w = 1 + Vector3::Dot(a, b);
    // Opposite directions: half a turn about any axis across them.
    if (w < 1e-6f)
        return Around(std::abs(a.x) < 0.9f ? Vector3::Cross(a, {1, 0, 0}) : Vector3::Cross(a, {0, 1, 0}), 180);
    const Vector3 v = Vector3::Cross(a, b);
    const float length = std::sqrt(w * w + Vector3::Dot(v, v));
    return {v.x / length, v.y / length, v.z / length, w / length};
}

Quaternion Slerp(Quaternion from, Quaternion to, float ratio)
{
    ratio = std::clamp(ratio, 0.0f, 1.0f);
    const float dot = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    // A quaternion and its negative are the same turn, so the sign of the dot product is dropped
    // here and given to `b` below, which keeps to the shorter arc. Rounding can lift the product
    // above 1, where acos has no value.
    const float angle = std::acos(std::min(std::abs(dot), 1.0f));
    // So near to each other a straight line is as good.
    const bool isNear = angle < 1e-3f;
    const float a = isNear ? 1 - ratio : std::sin((1 - ratio) * angle) / std::sin(angle);
    const float b = (isNear ? ratio : std::sin(ratio * angle) / std::sin(angle)) * (dot < 0 ? -1.0f : 1.0f);
    const Quaternion q{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b};
    // The straight line cuts inside the sphere, and rounding adds to it; this restores length 1.
    const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

float Quaternion::Angle(Quaternion a, Quaternion b)
{
    // What is left to turn after `a`. Inverse only flips signs, so `a` must have length 1. The
    // absolute w picks the shorter way: 270 degrees count as 90.
    const Quaternion turn = a.Inverse() * b;
    return float(ToDegrees(2.0 * std::atan2(Vector3{turn.x, turn.y, turn.z}.Length(), std::abs(turn.w))));
}

Vector3 Slerp(Vector3 from, Vector3 to, float ratio)
{
    // Without a direction there is nothing to turn.
    if (from == Vector3() || to == Vector3())
        return Lerp(from, to, ratio);
    ratio = std::clamp(ratio, 0.0f, 1.0f);
    // Lengths blend on their own: halfway from 2 to 4 is 3, whatever the angle between.
    const float length = from.Length() + (to.Length() - from.Length()) * ratio;
    return Slerp({}, Quaternion::FromTo(from, to), ratio) * from.Normalized() * length;
}
}
