#pragma once

#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
class Shelf;

// A shelf as an entry of the list. Its id is the name of the engine that lives in its world, such as "Ferrow". Those with "Dummy"
// in their ids only fill the list.
class ShelfScrollerDataItem : public ScrollDataItem
{
    ENGINE_CLASS(ShelfScrollerDataItem, ScrollDataItem)

public:
    ShelfScrollerDataItem() { m_ShowInTray = true; }

    Ref<Shelf> GetShelf() const { return m_Shelf; }
    bool IsDummy() const { return m_ItemId.find("Dummy") != std::string::npos; }

    void Initialize();
    bool ItemAvailableForUnlock() const;
    void UnlockAllItems();

private:
    Ref<Shelf> m_Shelf;
};
}
