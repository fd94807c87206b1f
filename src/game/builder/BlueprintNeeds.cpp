/*
 * Compares the ghosts on the current board, which stand for what the blueprint wants, with the
 * pieces that are there. Gather fills s_Needed with a list of ids for each tray, while FindMissing
 * works out what is missing from the board anew at each question. A tray is complete when none of
 * its needed ids is among the missing ones, so Gather has to come before questions about trays: a
 * tray with no list counts as complete.
 */
#include "game/builder/BlueprintNeeds.h"

#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "persistence/saving/UserPreferences.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
namespace
{
using eTray = eGridObjectType;

std::string AssetNameOf(const TerrainComponent& ground) { return EnumToAssetName(NameOf(ground.TerrainType())); }
// The ghost of a ground goes when the ground is painted.
bool IsShown(const TerrainComponent& ground) { return ground.TerrainVisualAnchor() && ground.TerrainVisualAnchor()->IsActive(); }

// Has no trays until Gather makes them, and AddNeeded doesn't make any itself.
PerRun<std::map<eTray, std::vector<std::string>>> s_Needed;

// Two missing pieces of the same id give one id, but a count of 2. The trays go by the ids, the
// completion ratio by the count.
struct sMissing
{
    // Each id once.
    std::vector<std::string> m_Ids;
    // Each single piece counts.
    int m_PieceCount = 0;
};

void AddNeeded(eTray type, const std::string& id)
{
    if (const auto tray = s_Needed->find(type); tray != s_Needed->end())
        AddIfNewAndValid(tray->second, id);
    else
        LogError("Could not initilze tray for free roaming item : " + id + " set to category : " + std::string(NameOf(type)));
}

void Add(sMissing& missing, const std::string& id)
{
    AddIfNewAndValid(missing.m_Ids, id);
    ++missing.m_PieceCount;
}

void AddMissingOn(const Tile& tile, sMissing& missing)
{
    const Ref<GridObject> ghost = tile.GhostObject(), snapped = tile.SnappedObject();
    // A tile without a ghost wants nothing, whatever stands on it.
    if (!ghost)
        return;
    if (ghost->GridObjectType() != eTray::TERRAIN)
    {
        if (!snapped)
            Add(missing, ghost->ObjectID());
        // Painted, but nothing stands there.
        else if (snapped->GridObjectType() == eTray::TERRAIN)
            AddIfNewAndValid(missing.m_Ids, ghost->ObjectID());
    }
    const Ref<TerrainComponent> ground = ghost->GetTerrainComponent();
    // Several grounds on one tile are judged one by one, by whether their ghosts still show. A
    // single ground is missing only while its ghost shows and nothing has been snapped to the
    // tile.
    if (const auto grounds = Cast<MultiTerrainComponent>(ground))
    {
        for (const Ref<TerrainComponent>& part : grounds->Terrains())
            if (part && part->GetGridObject() && IsShown(*part))
                Add(missing, AssetNameOf(*part));
    }
    else if (ground && !snapped && IsShown(*ground))
        Add(missing, AssetNameOf(*ground));
}

// An empty result and none differ: without a board nothing is missing, while after an error
// nothing can be said.
std::optional<sMissing> FindMissing()
{
    sMissing missing;
    const Ref<Board> board = Board::Current();
    if (!board)
        return missing;
    try
    {
        for (const Ref<Tile>& tile : board->GetGridHandler()->GridTiles())
            AddMissingOn(*tile, missing);
        for (const Ref<GridObject>& piece : board->FreeGridObjects())
            if (piece && piece->IsInGhostState())
                Add(missing, piece->ObjectID());
        return missing;
    }
    catch (const std::exception& error)
    {
        PemboTelemetry::LogEvent("GetRemainingUnplacedObjectsFailed",
                                 {{"Error Message", error.what()},
                                  {"Call Stack", StackTrace()},
                                  {"Android Quality Level", std::to_string(UserPreferences::Load(GameConstants::ANDROID_QUALITY_KEY, 0))}});
        // This is no value at all, not an empty sMissing. What was found before the error is
        // dropped, so half a list can't pass for a complete blueprint.
        return {};
    }
}
}

// Needed

const std::vector<std::string>& BlueprintNeeds::SortedGridItems(eTray tray)
{
    // The method returns a reference, so the empty answer has to outlive the call.
    static const std::vector<std::string> s_None;
    const auto found = s_Needed->find(tray);
    return found == s_Needed->end() ? s_None : found->second;
}

void BlueprintNeeds::Gather()
{
    // Without a board, the needs gathered before stay as they are.
    const Ref<Board> board = Board::Current();
    if (!board)
        return;
    *s_Needed = {{eTray::TRAIN, {}}, {eTray::TRACK, {}}, {eTray::STUNT, {}}, {eTray::TOY, {}}, {eTray::TERRAIN, {}}};
    for (const Ref<Tile>& tile : board->GetGridHandler()->GridTiles())
    {
        const Ref<GridObject> ghost = tile->GhostObject();
        if (!ghost)
            continue;
        // A ghost that is only ground is listed by the name of its terrain below, not by its own
        // id. A piece with ground under it adds to two trays.
        if (ghost->GridObjectType() != eTray::TERRAIN)
            AddNeeded(ghost->GridObjectType(), ghost->ObjectID());
        Ref<TerrainComponent> ground = ghost->GetTerrainComponent();
        // Of several grounds, the one at the tile's own position is taken.
        if (const auto grounds = Cast<MultiTerrainComponent>(ground))
            ground = grounds->GetTerrainFromWorldPosition(tile->Owner()->Position(), false);
        if (ground)
            AddNeeded(eTray::TERRAIN, AssetNameOf(*ground));
    }
    // Unlike in FindMissing, pieces count here whether they are ghosts or not, since they are
    // needed either way.
    for (const Ref<GridObject>& piece : board->FreeGridObjects())
        if (piece)
            AddNeeded(piece->GridObjectType(), piece->ObjectID());
}

// Missing

std::optional<std::vector<std::string>> BlueprintNeeds::GetRemainingUnplacedObjects()
{
    const auto missing = FindMissing();
    return missing ? std::optional(missing->m_Ids) : std::nullopt;
}

bool BlueprintNeeds::AreAllObjectsPlaced()
{
    const auto missing = GetRemainingUnplacedObjects();
    // If it can't be told what is missing, the answer is false.
    return missing && missing->empty();
}

// A tray of A and B is incomplete while B remains. The caller passes the remaining ids, so several
// trays can be checked after one walk over the board.
bool BlueprintNeeds::AreAllObjectsPlacedByTray(const std::vector<std::string>& remaining, eTray tray)
{
    return std::ranges::none_of(SortedGridItems(tray),
                                [&](const std::string& id) { return std::ranges::find(remaining, id) != remaining.end(); });
}

std::set<eTray> BlueprintNeeds::CompleteTrays()
{
    std::set<eTray> complete;
    // After an error the set stays empty, so no tray counts as complete.
    if (const auto remaining = GetRemainingUnplacedObjects())
        for (const eTray tray : {eTray::TERRAIN, eTray::TRACK, eTray::STUNT, eTray::TOY})
            if (AreAllObjectsPlacedByTray(*remaining, tray))
                complete.insert(tray);
    return complete;
}

float BlueprintNeeds::CalculateCompletionRatio()
{
    const auto missing = FindMissing();
    const Ref<GridLoader> layout = Board::PartOf<GridLoader>(Board::Current());
    const int total = layout ? layout->TotalPieceCount() : 0;
    // With 20 pieces in all and 5 missing, it is 15 / 20 = 0.75. No layout or an empty one gives 0
    // and avoids dividing by zero.
    return missing && total > 0 ? float(total - missing->m_PieceCount) / float(total) : 0;
}

bool BlueprintNeeds::CheckSnappedObjectCompletion(const std::vector<Ref<Tile>>& tiles)
{
    const auto isComplete = [](const Ref<Tile>& tile)
    {
        const Ref<GridObject> wanted = tile->GhostObject(), piece = tile->SnappedObject();
        if (!wanted || !piece || piece->ObjectID() != wanted->ObjectID())
            return false;
        const Ref<TerrainComponent> wantedGround = wanted->GetTerrainComponent(), ground = piece->GetTerrainComponent();
        // Here each ground of the piece must be active; their types aren't compared.
        if (const auto grounds = Cast<MultiTerrainComponent>(ground))
            return std::ranges::all_of(grounds->Terrains(), [](const auto& part) { return part->IsActiveAndEnabled(); });
        // Where either side has no ground, there is nothing to compare.
        return !ground || !wantedGround || ground->TerrainType() == wantedGround->TerrainType();
    };
    // An empty list counts as complete, as it does for toys below.
    return std::ranges::all_of(tiles, isComplete);
}

bool BlueprintNeeds::CheckToyCompletion(const std::vector<Ref<GridObject>>& toys)
{
    return std::ranges::none_of(toys, [](const Ref<GridObject>& toy) { return toy->IsInGhostState(); });
}

// Toys

bool BlueprintNeeds::CheckToyPlacement(Ref<GridObject> toy, bool playPlacementParticles)
{
    const Ref<Board> board = Board::Current();
    return toy && board && board->CheckToyPlacement(toy, playPlacementParticles);
}
}
