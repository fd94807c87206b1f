#pragma once

#include "engine/Engine.h"
#include "engine/base/Vector.h"

#include <array>

namespace game
{
// Where a table stands in its place of the row: position, angles and scale.
struct AnchorItemTransformData
{
    Vector3 m_LocalPosition, m_LocalEulerAngles, m_LocalScale{1, 1, 1};

    bool operator==(const AnchorItemTransformData&) const = default;
};

// At the left end of the row, in its middle and at its right end.
struct AnchorTable
{
    float m_Begin = 0, m_End = 0;
    std::array<AnchorItemTransformData, 3> m_Anchors;

    // In between, they blend; beyond the ends nothing changes any more.
    AnchorItemTransformData At(float x) const;
};
}
