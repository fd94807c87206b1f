#pragma once

#include "engine/Engine.h"

namespace game
{
enum class eTerrainType;
class GridObject;

class TerrainHelper
{
public:
    static constexpr const char* TERRAIN_PATH = "Prefabs/GridObjects/Terrain/";

    // A new piece of ground. None, and an error in the log, when there is no such template.
    static Ref<GridObject> GetTerrainGridObjectClone(eTerrainType terrainType);
};
}
