#pragma once

#include "game/collection/shelves/ShelfItem.h"

namespace game
{
// Finds the places of a shelf by what stands there. For tools that lay shelves out; the game's own shelves are asked through their list.
class CollectionGridObjectShelf : public Component
{
    ENGINE_CLASS(CollectionGridObjectShelf, Component)

public:
    const std::vector<Ref<ShelfItem>>& ShelfItems() const { return m_ShelfItems; }
    // By a name such as "ChuffoHero" or "CHUFFO_HERO". None when it isn't here.
    Ref<ShelfItem> GetShelfItemById(std::string_view id) const;
    // All below it from now on, hidden ones too.
    void GetAllShelfItemsInChildren() { m_ShelfItems = Owner()->GetAllBelow<ShelfItem>(true); }

private:
    std::vector<Ref<ShelfItem>> m_ShelfItems;
};
}
