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

    // To be copied by whoever wants it: `piece->UpdateTerrain(…)`. None, and an error in the log, when there is no such template.
    static Ref<TerrainComponent> GetTerrainTemplate(eTerrainType terrainType);
};
}
