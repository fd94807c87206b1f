#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/touch/TouchPriority.h"
#include "engine/base/Bounds.h"

namespace engine
{
class AudioClip;
}

namespace game
{
class ItemContainer;
class ScrollData;
class ScrollDataItem;
class ScrollTouchController;
class UIButton;

// A list of the 3D screens: entries shown in a few slots, which it makes itself. By itself it doesn't scroll. Observers are told
// an eNotifyState; or the ItemContainer, the ScrollTouchController or the UIButton whose touch has come further.
class BaseItemController : public SubjectObserver
{
    ENGINE_CLASS(BaseItemController, SubjectObserver)

public:
    enum class eNotifyState
    {
        ITEM_SELECTED,
        // The selected entry has come to stand at the centre.
        ITEM_SNAPPED,
        SCROLL_FINISHED,
        SCROLL_STARTED,
    };

    Ref<ScrollData> GetScrollData() const { return m_ScrollData; }
    // Fills the list anew. None changes nothing.
    virtual void SetScrollData(Ref<ScrollData> data);
    // Makes the slots. Once, by itself, unless it is forced.
    virtual void Initialize(bool force);

    // In the order of their indexes.
    const std::vector<Ref<SceneObject>>& ItemContainers() const { return m_ItemContainers; }
    // The slot of the selected entry. -1 as long as nobody has asked.
    int SelectedIndex() const { return m_SelectedIndex; }
    virtual Ref<ScrollDataItem> GetSelectedComponent();
    virtual void FindSelectedComponent() { m_SelectedIndex = 0; }
    // Without animation.
    virtual void SnapToItem(int) {}
    virtual void SnapToItem(const std::string&) {}

    // What can be seen of the list lies between these: from left to right, or from top to bottom.
    Ref<SceneObject> BeginClippingPoint() const { return m_BeginClippingPoint; }
    void SetBeginClippingPoint(Ref<SceneObject> point) { m_BeginClippingPoint = point; }
    Ref<SceneObject> EndClippingPoint() const { return m_EndClippingPoint; }
    void SetEndClippingPoint(Ref<SceneObject> point) { m_EndClippingPoint = point; }
    // Half way, unless it has been set. Made where it is missing, as is the parent of the slots.
    Ref<SceneObject> CenterPoint();
    void SetCenterPoint(Ref<SceneObject> point) { m_CenterPoint = point; }
    Ref<SceneObject> ItemContainersParent();
    void SetItemContainersParent(Ref<SceneObject> parent) { m_ItemContainersParent = parent; }

    bool IsVertical() const { return m_IsVertical; }
    eTouchPriority TouchPriority() const { return m_TouchPriority; }
    // Between entries, where their distance is fixed.
    virtual float FixedPadding() const { return m_FixedPadding; }
    virtual void SetFixedPadding(float padding) { m_FixedPadding = padding; }
    // That of the slots, by name.
    void SetLayerMask(const std::string& layer);

    virtual bool IsScrollingMomentum() const { return false; }
    virtual bool IsItemControllerMoved() const { return false; }
    virtual bool IsItemContainerDragged() const { return false; }
    // Whether slots can be touched while the list moves.
    virtual bool AllowInputOnControllerMove() const { return m_AllowInputOnControllerMove; }

    // Gives all pictures back to their entries.
    virtual void ClearScrollController();
    // Empties one slot.
    virtual void RemoveScrollDataItem(Ref<ItemContainer> container);

    // From the area over the list that takes its touches. True claims the finger.
    virtual bool OnTouchStart(Ref<ScrollTouchController>) { return false; }
    virtual void OnTouchMoved(Ref<ScrollTouchController>) {}
    virtual void OnTouchEnd(Ref<ScrollTouchController>) {}

    // Lists run to the left or upwards as the finger does, and by this measure always towards higher numbers: how far a point lies
    // in that direction, how far a size reaches, and the point with another place along the list.
    float Along(Vector3 point) const { return m_IsVertical ? point.y : -point.x; }
    float LengthOf(Vector3 size) const { return m_IsVertical ? size.y : size.x; }
    Vector3 WithAlong(Vector3 point, float along) const;
    // The room that a slot takes, in the world.
    static Bounds SlotBounds(Ref<SceneObject> slot);

protected:
    void OnCreate() override { SetScrollData(m_InitialScrollData); }

    virtual void CreateItemContainers();
    virtual void CreateItemContainer(const std::string& name);
    // As many as there are entries, and at most m_NbItemContainer; another number can be asked for.
    virtual void AdjustNbItemContainer(int newNbItemContainerAmount = -1);
    virtual void AdjustContainerSize(int count);
    virtual void ReduceContainerSize(int count);
    virtual void IncreaseContainerSize(int count);
    virtual void SetLayerMask();

    // Fills the slots, the first of them with this entry.
    virtual void InitContainers(int startItemIndex, bool isSnapping);
    virtual void UpdateAllContainerImages(int startIndex);
    virtual void UpdateContainerImage(int index);
    void ShowInSlot(int index, int dataIndex);
    virtual void UpdateItemContainerData(Ref<ItemContainer> container, Ref<ScrollDataItem> dataItem);
    virtual void AdjustItemContainerPosition() {}

    // Both come with the values that hold where the entry gives none.
    virtual void GetScrollDataItemColliderInfo(Ref<ScrollDataItem> dataItem, Ref<SceneObject> toBeDisplayed, Vector3& colliderSize,
                                               Vector3& colliderCenter) const;
    // A slot is as large as its entry.
    virtual void AdjustItemObjectsColliderSize(Ref<SceneObject> slot, Ref<ScrollDataItem> dataItem);
    virtual void PlayRandomSelectionSFX();

    // News of a slot, or of a button on its entry.
    virtual void HandleItemContainerTouchEvents(Ref<ItemContainer> container, const Value& arguments);
    virtual void OnItemContainerTouchStart(Ref<ItemContainer>) {}
    virtual void OnItemContainerTouchMoved(Ref<ItemContainer>) {}
    virtual void OnItemContainerTouchEnd(Ref<ItemContainer>) {}
    virtual void OnItemContainerButtonClick(Ref<UIButton> button);

    Ref<ScrollData> m_ScrollData, m_InitialScrollData;
    std::vector<Ref<SceneObject>> m_ItemContainers;
    Ref<SceneObject> m_ItemContainersParent;
    int m_NbItemContainer = 10;
    int m_SelectedIndex = -1;
    bool m_IsInitialized = false;

    Ref<SceneObject> m_BeginClippingPoint, m_EndClippingPoint, m_CenterPoint;
    bool m_IsVertical = false;
    // The first entry stands at the beginning, not at the centre.
    bool m_FirstItemAtBegin = true;
    float m_FixedPadding = 50;
    // Above 0, it counts in place of what an entry measures.
    Vector2 m_FixedColliderSize;
    std::string m_LayerMask = "GUI";

    eTouchPriority m_TouchPriority = eTouchPriority::INTERFACE6;
    bool m_HandleMultipleTouch = true;
    bool m_AllowInputOnControllerMove = false;
    float m_MoveThreshold = 0;
    // Buttons on the entries can be pressed; each is logged, if wanted.
    bool m_DetectsButtonsInItemContainer = false;
    bool m_LogButtonEvents = false;
    std::vector<Ref<AudioClip>> m_SFXSelectionItems;
};
}
