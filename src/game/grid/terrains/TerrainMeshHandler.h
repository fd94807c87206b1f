#pragma once

#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
class Loader;

// Gives a piece another shape on each ground, such as a hill that is snowy in the snow.
class TerrainMeshHandler : public GridObjectComponent
{
    ENGINE_CLASS(TerrainMeshHandler, GridObjectComponent)

public:
    // The shape for a ground, by its asset name. One that is not listed changes nothing.
    void UpdateTerrainMesh(const std::string& terrainName);
    void ScalePunchGhostVisuals() override;
    eGhostPart GhostPart() const override { return eGhostPart::SHAPE; }

private:
    // What the loader is asked for on a ground.
    struct TerrainToLoaderKey
    {
        std::string m_TerrainKey, m_LoaderKey;
        ENGINE_RECORD(m_TerrainKey, m_LoaderKey)
    };

    Ref<Loader> m_MeshLoader;
    std::vector<TerrainToLoaderKey> m_MeshSwaps;
    std::string m_ShownKey;
};
}
