/*
 * Turns the live board into a layout's text and gets it onto the disk, at once through SaveGrid or
 * on another thread through KeepUp. Both record a Fingerprint of the board in m_Written, build the
 * text on the calling thread and collect the result through FinishWriting, which forgets the
 * fingerprint when the write failed. Entries that loading couldn't understand wait in m_Unknown
 * and are written back with the rest. The keys must match those that loading reads.
 */
#include "game/builder/layout/GridLoader.h"

#include "core/json/PemboJson.h"
#include "core/log/Depembo.h"
#include "engine/data/Files.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GearCount.h"
#include "game/grid/board/Board.h"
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

// Its position and angles. What a finger has lifted is still where it was.
std::pair<Vector3, Vector3> PlaceOf(const GridObject& object)
{
    if (const auto& home = object.Hand().Home())
        return {home->m_Position, home->m_Angles};
    return {object.Owner()->Position(), object.RestingAngles()};
}

// The number is empty for a piece with one ground and "_0", "_1" and so on for several, which
// gives keys such as TerrainType_1.
void StoreTerrain(Hashtable& entry, const std::string& number, Ref<TerrainComponent> terrain)
{
    entry["TerrainType" + number] = terrain->TerrainType();
    entry["IsTerrainActive" + number] = IsShown(terrain);
}

Hashtable DescribePiece(GridObject& piece)
{
    Hashtable entry{
        {"SnapObject", piece.ObjectID()}, {"ObjectType", piece.GridObjectType()}, {"SnapObjectOrientation", PlaceOf(piece).second.y}};
    const Ref<TerrainComponent> terrain = piece.GetTerrainComponent();
    if (const auto several = Cast<MultiTerrainComponent>(terrain))
        for (std::size_t i = 0; i < several->Terrains().size(); ++i)
            StoreTerrain(entry, "_" + std::to_string(i), several->Terrains()[i]);
    else if (terrain)
        StoreTerrain(entry, "", terrain);
    return entry;
}
}

// Keeping up

namespace
{
// On any thread. Empty when all is well.
std::string Write(const std::filesystem::path& file, const std::string& text)
{
    // A failure comes back as text rather than as an exception, so that direct and background
    // writes report in the same way through the future.
    try
    {
        WriteFile(file, text);
        return "";
    }
    catch (const std::exception& error)
    {
        return error.what();
    }
}
}

// An empty m_Written stands for a change not yet saved; otherwise it holds the print of the board
// that counts as saved.
void GridLoader::SetChanged(bool hasChanged) { m_Written = hasChanged ? std::nullopt : std::optional(Fingerprint()); }

bool GridLoader::SaveGrid(bool saveGearInfo)
{
    // A background write may still be going to the same file; waiting for it keeps the older text
    // from landing after the newer.
    FinishWriting();
    // The direct write puts its result into a future of its own, so that FinishWriting treats it
    // like one from KeepUp.
    std::promise<std::string> outcome;
    m_Writing = outcome.get_future();
    m_Written = Fingerprint();
    const std::string text = ToText(saveGearInfo);
    outcome.set_value(Write(GetCustomFilePath(m_BuilderMode->ID()), text));
    FinishWriting();
    // The child may open another one now.
    Unwritten().erase(m_BuilderMode->ID());
    // After a failure the text stays in memory, where reading this id finds it before the file.
    if (m_HasFailed)
        Unwritten()[m_BuilderMode->ID()] = text;
    return !m_HasFailed;
}

bool GridLoader::KeepUp()
{
    // Asks without waiting, so a slow disk doesn't hold up the caller, and no second write starts
    // beside a running one.
    if (m_Writing.valid() && m_Writing.wait_for(std::chrono::seconds(0)) == std::future_status::timeout)
        return false;
    FinishWriting();
    if (!HasChanged())
        return false;
    m_Written = Fingerprint();
    Unwritten().erase(m_BuilderMode->ID());
    // Both arguments are worked out here before the other thread starts, so only finished text
    // crosses over and the scene is read on this thread alone.
    m_Writing = std::async(std::launch::async, Write, GetCustomFilePath(m_BuilderMode->ID()), ToText(true));
    return true;
}

void GridLoader::FinishWriting()
{
    if (!m_Writing.valid())
        return;
    const std::string reason = m_Writing.get();
    // A full disk is tried again and again, and told once.
    if (!reason.empty() && !m_HasFailed)
        Depembo::LogError("The layout can't be saved now: " + reason);
    m_HasFailed = !reason.empty();
    if (m_HasFailed)
        m_Written.reset();
}

std::string GridLoader::ToText(bool saveGearInfo)
{
    Hashtable layout;
    StoreTiles(layout);
    StoreFreeObjects(layout);
    StoreTrains(layout);
    if (saveGearInfo)
        StoreGears(layout);
    else
        layout["GearSpawnedNumber"] = 0;
    return PemboJson::jsonEncode(layout, true);
}

// What the file tells

// What covers several tiles stands on its main one.
Ref<GridObject> GridLoader::PieceOn(Ref<Tile> tile, const std::vector<Ref<GridObject>>& held)
{
    // A piece over tiles 5 and 6 whose main tile is 5 is returned for 5 and gives null for 6, so
    // it is stored once.
    if (const Ref<GridObject> piece = tile->SnappedObject())
        return piece->AssociatedTile() == tile ? piece : nullptr;
    // A lifted piece still belongs to the tile it came from, so a save in the middle of a drag
    // doesn't lose it.
    for (const Ref<GridObject>& object : held)
        if (object && object->IsSnappingToGrid() && object->Hand().Home() && object->Hand().Home()->m_Tile == tile)
            return object;
    return {};
}

// Hashes facts that a save writes, so a new kind of stored fact has to be added here too, or its
// change goes unnoticed. The place of a train is left out, so driving alone doesn't count as a
// change.
std::size_t GridLoader::Fingerprint() const
{
    std::size_t print = 0;
    // The multiplication after each fact makes the order count: the same facts in another order
    // give, collisions aside, another print.
    const auto add = [&](const auto&... facts)
    { ((print = (print ^ std::hash<std::remove_cvref_t<decltype(facts)>>()(facts)) * 0x100000001b3), ...); };
    const auto addGround = [&](Ref<TerrainComponent> ground) { add(ground->TerrainType(), IsShown(ground)); };

    const std::vector<Ref<GridObject>> held = m_BuilderMode->DraggedGridObjects();
    for (const Ref<Tile>& tile : m_BuilderMode->GetGrid()->TileList())
        if (const Ref<GridObject> piece = PieceOn(tile, held))
        {
            add(tile->TileIndex(), piece->ObjectID(), PlaceOf(*piece).second.y);
            if (const auto several = Cast<MultiTerrainComponent>(piece->GetTerrainComponent()))
                std::ranges::for_each(several->Terrains(), addGround);
            else if (const Ref<TerrainComponent> ground = piece->GetTerrainComponent())
                addGround(ground);
        }
    for (const Ref<GridObject>& toy : m_BuilderMode->FreeGridObjects())
        if (toy && !toy->IsInGhostState())
        {
            const auto [position, angles] = PlaceOf(*toy);
            add(toy->ObjectID(), position.x, position.y, position.z, angles.x, angles.y, angles.z);
        }
    for (const Ref<BasicTrain>& train : m_BuilderMode->Part<TrainController>()->TrainsOnGrid())
        if (Cast<Engine>(train))
            add(train->TrainId());
    for (const Ref<Gear>& gear : m_BuilderMode->Part<GearSpawner>()->GearsOnGrid())
        add(gear->GridTileIndex());
    return print;
}

void GridLoader::StoreTiles(Hashtable& layout) const
{
    const GridSize& size = m_BuilderMode->GetGrid()->GridSizeParameters();
    layout["GridWidth"] = size.GridWidth();
    layout["GridDepth"] = size.GridDepth();
    const std::vector<Ref<GridObject>> held = m_BuilderMode->DraggedGridObjects();
    for (const Ref<Tile>& tile : m_BuilderMode->GetGrid()->TileList())
    {
        const Ref<GridObject> piece = PieceOn(tile, held);
        const std::string key = "TileIndex" + std::to_string(tile->TileIndex());
        const JsonValue* const unknown = m_Unknown.Find(key);
        // An entry that loading couldn't understand goes back unchanged until a piece stands on
        // its tile; then the piece takes its place.
        if (piece || !unknown)
            layout[key] = piece ? DescribePiece(*piece) : Hashtable{{"SnapObject", "None"}};
        else
            layout[key] = *unknown;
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
        const auto [position, angles] = PlaceOf(*object);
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
        // The first key has a P that the others lack. Loading reads it spelled just so, and a
        // change here alone would lose the x angle.
        StoreVector(entry, "RoamingObjectPRotationX", "RoamingObjectRotationY", "RoamingObjectRotationZ", angles);
        // Numbers follow the list, gaps included: with three objects of which the second is gone,
        // entries 0 and 2 are written and the count starts at 3. Loading passes over a missing
        // number.
        layout["RoamingIndex" + std::to_string(i)] = std::move(entry);
    }
    layout["RoamingIndexCount"] = StoreUnknown(layout, "RoamingIndex", int(objects.size()));
}

void GridLoader::StoreTrains(Hashtable& layout) const
{
    const std::vector<Ref<BasicTrain>>& trains = m_BuilderMode->Part<TrainController>()->TrainsOnGrid();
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
    layout["TrainCount"] = StoreUnknown(layout, "TrainIndex", int(trains.size()));
}

int GridLoader::StoreUnknown(Hashtable& layout, const std::string& kind, int count) const
{
    // Kept entries get new numbers after the known ones, so they overwrite none: with a count of
    // 3, two kept ones become 3 and 4, and 5 is returned.
    for (const auto& [key, value] : m_Unknown)
        if (key.starts_with(kind))
            layout[kind + std::to_string(count++)] = value;
    return count;
}

void GridLoader::StoreGears(Hashtable& layout) const
{
    GearCount::Save();
    const std::vector<Ref<Gear>> onGrid = m_BuilderMode->Part<GearSpawner>()->GearsOnGrid();
    layout["GearSpawnedNumber"] = onGrid.size();
    for (std::size_t i = 0; i < onGrid.size(); ++i)
        layout[GetGearTileIndexSaveKey(int(i))] = onGrid[i]->GridTileIndex();
}
}
