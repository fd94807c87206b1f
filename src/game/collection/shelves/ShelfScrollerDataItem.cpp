/*
 * Passes what the list asks of an entry on to its shelf, which must be set.
 */
#include "game/collection/shelves/ShelfScrollerDataItem.h"

#include "game/collection/shelves/Shelf.h"

namespace game
{
ENGINE_FIELDS(ShelfScrollerDataItem, m_Shelf)

void ShelfScrollerDataItem::Initialize() { m_Shelf->Initialize(IsDummy()); }
bool ShelfScrollerDataItem::ItemAvailableForUnlock() const { return m_Shelf->ItemAvailableForUnlock(); }

void ShelfScrollerDataItem::UnlockAllItems()
{
    m_Shelf->UnlockAllItems();
    // Unlocking only saves; the places read the save again here.
    Initialize();
}
}
