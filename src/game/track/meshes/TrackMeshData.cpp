/*
 * Keeps the settings of one track layer and hands them to its extrusion renderer. RegenerateMesh
 * passes no settings itself, so the hand-over has to come before it. Without a renderer these
 * calls do nothing.
 */
#include "game/track/meshes/TrackMeshData.h"

namespace game
{
ENGINE_FIELDS(TrackMeshData, m_MeshExtrusionRenderer, m_TrackOffset, m_MeshScale, m_LowDefnition, m_MiddleDefiniton, m_HighDefinition,
              m_UVMapping)

void TrackMeshData::UpdateMeshExtrusionRenderer(Ref<TrackPath> path, eTrackDefinition definition)
{
    if (!m_MeshExtrusionRenderer)
        return;
    m_CurrentDefinition = definition;
    m_MeshExtrusionRenderer->SetUVMapping(m_UVMapping);
    // Done on each hand-over, since the renderer by itself looks for the outline only while it has
    // no edges.
    m_MeshExtrusionRenderer->ProcessSilhouetteShape();
    m_MeshExtrusionRenderer->SetPath(path);
    m_MeshExtrusionRenderer->SetTrackDefinition(GetTrackDefinition(definition));
    m_MeshExtrusionRenderer->SetVertexScale(m_MeshScale);
    m_MeshExtrusionRenderer->SetVertexOffset(m_TrackOffset);
}

float TrackMeshData::GetTrackDefinition(eTrackDefinition definition) const
{
    // LOW and NONE both end at the low value.
    return definition == eTrackDefinition::MID    ? m_MiddleDefiniton
           : definition == eTrackDefinition::HIGH ? m_HighDefinition
                                                  : m_LowDefnition;
}

void TrackMeshData::RegenerateMesh(eTrackDefinition definition)
{
    if (!m_MeshExtrusionRenderer)
        return;
    m_MeshExtrusionRenderer->UpdateMesh();
    // There may be no mesh yet, as the renderer builds none without a path.
    if (const Ref<Mesh> mesh = m_MeshExtrusionRenderer->GetMesh())
        mesh->SetName(mesh->Name() + "_" + std::string(NameOf(definition)));
}

void TrackMeshData::SetPath(Ref<TrackPath> path)
{
    if (m_MeshExtrusionRenderer)
        m_MeshExtrusionRenderer->SetPath(path);
}
}
