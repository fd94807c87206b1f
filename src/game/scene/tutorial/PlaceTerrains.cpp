/*
 * Lets the child paint terrain, and counts each stroke as one piece of progress. The painter's
 * start and stop signals frame a stroke, with m_PaintingStarted remembering that one is open. At
 * the end the signals are cut before the painter is stopped and the tray closed.
 */
#include "game/scene/tutorial/PlaceTerrains.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/grid/board/Grid.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/scene/hud/GameUIController.h"

namespace game
{
ENGINE_FIELDS(PlaceTerrains)

void PlaceTerrains::Initialize()
{
    Super::Initialize();
    m_PaintingStarted = false;
    const Ref<GridPainter> painter = ToolProvider::GetGridPainter();
    painter->m_OnPaintingStarted.AddOnce(this, &PlaceTerrains::OnPaintingStarted);
    painter->m_OnPaintingStopped.AddOnce(this, &PlaceTerrains::OnPaintingStopped);
}

void PlaceTerrains::EndFtuxBehaviour()
{
    const Ref<GridPainter> painter = ToolProvider::GetGridPainter();
    painter->m_OnPaintingStarted.Remove(this, &PlaceTerrains::OnPaintingStarted);
    painter->m_OnPaintingStopped.Remove(this, &PlaceTerrains::OnPaintingStopped);
    // The handlers are gone by now, so stopping an open stroke doesn't count as another step.
    painter->StopPainting();
    Hud()->GetTrayController()->CloseTray();
    Hud()->GetTrayTabsController()->CloseTabsPanel();
    Super::EndFtuxBehaviour();
}

void PlaceTerrains::OnPaintingStarted()
{
    m_PaintingStarted = true;
    // Painting puts the next drag hint off, but doesn't start a timer that isn't running.
    if (m_DragHintWaitTimer.IsStarted())
        m_DragHintWaitTimer.Restart();
}

void PlaceTerrains::OnPaintingStopped()
{
    // Reads the flag and clears it in one go: each start counts once, and a stop without a start
    // not at all.
    if (std::exchange(m_PaintingStarted, false))
        OnNewStepCompleted();
}

bool PlaceTerrains::ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate)
{
    // Terrain over a tile is accepted right away. Terrain beside the board and every other piece
    // are left to the base class.
    return (droppedGridObject->GridObjectType() == eGridObjectType::TERRAIN &&
            Layout()->GetGridHandler()->GetTileFromWorldPosition(droppedGridObject->Owner()->Position())) ||
           Super::ValidateDroppedGridObject(droppedGridObject, preValidate);
}

// From one corner of the board to the other.
void PlaceTerrains::PlayDemonstration()
{
    const std::vector<Ref<Tile>>& tiles = Layout()->GetGrid()->TileList();
    if (!tiles.empty())
        TrayItems()->PlayPainterHint(tiles.front()->Owner()->Position(), tiles.back()->Owner()->Position(), ActivateTouch);
}
}
