/*
 * Builds a prefab path from the name of a terrain type, loads the piece that lies there and
 * returns the terrain component that this piece carries.
 */
#include "game/grid/terrains/TerrainHelper.h"

#include "core/extensions/EnumExtensions.h"
#include "game/catalogue/GameEnums.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/terrains/TerrainComponent.h"

namespace game
{
Ref<TerrainComponent> TerrainHelper::GetTerrainTemplate(eTerrainType terrainType)
{
    const std::string name(NameOf(terrainType));
    if (const Ref<GridObject> original = Load<GridObject>(TERRAIN_PATH + EnumToAssetName(name)))
        return original->GetTerrainComponent();
    LogError("Could not instantiate terrain of type : " + name);
    return {};
}
}
