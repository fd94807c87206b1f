#pragma once

#include "engine/base/Maths.h"

#include <array>
#include <string>
#include <string_view>

namespace game
{
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;

inline bool IsNaN(Vector2 vector) { return std::isnan(vector.x) || std::isnan(vector.y); }
inline bool IsNaN(Vector3 vector) { return IsNaN(Vector2{vector.x, vector.y}) || std::isnan(vector.z); }
inline bool IsInfinity(Vector2 vector) { return std::isinf(vector.x) || std::isinf(vector.y); }
inline bool IsInfinity(Vector3 vector) { return IsInfinity(Vector2{vector.x, vector.y}) || std::isinf(vector.z); }

// At most a right angle apart. Zero has every direction.
template <class Vector>
bool IsSameDirection(Vector a, Vector b)
{
    return Vector::Dot(a.Normalized(), b.Normalized()) >= 0;
}

// Whether it turns at all: not the one that only zeros make, nor one with something in it that is no number.
inline bool IsValid(Quaternion q) { return (q.x != 0 || q.y != 0 || q.z != 0 || q.w != 0) && !std::isnan(q.x + q.y + q.z + q.w); }

// Such as "(1, 2.5, -3)".
std::string ToInvariantString(Vector2 vector);
std::string ToInvariantString(Vector3 vector);
// From such a text, with brackets or without. What cannot be read is zero, with a warning.
Vector3 ParseVector3(std::string_view text);
// Two whole numbers: "(4, 5)".
std::array<int, 2> ParseWholePair(std::string_view text);
}
