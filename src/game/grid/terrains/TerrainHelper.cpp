#include "game/grid/terrains/TerrainHelper.h"

#include "core/extensions/EnumExtensions.h"
#include "game/catalogue/GameEnums.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/terrains/TerrainComponent.h"

namespace game
{
namespace
{
Ref<GridObject> FindTemplate(eTerrainType terrainType)
{
    const std::string name(NameOf(terrainType));
    const Ref<GridObject> original = Load<GridObject>(TerrainHelper::TERRAIN_PATH + EnumToAssetName(name));
    if (!original)
        LogError("Could not instantiate terrain of type : " + name);
    return original;
}
}

Ref<GridObject> TerrainHelper::GetTerrainGridObjectClone(eTerrainType terrainType)
{
    const Ref<GridObject> original = FindTemplate(terrainType);
    if (!original)
        return {};
    const Ref<GridObject> ground = Instantiate(original);
    ground->Owner()->SetName(original->Owner()->Name());
    return ground;
}

Ref<TerrainComponent> TerrainHelper::GetTerrainTemplate(eTerrainType terrainType)
{
    const Ref<GridObject> original = FindTemplate(terrainType);
    return original ? original->GetTerrainComponent() : nullptr;
}
}
