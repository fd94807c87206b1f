/*
 * Sends the hand's made-up touches to the current grid painter instead of to a piece in the tray,
 * and stops the demonstration as soon as that painter reports a stroke or another painting object.
 * The painter is looked up anew for each touch, and without one the touch is dropped.
 */
#include "game/builder/tray/TerrainPainterDragHint.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/painter/GridPainter.h"

namespace game
{
ENGINE_FIELDS(TerrainPainterDragHint)

namespace
{
void TellPainter(void (GridPainter::*tell)(const TouchEvent&), const TouchEvent& touch)
{
    if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter())
        ((*painter).*tell)(touch);
}
}

// The child paints by itself, or has chosen another ground.
void TerrainPainterDragHint::OnStart()
{
    // The base sets up the hand first, because Stop can be called from the moment the handlers are
    // added.
    Super::OnStart();
    if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter())
    {
        painter->m_OnPaintingStarted.Add(this, &DragHint::Stop);
        painter->m_OnPaintingObjectChanged.Add(this, &DragHint::Stop);
    }
}

void TerrainPainterDragHint::SimulateTouchBegan(const TouchEvent& touch) { TellPainter(&GridPainter::OnHintTouchStarted, touch); }
void TerrainPainterDragHint::SimulateTouchMove(const TouchEvent& touch) { TellPainter(&GridPainter::OnHintTouchMoved, touch); }
void TerrainPainterDragHint::SimulateTouchEnded(const TouchEvent& touch) { TellPainter(&GridPainter::OnHintTouchEnded, touch); }

void TerrainPainterDragHint::StopCameraDrag()
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (builderMode && !builderMode->IsBlueprint())
        DragHint::StopCameraDrag();
}
}
