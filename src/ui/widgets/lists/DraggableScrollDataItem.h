#pragma once

#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
// An entry that can be pulled out of its list.
class DraggableScrollDataItem : public ScrollDataItem
{
    ENGINE_CLASS(DraggableScrollDataItem, ScrollDataItem)

public:
    bool m_IsDraggable = true;
};
}
