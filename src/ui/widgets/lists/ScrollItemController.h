#pragma once

#include "ui/widgets/lists/BaseItemController.h"

namespace game
{
class ScrollBehaviour;

// A list that scrolls, however long it is: the slot that leaves the picture at one end comes back at the other with the next
// entry. How it moves under the finger and after it is up to its ScrollBehaviour.
class ScrollItemController : public BaseItemController
{
    ENGINE_CLASS(ScrollItemController, BaseItemController)

public:
    enum class eScrollBehaviour
    {
        STANDARD,
        // Coasts when it is let go.
        MOMENTUM,
        // One entry for each swipe.
        ONESLIDE,
        // One that code has given to it.
        CUSTOM,
    };

    ScrollItemController();
    ~ScrollItemController() override;

    ScrollBehaviour* GetScrollBehaviour() const { return m_ScrollBehaviour.get(); }
    void SetScrollBehaviour(std::shared_ptr<ScrollBehaviour> behaviour);
    // From the next time on at which the behaviour is made.
    void SetScrollBehaviourType(eScrollBehaviour type) { m_ScrollBehaviourType = type; }

    void Initialize(bool force) override;
    // Fills the slots from the first entry on.
    virtual void ResetScrollController();
    void ClearScrollController() override;
    // Another slot takes the place of one.
    virtual void UpdateItemContainersList(Ref<SceneObject> newContainerObj, Ref<SceneObject> oldContainerObj);

    // The entry nearest to the centre is the selected one.
    void FindSelectedComponent() override;
    Ref<ScrollDataItem> GetSelectedComponent() override;
    virtual int GetSelectedComponentIndex();
    int CurrentDataItemIndex() const { return m_CurrentDataItemIndex; }
    int PreviousDataItemIndex() const { return m_PreviousDataItemIndex; }
    // For each slot, the number of the entry that it shows.
    const std::vector<int>& ScrollItemReferenceIndex() const { return m_ScrollItemReferenceIndex; }
    // 0 for an entry that is not in sight.
    virtual int GetItemContainerIndex(int dataIndex) const;

    // Without animation: the entry stands at the beginning, or at the centre.
    void SnapToItem(int index) override;
    void SnapToItem(const std::string& name) override;
    // Velocities are units in a second. In a list without ends, the closest way may lead over them. A scroll that ignores the
    // present entry goes once round before it stops there.
    virtual void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex);
    virtual void ScrollTo(float velocity, const std::string& name, bool scrollToClosest, bool ignoreCurrentIndex);
    virtual void ScrollToNext() { ScrollFromSelected(1); }
    virtual void ScrollToPrevious() { ScrollFromSelected(-1); }
    virtual void ScrollToNearest() { ScrollFromSelected(0); }
    virtual bool CanScrollToIndex(int index) const;
    // For ever, in a list without ends. Velocity 0 stands for its own.
    virtual void ScrollLoop(float velocity, bool upward);
    // Once round, slower and slower, when it can coast.
    virtual void Scroll360Momentum();
    virtual void StopScroll();

    bool IsScrolling() const;
    // Whether it is longer than what can be seen of it.
    bool IsScrollable() const;
    bool IsItemControllerMoved() const override;
    bool IsItemContainerDragged() const override;
    bool IsScrollingMomentum() const override;
    // The present touch has stopped it, and is no tap.
    bool IsStoppedByTouch() const;

    // Nearest to a place of the world, on the side of the beginning or of the end, without those that show an entry of this id.
    Ref<ItemContainer> GetItemContainerBefore(Vector3 position, std::string_view excludedId) const;
    Ref<ItemContainer> GetItemContainerAfter(Vector3 position, std::string_view excludedId) const;

    float ScrollVelocity() const { return m_ScrollVelocity; }
    void SetScrollVelocity(float velocity);
    float SnapSpeed() const { return m_SnapSpeed; }
    void SetSnapSpeed(float speed);
    float Decceleration() const { return m_Decceleration; }
    void SetDecceleration(float decceleration);
    bool IgnoreTapOnScrollingMomentum() const { return m_IgnoreTapOnScrollingMomentum; }
    void SetIgnoreTapOnScrollingMomentum(bool ignoreTap);
    float VelocityThreshold() const { return m_VelocityThreshold; }
    void SetVelocityThreshold(float velocity);
    float ScrollThreshold() const { return m_ScrollThreshold; }
    void SetScrollThreshold(float threshold);
    bool AreLimitItemsCentered() const { return m_AreLimitItemsCentered; }
    void SetAreLimitItemsCentered(bool areCentered) { m_AreLimitItemsCentered = areCentered; }
    bool IsLoopable() const { return m_IsLoopable; }
    void SetLoopable(bool isLoopable) { m_IsLoopable = isLoopable; }
    // Whether the others fill what can be seen while one leaves it. Otherwise it would come back in the middle of the picture.
    bool CanGoRound() const;
    bool SnapItems() const { return m_SnapItems; }
    void SetSnapItems(bool snapItems) { m_SnapItems = snapItems; }

    // For the behaviour.
    float MaxScrollableAngleRatio() const { return m_MaxScrollableAngleRatio; }
    float PaddingPerItem() const { return m_PaddingPerItem; }
    std::vector<float>& ScrollItemContainersOffset() { return m_ScrollItemContainersOffset; }
    int GetTopIndex() const;
    int GetBottomIndex() const;
    int GetNextIndex(int index) const;
    int GetPreviousIndex(int index) const;
    int GetNextDataIndex(int index) const;
    int GetPreviousDataIndex(int index) const;
    // Shows another entry in a slot, and puts that across the list where the entry belongs.
    void Recycle(int index, int dataIndex);
    void AlignAcross(Ref<SceneObject> slot);
    // Twice the room of the selected entry.
    virtual float GetSelectedItemSpace() const;
    // The length of all entries.
    virtual float CalculateScrollerDistance() const;

    bool OnTouchStart(Ref<ScrollTouchController> touch) override;
    void OnTouchMoved(Ref<ScrollTouchController> touch) override;
    void OnTouchEnd(Ref<ScrollTouchController> touch) override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnFrame() override;
    void OnDestroy() override;

    virtual void InitBehaviour();
    void AdjustContainerSize(int count) override;
    void InitContainers(int startItemIndex, bool isSnapping) override;
    void UpdateAllContainerImages(int startIndex) override;
    void UpdateContainerImage(int index) override;
    void AdjustItemContainerPosition() override;
    virtual void AssignPadding();
    virtual void DetectIsScrollable();
    virtual void CenterItemContainers(int startingIndex);
    virtual void ResetScrollItemContainerOffset();
    virtual float GetTotalColliderSpace() const;
    int GetVisibleCount() const;

    void OnItemContainerTouchStart(Ref<ItemContainer> container) override;
    void OnItemContainerTouchMoved(Ref<ItemContainer> container) override;
    void OnItemContainerTouchEnd(Ref<ItemContainer> container) override;

    std::vector<int> m_ScrollItemReferenceIndex;
    std::shared_ptr<ScrollBehaviour> m_ScrollBehaviour;

    // Further across the list, and the finger doesn't move it.
    float m_MaxScrollableAngleInDegrees = 30;
    eScrollBehaviour m_ScrollBehaviourType = eScrollBehaviour::STANDARD;
    bool m_IsLoopable = false;
    // At rest, the selected entry stands at the centre.
    bool m_SnapItems = false;
    float m_ScrollVelocity = 1136;
    // Of the way to the centre. 0 for at once.
    float m_SnapSpeed = 0;
    float m_Decceleration = 5000;
    // A tap that stops a coasting list is none.
    bool m_IgnoreTapOnScrollingMomentum = false;
    // The first and the last entry come to the centre, not only to the ends.
    bool m_AreLimitItemsCentered = false;
    // From this velocity on, or from this share of an entry, a swipe counts as one.
    float m_VelocityThreshold = 1136;
    float m_ScrollThreshold = 0.25f;
    // Otherwise the entries are spread over what can be seen.
    bool m_UseFixedSpacing = true;
    bool m_EvenlySpaceNonScrollable = true;

private:
    template <class T>
    T* BehaviourAs() const
    {
        return dynamic_cast<T*>(m_ScrollBehaviour.get());
    }
    void ScrollFromSelected(int step);
    // What can be seen of the list.
    float Span() const;
    Ref<ItemContainer> GetNearestContainer(Vector3 position, bool isBefore, std::string_view excludedId) const;

    float m_MaxScrollableAngleRatio = 0;
    float m_PaddingPerItem = 0;
    // Where each slot stands when the list has not been scrolled.
    std::vector<float> m_ScrollItemContainersOffset;
    int m_PreviousDataItemIndex = 0, m_CurrentDataItemIndex = 0;
};
}
