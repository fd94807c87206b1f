/*
 * Keeps a tray's slots in order: a dragged slot's entry in the list is taken over by its copy.
 */
#include "tests/engine/sample/SlotTray.h"

#include "tests/engine/sample/Slot.h"

namespace game
{
ENGINE_FIELDS(SlotTray, m_Shelf)

void SlotTray::Add(Ref<Slot> slot)
{
    slot->SetTray(this);
    m_Slots.push_back(slot);
}

Ref<Slot> SlotTray::Refill(Ref<Slot> dragged)
{
    const Ref<Slot> copy = Instantiate(dragged, m_Shelf);
    std::replace(m_Slots.begin(), m_Slots.end(), dragged, copy);
    return copy;
}
}
