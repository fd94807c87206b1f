/*
 * Turns drags and timed scrolls into scroll positions and places the slots by them. The touch
 * handlers and Scroll, which Update runs while m_IsScrolling is set, both go through MoveUpwards
 * or MoveDownwards to Move, which shifts the slots, reuses those that have left and stops at the
 * ends. A slot's place is its offset plus the scroll position, so code that shifts a slot in
 * another way must write its offset anew. Initialize has to come first, as it finds the slots at
 * both ends.
 */
#include "ui/widgets/lists/ScrollBehaviour.h"

#include "core/time/PauseManager.h"
#include "ui/widgets/lists/ItemContainer.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollItemController.h"
#include "ui/widgets/lists/ScrollTouchController.h"

namespace game
{
using eNotifyState = BaseItemController::eNotifyState;

// m_CurrentVelocity is built from m_ScrollVelocity, which must therefore stay declared before it.
// A negative snap speed becomes 0, and then Settle does not glide.
ScrollBehaviour::ScrollBehaviour(Ref<ScrollItemController> list)
    : m_ScrollItemController(list), m_ScrollVelocity(list->ScrollVelocity()), m_SnapSpeed(std::max(list->SnapSpeed(), 0.0f)),
      m_CurrentVelocity(m_ScrollVelocity), m_IsScrollingUpwards(!list->IsVertical())
{
}

void ScrollBehaviour::Initialize(Ref<ScrollItemController> list)
{
    // Later calls do nothing, even with another list.
    if (std::exchange(m_IsInitialized, true))
        return;
    m_ScrollItemController = list;
    ResetScrollState();
    m_TopIndex = list->GetTopIndex();
    m_BottomIndex = list->GetBottomIndex();
}

float ScrollBehaviour::Along(Vector3 point) const { return m_ScrollItemController->Along(point); }

// The scroll position, the goal and m_IsWithinDragAngle are kept. Subclasses add their own flags,
// and Move and OnScrollFinished rely on that.
void ScrollBehaviour::ResetScrollState()
{
    m_IsScrolling = false;
    m_IsScrollLooping = false;
    m_IgnoreScrollOnIndex = false;
    m_IsScrollControllerMoved = false;
    m_IsItemContainerDragged = false;
}

void ScrollBehaviour::ResetBounds()
{
    m_TopIndex = 0;
    // Without slots this is -1, which IsAtLastEntry checks for.
    m_BottomIndex = int(m_ScrollItemController->ItemContainers().size()) - 1;
}

int ScrollBehaviour::SelectedDataIndex() const
{
    const std::vector<int>& entries = m_ScrollItemController->ScrollItemReferenceIndex();
    const int selected = m_ScrollItemController->SelectedIndex();
    return selected >= 0 && selected < int(entries.size()) ? entries[selected] : -1;
}

// Under the finger

bool ScrollBehaviour::OnScrollTouchStart(Ref<ScrollTouchController> touch)
{
    ResetScrollState();
    m_PreviousPosition = m_ScrollStartPosition = touch->DragPositionOffSet();
    const auto& slots = m_ScrollItemController->ItemContainers();
    // The offsets are taken anew so that the list does not jump to the finger. A slot at 300 with
    // the drag at 40 gets 260; when the drag comes to 55, it stands at 315.
    for (std::size_t i = 0; i < slots.size(); ++i)
        m_ScrollItemController->ScrollItemContainersOffset()[i] = Along(slots[i]->Position()) - Along(m_PreviousPosition);
    m_PreviousTime = m_ScrollStartTime = GameTime();
    m_ScrollItemController->NotifyObservers(touch);
    return IsScrollable();
}

void ScrollBehaviour::OnScrollTouchMoved(Ref<ScrollTouchController> touch)
{
    // Pixels by which a finger that rests trembles in any direction.
    constexpr float TREMBLE = 5;
    const Vector3 position = touch->DragPositionOffSet(), way = position - m_PreviousPosition;
    // m_PreviousPosition stays as it is, so small moves add up: two of 3 the same way make 6 and
    // count. Once the list has moved, even the smallest move is followed.
    if (!m_IsScrollControllerMoved && way.Length() < TREMBLE)
        return;
    const bool isVertical = m_ScrollItemController->IsVertical();
    const float along = Along(way), across = isVertical ? way.x : way.y;
    // The test for 0 guards the division. With a limit of 1, a move of 30 along and 20 across
    // scrolls, while 20 along and 30 across does not.
    m_IsWithinDragAngle = IsScrollable() && touch->TouchSubState() != ScrollTouchController::eTouchSubState::TOUCH_FAIL && along != 0 &&
                          std::abs(across / along) < m_ScrollItemController->MaxScrollableAngleRatio();
    if (m_IsWithinDragAngle && along > 0)
        MoveUpwards(position);
    else if (m_IsWithinDragAngle)
        MoveDownwards(position);

    // Both pairs shift by one move, so that ReleaseVelocity measures the last stretch and not the
    // whole drag.
    m_ScrollStartTime = std::exchange(m_PreviousTime, GameTime());
    m_ScrollStartPosition = std::exchange(m_PreviousPosition, position);
    m_ScrollItemController->FindSelectedComponent();
    if (m_IsScrollControllerMoved)
        m_ScrollItemController->NotifyObservers(touch);
}

void ScrollBehaviour::OnScrollTouchEnd(Ref<ScrollTouchController> touch)
{
    // Before Settle, so that observers hear the end of the touch ahead of the news of the scroll
    // that follows.
    m_ScrollItemController->NotifyObservers(touch);
    Settle(true);
}

std::optional<float> ScrollBehaviour::ReleaseVelocity(Vector3 dragPosition) const
{
    // A finger is lifted a frame after its last move, or later when it has rested.
    const double time = std::max(m_PreviousTime - m_ScrollStartTime, GameTime() - m_PreviousTime);
    return time > 0 ? std::optional(float(Along(dragPosition - m_ScrollStartPosition) / time)) : std::nullopt;
}

void ScrollBehaviour::OnItemContainerTouchStart(Ref<ItemContainer> container) { m_ScrollItemController->NotifyObservers(container); }

void ScrollBehaviour::OnItemContainerTouchMoved(Ref<ItemContainer> container)
{
    // Once a drag has been seen, the flag stays until the touch ends or the state is reset.
    m_IsItemContainerDragged |= container->TouchSubState() == ItemContainer::eTouchSubState::TOUCH_DRAG;
    m_ScrollItemController->NotifyObservers(container);
}

void ScrollBehaviour::OnItemContainerTouchEnd(Ref<ItemContainer> container)
{
    m_IsItemContainerDragged = false;
    m_ScrollItemController->NotifyObservers(container);
}

// By itself

void ScrollBehaviour::Update()
{
    if (m_IsScrolling && !(m_IsHandlingPauseManager && PauseManager::IsPaused()))
        Scroll();
}

void ScrollBehaviour::Scroll()
{
    // The sign of the velocity does not matter here; m_IsScrollingUpwards alone gives the
    // direction.
    const float way = std::min(std::abs(m_CurrentVelocity) * FrameTime(), LongestStep());
    const float step = m_IsScrollingUpwards ? way : -way;
    m_PreviousPosition = m_ScrollItemController->WithAlong(m_PreviousPosition, Along(m_PreviousPosition) + step);
    if (m_IsScrollingUpwards)
        MoveUpwards(m_PreviousPosition);
    else
        MoveDownwards(m_PreviousPosition);
    CheckScrollEnd();
}

float ScrollBehaviour::LongestStep() const
{
    // Goes a little past the centre, so that CheckScrollEnd surely sees the entry as arrived in
    // spite of rounding.
    constexpr float BEYOND = 1;
    ScrollItemController& list = *m_ScrollItemController;
    float longest = INFINITY;
    // Here there is no goal to stop at, or it must first be left behind.
    if (m_IsScrollLooping || m_IgnoreScrollOnIndex || list.IsScrollingMomentum())
        return longest;
    for (std::size_t i = 0; i < list.ItemContainers().size(); ++i)
    {
        const float upwards = Along(list.CenterPoint()->Position()) - Along(list.ItemContainers()[i]->Position());
        const float left = m_IsScrollingUpwards ? upwards : -upwards;
        // Only slots with the goal still ahead count. If it is 12 away, a step of 30 is cut to 13.
        // While no slot shows the goal, the step is not limited.
        if (list.ScrollItemReferenceIndex()[i] == m_ScrollingToIndex && left >= 0)
            longest = std::min(longest, left + BEYOND);
    }
    return longest;
}

void ScrollBehaviour::ScrollTo(float velocity, int dataIndex, bool scrollToClosest, bool ignoreCurrentIndex)
{
    if (!IsScrollable())
        return;
    const int last = m_ScrollItemController->GetScrollData()->Count() - 1;
    // With entries 0 to 9, a looping list turns -1 into 9 and 10 into 0, while one with ends turns
    // -1 into 0 and 10 into 9.
    if (dataIndex < 0 || dataIndex > last)
        dataIndex = (dataIndex < 0) == m_ScrollItemController->IsLoopable() ? last : 0;
    m_IsScrollLooping = false;
    m_IsScrolling = true;
    m_ScrollingToIndex = dataIndex;
    m_CurrentVelocity = velocity;
    m_IgnoreScrollOnIndex = ignoreCurrentIndex;
    // Comes after m_IsScrolling is set, because it clears the flag when the entry is already at
    // the centre. Then no start is reported.
    CheckScrollDirection(scrollToClosest);
    if (m_IsScrolling)
        m_ScrollItemController->NotifyObservers(eNotifyState::SCROLL_STARTED);
}

void ScrollBehaviour::CheckScrollDirection(bool scrollToClosest)
{
    m_ScrollItemController->FindSelectedComponent();
    const int selected = SelectedDataIndex(), goal = m_ScrollingToIndex;
    if (selected == goal)
    {
        const Ref<SceneObject> slot = m_ScrollItemController->ItemContainers()[m_ScrollItemController->SelectedIndex()];
        // The entry is selected but may stand off the centre. A positive way means that its slot
        // has yet to move upwards.
        const float way = Along(m_ScrollItemController->CenterPoint()->Position()) - Along(slot->Position());
        // A full round from here keeps the direction of the last scroll.
        if (way == 0)
            m_IsScrolling = m_IgnoreScrollOnIndex;
        else
            m_IsScrollingUpwards = way > 0;
        return;
    }
    if (!m_ScrollItemController->IsLoopable())
        m_IsScrollingUpwards = selected < goal;
    else if (!scrollToClosest)
        m_IsScrollingUpwards = true;
    else
    {
        // Exactly half way round, lower numbers are reached in the direction of the last scroll.
        const int count = m_ScrollItemController->GetScrollData()->Count();
        // Steps upwards to the goal, going round the end. Of 10 entries, from 8 to 1 it is (1 - 8
        // + 10) % 10 = 3, so upwards; from 8 to 5 it is 7, so downwards.
        const int upwards = (goal - selected + count) % count;
        if (upwards * 2 != count)
            m_IsScrollingUpwards = upwards * 2 < count;
        else if (selected < goal)
            m_IsScrollingUpwards = true;
    }
}

// Runs after each step of Scroll. It also ends a scroll that Move has stopped at an end of the
// list, since m_IsScrolling is off by then.
void ScrollBehaviour::CheckScrollEnd()
{
    m_ScrollItemController->FindSelectedComponent();
    if (!m_IsScrollLooping)
    {
        if (m_ScrollingToIndex != SelectedDataIndex())
            m_IgnoreScrollOnIndex = false;
        else
        {
            const Ref<SceneObject> slot = m_ScrollItemController->ItemContainers()[m_ScrollItemController->SelectedIndex()];
            const float beyond = Along(slot->Position()) - Along(m_ScrollItemController->CenterPoint()->Position());
            // Being selected is not enough: the slot must have reached the centre or passed it.
            // Going upwards, -4 goes on and 1 ends the scroll.
            if (m_IsScrollingUpwards ? beyond >= 0 : beyond <= 0)
                m_IsScrolling = m_IgnoreScrollOnIndex;
        }
    }
    if (!m_IsScrolling)
        OnScrollFinished();
}

// CheckScrollEnd looks for no goal while m_IsScrollLooping is set, so this runs until something
// else stops it, such as a touch, ScrollTo or an end of the list.
void ScrollBehaviour::ScrollLoop(float velocity, bool upwards)
{
    m_IsScrolling = true;
    m_IsScrollLooping = true;
    m_CurrentVelocity = std::abs(velocity);
    m_IsScrollingUpwards = upwards;
}

void ScrollBehaviour::Settle(bool scrollToClosest)
{
    if (m_SnapSpeed > 0 && m_ScrollItemController->SnapItems())
        ScrollTo(m_SnapSpeed, SelectedDataIndex(), scrollToClosest, false);
    else
        OnScrollFinished();
}

void ScrollBehaviour::OnScrollFinished()
{
    // Snapping comes before the reset, since it moves the slots and so sets
    // m_IsScrollControllerMoved again. The observers come last: a scroll that one of them starts
    // in the call is not wiped out by the reset.
    if (m_ScrollItemController->SnapItems())
        SnapToSelectedComponent();
    ResetScrollState();
    m_ScrollItemController->NotifyObservers(eNotifyState::SCROLL_FINISHED);
}

void ScrollBehaviour::SnapToSelectedComponent()
{
    m_ScrollItemController->FindSelectedComponent();
    if (SelectedDataIndex() < 0)
        return;
    const Ref<SceneObject> slot = m_ScrollItemController->ItemContainers()[m_ScrollItemController->SelectedIndex()];
    const Vector3 beyond = slot->Position() - m_ScrollItemController->CenterPoint()->Position();
    // The scroll position moves along with the slots, so their offsets stay valid. A slot 7 above
    // the centre lowers the position by 7 and goes downwards.
    m_PreviousPosition -= beyond;
    if (Along(beyond) >= 0)
        MoveDownwards(m_PreviousPosition);
    else
        MoveUpwards(m_PreviousPosition);
    OnSnapped();
}

void ScrollBehaviour::OnSnapped() { m_ScrollItemController->NotifyObservers(eNotifyState::ITEM_SNAPPED); }

// The slots

bool ScrollBehaviour::Move(Vector3 scrollPosition, bool upwards)
{
    // A list that already stands at its end is not moved at all. CanMove does more than ask: at an
    // end it also puts the slots right.
    if (CanMove(scrollPosition, upwards))
    {
        MoveItemContainersByPositionOffset(scrollPosition);
        // Needs the new positions to tell which slots have left, and sets the end slots that the
        // second CanMove looks at.
        SwitchItemContainers(scrollPosition, upwards);
        // It may have gone too far.
        if (CanMove(scrollPosition, upwards))
            return true;
    }
    // This also clears m_IsScrolling, which lets CheckScrollEnd finish the scroll.
    ResetScrollState();
    return false;
}

void ScrollBehaviour::MoveItemContainersByPositionOffset(Vector3 scrollPosition)
{
    m_IsScrollControllerMoved = true;
    const auto& slots = m_ScrollItemController->ItemContainers();
    const auto& offsets = m_ScrollItemController->ScrollItemContainersOffset();
    // Worked out from the offset and not from the last place, so rounding does not pile up over
    // many moves.
    for (std::size_t i = 0; i < slots.size(); ++i)
        slots[i]->SetPosition(m_ScrollItemController->WithAlong(slots[i]->Position(), offsets[i] + Along(scrollPosition)));
}

bool ScrollBehaviour::IsAtLastEntry(bool upwards) const
{
    const std::vector<int>& entries = m_ScrollItemController->ScrollItemReferenceIndex();
    // Upwards the list runs out at the bottom slot: with 10 entries, when that shows entry 9.
    const int slot = upwards ? m_BottomIndex : m_TopIndex;
    return !m_ScrollItemController->IsLoopable() && slot >= 0 && slot < int(m_ScrollItemController->ItemContainers().size()) &&
           entries[slot] == (upwards ? m_ScrollItemController->GetScrollData()->Count() - 1 : 0);
}

bool ScrollBehaviour::CanMove(Vector3 scrollPosition, bool upwards)
{
    if (!IsAtLastEntry(upwards))
        return !m_ScrollItemController->ItemContainers().empty();
    ScrollItemController& list = *m_ScrollItemController;
    const Ref<SceneObject> slot = list.ItemContainers()[upwards ? m_BottomIndex : m_TopIndex];
    const Bounds last = BaseItemController::SlotBounds(slot);
    // From the middle of the slot to its edge, plus the padding that stays free behind it.
    const float reach = list.LengthOf(last.Extents()) + list.PaddingPerItem();
    // The last entry comes to the centre, or ends at a little distance from the end of what can be seen.
    const float gap = list.AreLimitItemsCentered() ? Along(slot->Position()) - Along(list.CenterPoint()->Position())
                      : upwards                    ? Along(last.Centre()) - reach - Along(list.EndClippingPoint()->Position())
                                                   : Along(last.Centre()) + reach - Along(list.BeginClippingPoint()->Position());
    // The gap is how far the entry has come past its last place. Upwards, with its middle at 40, a
    // reach of 40 and the end at -10, it is 10, and the slots go back by 10. A gap of 0 also
    // refuses the move.
    if (upwards ? gap < 0 : gap > 0)
        return true;
    OffsetContainers(gap, scrollPosition);
    return false;
}

void ScrollBehaviour::OffsetContainers(float offset, Vector3 scrollPosition)
{
    const auto& slots = m_ScrollItemController->ItemContainers();
    for (std::size_t i = 0; i < slots.size(); ++i)
    {
        const float along = Along(slots[i]->Position()) - offset;
        slots[i]->SetPosition(m_ScrollItemController->WithAlong(slots[i]->Position(), along));
        // Fits the offset to the present scroll position. A finger that has dragged past the end
        // thus moves the list as soon as it turns back.
        m_ScrollItemController->ScrollItemContainersOffset()[i] = along - Along(scrollPosition);
    }
}

// Slots that have left at one end come back at the other, with the next entries.
void ScrollBehaviour::SwitchItemContainers(Vector3 scrollPosition, bool upwards)
{
    ScrollItemController& list = *m_ScrollItemController;
    const float begin = Along(list.BeginClippingPoint()->Position()), end = Along(list.EndClippingPoint()->Position());
    const auto reach = [&](const Bounds& bounds) { return list.LengthOf(bounds.Extents()); };
    // A long step can push out several slots at once. The count of slots bounds the work.
    for (std::size_t i = 0; i < list.ItemContainers().size(); ++i)
    {
        // Looked up on each pass, as the slot just moved becomes the new end and its neighbour the
        // next to leave.
        const int leaving = upwards ? m_TopIndex : m_BottomIndex, last = upwards ? m_BottomIndex : m_TopIndex;
        const Ref<SceneObject> slot = list.ItemContainers()[leaving];
        const Vector3 position = slot->Position();
        const float size = reach(BaseItemController::SlotBounds(slot));
        // A slot leaves when its far edge has passed the clipping point. With begin at 100 and a
        // size of 20, it stays at 120 and leaves at 121.
        if (upwards ? Along(position) <= begin + size : Along(position) >= end - size)
            return;
        const int entry = list.ScrollItemReferenceIndex()[last];
        const int next = upwards ? list.GetNextDataIndex(entry) : list.GetPreviousDataIndex(entry);
        // In a list with ends, a number that does not go on in this direction means that there are
        // no more entries.
        if (!list.IsLoopable() && (upwards ? next <= entry : next >= entry))
            return;

        list.Recycle(leaving, next);
        // Measured after Recycle, in case the new entry changes the size of the slot.
        const Bounds own = BaseItemController::SlotBounds(slot), other = BaseItemController::SlotBounds(list.ItemContainers()[last]);
        // From middle to middle: sizes of 30 and 20 with a padding of 10 make 60. Upwards, next to
        // a slot at -100, the new middle is -160.
        const float distance = reach(own) + reach(other) + list.PaddingPerItem();
        const float centre = Along(other.Centre()) + (upwards ? -distance : distance);
        // The slot's position need not be the middle of its bounds, so the difference is kept. If
        // it lies 5 above the middle, -160 becomes -155.
        const float along = Along(position) - Along(own.Centre()) + centre;
        slot->SetPosition(list.WithAlong(position, along));
        list.ScrollItemContainersOffset()[leaving] = along - Along(scrollPosition);
        list.AlignAcross(slot);
        (upwards ? m_BottomIndex : m_TopIndex) = leaving;
        (upwards ? m_TopIndex : m_BottomIndex) = upwards ? list.GetNextIndex(leaving) : list.GetPreviousIndex(leaving);
    }
}
}
