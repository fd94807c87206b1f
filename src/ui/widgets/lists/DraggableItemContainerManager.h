#pragma once

#include "engine/Engine.h"

namespace game
{
class ItemContainer;
class ScrollItemController;

// Keeps the slots that have been pulled out of a list, and makes the copies that stand there for them.
class DraggableItemContainerManager : public Component
{
    ENGINE_CLASS(DraggableItemContainerManager, Component)

public:
    // So much nearer is a slot than its copy.
    static constexpr float DRAGGABLE_ITEM_CONTAINER_ZOFFSET = 0.01f;

    // With each copy.
    Event<Ref<SceneObject>> m_ItemCloned;

    Ref<ScrollItemController> ScrollController() const { return m_ScrollController; }
    void SetScrollController(Ref<ScrollItemController> controller) { m_ScrollController = controller; }

    // The copy of a slot, which has taken its place in the list, and its entry.
    virtual Ref<SceneObject> Clone(Ref<SceneObject> objToClone);
    // One that it keeps, or all of them.
    void DestroyDraggableItemContainer(Ref<SceneObject> container = {});
    bool IsManaged(Ref<SceneObject> container) const;

protected:
    void OnDestroy() override { DestroyDraggableItemContainer(); }

    virtual void OnClone(Ref<ItemContainer>, Ref<ItemContainer>) {}
    virtual void OnItemCloned(Ref<SceneObject> item) { m_ItemCloned.Raise(item); }

private:
    void HandOver(Ref<ItemContainer> source, Ref<ItemContainer> copy);

    std::vector<Ref<SceneObject>> m_CurrentDraggableItemContainers;
    Ref<ScrollItemController> m_ScrollController;
};
}
