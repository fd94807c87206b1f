/*
 * Searches a stored list for the place of an item, whichever of two spellings of its name is
 * given.
 */
#include "game/collection/shelves/CollectionGridObjectShelf.h"

#include "core/extensions/EnumExtensions.h"

namespace game
{
ENGINE_FIELDS(CollectionGridObjectShelf, m_ShelfItems)

Ref<ShelfItem> CollectionGridObjectShelf::GetShelfItemById(std::string_view id) const
{
    // The other spelling is made once, in the capture, and not anew for each item; the first match
    // in list order is taken.
    const auto found = std::ranges::find_if(m_ShelfItems, [&, name = EnumToAssetName(id)](const auto& item)
                                            { return item->ItemName() == id || item->ItemName() == name; });
    return found == m_ShelfItems.end() ? Ref<ShelfItem>() : *found;
}
}
