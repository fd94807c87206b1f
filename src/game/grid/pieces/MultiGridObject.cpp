/*
 * Puts pieces that cover several tiles onto the board and takes them off again. SnapToGrid handles
 * free building, where whatever lies below is replaced, and hands over to BlueprintSnapToGrid on a
 * blueprint, where a piece must match a waiting ghost. Both move the piece to its main tile first
 * and work out the other tiles from the anchors afterwards. Tiles and piece refer to each other:
 * Cover makes that link, and ClearTiles takes it back from the tiles.
 */
#include "game/grid/pieces/MultiGridObject.h"

#include "audio/PlaySound.h"
#include "core/extensions/ListExtensions.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BlueprintPlace.h"
#include "game/grid/pieces/RailsComponent.h"
#include "game/grid/terrains/MultiTerrainComponent.h"

namespace game
{
ENGINE_FIELDS(MultiGridObject, m_TileAnchors)

Ref<MultiTerrainComponent> MultiGridObject::Ground() const { return Cast<MultiTerrainComponent>(m_TerrainComponent); }

// Where it is

std::vector<Vector3> MultiGridObject::GetAllGridPositions() const
{
    std::vector<Vector3> positions;
    for (const Ref<SceneObject>& anchor : m_TileAnchors)
        positions.push_back(anchor->Position());
    positions.push_back(Owner()->Position());
    return positions;
}

bool MultiGridObject::IsMultiGridObjectOnGrid(const std::vector<Vector3>& allGridPositions) const
{
    // Without a grid handler no position counts as on the grid.
    return GetGridHandler() && std::ranges::all_of(allGridPositions, [this](Vector3 position)
                                                   { return GetGridHandler()->IsPointWithinGridBound(position, false); });
}

bool MultiGridObject::IsWithinGridBounds() const
{
    return Super::IsWithinGridBounds() &&
           std::ranges::all_of(m_TileAnchors, [this](const Ref<SceneObject>& anchor)
                               { return GetGridHandler()->IsPointWithinGridBound(anchor->Position(), true); });
}

bool MultiGridObject::IsPlaceFree() const
{
    // Ground may be built over, since its tile's terrain is taken along later. Without a handler
    // nothing is found below, so each position counts as free.
    const auto isFree = [handler = GetGridHandler()](Vector3 position)
    {
        const Ref<GridObject> below = handler ? handler->GetGridObjectAtWorldPosition(position) : nullptr;
        return !below || below->GridObjectType() == eGridObjectType::TERRAIN;
    };
    return std::ranges::all_of(GetAllGridPositions(), isFree);
}

MultiGridObject::GridObjectBounds MultiGridObject::GetGridObjectBounds() const
{
    // Anchors mark the middles of tiles, so half a tile is added on each side. With the object
    // anchor at local (0, 0, 0) and one tile anchor at (1, 0, 0), the bounds run from (-0.5, 0,
    // -0.5) to (1.5, 0, 0.5): two tiles by one.
    constexpr Vector3 HALF_TILE{0.5f, 0, 0.5f};
    Bounds bounds;
    for (const Ref<SceneObject>& anchor : m_TileAnchors)
        bounds.Add(anchor->LocalPosition());
    if (m_ObjectAnchor)
        bounds.Add(Owner()->ToLocal(m_ObjectAnchor->Position()));
    return {bounds.m_Min - HALF_TILE, bounds.m_Max + HALF_TILE};
}

// Free building

bool MultiGridObject::SnapToGrid(bool force, bool consideredAsPreplaced)
{
    if (m_Board && m_Board->IsBlueprint())
        return BlueprintSnapToGrid(force, consideredAsPreplaced);
    const Ref<Tile> mainTile = GetGridHandler() ? GetGridHandler()->GetTileFromWorldPosition(Owner()->Position()) : nullptr;
    if (!mainTile)
        return Refuse();
    // The positions are read only after this move, so that the check below is about the place
    // where the piece would stand and not where the finger let go.
    MoveToTile(*mainTile);
    const std::vector<Vector3> positions = GetAllGridPositions();
    if (!IsMultiGridObjectOnGrid(positions))
    {
        VOController::PlayVoiceOver("HINT_INVALID_BLOCK");
        PlaySound("QVBX_Builder_TileFall");
        return Refuse();
    }

    // Replaced objects are gathered first and deleted after the loop. One large object can lie on
    // several of these tiles, and its ground has to be taken from each of them while it still
    // exists.
    std::vector<Ref<GridObject>> replaced;
    std::vector<Ref<Tile>> covered;
    for (const Vector3 position : positions)
        if (const Ref<Tile> tile = GetGridHandler()->GetTileFromWorldPosition(position))
        {
            covered.push_back(tile);
            // Put down so that it overlaps its own former place, the piece finds itself on a tile.
            // Without this check it would be listed as replaced and delete itself.
            if (tile->SnappedObject() == Ref<GridObject>(this))
                continue;
            TakeGround(*tile, position);
            AddIfNewAndValid(replaced, tile->SnappedObject());
        }
    const Ref<Board> board = BoardOrCurrent();
    for (const Ref<GridObject>& object : replaced)
    {
        if (board)
            board->RemoveGridObjectFromList(object, false);
        object->StartDeletionProcess(true, false);
    }

    // Tiles are claimed only after the deletions, because a large object that is deleted clears
    // the tiles that still name it.
    m_AssociatedTiles.clear();
    for (const Ref<Tile>& tile : covered)
        Cover(tile);
    m_AssociatedTile = mainTile;
    if (const Ref<RailsComponent> track = GetGridComponent<RailsComponent>())
        track->RefreshConnectingBumpers();
    AnnouncePlacement();
    // Forced placements are not counted as use of the item.
    if (!force)
        SendTelemetryEventItemUsed(consideredAsPreplaced);
    return true;
}

// The ground of the tile goes on lying there, now as a part of this object's.
void MultiGridObject::TakeGround(Tile& tile, Vector3 position)
{
    const Ref<GridObject> snapped = tile.SnappedObject();
    const Ref<TerrainComponent> present = snapped ? snapped->GetTerrainComponent() : nullptr;
    const Ref<MultiTerrainComponent> ground = Ground();
    if (!present || !ground)
        return;
    // From a large ground only the part at this position is taken. A simple one is taken whole and
    // detached from its object, which the callers delete soon after.
    Ref<TerrainComponent> given = present;
    if (const auto large = Cast<MultiTerrainComponent>(present))
        given = large->GetTerrainFromWorldPosition(position, true);
    else
        snapped->SetTerrainComponent(nullptr);
    if (given)
        ground->UpdateTerrains(given);
}

void MultiGridObject::Cover(Ref<Tile> tile)
{
    // An anchor can lie where there is no tile.
    if (!tile)
        return;
    tile->SetSnappedObject(this);
    AddIfNewAndValid(m_AssociatedTiles, tile);
}

// Blueprints

bool MultiGridObject::BlueprintSnapToGrid(bool force, bool consideredAsPreplaced)
{
    const Ref<Tile> mainTile = GetGridHandler() ? GetGridHandler()->GetTileFromWorldPosition(Owner()->Position()) : nullptr;
    if (!mainTile)
        return Refuse();
    MoveToTile(*mainTile);
    // The same class serves as the ghost that waits on a blueprint and as the piece that is laid
    // over it. A ghost is accepted on any tile; a piece has to fit.
    const bool isPlaced = m_InGhostState ? BecomeGhostOf(*mainTile) : CoverGhostOf(*mainTile, force);
    if (isPlaced)
    {
        if (m_AssociateToTile)
            m_AssociatedTile = mainTile;
        AnnouncePlacement();
        if (!force)
            SendTelemetryEventItemUsed(consideredAsPreplaced);
    }
    else
        Refuse();
    // Raised for refused attempts too, but not when there was no tile below, as that returns
    // earlier.
    BoardOrCurrent()->m_OnBlueprintTried.Raise();
    return isPlaced;
}

bool MultiGridObject::BecomeGhostOf(Tile& mainTile)
{
    // Older ghosts go before this one is entered, or it would be among those destroyed.
    mainTile.DestroyGhostObjects();
    mainTile.SetGhostObject(this);
    for (const Ref<SceneObject>& anchor : m_TileAnchors)
        if (const Ref<Tile> tile = GetGridHandler()->GetTileFromWorldPosition(anchor->Position()))
            tile->SetGhostObject(this);
    return true;
}

bool MultiGridObject::CoverGhostOf(Tile& mainTile, bool force)
{
    const Ref<RailsComponent> wanted = BlueprintPlace(*this, mainTile).WantedRails();
    const Ref<GridObject> snapped = mainTile.SnappedObject();
    // Only an empty tile or simple ground can be built on here. A large piece of terrain, such as
    // a mountain, blocks the place.
    const bool isFree = !snapped || (snapped->GridObjectType() == eGridObjectType::TERRAIN && !Cast<MultiGridObject>(snapped));
    if (!wanted || !isFree)
        return false;
    // Each tile of a ghost names it, so the piece may have been dropped on a side tile. If the
    // ghost stands at x = 3 and also covers x = 4, a drop on 4 moves the piece to 3, and the tile
    // is looked up again from there.
    Owner()->SetPosition(mainTile.GhostObject()->Owner()->Position());
    AttachToTile(GetGridHandler()->GetTileFromWorldPosition(Owner()->Position()), force, force);
    BlueprintPlace::HideRails(*wanted);
    return true;
}

void MultiGridObject::AttachToTile(Ref<Tile> targetTile, bool showTerrain, bool forced)
{
    const Ref<MultiTerrainComponent> ground = Ground();
    if (!targetTile || !m_Board || !ground)
        return;
    m_AssociatedTiles.clear();
    if (m_Board->IsBlueprint() && m_GridObjectType != eGridObjectType::TERRAIN && !forced)
        m_Board->PlayPlacementParticles(*this);

    // On each tile either the painted ground is seen, or that of the ghost.
    const Ref<GridObject> ghost = targetTile->GhostObject();
    const Ref<MultiTerrainComponent> ghostGround = ghost ? Cast<MultiTerrainComponent>(ghost->GetTerrainComponent()) : nullptr;
    // TakeGround gives the ground new terrain in the middle of this loop, so the entries are read
    // afresh by index and not kept in a variable.
    for (std::size_t i = 0; i < ground->Terrains().size(); ++i)
    {
        if (!ground->Terrains()[i])
            continue;
        const Vector3 position = ground->Terrains()[i]->Owner()->Position();
        const Ref<Tile> tile = GetGridHandler()->GetTileFromWorldPosition(position);
        const Ref<GridObject> snapped = tile ? tile->SnappedObject() : nullptr;
        bool isShown = showTerrain && ground->Terrains()[i]->IsActiveAndEnabled();
        // Terrain that already lies on the tile becomes part of this object and is shown even when
        // showTerrain is false. The ghost's part at that position is then hidden.
        if (snapped && snapped != Ref<GridObject>(this) && snapped->GridObjectType() == eGridObjectType::TERRAIN)
        {
            TakeGround(*tile, position);
            m_Board->RemoveGridObjectFromList(snapped, false);
            snapped->StartDeletionProcess(true, false);
            isShown = true;
        }
        ground->Terrains()[i]->Owner()->SetActive(isShown);
        if (const Ref<TerrainComponent> below = ghostGround ? ghostGround->GetTerrainFromWorldPosition(position, false) : nullptr)
            below->Owner()->SetActive(!isShown);
    }

    // Must follow the loop: once the tile names this object, the loop would no longer find the old
    // terrain on it.
    Cover(targetTile);
    if (targetTile->AttachedObjectsAnchor())
        Owner()->SetPosition(targetTile->AttachedObjectsAnchor()->Position());
    m_AssociatedTile = targetTile;
    // Comes after the piece has its final position, as the anchors are looked up by where they are
    // now.
    for (const Ref<SceneObject>& anchor : m_TileAnchors)
        Cover(GetGridHandler()->GetTileFromWorldPosition(anchor->Position()));
}

// Ground, looks, end

// On each of its tiles.
void MultiGridObject::UpdateTerrain(Ref<TerrainComponent> newTerrain, bool)
{
    // Each tile gets its own copy, and the terrain passed in is not used up.
    if (const Ref<MultiTerrainComponent> ground = newTerrain ? Ground() : nullptr)
        for (int i = 0; i < int(ground->Terrains().size()); ++i)
            ground->UpdateTerrain(Instantiate(newTerrain), i);
}

void MultiGridObject::AddHighlight()
{
    // The colour tells only whether all tiles are on the grid, not whether they are free.
    if (m_Board)
        SetHighlightColor(m_Board->GetHighlightColor(IsMultiGridObjectOnGrid(GetAllGridPositions())), true);
}

void MultiGridObject::StartDeletionProcess(bool destroyImmmediately, bool wasDroppedOnGarbageBin)
{
    // Copied before the base class runs, because OnRemovedFromGrid empties the list and the tiles
    // would then be unknown below.
    const std::vector<Ref<Tile>> tiles = m_AssociatedTiles;
    Super::StartDeletionProcess(destroyImmmediately, wasDroppedOnGarbageBin);
    ClearTiles(tiles);
}

void MultiGridObject::OnRemovedFromGrid()
{
    // Its track must know the tiles to close the ends that looked at them.
    Super::OnRemovedFromGrid();
    // The list is emptied in the same step, so a second call has nothing left to clear.
    ClearTiles(std::exchange(m_AssociatedTiles, {}));
}

// Somebody else may have taken one of them already.
void MultiGridObject::ClearTiles(const std::vector<Ref<Tile>>& tiles)
{
    for (const Ref<Tile>& tile : tiles)
        if (tile && tile->SnappedObject() == Ref<GridObject>(this))
            tile->SetSnappedObject(nullptr);
}
}
