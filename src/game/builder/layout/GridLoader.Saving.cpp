#include "game/builder/layout/GridLoader.h"

#include "core/json/PemboJson.h"
#include "core/log/Depembo.h"
#include "engine/data/Files.h"
#include "game/builder/BuilderMode.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GearCount.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/stunts/gears/Gear.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/saving/SaveManager.h"

// What a layout's file says. Readers look up entries by name.

namespace game
{
namespace
{
// One that belongs to a piece may be switched off where that covers it whole. Whether the layout can be seen at the moment doesn't count.
bool IsShown(Ref<TerrainComponent> terrain) { return terrain->Owner()->IsActiveSelf() && terrain->IsEnabled(); }

void StoreVector(Hashtable& entry, const char* x, const char* y, const char* z, Vector3 vector)
{
    entry[x] = vector.x;
    entry[y] = vector.y;
    entry[z] = vector.z;
}

void StoreTerrain(Hashtable& entry, const std::string& number, Ref<TerrainComponent> terrain)
{
    entry["TerrainType" + number] = terrain->TerrainType();
    entry["IsTerrainActive" + number] = IsShown(terrain);
}

Hashtable DescribePiece(GridObject& piece)
{
    Hashtable entry{{"SnapObject", piece.ObjectID()},
                    {"ObjectType", piece.GridObjectType()},
                    {"SnapObjectOrientation", piece.Owner()->LocalAngles().y}};
    const Ref<TerrainComponent> terrain = piece.GetTerrainComponent();
    if (const auto several = Cast<MultiTerrainComponent>(terrain))
        for (std::size_t i = 0; i < several->Terrains().size(); ++i)
            StoreTerrain(entry, "_" + std::to_string(i), several->Terrains()[i]);
    else if (terrain)
        StoreTerrain(entry, "", terrain);
    return entry;
}
}

bool GridLoader::SaveGrid(bool saveGearInfo)
{
    Hashtable layout;
    StoreTiles(layout);
    StoreFreeObjects(layout);
    StoreTrains(layout);
    if (saveGearInfo)
        StoreGears(layout);
    else
        layout["GearSpawnedNumber"] = 0;
    try
    {
        WriteFile(GetCustomFilePath(m_BuilderMode->ID()), PemboJson::jsonEncode(layout, true));
        return true;
    }
    catch (const std::exception& error)
    {
        Depembo::LogError(std::string("The layout can't be saved now: ") + error.what());
        return false;
    }
}

void GridLoader::StoreTiles(Hashtable& layout) const
{
    const GridSize& size = m_BuilderMode->GetGrid()->GridSizeParameters();
    layout["GridWidth"] = size.GridWidth();
    layout["GridDepth"] = size.GridDepth();
    for (const Ref<Tile>& tile : m_BuilderMode->GetGrid()->TileList())
    {
        const Ref<GridObject> piece = tile->SnappedObject();
        // What covers several tiles stands on its main one. Over a ghost outside blueprints lies only a preview.
        const bool isHere = piece && piece->AssociatedTile() == tile && (!tile->IsInGhostState() || m_BuilderMode->IsBlueprint());
        layout["TileIndex" + std::to_string(tile->TileIndex())] = isHere ? DescribePiece(*piece) : Hashtable{{"SnapObject", "None"}};
    }
}

void GridLoader::StoreFreeObjects(Hashtable& layout) const
{
    // A copy: those beside the board leave the list.
    const std::vector<Ref<GridObject>> objects = m_BuilderMode->FreeGridObjects();
    for (std::size_t i = 0; i < objects.size(); ++i)
    {
        const Ref<GridObject> object = objects[i];
        if (!object)
            continue;
        const Vector3 position = object->Owner()->Position();
        if (!m_BuilderMode->GetGridHandler()->IsPointWithinGridBound(position, true))
        {
            object->StartDeletionProcess(true, false);
            continue;
        }
        if (object->IsInGhostState())
            continue;
        Hashtable entry{
            {"RoamingObject", object->ObjectID()}, {"ObjectType", object->GridObjectType()}, {"BlueprintObjectIsRevealed", true}};
        StoreVector(entry, "RoamingObjectPosX", "RoamingObjectPosY", "RoamingObjectPosZ", position);
        StoreVector(entry, "RoamingObjectPRotationX", "RoamingObjectRotationY", "RoamingObjectRotationZ", object->Owner()->Angles());
        layout["RoamingIndex" + std::to_string(i)] = std::move(entry);
    }
    layout["RoamingIndexCount"] = objects.size();
}

void GridLoader::StoreTrains(Hashtable& layout) const
{
    const std::vector<Ref<BasicTrain>>& trains = m_BuilderMode->GetTrainController()->TrainsOnGrid();
    for (std::size_t i = 0; i < trains.size(); ++i)
        if (const Ref<Engine> engine = Cast<Engine>(trains[i]))
        {
            Hashtable entry{{"TrainObjectType", engine->GetGridObject()->ObjectID()},
                            {"TrainId", engine->TrainId()},
                            {"ObjectType", engine->GetGridObject()->GridObjectType()},
                            {"TrainRotationY", engine->LastSavableEulerRotation()}};
            StoreVector(entry, "TrainPosX", "TrainPosY", "TrainPosZ", engine->LastSavablePosition());
            layout["TrainIndex" + std::to_string(i)] = std::move(entry);
        }
    layout["TrainCount"] = trains.size();
}

void GridLoader::StoreGears(Hashtable& layout) const
{
    GearCount::Save();
    const std::vector<Ref<Gear>> onGrid = m_BuilderMode->GetGearSpawner()->GearsOnGrid();
    layout["GearSpawnedNumber"] = onGrid.size();
    for (std::size_t i = 0; i < onGrid.size(); ++i)
        layout[GetGearTileIndexSaveKey(int(i))] = onGrid[i]->GridTileIndex();
}
}
