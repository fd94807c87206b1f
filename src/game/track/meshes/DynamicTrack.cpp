/*
 * Builds a whole railway at its start in two passes: first the meshes of all paths, then their
 * seams and props.
 */
#include "game/track/meshes/DynamicTrack.h"

#include "game/track/meshes/DynamicMeshTrackPath.h"
#include "game/track/meshes/DynamicTrackMesh.h"

namespace game
{
ENGINE_FIELDS(DynamicTrackPiece)
ENGINE_FIELDS(DynamicTrack, m_TrackPieces)

void DynamicTrack::Populate() { m_TrackPieces = Owner()->GetAllBelow<DynamicTrackPiece>(); }

void DynamicTrack::OnStart()
{
    Populate();
    std::vector<Ref<DynamicTrackMesh>> built;
    for (const Ref<DynamicTrackPiece>& piece : m_TrackPieces)
        for (const Ref<DynamicMeshTrackPath>& path : piece->Owner()->GetAllBelow<DynamicMeshTrackPath>())
        {
            // This may try seams already, while a neighbour further on isn't built yet.
            path->RefreshMesh();
            if (const Ref<DynamicTrackMesh> mesh = Cast<DynamicTrackMesh>(path->PathRenderer()))
                built.push_back(mesh);
        }
    // Seams need the meshes of both sides.
    for (const Ref<DynamicTrackMesh>& mesh : built)
    {
        mesh->ConnectToOtherPathsMeshes();
        // Empty distances let the spacing begin afresh on each path.
        mesh->BakeProps({});
    }
}
}
