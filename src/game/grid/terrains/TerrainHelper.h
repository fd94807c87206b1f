#pragma once

#include "engine/Engine.h"

namespace game
{
enum class eTerrainType;
class GridObject;
class TerrainComponent;

// Finds grounds by their kind: WHITE_SNOW is the item "WhiteSnow".
class TerrainHelper
{
public:
    static constexpr const char* TERRAIN_PATH = "Prefabs/GridObjects/Terrain/";

    // Both give none, and an error in the log, when there is no such template.
    //
    // A new piece of ground that can be placed.
    static Ref<GridObject> GetTerrainGridObjectClone(eTerrainType terrainType);
    // The ground alone, to be copied by whoever wants it: `piece->UpdateTerrain(…)`.
    static Ref<TerrainComponent> GetTerrainTemplate(eTerrainType terrainType);
};
}
