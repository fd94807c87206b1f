#pragma once

#include "ui/widgets/lists/ScrollItemController.h"

namespace game
{
class DraggableItemContainer;
class DraggableItemContainerManager;

// A scroll list whose entries can be pulled out.
class DraggableScrollItemController : public ScrollItemController
{
    ENGINE_CLASS(DraggableScrollItemController, ScrollItemController)

public:
    bool HandleMultipleTouch() const { return m_HandleMultipleTouch; }
    void Initialize(bool force) override;
    // How many things may be pulled out at the same time.
    virtual int MostPulledOut() const { return 1; }

protected:
    void CreateItemContainer(const std::string& name) override;
    // Gives a new slot the settings of the list, and its place in it.
    void AddItemContainer(Ref<DraggableItemContainer> container);

    // What its slots are given.
    Ref<DraggableItemContainerManager> m_ItemContainersManager;
    Vector2 m_ItemDragDeltaTolerance{30, 30};
    bool m_AutoDestroyDraggableItemContainer = true;
    bool m_HandleTouchesOutOfBounds = true;
    // Otherwise it has plain slots.
    bool m_ItemContainerIsDraggable = true;
};
}
