/*
 * Rebuilds a board from a stored layout. LoadGrid clears the old board, finds the layout for an id
 * and hands it to LoadData, which fills the tiles first, then places free objects and trains,
 * since these may have to ask whether there is something to stand on. On a blueprint the guide is
 * laid down as ghosts before the saved layout goes on top. Entries that can't be understood are
 * kept in m_Unknown for saving. Objects are observed until their visuals are loaded, and
 * GRID_LOADED goes out when none is left to wait for.
 */
#include "game/builder/layout/GridLoader.h"

#include "core/log/Depembo.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/grid/terrains/TerrainHelper.h"
#include "game/stunts/gears/Gear.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(GridLoader, m_BuilderMode)

using Global::Blueprints;

namespace
{
constexpr std::string_view NOTHING = "None";

// Gives the fallback when the entry holds no such value under the key, so an entry with gaps still
// loads.
template <class T>
T Read(const Hashtable& entry, const std::string& key, T otherwise = {})
{
    return entry.TryGetValue<T>(key).value_or(otherwise);
}

Vector3 ReadVector(const Hashtable& entry, const char* x, const char* y, const char* z)
{
    return {Read<float>(entry, x), Read<float>(entry, y), Read<float>(entry, z)};
}

eTerrainType ReadTerrain(const Hashtable& entry, const std::string& key)
{
    return eTerrainType(Read(entry, key, int(eTerrainType::SHORT_GREEN_GRASS)));
}
}

void GridLoader::LoadGrid(bool forceReload, bool firstInstallBlueprintSetup, bool unloadUnusedAssets, const std::string& overrideLoadID)
{
    if (m_Loaded && !forceReload)
        return;
    CollectionData::Initialize(false);
    ClearGrid(unloadUnusedAssets);
    const std::string id = overrideLoadID.empty() ? m_BuilderMode->ID() : overrideLoadID;
    const Hashtable layout = FindLayout(id);
    // Set before LoadData runs, which treats toys, trains and their footing differently on a
    // blueprint.
    m_IsBlueprint = Blueprints::Contains(id);
    if (m_IsBlueprint)
    {
        const Hashtable guide = FindGuide(id, layout);
        // The guide sets the size of the grid and lays down ghosts; the optional second pass lays
        // the same things down as real pieces.
        LoadData(guide, true, true, unloadUnusedAssets);
        if (firstInstallBlueprintSetup)
            LoadData(guide, false, false, unloadUnusedAssets);
    }
    // On a blueprint the grid already stands from the guide, so the saved layout is added to it
    // without generating the grid again.
    if (!layout.empty())
        LoadData(layout, !m_IsBlueprint, false, true);
    MakeEmptyBoard();
    if (!WinnableObjectManager::Instance()->IsGameFinished())
        RestoreGears(layout);
    // Has to be set before the check, which does nothing until loading is through. If the visuals
    // were all ready by then, this call is what sends GRID_LOADED.
    m_Loaded = true;
    CheckVisuals();
}

// Marks the visuals as loaded without a notification, so nobody waiting for GRID_LOADED hears of
// it from here.
void GridLoader::LoadEmptyGrid()
{
    StopObserving();
    MakeEmptyBoard();
    m_TotalPieceCount = int(m_BuilderMode->GetGrid()->TileList().size());
    m_IsBlueprint = false;
    m_Loaded = true;
    m_VisualLoaded = true;
}

// Unless there are tiles.
void GridLoader::MakeEmptyBoard()
{
    const Ref<Grid> grid = m_BuilderMode->GetGrid();
    if (!grid->TileList().empty())
        return;
    grid->GenerateGrid(false);
    m_BuilderMode->GetGridHandler()->Setup();
}

void GridLoader::ClearGrid(bool unloadUnusedAssets)
{
    m_Loaded = false;
    m_VisualLoaded = false;
    // Otherwise entries kept from the last board would be saved into the next one.
    m_Unknown = {};
    StopObserving();
    for (const Ref<GridObject>& object : std::exchange(m_BuilderMode->FreeGridObjects(), {}))
        if (object)
            Destroy(object->Owner());
    if (const Ref<TrainController> trains = m_BuilderMode->Part<TrainController>())
    {
        // Both loops go over copies, since removing a train may shorten the list that is being
        // walked.
        for (const Ref<BasicTrain>& train : std::vector(trains->TrainsOnTrack()))
            trains->RemoveTrain(train);
        for (const Ref<BasicTrain>& train : std::vector(trains->TrainsOnGrid()))
        {
            trains->RemoveTrainOnGrid(train);
            if (train)
                Destroy(train->GetGridObject()->Owner());
        }
    }
    m_BuilderMode->GetGrid()->ClearGrid(unloadUnusedAssets);
}

GridSize GridLoader::SizeOf(const Hashtable& layout) { return {Read<int>(layout, "GridWidth"), Read<int>(layout, "GridDepth")}; }
// The saved layout goes along because a blueprint begun on a screen of another shape keeps the
// size of that screen's map.
GridSize GridLoader::BlueprintSize(const std::string& id) { return SizeOf(FindGuide(id, FindLayout(id))); }

void GridLoader::LoadData(const Hashtable& layout, bool initializeGrid, bool isGhost, bool unloadUnusedAssets)
{
    const Ref<Grid> grid = m_BuilderMode->GetGrid();
    const GridSize size = SizeOf(layout);
    if (initializeGrid)
    {
        grid->SetGridSizeParameters(size);
        grid->GenerateGrid(unloadUnusedAssets);
        m_BuilderMode->GetGridHandler()->Setup();
        CountGears();
    }
    // Each pass starts the count anew with one for each tile, and LoadTile adds one for each tile
    // that names a piece: 4 by 3 tiles with 5 pieces make 17.
    m_TotalPieceCount = size.GridWidth() * size.GridDepth();

    // What goes wrong with one of them leaves its place empty.
    const auto load = [&](const char* kind, int index, auto&& place)
    {
        const std::string key = kind + std::to_string(index);
        const JsonValue* const value = layout.Find(key);
        const Hashtable* const entry = value ? value->As<Hashtable>() : nullptr;
        // What goes wrong on a tile stays in the file as it is. A free thing may be there by then, and would come twice.
        bool isUnderstood = !value || (entry && std::string_view(kind) != "TileIndex");
        // If place doesn't come to its end, isUnderstood keeps the value set above; otherwise its
        // answer decides whether the entry is kept.
        if (entry)
            Guarded(this, key, [&] { isUnderstood = place(*entry); });
        else if (value)
            Depembo::LogWarning("The layout's entry " + key + " says nothing that could be understood");
        if (!isUnderstood)
            m_Unknown[key] = *value;
    };
    for (const Ref<Tile>& tile : std::vector(grid->TileList()))
        load("TileIndex", tile->TileIndex(), [&](const Hashtable& entry) { return LoadTile(tile, entry, isGhost); });
    // Nothing can stand on what isn't understood, and nobody knows how many tiles that covers. It waits in the file, too.
    const bool isAllUnderstood = m_Unknown.empty();
    // After a tile that wasn't understood, a free thing or a train loads only where an object is
    // found at its x and z; the height is taken as 0 for that question. Blueprints skip the test.
    const auto canStand = [&](const Hashtable& entry, const char* x, const char* z)
    {
        return isAllUnderstood || m_IsBlueprint ||
               m_BuilderMode->GetGridHandler()->GetGridObjectAtWorldPosition({Read<float>(entry, x), 0, Read<float>(entry, z)});
    };
    for (int i = 0; i < Read<int>(layout, "RoamingIndexCount"); ++i)
        load("RoamingIndex", i, [&](const Hashtable& entry)
             { return canStand(entry, "RoamingObjectPosX", "RoamingObjectPosZ") && LoadFreeGridObject(entry, isGhost); });
    // The child chooses the engines of a blueprint.
    for (int i = 0; i < Read<int>(layout, "TrainCount") && !m_IsBlueprint; ++i)
        load("TrainIndex", i, [&](const Hashtable& entry) { return canStand(entry, "TrainPosX", "TrainPosZ") && LoadTrain(entry); });
}

// Returns null when the type has no folder or the item can't be loaded; the methods that load an
// entry then return false, and the entry is kept.
Ref<GridObject> GridLoader::MakeObject(const std::string& id, eGridObjectType type)
{
    const auto& paths = Global::TrayItemData::TRAY_ITEM_PATHS;
    if (!paths.contains(type))
    {
        LogWarning("<color=red>Could not find snappedObjectId : " + id + " in TRAY_ITEM_PATHS dictionary.</color>");
        return {};
    }
    const Ref<GridObject> object = BuilderItemLoader::LoadGridObject(id, paths.at(type).TemplateFolderPath());
    if (!object)
    {
        Depembo::LogWarning("SnappedObject is null");
        return {};
    }
    object->SetBoard(m_BuilderMode);
    // Observed before LoadToGrid is called, so that news of its visuals isn't missed. While it is
    // in the list, it holds back GRID_LOADED.
    object->RegisterObserver(this);
    m_ObservedGridObjects.push_back(object);
    return object;
}

bool GridLoader::LoadTile(Ref<Tile> tile, const Hashtable& entry, bool isGhost)
{
    const std::string id = Read<std::string>(entry, "SnapObject", std::string(NOTHING));
    if (id == NOTHING)
        return true;
    ++m_TotalPieceCount;
    const Ref<GridObject> object = MakeObject(id, CollectionData::GetTrayFromItem(id));
    if (!object)
        return false;
    object->Owner()->SetPosition(tile->Owner()->Position());
    object->Owner()->SetLocalAngles({0, Read<float>(entry, "SnapObjectOrientation"), 0});
    LoadTerrain(object, entry, isGhost);
    if (isGhost)
        object->SetToGhostState();
    object->LoadToGrid(true, false);
    // Below its piece it is hidden, and never done.
    if (const Ref<GridObject> ghost = tile->GhostObject(); ghost && !isGhost)
        StopObserving(ghost);
    return true;
}

// The ground that the child has given it.
void GridLoader::LoadTerrain(Ref<GridObject> object, const Hashtable& entry, bool isGhost)
{
    const Ref<TerrainComponent> terrain = object->GetTerrainComponent();
    if (!terrain)
        return;
    if (const Ref<MultiTerrainComponent> several = Cast<MultiTerrainComponent>(terrain))
    {
        for (int i = 0; i < int(several->Terrains().size()); ++i)
            LoadTerrainOfTile(several, i, entry);
        return;
    }
    const eTerrainType type = ReadTerrain(entry, "TerrainType");
    if (terrain->TerrainType() != type)
        object->UpdateTerrain(TerrainHelper::GetTerrainTemplate(type), false);
    // The component is asked for again, since the change of ground above may have put another in
    // place. A ghost ignores whether the ground was stored as hidden.
    if (!isGhost)
        object->GetTerrainComponent()->Owner()->SetActive(Read(entry, "IsTerrainActive", true));
}

void GridLoader::LoadTerrainOfTile(Ref<MultiTerrainComponent> terrains, int index, const Hashtable& entry)
{
    const std::string number = "_" + std::to_string(index);
    const eTerrainType type = ReadTerrain(entry, "TerrainType" + number);
    // A tile without its own key keeps the ground it came with, whereas a piece with a single
    // ground falls back to short green grass.
    if (!entry.ContainsKey("TerrainType" + number))
        return;
    if (terrains->Terrains()[index]->TerrainType() != type)
        if (const Ref<TerrainComponent> ground = TerrainHelper::GetTerrainTemplate(type))
            terrains->UpdateTerrain(Instantiate(ground), index);
    terrains->Terrains()[index]->Owner()->SetActive(Read(entry, "IsTerrainActive" + number, true));
}

bool GridLoader::LoadFreeGridObject(const Hashtable& entry, bool isGhost)
{
    const std::string id = Read<std::string>(entry, "RoamingObject");
    const Ref<GridObject> object =
        id.empty() ? Ref<GridObject>() : MakeObject(id, eGridObjectType(Read(entry, "ObjectType", int(eGridObjectType::TERRAIN))));
    // No id means that there is nothing to load, and the entry can go; an id without an object
    // returns false, which keeps the entry.
    if (!object)
        return id.empty();
    object->Owner()->SetPosition(ReadVector(entry, "RoamingObjectPosX", "RoamingObjectPosY", "RoamingObjectPosZ"));
    object->LoadToGrid(true, false);
    object->Owner()->SetAngles(ReadVector(entry, "RoamingObjectPRotationX", "RoamingObjectRotationY", "RoamingObjectRotationZ"));
    // Only a blueprint needs more here: a toy from the ghost pass becomes a ghost, and one from
    // another pass has its placement checked.
    if (isGhost && m_IsBlueprint)
        object->SetToGhostState();
    else if (m_IsBlueprint)
        m_BuilderMode->CheckToyPlacement(object, false);
    return true;
}

bool GridLoader::LoadTrain(const Hashtable& entry)
{
    const std::string id = Read<std::string>(entry, "TrainObjectType"), trainId = Read<std::string>(entry, "TrainId");
    // An engine with an unknown TrainId is turned away before anything is made, so there is
    // nothing to undo and its entry is kept.
    if (!id.empty() && !MemberNamed<eEngineId>(trainId))
        return false;
    const Ref<GridObject> made =
        id.empty() ? Ref<GridObject>() : MakeObject(id, eGridObjectType(Read(entry, "ObjectType", int(eGridObjectType::TRAIN))));
    const Ref<GridObjectVehicle> object = Cast<GridObjectVehicle>(made);
    if (made && !object)
        Destroy(made->Owner());
    if (!object)
        return id.empty();
    object->InitializeTrain(trainId);
    const Vector3 position = ReadVector(entry, "TrainPosX", "TrainPosY", "TrainPosZ");
    const Vector3 angles{0, Read<float>(entry, "TrainRotationY"), 0};
    const auto putThere = [&]
    {
        object->Owner()->SetPosition(position);
        object->Owner()->SetAngles(angles);
    };
    // Placed before loading so that snapping starts from the stored place, and again afterwards
    // because snapping may shift the engine.
    putThere();
    object->LoadToGrid(false, true);
    object->SnapToGrid(false, true);
    putThere();
    if (const Ref<TrainController> trains = m_BuilderMode->Part<TrainController>())
        trains->FindRoom(*object->Train());
    // A train off the board is deleted yet counts as understood, so its entry isn't kept.
    if (!m_BuilderMode->GetGridHandler()->IsPointWithinGridBound(position, true))
        object->StartDeletionProcess(true, false);
    return true;
}

// The gears that were collected on other boards count here too.
void GridLoader::CountGears()
{
    GearCount::Load();
    VOController::SetGearCollectedVOCounter(GearCount::Collected());
}

// As many of those that lay on the board as are still needed.
void GridLoader::RestoreGears(const Hashtable& layout)
{
    // With 10 needed, 8 confirmed and 5 stored, the first 2 are looked at; once enough are
    // confirmed, the loop doesn't run.
    const int needed = GearCount::Needed() - GearCount::Confirmed();
    const int count = std::min(needed, Read<int>(layout, "GearSpawnedNumber"));
    for (int i = 0; i < count; ++i)
    {
        const int index = Read<int>(layout, GetGearTileIndexSaveKey(i));
        const Ref<Tile> tile = index > 0 ? m_BuilderMode->GetTileByIndex(index) : Ref<Tile>();
        const Ref<Gear> gear = tile ? m_BuilderMode->Part<GearSpawner>()->GetRandomUnSpawnedGear() : Ref<Gear>();
        if (gear)
            gear->InitializeWithoutAnimation(tile->AttachedObjectsAnchor()->Position(), index,
                                             tile->SnappedObject() && tile->SnappedObject()->GetGridComponent<TrackPieceComponent>());
    }
}

void GridLoader::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    const auto news = arguments.Get<sNotification>();
    const Ref<GridObject> object = Cast<GridObject>(subject);
    if (!object || !news || news->Key != GridObject::GRID_OBJECT_VISUALS_LOADED)
        return;
    StopObserving(object);
    CheckVisuals();
}

void GridLoader::CheckVisuals()
{
    // Some are gone before they could be seen, or hidden below a hint.
    std::erase_if(m_ObservedGridObjects, [](const Ref<GridObject>& object) { return !object || !object->Owner()->IsActiveSelf(); });
    // Without m_Loaded, a list that runs empty in the middle of a load would pass for the end;
    // m_VisualLoaded keeps the notification to one for each load.
    if (!m_Loaded || m_VisualLoaded || !m_ObservedGridObjects.empty())
        return;
    m_VisualLoaded = true;
    NotifyObservers(sNotification(GRID_LOADED));
}

// The object comes by value, so erasing its entry from the list can't take away the reference in
// use.
void GridLoader::StopObserving(Ref<GridObject> object)
{
    object->UnregisterObserver(this);
    std::erase(m_ObservedGridObjects, object);
}

void GridLoader::StopObserving()
{
    for (const Ref<GridObject>& object : std::exchange(m_ObservedGridObjects, {}))
        if (object)
            object->UnregisterObserver(this);
}

void GridLoader::OnDestroy()
{
    SubjectObserver::OnDestroy();
    StopObserving();
}
}
