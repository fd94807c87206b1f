#pragma once

#include "engine/base/Ray.h"

namespace engine
{
// A box along the axes. Made without a point it is empty, and lies nowhere.
struct Bounds
{
    Vector3 m_Min{INFINITY, INFINITY, INFINITY}, m_Max{-INFINITY, -INFINITY, -INFINITY};

    static constexpr Bounds Around(Vector3 centre, Vector3 size) { return {centre - size * 0.5f, centre + size * 0.5f}; }

    constexpr bool IsEmpty() const { return !(m_Min.x <= m_Max.x && m_Min.y <= m_Max.y && m_Min.z <= m_Max.z); }
    constexpr Vector3 Centre() const { return IsEmpty() ? Vector3() : (m_Min + m_Max) * 0.5f; }
    constexpr Vector3 Size() const { return IsEmpty() ? Vector3() : m_Max - m_Min; }
    // From the centre to a corner.
    constexpr Vector3 Extents() const { return Size() * 0.5f; }

    constexpr void Add(Vector3 point) { m_Min = Vector3::Min(m_Min, point), m_Max = Vector3::Max(m_Max, point); }
    constexpr void Add(const Bounds& other)
    {
        if (!other.IsEmpty())
            Add(other.m_Min), Add(other.m_Max);
    }

    // Points on its sides included.
    constexpr bool Contains(Vector3 p) const
    {
        return p.x >= m_Min.x && p.x <= m_Max.x && p.y >= m_Min.y && p.y <= m_Max.y && p.z >= m_Min.z && p.z <= m_Max.z;
    }
    constexpr bool Meets(const Bounds& o) const
    {
        return m_Min.x <= o.m_Max.x && m_Max.x >= o.m_Min.x && m_Min.y <= o.m_Max.y && m_Max.y >= o.m_Min.y && m_Min.z <= o.m_Max.z &&
               m_Max.z >= o.m_Min.z;
    }
};
}
