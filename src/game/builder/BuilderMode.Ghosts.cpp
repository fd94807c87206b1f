// The ghosts of a blueprint, which show what is still missing, and where on the board and the screen things are.

#include "game/builder/BuilderMode.h"

#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "core/touch/TouchManager.h"
#include "game/builder/BlueprintNeeds.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/camera/BuilderCameraTouchHandler.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/track/TrackPieceComponent.h"

namespace game
{
namespace
{
using Types = std::vector<eGridObjectType>;

// Used for tiles and toys alike, so that both get the same delay.
constexpr float DELAY_BEFORE_HIDING_BLUEPRINT_GHOSTS = 2.5f;
// What lies nearer to the screen's edges may be covered by the controls.
constexpr float SCREEN_BEGIN = 0.15f, SCREEN_END = 0.85f;

std::string AssetNameOf(eTerrainType type) { return EnumToAssetName(NameOf(type)); }

bool Has(const std::vector<std::string>& ids, const std::string& id) { return std::ranges::find(ids, id) != ids.end(); }
}

// Highlights

void BuilderMode::HighlightGhostObjects(const std::string& objectID, eGridObjectType type)
{
    if (!IsBlueprint())
        return;
    // HIDE_ME adds nothing to the list, but the ghosts below are still gone through, so their
    // highlights are brought up to date.
    if (objectID != HIDE_ME)
        m_HighlightedGhostObjectsIDs.push_back(objectID);
    if (type == eGridObjectType::TOY)
    {
        // Each toy is set to on or off from the whole list, so one pass also puts out those whose
        // ids have left it.
        for (const Ref<GridObject>& toy : m_FreeGridObjects)
            if (toy)
                toy->SetGhostHighlight(Has(m_HighlightedGhostObjectsIDs, toy->ObjectID()));
        return;
    }
    for (const Ref<Tile>& tile : m_GridHandler->GridTiles())
        if (const Ref<GridObject> ghost = tile->GhostObject())
            HighlightTileGhost(ghost, objectID, type);
}

void BuilderMode::HighlightTileGhost(Ref<GridObject> ghost, const std::string& objectID, eGridObjectType type) const
{
    // Pieces go by the list, so ids highlighted earlier stay lit. Grounds go by the id of this
    // call alone, so a new brush puts out the grounds of the last one.
    if (type != eGridObjectType::TERRAIN)
        return ghost->SetGhostHighlight(Has(m_HighlightedGhostObjectsIDs, ghost->ObjectID()));
    // A brush makes the ground below a bridge, not the bridge.
    const Ref<TerrainComponent> ground = ghost->GetTerrainComponent();
    const auto grounds = Cast<MultiTerrainComponent>(ground);
    // A single ground is wrapped in a list to share the loop. It may be null when the ghost has no
    // ground, which the check inside catches.
    for (const Ref<TerrainComponent>& part : grounds ? grounds->Terrains() : std::vector{ground})
        if (part)
            part->SetGhostHighlight(AssetNameOf(part->TerrainType()) == objectID);
}

void BuilderMode::RemoveHighlightedGridObject(Ref<GridObject> gridObject)
{
    // Only the list changes. The ghosts keep their look until HighlightGhostObjects goes through
    // them again.
    if (gridObject)
        RemoveIfExists(m_HighlightedGhostObjectsIDs, gridObject->ObjectID());
}

// Showing and hiding

void BuilderMode::ShowGhostObject(const std::string&, eGridObjectType type)
{
    if (!IsBlueprint())
        return;
    if (type == eGridObjectType::TOY)
    {
        for (const Ref<GridObject>& toy : m_FreeGridObjects)
            if (toy && toy->GridObjectType() == type)
            {
                toy->ShowGhost(0, {}, {type});
                // Remembered so that HideVisibleGhostObjects finds it again without searching the
                // board.
                AddIfNewAndValid(m_VisibleGhostObjects, toy);
            }
        return;
    }
    // For terrain, any ghost with ground under it counts, even if it is a track or a stunt itself.
    // Other types must match the ghost's own.
    for (const Ref<Tile>& tile : m_GridHandler->GridTiles())
        if (const Ref<GridObject> ghost = tile->GhostObject();
            ghost && (type == eGridObjectType::TERRAIN ? bool(ghost->GetTerrainComponent()) : ghost->GridObjectType() == type))
            ShowGhostForTile(tile, type);
}

void BuilderMode::ShowGhostForTile(Ref<Tile> tile, eGridObjectType type)
{
    const Ref<GridObject> ghost = tile->GhostObject();
    if (!ghost)
        return;
    ghost->ShowGhost(0, {}, {type});
    AddIfNewAndValid(m_VisibleGhostObjects, ghost);
}

void BuilderMode::HideVisibleGhostObjects(eGridObjectType type)
{
    if (!IsBlueprint())
        return;
    // The list is emptied before the first ghost is hidden, so nothing that happens in HideGhost
    // can disturb this walk. Ghosts of another type leave the list too, but aren't hidden here.
    for (const Ref<GridObject>& ghost : std::exchange(m_VisibleGhostObjects, {}))
        if (ghost && (ghost->GridObjectType() == type || (type == eGridObjectType::TERRAIN && ghost->GetTerrainComponent())))
            ghost->HideGhost(0, {}, {type});
}

void BuilderMode::ShowAllGhostObjects()
{
    if (!IsBlueprint())
        return;
    // Each ghost that grows keeps it.
    const auto growing = std::make_shared<TouchHold>("ghosts");
    const auto show = [&](const Ref<GridObject>& ghost, const Types& types)
    {
        // Ghosts whose owner has been switched off stay as they are.
        if (ghost && ghost->Owner()->IsActive())
            ghost->ShowGhost(0, [growing] {}, types);
    };
    for (const Ref<Tile>& tile : m_GridHandler->GridTiles())
        show(tile->GhostObject(), {eGridObjectType::STUNT, eGridObjectType::TRACK, eGridObjectType::TERRAIN});
    for (const Ref<GridObject>& toy : m_FreeGridObjects)
        show(toy, {eGridObjectType::TOY});
}

// First the child paints the ground, then it lays the track, then come stunts, then toys. What comes later is hidden until then.
void BuilderMode::HideGhostTiles()
{
    // Empty when it can't be told what is missing; then all later steps stay hidden.
    const std::set<eGridObjectType> complete = BlueprintNeeds::CompleteTrays();
    // With the ground unfinished, track and stunts are hidden, even if the track is already
    // complete. With the ground done, only stunts are; with ground and track done, nothing is.
    Types types{eGridObjectType::TRACK, eGridObjectType::STUNT};
    if (complete.contains(eGridObjectType::TERRAIN))
        types = complete.contains(eGridObjectType::TRACK) ? Types() : Types{eGridObjectType::STUNT};
    for (const Ref<Tile>& tile : m_GridHandler->GridTiles())
        if (const Ref<GridObject> ghost = tile->GhostObject(); ghost && ghost->Owner()->IsActive())
            ghost->HideGhost(DELAY_BEFORE_HIDING_BLUEPRINT_GHOSTS, {}, types);
}

void BuilderMode::HideGhostFreeObjects()
{
    const std::set<eGridObjectType> complete = BlueprintNeeds::CompleteTrays();
    // Toys are the last step, so all three trays before them have to be complete. Otherwise the
    // ghosts of all toys are hidden, whatever their number.
    if (complete.contains(eGridObjectType::TERRAIN) && complete.contains(eGridObjectType::TRACK) &&
        complete.contains(eGridObjectType::STUNT))
        return;
    for (const Ref<GridObject>& toy : m_FreeGridObjects)
        if (toy)
            toy->HideGhost(DELAY_BEFORE_HIDING_BLUEPRINT_GHOSTS, {}, {eGridObjectType::TOY});
}

// What lies where

bool BuilderMode::isInScreenRation(Vector3 position, float minRangeRatio, float maxRangeRatio) const
{
    // The viewport runs from 0 to 1 on both axes, whatever the resolution. With limits of 0.15 and
    // 0.85, a point at (0.5, 0.9) is out, and one right on a limit is in.
    const Vector3 point = m_BuilderCamera->GetCamera()->WorldToViewport(position);
    return point.x >= minRangeRatio && point.x <= maxRangeRatio && point.y >= minRangeRatio && point.y <= maxRangeRatio;
}

std::vector<Ref<Tile>> BuilderMode::GetTileOnScreen(const std::vector<Ref<Tile>>& tiles) const
{
    // Works on a copy, so the caller's list stays whole, and the order is kept. A tile is judged
    // by its position alone, not by how far it reaches.
    std::vector<Ref<Tile>> seen = tiles;
    std::erase_if(seen, [this](const Ref<Tile>& tile) { return !isInScreenRation(tile->Owner()->Position(), SCREEN_BEGIN, SCREEN_END); });
    return seen;
}

std::vector<Ref<Tile>> BuilderMode::GetAllTilesOnScreen() const { return GetTileOnScreen(m_GridHandler->GridTiles()); }

std::vector<Ref<GridObject>> BuilderMode::GetGridObjectInScreen(std::vector<Ref<GridObject>>& gridObjects) const
{
    // This changes the caller's list: empty entries are removed for good. It has to come first,
    // since the check below follows each pointer.
    std::erase(gridObjects, nullptr);
    // The result runs backwards: from A, null, B the caller keeps A, B and gets B, A, as far as
    // they are on screen.
    std::vector<Ref<GridObject>> seen(gridObjects.rbegin(), gridObjects.rend());
    std::erase_if(seen, [this](const Ref<GridObject>& object)
                  { return !isInScreenRation(object->Owner()->Position(), SCREEN_BEGIN, SCREEN_END); });
    return seen;
}

std::vector<Ref<Tile>> BuilderMode::GetEmptyTilesNextToBumpers() const
{
    std::vector<Ref<Tile>> found;
    for (const Ref<Tile>& tile : m_GridHandler->GridTiles())
    {
        const Ref<GridObject> piece = tile->SnappedObject();
        // Null for an empty tile as well as for a piece that is no track.
        const Ref<TrackPieceComponent> track = piece ? piece->GetGridComponent<TrackPieceComponent>() : nullptr;
        if (!track || track->Bumpers().empty())
            continue;
        for (const ConnectingAnchors& end : track->ConnectingAnchorList())
        {
            // The place where the next track would connect. At the rim of the board it may lie
            // outside the grid, so the bounds are checked before a tile is looked up.
            const Vector3 beyond = end.m_GridConnector->Position();
            const Ref<Tile> neighbour =
                m_GridHandler->IsPointWithinGridBound(beyond, false) ? m_GridHandler->GetTileFromWorldPosition(beyond) : nullptr;
            // This also rules out the track's own tile, since its piece is snapped there. A tile
            // next to two such tracks is listed once.
            if (neighbour && !neighbour->SnappedObject())
                AddIfNewAndValid(found, neighbour);
        }
    }
    return found;
}

void BuilderMode::SetActiveTouchHandler(bool activate)
{
    const Ref<BuilderCameraTouchHandler> fingers = m_BuilderCamera->BuilderCameraTouchHander();
    activate ? fingers->ActivateTouch() : fingers->DeactivateTouch();
}

void BuilderMode::EnableTerrainCastShadow()
{
    // Goes over the snapped pieces only; free ones such as toys aren't touched. The list may hold
    // empty entries, so each is checked.
    for (const Ref<GridObject>& piece : m_SnapGridObjects)
        if (piece)
            piece->EnableTerrainCastShadow();
}

void BuilderMode::DisableTerrainCastShadow()
{
    for (const Ref<GridObject>& piece : m_SnapGridObjects)
        if (piece)
            piece->DisableTerrainCastShadow();
}
}
