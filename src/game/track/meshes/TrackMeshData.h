#pragma once

#include "game/track/meshes/MeshExtrusionRenderer.h"

namespace game
{
// How finely a track is built.
enum class eTrackDefinition
{
    LOW,
    MID,
    HIGH,
    NONE,
};

// One layer of a track, such as its left rail, and how it lies on the path.
class TrackMeshData : public Component
{
    ENGINE_CLASS(TrackMeshData, Component)

public:
    Ref<MeshExtrusionRenderer> GetMeshExtrusionRenderer() const { return m_MeshExtrusionRenderer; }

    // Gives the renderer all its settings.
    void UpdateMeshExtrusionRenderer(Ref<TrackPath> path, eTrackDefinition definition);
    float GetTrackDefinition(eTrackDefinition definition) const;
    // Builds the mesh, whose name tells the definition.
    void RegenerateMesh(eTrackDefinition definition);
    void SetPath(Ref<TrackPath> path);

private:
    Ref<MeshExtrusionRenderer> m_MeshExtrusionRenderer;
    Vector3 m_TrackOffset;
    Vector3 m_MeshScale{1, 1, 1};
    float m_LowDefnition = 0.1f, m_MiddleDefiniton = 0.25f, m_HighDefinition = 0.5f;
    eUVMapping m_UVMapping = eUVMapping::DISTANCE;
    eTrackDefinition m_CurrentDefinition = eTrackDefinition::MID;
};
}
