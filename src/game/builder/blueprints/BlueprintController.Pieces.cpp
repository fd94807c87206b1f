// What a blueprint needs, and what of it is still missing.

#include "game/builder/blueprints/BlueprintController.h"

#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "settings/UserPreferences.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
namespace
{
using eTray = eGridObjectType;

std::string AssetNameOf(const TerrainComponent& ground) { return EnumToAssetName(NameOf(ground.TerrainType())); }
// The ghost of a ground goes when the ground is painted.
bool IsShown(const TerrainComponent& ground) { return ground.TerrainVisualAnchor() && ground.TerrainVisualAnchor()->IsActive(); }
}

// Needed

const std::vector<std::string>& BlueprintController::SortedGridItems(eTray tray) const
{
    // Callers get a reference, so the answer for an unknown tray must outlive the call. The static
    // empty list does, where a local one would not.
    static const std::vector<std::string> s_None;
    const auto found = m_SortedGridItems.find(tray);
    return found == m_SortedGridItems.end() ? s_None : found->second;
}

// Only the trays that GatherNeeded has laid out take ids. Any other type is logged and dropped, so
// a new kind of piece needs its own entry there first.
void BlueprintController::AddNeeded(eTray type, const std::string& id)
{
    if (const auto tray = m_SortedGridItems.find(type); tray != m_SortedGridItems.end())
        AddIfNewAndValid(tray->second, id);
    else
        LogError("Could not initilze tray for free roaming item : " + id + " set to category : " + std::string(NameOf(type)));
}

void BlueprintController::GatherNeeded(BuilderMode& builderMode)
{
    // The whole map is replaced, so nothing of an earlier layout stays behind. A tray without ids
    // still has its empty entry, which AddNeeded relies on.
    m_SortedGridItems = {{eTray::TRAIN, {}}, {eTray::TRACK, {}}, {eTray::STUNT, {}}, {eTray::TOY, {}}, {eTray::TERRAIN, {}}};
    for (const Ref<Tile>& tile : builderMode.GetGridHandler()->GridTiles())
    {
        const Ref<GridObject> ghost = tile->GhostObject();
        if (!ghost)
            continue;
        if (ghost->GridObjectType() != eTray::TERRAIN)
            AddNeeded(ghost->GridObjectType(), ghost->ObjectID());
        // A ghost can need two things, the piece itself and the ground below it. Of a ground with
        // several parts, only the one at this tile's position is taken here.
        Ref<TerrainComponent> ground = ghost->GetTerrainComponent();
        if (const auto grounds = Cast<MultiTerrainComponent>(ground))
            ground = grounds->GetTerrainFromWorldPosition(tile->Owner()->Position(), false);
        if (ground)
            AddNeeded(eTray::TERRAIN, AssetNameOf(*ground));
    }
    for (const Ref<GridObject>& piece : builderMode.FreeGridObjects())
        if (piece)
            AddNeeded(piece->GridObjectType(), piece->ObjectID());
}

// Missing

std::optional<std::vector<std::string>> BlueprintController::GetRemainingUnplacedObjects()
{
    std::vector<std::string> missing;
    // Set back before any return, so that the count belongs to this call even when there is no
    // builder mode or the search fails.
    m_RemainingObjectCount = 0;
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!builderMode)
        return missing;
    try
    {
        GatherRemaining(*builderMode, missing);
        return missing;
    }
    catch (const std::exception& error)
    {
        PemboTelemetry::LogEvent("GetRemainingUnplacedObjectsFailed",
                                 {{"Error Message", error.what()},
                                  {"Android Quality Level", std::to_string(UserPreferences::Load(GameConstants::ANDROID_QUALITY_KEY, 0))}});
        // This is an empty optional, not an empty list. An empty list would mean that nothing is
        // missing, and a failure would then look like a finished blueprint.
        return {};
    }
}

void BlueprintController::GatherRemaining(BuilderMode& builderMode, std::vector<std::string>& missing)
{
    // The count goes up with each call, whether or not the list takes the id. Three calls raise it
    // by three, even if they bring the same id, so the count can't be replaced by the size of the
    // list.
    const auto add = [&](const std::string& id)
    {
        AddIfNewAndValid(missing, id);
        ++m_RemainingObjectCount;
    };
    for (const Ref<Tile>& tile : builderMode.GetGridHandler()->GridTiles())
    {
        const Ref<GridObject> ghost = tile->GhostObject(), snapped = tile->SnappedObject();
        if (!ghost)
            continue;
        if (ghost->GridObjectType() != eTray::TERRAIN)
        {
            if (!snapped)
                add(ghost->ObjectID());
            // Painted, but nothing stands there.
            else if (snapped->GridObjectType() == eTray::TERRAIN)
                AddIfNewAndValid(missing, ghost->ObjectID());
        }
        const Ref<TerrainComponent> ground = ghost->GetTerrainComponent();
        if (const auto grounds = Cast<MultiTerrainComponent>(ground))
        {
            // With several parts, each one whose ghost still shows is missing. What is snapped on
            // the tile doesn't matter here, unlike for a single ground below.
            for (const Ref<TerrainComponent>& part : grounds->Terrains())
                if (part && part->GetGridObject() && IsShown(*part))
                    add(AssetNameOf(*part));
        }
        else if (ground && !snapped && IsShown(*ground))
            add(AssetNameOf(*ground));
    }
    // Free pieces have no tile to compare with. They are missing as long as they are ghosts
    // themselves.
    for (const Ref<GridObject>& piece : builderMode.FreeGridObjects())
        if (piece && piece->IsInGhostState())
            add(piece->ObjectID());
}

// A failed search counts as not placed, so it can't set off a celebration.
bool BlueprintController::AreAllObjectsPlaced()
{
    const auto missing = GetRemainingUnplacedObjects();
    return missing && missing->empty();
}

// One missing id is enough to keep the tray open. A tray that needs nothing is complete from the
// start, because none_of is true for an empty list.
bool BlueprintController::AreAllObjectsPlacedByTray(const std::vector<std::string>& remaining, eTray tray) const
{
    return std::ranges::none_of(SortedGridItems(tray),
                                [&](const std::string& id) { return std::ranges::find(remaining, id) != remaining.end(); });
}

std::set<eTray> BlueprintController::CompleteTrays()
{
    std::set<eTray> complete;
    // If the search failed, no tray is complete and all stay open. TRAIN is not among those asked,
    // so it is never reported as complete, and LockCompleteTrays builds on that.
    if (const auto remaining = GetRemainingUnplacedObjects())
        for (const eTray tray : {eTray::TERRAIN, eTray::TRACK, eTray::STUNT, eTray::TOY})
            if (AreAllObjectsPlacedByTray(*remaining, tray))
                complete.insert(tray);
    return complete;
}

// The search has to run first, since it sets m_RemainingObjectCount. With 20 pieces in all and a
// count of 5 the ratio is 15 / 20 = 0.75. Without a layout, without pieces or after a failure it
// is 0.
float BlueprintController::CalculateCompletionRatio()
{
    const auto missing = GetRemainingUnplacedObjects();
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const int total = builderMode && builderMode->GetGridLoader() ? builderMode->GetGridLoader()->TotalPieceCount() : 0;
    return missing && total > 0 ? float(total - m_RemainingObjectCount) / float(total) : 0;
}

// Toys

bool BlueprintController::CheckToyPlacement(Ref<GridObject> toy, bool playPlacementParticles)
{
    const Ref<Board> board = Board::Current();
    return toy && board && board->CheckToyPlacement(toy, playPlacementParticles);
}
}
