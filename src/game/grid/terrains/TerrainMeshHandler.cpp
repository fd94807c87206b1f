/*
 * Swaps the loaded shape of a piece when its ground changes, and keeps the key of the current
 * shape so that it isn't loaded twice in a row.
 */
#include "game/grid/terrains/TerrainMeshHandler.h"

#include "game/grid/pieces/effects/PopUp.h"
#include "ui/loading/Loader.h"

namespace game
{
ENGINE_FIELDS(TerrainMeshHandler, m_MeshLoader, m_MeshSwaps)

void TerrainMeshHandler::UpdateTerrainMesh(const std::string& terrainName)
{
    const auto swap = std::ranges::find(m_MeshSwaps, terrainName, &TerrainToLoaderKey::m_TerrainKey);
    // Two grounds with the same loader key share a shape, so going from one to the other loads
    // nothing.
    if (swap == m_MeshSwaps.end() || swap->m_LoaderKey.empty() || !m_MeshLoader || swap->m_LoaderKey == m_ShownKey)
        return;
    m_ShownKey = swap->m_LoaderKey;
    const Ref<SceneObject> parent = m_MeshLoader->Owner();
    if (parent->ChildCount() > 0)
        Destroy(parent->Child(0));
    m_AutoLoadedVisuals = m_MeshLoader->LoadAndAssignAssetAsChildren(swap->m_LoaderKey, parent, sAssignment::ToParent(true));
    OnAutoLoaderCompletion();
    // The ghost look was given to the old shape, so the new one needs it too.
    if (m_IsGhostMode)
        UpdateGhostVisuals();
}

void TerrainMeshHandler::ScalePunchGhostVisuals() { PopUp(m_AutoLoadedVisuals); }
}
