#include "game/builder/tray/BuilderDraggableItemContainer.h"

#include "game/grid/pieces/GridObject.h"

namespace game
{
ENGINE_FIELDS(BuilderDraggableItemContainer)
}
