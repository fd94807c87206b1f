#pragma once

#include "ui/widgets/lists/DraggableItemContainer.h"

namespace game
{
class GridObject;

// A slot of the tray. Pulled out, it becomes the real thing under the finger.
class BuilderDraggableItemContainer : public DraggableItemContainer
{
    ENGINE_CLASS(BuilderDraggableItemContainer, DraggableItemContainer)

public:
    // What was pulled out and is still carried.
    Ref<GridObject> DraggedGridObject() const { return m_GridObject; }
    // The hand carries it, not the child.
    void SetGridObjectAsHint([[maybe_unused]] bool isHint) {}

private:
    Ref<GridObject> m_GridObject;
};
}
