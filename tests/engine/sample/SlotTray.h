#pragma once

#include "engine/Engine.h"

namespace game
{
class Slot;

// The strip at the edge of the table from which toys are dragged.
class SlotTray : public Component
{
    ENGINE_CLASS(SlotTray, Component)

public:
    Event<Ref<Slot>, Vector3> Dropped;

    void Add(Ref<Slot> slot);
    // A dragged slot leaves a copy of itself behind.
    Ref<Slot> Refill(Ref<Slot> dragged);
    const std::vector<Ref<Slot>>& Slots() const { return m_Slots; }

private:
    Ref<SceneObject> m_Shelf;
    std::vector<Ref<Slot>> m_Slots;
};
}
