#pragma once

#include "ui/widgets/lists/ItemContainer.h"

namespace game
{
class DraggableItemContainerManager;

// For users of such a list that are handed a slot with which they can't go on. The list itself throws none.
class DraggableItemContainerException : public std::exception
{
public:
    const char* what() const noexcept override { return ""; }
};

// A slot that can be pulled out of its list, across it. A copy takes its place there, and it follows the finger until that is
// lifted; then it goes.
class DraggableItemContainer : public ItemContainer
{
    ENGINE_CLASS(DraggableItemContainer, ItemContainer)

public:
    // It is about to leave its list, whose handlers are added with AddOnce; its copy is in its place.
    Event<Ref<DraggableItemContainer>> m_OnItemDraggedOut;
    Event<Ref<SceneObject>> m_ContainerCloned;

    bool IsDragging() const { return m_TouchState == eTouchState::TOUCH_MOVE && m_TouchSubState == eTouchSubState::TOUCH_DRAG; }
    // It has been pulled out.
    bool HasBeenCloned() const { return m_HasBeenCloned; }
    // Its drag is over.
    bool IsReadyForDestruction() const { return m_IsReadyForDestruction; }
    // Lets go of its fingers; one that was pulled out goes.
    void CancelDragging();

    Ref<DraggableItemContainerManager> ItemContainersManager() const { return m_ItemContainersManager; }
    void SetItemContainersManager(Ref<DraggableItemContainerManager> manager) { m_ItemContainersManager = manager; }
    // The copy that stands in the list for it.
    Ref<SceneObject> TrayPair() const { return m_OriginalContainer; }
    void SetTrayPair(Ref<SceneObject> container);

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

    // How far the finger goes across the list: to the side in a vertical one, up or down in others.
    Vector2 m_DragDeltaTolerance{30, 30};
    bool m_AutoDestroy = true;
    // Also where the list can't be seen.
    bool m_HandleTouchesOutOfBounds = true;

protected:
    void OnFrame() override;
    void OnAppPause(bool isPaused) override;

    virtual void DestroyDraggableContainer();
    virtual void Clone();
    virtual void OnContainerCloned(Ref<SceneObject> clone);

private:
    // Its entry says so.
    bool IsDraggable() const;
    bool IsBeyondTolerance() const;
    // The finger has gone further along the list than across it.
    bool IsAlongList() const;
    void EndDragOut();

    Ref<DraggableItemContainerManager> m_ItemContainersManager;
    Ref<SceneObject> m_OriginalContainer;
    bool m_HasBeenCloned = false;
    bool m_IsReadyForDestruction = false;
    std::optional<Vector3> m_LastValidPosition;
};
}
