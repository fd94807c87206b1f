/*
 * Hands out a path's points in world space, converting a copy so that the stored points stay
 * unchanged.
 */
#include "core/animation/TweenPath.h"

namespace game
{
ENGINE_FIELDS(TweenPath, m_PathPoints, m_IsLocal, m_PathName)

std::vector<Vector3> TweenPath::GetWorldSpaceNodes() const
{
    std::vector<Vector3> nodes = m_PathPoints;
    if (m_IsLocal)
        for (Vector3& node : nodes)
            node = Owner()->ToWorld(node);
    return nodes;
}
}
