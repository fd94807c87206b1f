/*
 * Names the field that lets an entry be pulled out.
 */
#include "ui/widgets/lists/DraggableScrollDataItem.h"

namespace game
{
ENGINE_FIELDS(DraggableScrollDataItem, m_IsDraggable)
}
