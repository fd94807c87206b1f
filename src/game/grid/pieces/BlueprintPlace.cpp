/*
 * Settles whether a piece that is let go over a tile of a blueprint stays there. Take first parts
 * loose things from those that snap. Among the latter a ghost takes the ghost's slot, ground goes
 * through SwapGround or TakeByGround, and the rest through TakeByPiece, which asks for rails like
 * those of the ghost. A refusal ends the placement at once with the result of Refuse.
 */
#include "game/grid/pieces/BlueprintPlace.h"

#include "game/grid/board/Board.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/RailsComponent.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/terrains/TerrainComponent.h"

namespace game
{
Ref<RailsComponent> BlueprintPlace::WantedRails() const
{
    const Ref<GridObject> ghost = m_Tile.GhostObject();
    const Ref<RailsComponent> wanted = ghost ? ghost->GetGridComponent<RailsComponent>() : nullptr;
    const Ref<RailsComponent> rails = m_Piece.GetGridComponent<RailsComponent>();
    return wanted && rails && wanted->Owner()->Name() == rails->Owner()->Name() ? wanted : nullptr;
}

void BlueprintPlace::HideRails(const RailsComponent& ghost)
{
    if (const Ref<SceneObject> rails = ghost.Rails())
        rails->SetActive(false);
}

bool BlueprintPlace::Take(bool force, bool consideredAsPreplaced)
{
    const bool isGround = m_Piece.GridObjectType() == eGridObjectType::TERRAIN;
    if (!m_Piece.IsSnappingToGrid())
    {
        if (!force && !m_Tile.SnappedObject())
            return m_Piece.Refuse();
        if (!m_Piece.IsDraggedOutOfTray())
            m_Tile.AddToAssociatedObjects(&m_Piece);
        // It deletes the toy in any case: where it fits, the ghost that waited there becomes real.
        else if (!m_Piece.GetBoard()->CheckToyPlacement(&m_Piece, !force))
            return false;
    }
    else
    {
        // Comes before the judging, so Refuse is called on a piece that has already been moved.
        m_Piece.MoveToTile(m_Tile);
        if (m_Piece.IsInGhostState())
        {
            // The old ghost goes first: this call clears the slot, and after the next line it
            // would destroy the new ghost instead.
            m_Tile.DestroyGhostObjects();
            m_Tile.SetGhostObject(&m_Piece);
        }
        else
        {
            // What the child has built before leaves its ghost behind.
            if (force && !m_Tile.GhostObject())
                CreateGhostGridObject();
            // The swap ends the placement here: association, announcement and telemetry below are
            // left out.
            if (isGround && m_Tile.SnappedObject())
                return SwapGround();
            if (!isGround && !TakeByPiece(force))
                return m_Piece.Refuse();
            if (isGround)
                TakeByGround(force);
        }
    }

    if (m_Piece.m_AssociateToTile)
        m_Piece.SetAssociatedTile(&m_Tile);
    m_Piece.AnnouncePlacement();
    if (!force)
        m_Piece.SendTelemetryEventItemUsed(consideredAsPreplaced);
    return true;
}

void BlueprintPlace::CreateGhostGridObject()
{
    const Ref<GridObject> ghost = Instantiate(Ref(&m_Piece));
    m_Tile.SetGhostObject(ghost);
    // Tile hides a ghost below a piece of the same name, so the names of copy and piece must
    // match.
    DropCloneSuffix(*ghost->Owner());
    const Ref<Board> board = m_Piece.BoardOrCurrent();
    ghost->SetBoard(board);
    if (board)
        ghost->Owner()->AttachKeepingWorld(board->SnapPiecesContainer());
    ghost->Owner()->SetPosition(m_Tile.AttachedObjectsAnchor()->Position());
    ghost->SetToGhostState();
    ghost->SetAssociatedTile(&m_Tile);
}

// Below a piece that is there already, if this ground is wanted.
bool BlueprintPlace::SwapGround()
{
    const Ref<GridObject> snapped = m_Tile.SnappedObject(), ghost = m_Tile.GhostObject();
    const Ref<TerrainComponent> ground = m_Piece.GetTerrainComponent(), present = snapped->GetTerrainOn(m_Tile),
                                wanted = ghost ? ghost->GetTerrainOn(m_Tile) : nullptr;
    // Ground that lies bare on the tile counts as there whatever its type; below another piece it
    // must be active and of the same type.
    const bool isThere = snapped->GridObjectType() == eGridObjectType::TERRAIN ||
                         (present && ground && present->Owner()->IsActive() && present->TerrainType() == ground->TerrainType());
    if (isThere || !wanted || !ground || wanted->TerrainType() != ground->TerrainType())
        return m_Piece.Refuse();
    m_Piece.DoTerrainSwap(snapped);
    return true;
}

void BlueprintPlace::TakeByGround(bool force)
{
    if (const Ref<TerrainComponent> ground = m_Piece.GetTerrainComponent())
        GridObject::HideGhostGround(m_Tile, *ground);
    m_Piece.AttachToTile(&m_Tile, true, force);
}

bool BlueprintPlace::TakeByPiece(bool force)
{
    const Ref<RailsComponent> wanted = WantedRails();
    const Ref<GridObject> snapped = m_Tile.SnappedObject();
    // A tile takes one set of rails. A piece without rails ends here too, since WantedRails then
    // yields none.
    if (!wanted || (snapped && snapped->GetGridComponent<RailsComponent>()))
        return false;
    if (m_Piece.IsOrientedToTrack())
        m_Piece.OrientToTrack();

    // A piece that the child places stands on the ground of the ghost, or on what was painted there.
    const Ref<TerrainComponent> ground = m_Piece.GetTerrainComponent();
    bool showTerrain = force && ground && ground->Owner()->IsActive();
    if (snapped)
    {
        // Replaces the choice above, even for a forced piece: ground shows if both pieces have it.
        // This is read before the replacement, while the snapped piece is still in place.
        showTerrain = ground && snapped->GetTerrainComponent();
        m_Piece.ReplaceSnappedObject(m_Tile);
    }
    m_Piece.AttachToTile(&m_Tile, showTerrain, force);
    HideRails(*wanted);
    return true;
}
}
