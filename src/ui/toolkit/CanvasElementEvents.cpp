/*
 * Lays out the rectangle at once; only an enabled object also asks for a pass.
 */
#include "ui/toolkit/CanvasElementEvents.h"

namespace game
{
ENGINE_FIELDS(CanvasElementEvents)

void CanvasElementEvents::ForceRebuild()
{
    CanvasLayout::Rebuild(GetRectTransform());
    if (IsActiveAndEnabled())
        CanvasLayout::Ask(this);
}
}
