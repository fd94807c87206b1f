// How pieces take their place on the board, and hand over the ground under them.

#include "game/grid/pieces/GridObject.h"

#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BlueprintPlace.h"
#include "game/grid/pieces/PieceAim.h"
#include "game/grid/pieces/RailsComponent.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/reports/InGameTelemetry.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
void GridObject::LoadToGrid(bool force, bool consideredAsPreplaced)
{
    CheckCurrentParent();
    SnapToGrid(force, consideredAsPreplaced);
}

bool GridObject::SnapToGrid(bool force, bool consideredAsPreplaced)
{
    // A blueprint has rules of its own, and none of the steps below apply to it.
    if (m_Board && m_Board->IsBlueprint())
        return BlueprintSnapToGrid(force, consideredAsPreplaced);
    const Ref<Tile> tile = GetGridHandler() ? GetGridHandler()->GetTileFromWorldPosition(Owner()->Position()) : nullptr;
    if (!tile)
        return Refuse();

    // A loose piece does not take the tile. It joins the tile's associated objects and leaves the
    // snapped one in place, which must exist for it to stand on.
    if (!m_SnapToGrid)
    {
        if (!tile->SnappedObject())
            return Refuse();
        MoveToTile(*tile);
        tile->AddToAssociatedObjects(this);
    }
    else if (m_InGhostState)
    {
        tile->DestroyGhostObjects();
        tile->SetGhostObject(this);
    }
    else
    {
        MoveToTile(*tile);
        const Ref<GridObject> snapped = tile->SnappedObject();
        // Ground dropped on another piece only hands its terrain over and is then deleted, so this
        // path returns before the association and the announcement. The comparison with this keeps
        // ground that returns to its own tile from swapping with itself.
        if (snapped && snapped != Ref<GridObject>(this) && m_GridObjectType == eGridObjectType::TERRAIN)
        {
            DoTerrainSwap(snapped);
            InGameTelemetry::OnTerrainEdited();
            return true;
        }
        if (snapped)
            ReplaceSnappedObject(*tile);
        else
            tile->DestroyGhostObjects();
        AttachToTile(tile, true, force);
    }

    if (m_AssociateToTile)
        m_AssociatedTile = tile;
    AnnouncePlacement();
    // Forced placements are not reported as items used.
    if (!force)
        SendTelemetryEventItemUsed(consideredAsPreplaced);
    return true;
}

bool GridObject::BlueprintSnapToGrid(bool force, bool consideredAsPreplaced)
{
    const Ref<Tile> tile = GetGridHandler() ? GetGridHandler()->GetTileFromWorldPosition(Owner()->Position()) : nullptr;
    if (!tile)
        return Refuse();
    const bool isPlaced = BlueprintPlace(*this, *tile).Take(force, consideredAsPreplaced);
    BoardOrCurrent()->m_OnBlueprintTried.Raise();
    return isPlaced;
}

bool GridObject::GoHome()
{
    const auto& home = m_Hand.Home();
    if (!home)
        return false;
    Owner()->SetPosition(home->m_Position);
    Owner()->SetAngles(home->m_Angles);
    // Position and angles are restored first, since fitting and snapping both start from where the
    // piece is now. The second argument marks it as placed before, so going home is not reported
    // as a new use.
    PieceAim::FitIntoGap(*this);
    return SnapToGrid(false, true);
}

bool GridObject::IsPlaceFree() const
{
    const Ref<GridHandler> handler = GetGridHandler();
    const Ref<GridObject> below = handler ? handler->GetGridObjectAtWorldPosition(Owner()->Position()) : nullptr;
    // Loose pieces share a tile and so find room anywhere. Others may cover bare ground, but no
    // other kind of piece. Without a grid handler the place counts as free.
    return !m_SnapToGrid || !below || below->m_GridObjectType == eGridObjectType::TERRAIN;
}

bool GridObject::Refuse()
{
    // The piece is not destroyed here; the board is told that it is off the grid. The result is
    // false in every case, so callers can return it directly.
    StartDeletionProcess(false, false);
    return false;
}

void GridObject::AnnouncePlacement()
{
    // Ghosts only mark a place, so neither the board nor their components hear of a placement.
    if (m_InGhostState)
        return;
    if (const Ref<Board> board = BoardOrCurrent())
        board->OnGridObjectAttachedToGrid(this);
    HandleComponentsPlacing();
}

void GridObject::MoveToTile(Tile& tile)
{
    // A loose piece keeps x and z and takes only the height: at (2.3, 5, 4.1) above an anchor of
    // height 1 it comes to (2.3, 1, 4.1). Others jump to the tile's anchor, or stay where they are
    // if it has none.
    Vector3 place = Owner()->Position();
    if (!m_SnapToGrid)
        place.y = GetObjectDropPosition(&tile, place).y;
    else if (tile.AttachedObjectsAnchor())
        place = tile.AttachedObjectsAnchor()->Position();
    Owner()->SetPosition(place);
}

// The ground stays, whatever stands on it.
void GridObject::ReplaceSnappedObject(Tile& tile)
{
    const Ref<GridObject> snapped = tile.SnappedObject();
    // Also runs when the tile holds this very piece, which then leaves the list but is neither
    // swapped nor deleted.
    if (const Ref<Board> board = BoardOrCurrent())
        board->RemoveGridObjectFromList(snapped, true);
    if (snapped == Ref<GridObject>(this))
        return;
    // If both have ground, the old ground survives: it leaves the grid with the old piece,
    // replaces the ground of this one and is placed again. DoTerrainSwap deletes the old piece at
    // its end, so both branches get rid of it.
    if (m_TerrainComponent && snapped->m_TerrainComponent)
    {
        snapped->m_TerrainComponent->OnGridObjectRemoved(GetGridHandler());
        snapped->DoTerrainSwap(this);
    }
    else
        snapped->StartDeletionProcess(true, false);
    tile.DestroySnappedObject();
}

void GridObject::AttachToTile(Ref<Tile> targetTile, bool showTerrain, bool forced)
{
    if (m_Board && m_Board->IsBlueprint() && m_GridObjectType != eGridObjectType::TERRAIN && !forced)
        m_Board->PlayPlacementParticles(*this);
    // Turning comes first because the ground's counter-rotation below is taken from the final
    // rotation. A piece turned by 90 degrees gives its ground -90, and the two cancel out.
    if (m_OrientToTrack)
        OrientToTrack();
    if (m_TerrainComponent)
    {
        m_TerrainComponent->Owner()->SetActive(showTerrain);
        // Its planks go on in those beside it, also below a stunt that has turned.
        m_TerrainComponent->Owner()->SetLocalRotation(Owner()->LocalRotation().Inverse());
    }
    if (!targetTile)
        return;

    // Either its own ground is seen, or that of the ghost.
    const Ref<GridObject> ghost = targetTile->GhostObject();
    const Ref<TerrainComponent> ghostGround = ghost ? ghost->m_TerrainComponent : nullptr;
    // Ghost ground that spans several tiles is left alone here, because switching it off would
    // also hide it on its other tiles. HideGhostGround deals with its single parts.
    if (ghostGround && !Cast<MultiTerrainComponent>(ghostGround))
        ghostGround->Owner()->SetActive(!showTerrain);
    targetTile->SetSnappedObject(this);
    if (targetTile->AttachedObjectsAnchor())
        Owner()->SetPosition(targetTile->AttachedObjectsAnchor()->Position());
}

Vector3 GridObject::GetObjectDropPosition(Ref<Tile> targetTile, Vector3 defaultPosition) const
{
    const Ref<GridObject> snapped = targetTile ? targetTile->SnappedObject() : nullptr;
    if (!snapped)
        return defaultPosition;
    // The anchor of the ground outranks the piece's own. Ground over several tiles gives the
    // anchor of its part on this tile, and if it has no part there, the piece's own is used.
    // Without an anchor the default position stands.
    Ref<SceneObject> anchor = snapped->m_ObjectAnchor;
    if (const auto large = Cast<MultiTerrainComponent>(snapped->m_TerrainComponent))
    {
        if (const Ref<TerrainComponent> ground = large->GetTerrainFromTileIndex(targetTile->TileIndex()))
            anchor = ground->ObjectAnchor();
    }
    else if (snapped->m_TerrainComponent)
        anchor = snapped->m_TerrainComponent->ObjectAnchor();
    return anchor ? anchor->Position() : defaultPosition;
}

void GridObject::OrientToTrack()
{
    if (!IsWithinGridBounds())
        return;
    const Ref<Tile> tile = GetGridHandler()->GetTileFromWorldPosition(Owner()->Position());
    if (!tile)
        return;
    // The ghost is asked before the snapped piece, and the first of them with rails decides.
    for (const Ref<GridObject>& below : {tile->GhostObject(), tile->SnappedObject()})
    {
        const Ref<RailsComponent> track = below ? below->GetGridComponent<RailsComponent>() : nullptr;
        if (!track)
            continue;
        constexpr Vector3 TURNED{0, 90, 0};
        const std::string& name = track->Owner()->Name();
        // A vertical track that is not turned gives angle 0. The same track turned by 90 lies
        // across, so the piece gets 90, as it does on a horizontal one. A track with neither word
        // in its name, if not turned, leaves the piece as it is.
        const bool isTurned = below->Owner()->LocalAngles() == TURNED;
        if (name.find("Vertical") != std::string::npos && !isTurned)
            Owner()->SetLocalAngles({});
        else if (isTurned || name.find("Horizontal") != std::string::npos)
            Owner()->SetLocalAngles(TURNED);
        return;
    }
}

// Ground

Ref<TerrainComponent> GridObject::GetTerrainOn(const Tile& tile) const
{
    // Ground over several tiles answers with its part on this tile; single ground answers the same
    // for any tile.
    const auto large = Cast<MultiTerrainComponent>(m_TerrainComponent);
    return large ? large->GetTerrainFromTileIndex(tile.TileIndex()) : m_TerrainComponent;
}

// Gives the ground of this piece to the target. This piece is deleted on every path, even if it
// had no ground to give.
void GridObject::DoTerrainSwap(Ref<GridObject> target)
{
    const Ref<TerrainComponent> ground = m_TerrainComponent, replaced = target->m_TerrainComponent;
    if (!ground)
        return StartDeletionProcess(true, false);
    ground->RemoveHighlight();
    ground->Owner()->SetActive(true);
    if (const auto large = Cast<MultiTerrainComponent>(replaced))
    {
        // Ground over several tiles is not exchanged as a whole: it takes the new ground in
        // through UpdateTerrains, and the target keeps the same component.
        large->UpdateTerrains(ground, true);
        m_TerrainComponent = nullptr;
        if (const Ref<Tile> tile = GetGridHandler() ? GetGridHandler()->GetTileFromWorldPosition(ground->Owner()->Position()) : nullptr)
            HideGhostGround(*tile, *ground);
        return StartDeletionProcess(true, false);
    }

    Ref<TerrainComponent> given = ground;
    if (const auto large = Cast<MultiTerrainComponent>(ground))
    {
        // Only the part below the target is passed on. It has to be picked before its carrier is
        // destroyed together with the rest.
        given = large->GetTerrainFromWorldPosition(target->Owner()->Position(), true);
        Destroy(large->Owner());
    }
    // Let go before the deletion at the end, which would otherwise tell the ground that it has
    // left the grid although the target now has it.
    m_TerrainComponent = nullptr;
    if (given)
    {
        // The parent is read while the old ground still exists. Zero as local position then puts
        // the new ground at that parent's origin.
        given->Owner()->AttachKeepingWorld(replaced ? replaced->Owner()->Parent() : target->Owner());
        given->Owner()->SetLocalPosition({});
        if (replaced)
        {
            // The old ground reports its removal before the new one reports its placement, so the
            // grid never hears of both at once.
            replaced->OnGridObjectRemoved(GetGridHandler());
            Destroy(replaced->Owner());
        }
        target->TakeTerrain(given);
        given->OnGridObjectPlaced(GetGridHandler());
        given->SetParentGridObject(target);
        if (target->m_AssociatedTile)
            HideGhostGround(*target->m_AssociatedTile, *given);
    }
    StartDeletionProcess(true, false);
}

// The ground that a ghost asks for is there.
void GridObject::HideGhostGround(Tile& tile, const TerrainComponent& newTerrain)
{
    const Ref<GridObject> ghost = tile.GhostObject();
    const Ref<TerrainComponent> ground = ghost ? ghost->m_TerrainComponent : nullptr;
    if (!ground || !ground->Owner()->IsActive())
        return;
    const auto large = Cast<MultiTerrainComponent>(ground);
    if (!large)
    {
        ground->SetGhostMode(false);
        return ground->Owner()->SetActive(false);
    }
    // Only the part on this tile goes, and only for the same kind of terrain. With one of four
    // tiles filled, the other three go on showing what is missing.
    const Ref<TerrainComponent> part = ghost->GetTerrainOn(tile);
    if (part && part->TerrainType() == newTerrain.TerrainType())
        part->ShowVisual(false);
}

void GridObject::UpdateTerrain(Ref<TerrainComponent> newTerrain, bool disableAutoLoader)
{
    if (!newTerrain)
        return;
    const Ref<TerrainComponent> replaced = m_TerrainComponent;
    const Ref<TerrainComponent> ground = Instantiate(newTerrain, Owner());
    DropCloneSuffix(*ground->Owner());
    // The loader is only ever switched on here. With disableAutoLoader it keeps the state it came
    // with.
    if (const Ref<AutoLoader> loader = ground->Owner()->GetBelow<AutoLoader>(true); loader && !disableAutoLoader)
        loader->SetEnabled(true);
    m_ObjectAnchor = ground->ObjectAnchor();
    if (replaced)
    {
        // The new ground takes over the old position, so this must happen before the old one is
        // destroyed.
        ground->Owner()->SetPosition(replaced->Owner()->Position());
        replaced->OnGridObjectRemoved(GetGridHandler());
        Destroy(replaced->Owner());
    }
    TakeTerrain(ground);
    ground->OnGridObjectPlaced(GetGridHandler());
    ground->SetParentGridObject(this);
    ground->Owner()->SetLayerOfAll(Global::PhysicsData::Terrain);
}

// Off the board again

void GridObject::OnRemovedFromGrid()
{
    HandleComponentsRemoval();
    // A loose piece only leaves the tile's associated objects; it keeps m_AssociatedTile and is
    // not taken off the board's list here.
    if (!m_SnapToGrid)
    {
        if (m_AssociatedTile)
            m_AssociatedTile->RemoveFromAssociatedObjects(this);
        return;
    }
    // The tile is emptied only if it still holds this piece. Another may have taken the place
    // since, and clearing it blindly would drop that one.
    if (const Ref<Tile> tile = std::exchange(m_AssociatedTile, nullptr); tile && tile->SnappedObject() == Ref<GridObject>(this))
        tile->SetSnappedObject(nullptr);
    if (const Ref<Board> board = BoardOrCurrent())
        board->RemoveGridObjectFromList(this, false);
}

void GridObject::HandleComponentsPlacing()
{
    TellComponentsAndTerrain([this](GridObjectComponent& component) { component.OnGridObjectPlaced(GetGridHandler()); });
}

void GridObject::HandleComponentsRemoval()
{
    TellComponentsAndTerrain([this](GridObjectComponent& component) { component.OnGridObjectRemoved(GetGridHandler()); });
}

void GridObject::SendTelemetryEventItemUsed(bool consideredAsPreplaced)
{
    if (!consideredAsPreplaced && GenericFunctions::IsTutorialOver() && IsInGameScene())
        InGameTelemetry::OnPiecePlaced(m_ObjectID, m_GridObjectType);
}
}
