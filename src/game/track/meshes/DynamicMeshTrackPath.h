/*
 * Ties a path to the renderer that draws it, so that a caller can rebuild the mesh on demand.
 */
#pragma once

#include "game/track/meshes/BasePathRenderer.h"

namespace game
{
// A path that shows itself.
class DynamicMeshTrackPath : public TrackPath
{
    ENGINE_CLASS(DynamicMeshTrackPath, TrackPath)

public:
    Ref<BasePathRenderer> PathRenderer() const { return m_PathRenderer; }
    void RefreshMesh();

private:
    Ref<BasePathRenderer> m_PathRenderer;
};
}
