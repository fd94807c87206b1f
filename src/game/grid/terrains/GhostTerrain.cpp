/*
 * Loads a plain and a highlighted visual under one anchor and shows one of them at a time.
 */
#include "game/grid/terrains/GhostTerrain.h"

#include "ui/loading/Loader.h"

namespace game
{
ENGINE_FIELDS(GhostTerrain, m_Loader, m_TerrainAnchor)

void GhostTerrain::OnCreate()
{
    Super::OnCreate();
    if (!m_Loader || !m_TerrainAnchor)
        return;
    const sAssignment how = sAssignment::ToParent(true, true);
    m_GhostVisual = m_Loader->LoadAndAssignAssetAsChildren(GHOST_TERRAIN_KEY, m_TerrainAnchor, how);
    m_GhostHighlightVisual = m_Loader->LoadAndAssignAssetAsChildren(GHOST_HIGHLIGHT_TERRRAIN_KEY, m_TerrainAnchor, how);
    // Without this both would be left as they were loaded, one over the other.
    SetGhostHighlight(false);
}

void GhostTerrain::SetGhostHighlight(bool highlighted)
{
    // Each is checked by itself, as OnCreate may have left them null.
    if (m_GhostVisual)
        m_GhostVisual->SetActive(!highlighted);
    if (m_GhostHighlightVisual)
        m_GhostHighlightVisual->SetActive(highlighted);
}
}
