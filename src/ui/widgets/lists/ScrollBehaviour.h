#pragma once

#include "engine/Engine.h"

namespace game
{
class ItemContainer;
class ScrollItemController;
class ScrollTouchController;

// Moves the slots of a scroll list: with the finger, by itself to an entry, or for ever. At the ends of a list it stops.
//
// Upwards means towards higher numbers: entries move up, or to the left. Slots stand at their offset plus the scroll position,
// which is where the finger has dragged the list.
class ScrollBehaviour
{
public:
    explicit ScrollBehaviour(Ref<ScrollItemController> list);
    virtual ~ScrollBehaviour() = default;

    // Once, with the slots in their places.
    virtual void Initialize(Ref<ScrollItemController> list);
    virtual void Update();

    // Of the list's touch area. True claims the finger.
    virtual bool OnScrollTouchStart(Ref<ScrollTouchController> touch);
    virtual void OnScrollTouchMoved(Ref<ScrollTouchController> touch);
    virtual void OnScrollTouchEnd(Ref<ScrollTouchController> touch);
    virtual void OnItemContainerTouchStart(Ref<ItemContainer> container);
    virtual void OnItemContainerTouchMoved(Ref<ItemContainer> container);
    virtual void OnItemContainerTouchEnd(Ref<ItemContainer> container);

    // See ScrollItemController.
    virtual void ScrollTo(float velocity, int dataIndex, bool scrollToClosest, bool ignoreCurrentIndex);
    virtual void ScrollLoop(float velocity, bool upwards);
    virtual void StopScroll() { OnScrollFinished(); }
    // To a scroll position. False at an end of the list.
    virtual bool MoveUpwards(Vector3 scrollPosition) { return Move(scrollPosition, true); }
    virtual bool MoveDownwards(Vector3 scrollPosition) { return Move(scrollPosition, false); }

    virtual void ResetScrollState();
    // The first slot is the top one, the last one the bottom one.
    void ResetBounds();
    // The slots stand where they are when the list has not been scrolled.
    void ResetScrollPreviousPosition() { m_PreviousPosition = {}; }

    bool IsScrolling() const { return m_IsScrolling; }
    bool IsScrollControllerMoved() const { return m_IsScrollControllerMoved; }
    bool IsItemContainerDragged() const { return m_IsItemContainerDragged; }
    bool IsScrollLooping() const { return m_IsScrollLooping; }
    // Whether the list is longer than what can be seen of it.
    virtual bool IsScrollable() const { return m_IsScrollable; }
    virtual void SetScrollable(bool isScrollable) { m_IsScrollable = isScrollable; }
    // Whether it stands still while the game is paused.
    bool IsHandlingPauseManager() const { return m_IsHandlingPauseManager; }
    void SetHandlingPauseManager(bool isHandling) { m_IsHandlingPauseManager = isHandling; }
    float ScrollVelocity() const { return m_ScrollVelocity; }
    void SetScrollVelocity(float velocity) { m_ScrollVelocity = velocity; }
    float SnapSpeed() const { return m_SnapSpeed; }
    void SetSnapSpeed(float speed) { m_SnapSpeed = std::max(speed, 0.0f); }

protected:
    virtual void Scroll();
    // In which direction the scroll goes to its entry, and whether it has come there.
    virtual void CheckScrollDirection(bool scrollToClosest);
    virtual void CheckScrollEnd();
    virtual void OnScrollFinished();
    // Puts the selected entry exactly at the centre.
    virtual void SnapToSelectedComponent();
    virtual void OnSnapped();
    // False at an end of the list, which is put back to where it ends.
    virtual bool CanMove(Vector3 scrollPosition, bool upwards);
    void OffsetContainers(float offset, Vector3 scrollPosition);
    // Whether the last slot in this direction shows the last entry there is. Lists without ends have none.
    bool IsAtLastEntry(bool upwards) const;

    // How far a point lies upwards.
    float Along(Vector3 point) const;
    // The entry that the selected slot shows. -1 without one.
    int SelectedDataIndex() const;
    // To the selected entry, at its own speed; or at once when it has none.
    void Settle(bool scrollToClosest);
    // Of the finger when it was lifted, along the list. None when all came in one frame.
    std::optional<float> ReleaseVelocity(Vector3 dragPosition) const;

    Ref<ScrollItemController> m_ScrollItemController;
    // The scroll position now and one move before, and when that was.
    Vector3 m_PreviousPosition, m_ScrollStartPosition;
    double m_PreviousTime = 0, m_ScrollStartTime = 0;
    // The slots at both ends.
    int m_TopIndex = 0, m_BottomIndex = 0;

    float m_ScrollVelocity, m_SnapSpeed;
    float m_CurrentVelocity;
    int m_ScrollingToIndex = 0;
    bool m_IsScrollingUpwards;
    // The list moves by itself.
    bool m_IsScrolling = false;
    // It does so without a goal.
    bool m_IsScrollLooping = false;
    // The entry that it is to go to is the present one: it goes on until it comes again.
    bool m_IgnoreScrollOnIndex = false;
    // Since the last reset.
    bool m_IsScrollControllerMoved = false;
    bool m_IsItemContainerDragged = false;
    // The last move of the finger went along the list.
    bool m_IsWithinDragAngle = false;

private:
    // Just beyond the entry that it is sent to. In a long frame it would run past that, and stop at another.
    float LongestStep() const;
    bool Move(Vector3 scrollPosition, bool upwards);
    void MoveItemContainersByPositionOffset(Vector3 scrollPosition);
    void SwitchItemContainers(Vector3 scrollPosition, bool upwards);

    bool m_IsInitialized = false;
    bool m_IsScrollable = true;
    bool m_IsHandlingPauseManager = false;
};
}
