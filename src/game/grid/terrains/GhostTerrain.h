/*
 * Declares a component that keeps two visuals below one anchor and swaps them when the highlight
 * changes.
 */
#pragma once

#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
class Loader;

// Shows in a blueprint where a ground is still to be painted.
class GhostTerrain : public GridObjectComponent
{
    ENGINE_CLASS(GhostTerrain, GridObjectComponent)

public:
    static constexpr const char* GHOST_TERRAIN_KEY = "Ghost";
    static constexpr const char* GHOST_HIGHLIGHT_TERRRAIN_KEY = "GhostHighlight";

    Ref<SceneObject> TerrainVisualAnchor() const { return m_TerrainAnchor; }
    void SetGhostHighlight(bool highlighted) override;

protected:
    void OnCreate() override;

private:
    Ref<Loader> m_Loader;
    Ref<SceneObject> m_TerrainAnchor;
    // Null before OnCreate, and after it too if the loader or the anchor is missing.
    Ref<SceneObject> m_GhostVisual, m_GhostHighlightVisual;
};
}
