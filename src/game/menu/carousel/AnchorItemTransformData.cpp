/*
 * Blends a table's pose from three anchors by how far x lies from the middle.
 */
#include "game/menu/carousel/AnchorItemTransformData.h"

#include "engine/base/Maths.h"

namespace game
{
AnchorItemTransformData AnchorTable::At(float x) const
{
    const bool isLeft = x < 0;
    const AnchorItemTransformData &middle = m_Anchors[1], &end = m_Anchors[isLeft ? 0 : 2];
    // With m_Begin at -512, x = -256 gives 0.5, and x = -900 is held at 1.
    const float ratio = Clamp01(x / (isLeft ? m_Begin : m_End));
    return {Lerp(middle.m_LocalPosition, end.m_LocalPosition, ratio), Lerp(middle.m_LocalEulerAngles, end.m_LocalEulerAngles, ratio),
            Lerp(middle.m_LocalScale, end.m_LocalScale, ratio)};
}
}
