// Pieces in a blueprint: each tile shows by a ghost what belongs there, and takes nothing else.

#include "game/grid/pieces/GridObject.h"

#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/RailsComponent.h"
#include "game/grid/terrains/MultiTerrainComponent.h"

namespace game
{
// Tracks match by the name of the object that carries their rails. Null comes back for a tile
// without a ghost, for a piece without rails and for a different name.
Ref<RailsComponent> GridObject::MatchingGhostTrack(const Tile& tile) const
{
    const Ref<GridObject> ghost = tile.GhostObject();
    const Ref<RailsComponent> wanted = ghost ? ghost->GetGridComponent<RailsComponent>() : nullptr;
    const Ref<RailsComponent> track = GetGridComponent<RailsComponent>();
    return wanted && track && wanted->Owner()->Name() == track->Owner()->Name() ? wanted : nullptr;
}

void GridObject::HideTrack(const RailsComponent& ghost)
{
    if (const Ref<SceneObject> rails = ghost.Rails())
        rails->SetActive(false);
}

bool GridObject::BlueprintSnapToGrid(bool force, bool consideredAsPreplaced)
{
    const Ref<Tile> tile = GetGridHandler() ? GetGridHandler()->GetTileFromWorldPosition(Owner()->Position()) : nullptr;
    if (!tile)
        return Refuse();
    const bool isPlaced = TakeBlueprintTile(*tile, force, consideredAsPreplaced);
    // Raised for refused pieces as well as placed ones, once the tile has settled the outcome.
    BoardOrCurrent()->m_OnBlueprintTried.Raise();
    return isPlaced;
}

bool GridObject::TakeBlueprintTile(Tile& tile, bool force, bool consideredAsPreplaced)
{
    if (!m_SnapToGrid)
    {
        // A loose piece needs something on the tile to stand on, unless it is forced.
        if (!force && !tile.SnappedObject())
            return Refuse();
        // A false result from the board's check returns without Refuse(), because the deletion is
        // under way by then.
        if (!m_IsDraggedOutOfTray)
            tile.AddToAssociatedObjects(this);
        // It deletes the toy in any case: where it fits, the ghost that waited there becomes real.
        else if (!m_Board->CheckToyPlacement(this, !force))
            return false;
    }
    else
    {
        MoveToTile(tile);
        if (m_InGhostState)
        {
            tile.DestroyGhostObjects();
            tile.SetGhostObject(this);
        }
        else
        {
            // What the child has built before leaves its ghost behind.
            if (force && !tile.GhostObject())
                CreateGhostGridObject(&tile);
            // The swap ends the path here: this piece gives its ground away and is deleted, so it
            // must not be associated with the tile or announced below.
            if (m_GridObjectType == eGridObjectType::TERRAIN && tile.SnappedObject())
                return BlueprintSwapTerrain(tile);
            if (m_GridObjectType != eGridObjectType::TERRAIN && !BlueprintSnapPiece(tile, force))
                return Refuse();
            if (m_GridObjectType == eGridObjectType::TERRAIN)
                BlueprintSnapTerrain(tile, force);
        }
    }

    if (m_AssociateToTile)
        m_AssociatedTile = &tile;
    AnnouncePlacement();
    if (!force)
        SendTelemetryEventItemUsed(consideredAsPreplaced);
    return true;
}

// Below a piece that is there already, if this ground is wanted.
bool GridObject::BlueprintSwapTerrain(Tile& tile)
{
    const Ref<GridObject> snapped = tile.SnappedObject(), ghost = tile.GhostObject();
    const Ref<TerrainComponent> present = snapped->GetTerrainOn(tile), wanted = ghost ? ghost->GetTerrainOn(tile) : nullptr;
    // With water wanted below a track whose own ground is inactive, water is taken and any other
    // kind refused. Once water is active there, a second one is refused too, and so is ground on
    // bare ground.
    const bool isThere =
        snapped->m_GridObjectType == eGridObjectType::TERRAIN ||
        (present && m_TerrainComponent && present->Owner()->IsActive() && present->TerrainType() == m_TerrainComponent->TerrainType());
    if (isThere || !wanted || !m_TerrainComponent || wanted->TerrainType() != m_TerrainComponent->TerrainType())
        return Refuse();
    DoTerrainSwap(snapped);
    return true;
}

void GridObject::BlueprintSnapTerrain(Tile& tile, bool force)
{
    // Must come before AttachToTile, which switches a single ghost ground off. HideGhostGround
    // skips inactive ground, so it would then not be taken out of ghost mode.
    if (m_TerrainComponent)
        HideGhostGround(tile, *m_TerrainComponent);
    AttachToTile(&tile, true, force);
}

bool GridObject::BlueprintSnapPiece(Tile& tile, bool force)
{
    const Ref<RailsComponent> ghost = MatchingGhostTrack(tile);
    const Ref<GridObject> snapped = tile.SnappedObject();
    // Rails on the tile refuse even a matching track. Something without rails, such as bare
    // ground, is replaced below.
    if (!ghost || (snapped && snapped->GetGridComponent<RailsComponent>()))
        return false;
    if (m_OrientToTrack)
        OrientToTrack();

    // A piece that the child places stands on the ground of the ghost, or on what was painted there.
    bool showTerrain = force && m_TerrainComponent && m_TerrainComponent->Owner()->IsActive();
    if (snapped)
    {
        // Read before the replacement, which takes the ground from the old piece. If both have
        // ground, the old one ends up under this piece and has to be shown.
        showTerrain = m_TerrainComponent && snapped->m_TerrainComponent;
        ReplaceSnappedObject(tile);
    }
    AttachToTile(&tile, showTerrain, force);
    HideTrack(*ghost);
    return true;
}
}
