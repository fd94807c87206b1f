/*
 * Gives plain value types of two, three and four floats, the first two with componentwise
 * arithmetic, products and lengths. Lengths, distances and equality all reduce to Dot, and the
 * compound operators are built on the binary ones, so a change there reaches them too. What needs
 * a square root or an arc tangent is not constexpr.
 */
#pragma once

#include "engine/base/Numbers.h"

#include <algorithm>

namespace engine
{
// Two vectors closer than 1e-5 count as equal, since world positions go through parents and back.

struct Vector2
{
    // Zero by default, so Vector2() is the origin, which Normalized returns for lengths up to
    // 1e-5.
    float x = 0, y = 0;

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    // Component by component, not a dot product: {2, 3} * {4, 5} is {8, 15}.
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator/(Vector2 o) const { return {x / o.x, y / o.y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }
    // The squared distance is compared, so the limit is 1e-5 squared and no root is taken.
    // Equality does not carry over: x of 0 equals 0.8e-5, and that equals 1.6e-5, but 0 does not
    // equal 1.6e-5. A vector with a NaN in it equals nothing, not even itself.
    constexpr bool operator==(Vector2 o) const { return Dot(*this - o, *this - o) < 1e-10f; }

    static constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
    // Above 0 when b lies to the left of a.
    static constexpr float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
    static float Distance(Vector2 a, Vector2 b) { return (b - a).Length(); }
    // Degrees from the first direction to the second, above 0 to the left.
    static float SignedAngle(Vector2 from, Vector2 to);
    // Each component is chosen by itself, so the result may be neither input: {1, 5} and {3, 2}
    // give {1, 2}, the low corner of the box round both.
    static constexpr Vector2 Min(Vector2 a, Vector2 b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
    static constexpr Vector2 Max(Vector2 a, Vector2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }

    // Enough for comparing lengths, and takes no root.
    constexpr float SquaredLength() const { return Dot(*this, *this); }
    float Length() const { return std::sqrt(SquaredLength()); }
    // Of length 1; zero stays zero.
    Vector2 Normalized() const { return Length() > 1e-5f ? *this / Length() : Vector2(); }
};

struct Vector3
{
    float x = 0, y = 0, z = 0;

    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator*(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vector3 operator/(Vector3 o) const { return {x / o.x, y / o.y, z / o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }
    // The limit is on the whole distance, not on each component: 0.8e-5 apart in both x and y is
    // about 1.13e-5, and so unequal.
    constexpr bool operator==(Vector3 o) const { return Dot(*this - o, *this - o) < 1e-10f; }

    static constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
    // Left-handed: that of up and forward is right.
    static constexpr Vector3 Cross(Vector3 a, Vector3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
    static float Distance(Vector3 a, Vector3 b) { return (b - a).Length(); }
    // Degrees between two directions, 0 to 180.
    static float Angle(Vector3 a, Vector3 b);
    static constexpr Vector3 Min(Vector3 a, Vector3 b) { return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)}; }
    static constexpr Vector3 Max(Vector3 a, Vector3 b) { return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)}; }

    constexpr float SquaredLength() const { return Dot(*this, *this); }
    float Length() const { return std::sqrt(SquaredLength()); }
    // Of length 1; zero stays zero.
    Vector3 Normalized() const { return Length() > 1e-5f ? *this / Length() : Vector3(); }
};

// Only carries its four floats and has no arithmetic of its own.
struct Vector4
{
    float x = 0, y = 0, z = 0, w = 0;
};

// Lands exactly on the target once it is within step, so repeated calls come to rest there.
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);
// The velocity lives with the caller, who passes the same variable again on each call of one
// movement.
Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float smoothTime, float frameTime, float highestSpeed = INFINITY);
}
