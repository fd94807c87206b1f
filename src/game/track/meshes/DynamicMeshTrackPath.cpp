/*
 * Has the renderer build its mesh along this path; without one nothing happens.
 */
#include "game/track/meshes/DynamicMeshTrackPath.h"

namespace game
{
ENGINE_FIELDS(DynamicMeshTrackPath, m_PathRenderer)

void DynamicMeshTrackPath::RefreshMesh()
{
    if (!m_PathRenderer)
        return;
    m_PathRenderer->SetPath(this);
    m_PathRenderer->UpdateMesh();
}
}
