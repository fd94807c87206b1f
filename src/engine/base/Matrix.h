#pragma once

#include "engine/base/Maths.h"

namespace engine
{
// Turns places into others, also as a camera sees them. Four columns: what x, y, z and 1 add.
struct Matrix
{
    Vector4 m_X{1, 0, 0, 0}, m_Y{0, 1, 0, 0}, m_Z{0, 0, 1, 0}, m_W{0, 0, 0, 1};

    static Matrix Placed(Vector3 position, Quaternion rotation, Vector3 scale = {1, 1, 1});
    // What a camera sees ends up between -1 and 1, and so does the depth from near to far. The angle is the vertical one, in
    // degrees; the height is half of it.
    static Matrix Perspective(float angle, float aspect, float near, float far);
    static Matrix Orthographic(float halfHeight, float aspect, float near, float far);

    constexpr Vector4 operator*(Vector4 v) const
    {
        const auto sum = [&](float Vector4::* part) { return m_X.*part * v.x + m_Y.*part * v.y + m_Z.*part * v.z + m_W.*part * v.w; };
        return {sum(&Vector4::x), sum(&Vector4::y), sum(&Vector4::z), sum(&Vector4::w)};
    }
    // The right one comes first.
    constexpr Matrix operator*(const Matrix& o) const { return {*this * o.m_X, *this * o.m_Y, *this * o.m_Z, *this * o.m_W}; }

    // Divided by w, as a perspective needs it.
    constexpr Vector3 Point(Vector3 p) const
    {
        const Vector4 moved = *this * Vector4{p.x, p.y, p.z, 1};
        return Vector3{moved.x, moved.y, moved.z} / moved.w;
    }
    constexpr Vector3 Direction(Vector3 d) const
    {
        const Vector4 turned = *this * Vector4{d.x, d.y, d.z, 0};
        return {turned.x, turned.y, turned.z};
    }
    // Whether it turns shapes inside out.
    constexpr bool IsMirrored() const { return Vector3::Dot(Vector3::Cross(Axis(m_X), Axis(m_Y)), Axis(m_Z)) < 0; }
    // Of any length. What is upright on a surface stays so, however the surface is stretched or mirrored.
    constexpr Vector3 Normal(Vector3 n) const
    {
        const Vector3 x = Axis(m_X), y = Axis(m_Y), z = Axis(m_Z);
        const Vector3 upright = Vector3::Cross(y, z) * n.x + Vector3::Cross(z, x) * n.y + Vector3::Cross(x, y) * n.z;
        return IsMirrored() ? -upright : upright;
    }
    // Not a number where there is none.
    Matrix Inverse() const;

private:
    static constexpr Vector3 Axis(Vector4 column) { return {column.x, column.y, column.z}; }
};
}
