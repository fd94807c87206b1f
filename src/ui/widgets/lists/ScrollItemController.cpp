/*
 * Runs a list that shows many entries in a few reused slots. A slot's place in m_ItemContainers
 * stays the same while the list moves, and m_ScrollItemReferenceIndex tells which entry it shows,
 * so slot indices and entry indices must not be mixed up. Frames, touches and scroll requests go
 * on to an exchangeable behaviour, which may be missing; settings are kept here as well as handed
 * to it. Initialize comes before the rest, and a refill clears the list, fits the number of slots
 * and then places them.
 */
#include "ui/widgets/lists/ScrollItemController.h"

#include "engine/base/Angles.h"
#include "ui/widgets/lists/ItemContainer.h"
#include "ui/widgets/lists/MomentumScrollBehaviour.h"
#include "ui/widgets/lists/OneSlideScrollBehaviour.h"
#include "ui/widgets/lists/ScrollData.h"
#include "ui/widgets/lists/ScrollDataItem.h"
#include "ui/widgets/lists/ScrollTouchController.h"

namespace game
{
ENGINE_FIELDS(ScrollItemController, m_MaxScrollableAngleInDegrees, m_IsLoopable, m_SnapItems, m_ScrollBehaviourType, m_ScrollVelocity,
              m_SnapSpeed, m_Decceleration, m_IgnoreTapOnScrollingMomentum, m_AreLimitItemsCentered, m_VelocityThreshold, m_ScrollThreshold,
              m_UseFixedSpacing, m_EvenlySpaceNonScrollable)

ScrollItemController::ScrollItemController() = default;
ScrollItemController::~ScrollItemController() = default;

void ScrollItemController::OnDestroy()
{
    Super::OnDestroy();
    // The behaviour was made for this controller, so it is let go here. A call still running keeps
    // its own share until it returns.
    m_ScrollBehaviour.reset();
}

void ScrollItemController::Initialize(bool force)
{
    if (m_IsInitialized && !force)
        return;
    Super::Initialize(force);
    InitBehaviour();
    // One element for each slot, so both lists are sized after the base class has had its turn
    // with the slots.
    m_ScrollItemContainersOffset.assign(m_ItemContainers.size(), 0);
    m_ScrollItemReferenceIndex.assign(m_ItemContainers.size(), 0);
    // The tangent turns the angle into a ratio of two distances: 45 degrees give 1.
    m_MaxScrollableAngleRatio = std::tan(ToRadians(m_MaxScrollableAngleInDegrees));
}

// The behaviour. Whoever hears of a scroll may give the list another one, so each call keeps it to its end.

void ScrollItemController::InitBehaviour()
{
    // The built-in kinds are made anew, so a forced Initialize drops their running state. A custom
    // one is kept and only initialized again.
    switch (m_ScrollBehaviourType)
    {
    case eScrollBehaviour::STANDARD:
        m_ScrollBehaviour = std::make_shared<ScrollBehaviour>(this);
        return;
    case eScrollBehaviour::MOMENTUM:
        m_ScrollBehaviour = std::make_shared<MomentumScrollBehaviour>(this);
        return;
    case eScrollBehaviour::ONESLIDE:
        m_ScrollBehaviour = std::make_shared<OneSlideScrollBehaviour>(this);
        return;
    case eScrollBehaviour::CUSTOM:
        if (m_ScrollBehaviour)
            m_ScrollBehaviour->Initialize(this);
        return;
    }
}

void ScrollItemController::SetScrollBehaviour(std::shared_ptr<ScrollBehaviour> behaviour)
{
    // Without this, the next Initialize would put a built-in behaviour in place of the given one.
    // Before the first Initialize it is only stored, and is set up then.
    m_ScrollBehaviourType = eScrollBehaviour::CUSTOM;
    m_ScrollBehaviour = std::move(behaviour);
    if (m_IsInitialized)
        InitBehaviour();
}

void ScrollItemController::OnFrame()
{
    if (const auto behaviour = m_ScrollBehaviour)
        behaviour->Update();
}

bool ScrollItemController::IsScrolling() const { return m_ScrollBehaviour && m_ScrollBehaviour->IsScrolling(); }
bool ScrollItemController::IsScrollable() const { return m_ScrollBehaviour && m_ScrollBehaviour->IsScrollable(); }
bool ScrollItemController::IsItemControllerMoved() const { return m_ScrollBehaviour && m_ScrollBehaviour->IsScrollControllerMoved(); }
bool ScrollItemController::IsItemContainerDragged() const { return m_ScrollBehaviour && m_ScrollBehaviour->IsItemContainerDragged(); }

bool ScrollItemController::IsScrollingMomentum() const
{
    // Null for a behaviour of another kind as well as for none, and both count as not coasting.
    const auto* const momentum = BehaviourAs<MomentumScrollBehaviour>();
    return momentum && momentum->IsScrollingMomentum();
}

bool ScrollItemController::IsStoppedByTouch() const
{
    const auto* const momentum = BehaviourAs<MomentumScrollBehaviour>();
    return m_IgnoreTapOnScrollingMomentum && momentum && momentum->WasCoasting();
}

void ScrollItemController::SetScrollVelocity(float velocity)
{
    // Only the speed is kept, so -3 becomes 3; the direction comes with each scroll.
    m_ScrollVelocity = std::abs(velocity);
    if (m_ScrollBehaviour)
        m_ScrollBehaviour->SetScrollVelocity(m_ScrollVelocity);
}

void ScrollItemController::SetSnapSpeed(float speed)
{
    // A negative speed becomes 0 here, and is not turned round as the scroll velocity is.
    m_SnapSpeed = std::max(speed, 0.0f);
    if (m_ScrollBehaviour)
        m_ScrollBehaviour->SetSnapSpeed(m_SnapSpeed);
}

void ScrollItemController::SetDecceleration(float decceleration)
{
    // Stored even while another kind of behaviour is in use, which has no need of it.
    m_Decceleration = std::abs(decceleration);
    if (auto* const momentum = BehaviourAs<MomentumScrollBehaviour>())
        momentum->SetDecceleration(m_Decceleration);
}

void ScrollItemController::SetIgnoreTapOnScrollingMomentum(bool ignoreTap)
{
    m_IgnoreTapOnScrollingMomentum = ignoreTap;
    if (auto* const momentum = BehaviourAs<MomentumScrollBehaviour>())
        momentum->SetIgnoreTapOnScrollingMomentum(ignoreTap);
}

void ScrollItemController::SetVelocityThreshold(float velocity)
{
    m_VelocityThreshold = std::abs(velocity);
    if (auto* const slide = BehaviourAs<OneSlideScrollBehaviour>())
        slide->SetVelocityThreshold(m_VelocityThreshold);
}

void ScrollItemController::SetScrollThreshold(float threshold)
{
    // Clamped before it is stored, so the value kept here and the one the behaviour gets are the
    // same.
    m_ScrollThreshold = std::clamp(threshold, OneSlideScrollBehaviour::MIN_SCROLL_THRESHOLD, OneSlideScrollBehaviour::MAX_SCROLL_THRESHOLD);
    if (auto* const slide = BehaviourAs<OneSlideScrollBehaviour>())
        slide->SetScrollThreshold(m_ScrollThreshold);
}

// Slots and entries, both in a ring

int ScrollItemController::GetNextIndex(int index) const { return index + 1 < int(m_ItemContainers.size()) ? index + 1 : 0; }
// Goes round by slot, not by position: with 5 slots, 0 leads to 4. Without slots it gives -1.
int ScrollItemController::GetPreviousIndex(int index) const { return index > 0 ? index - 1 : int(m_ItemContainers.size()) - 1; }
// Goes round by entry, whatever the number of slots: with 8 entries, 7 leads to 0. The list needs
// its data for this.
int ScrollItemController::GetNextDataIndex(int index) const { return index + 1 < m_ScrollData->Count() ? index + 1 : 0; }
int ScrollItemController::GetPreviousDataIndex(int index) const { return index > 0 ? index - 1 : m_ScrollData->Count() - 1; }

int ScrollItemController::GetTopIndex() const
{
    // Recycled slots change places, so the topmost has to be looked for by position. Without slots
    // the result is 0, which is then no valid index.
    const auto top = std::ranges::max_element(m_ItemContainers, {}, [this](const auto& slot) { return Along(slot->Position()); });
    return int(top - m_ItemContainers.begin());
}

int ScrollItemController::GetBottomIndex() const
{
    const auto bottom = std::ranges::min_element(m_ItemContainers, {}, [this](const auto& slot) { return Along(slot->Position()); });
    return int(bottom - m_ItemContainers.begin());
}

int ScrollItemController::GetItemContainerIndex(int dataIndex) const
{
    const auto found = std::find(m_ScrollItemReferenceIndex.begin(), m_ScrollItemReferenceIndex.end(), dataIndex);
    // An entry that is in no slot gives 0 too, so the caller can't tell it from one in the first
    // slot. If several slots show it, the first counts.
    return found == m_ScrollItemReferenceIndex.end() ? 0 : int(found - m_ScrollItemReferenceIndex.begin());
}

void ScrollItemController::AdjustContainerSize(int count)
{
    Super::AdjustContainerSize(count);
    // Both lists follow the new number of slots. Their zeros mean nothing until
    // UpdateAllContainerImages and the placing have filled them.
    m_ScrollItemContainersOffset.assign(m_ItemContainers.size(), 0);
    m_ScrollItemReferenceIndex.assign(m_ItemContainers.size(), 0);
}

void ScrollItemController::UpdateItemContainersList(Ref<SceneObject> newContainerObj, Ref<SceneObject> oldContainerObj)
{
    Initialize(false);
    // Swapped in place, so the indices and offsets kept for this slot still belong to it.
    std::ranges::replace(m_ItemContainers, oldContainerObj, newContainerObj);
}

void ScrollItemController::ClearScrollController()
{
    // The behaviour is reset before the base class clears the rest.
    if (m_ScrollBehaviour)
        m_ScrollBehaviour->ResetScrollState();
    Super::ClearScrollController();
}

void ScrollItemController::ResetScrollController()
{
    Initialize(false);
    if (!m_ScrollData)
        return;
    // Cleared first, then the number of slots is fitted to the data, and only then are they filled
    // and placed, as the spacing depends on both.
    ClearScrollController();
    AdjustNbItemContainer();
    InitContainers(0, false);
}

void ScrollItemController::UpdateAllContainerImages(int startIndex)
{
    const int entries = m_ScrollData->Count(), slots = int(m_ItemContainers.size());
    m_ScrollItemContainersOffset.resize(slots);
    m_ScrollItemReferenceIndex.resize(slots);
    // The last page is full too, unless entries have gone since the slots were made.
    if (!m_IsLoopable)
        startIndex = std::max(std::min(startIndex, entries - slots), 0);
    for (int i = 0; i < slots; ++i)
    {
        // With 10 entries, 4 slots and a start of 8, a loop shows 8, 9, 0, 1, while otherwise the
        // start has become 6 and it shows 6 to 9. There must be at least one entry, which
        // InitContainers checks before it calls this.
        m_ScrollItemReferenceIndex[i] = (startIndex + i) % entries;
        UpdateContainerImage(i);
    }
}

void ScrollItemController::UpdateContainerImage(int index)
{
    // The slot has to hold its new entry before its collider is adjusted, since the entry is read
    // back from the slot.
    ShowInSlot(index, m_ScrollItemReferenceIndex[index]);
    if (m_UseFixedSpacing)
        AdjustItemObjectsColliderSize(m_ItemContainers[index], m_ItemContainers[index]->Get<ItemContainer>()->GetScrollDataItem());
}

void ScrollItemController::Recycle(int index, int dataIndex)
{
    // Set first, because UpdateContainerImage takes the entry from here.
    m_ScrollItemReferenceIndex[index] = dataIndex;
    UpdateContainerImage(index);
}

// Which is selected

void ScrollItemController::FindSelectedComponent()
{
    if (m_ItemContainers.empty())
        return;
    const float centre = Along(CenterPoint()->Position());
    const auto distance = [&](int slot) { return std::abs(Along(m_ItemContainers[slot]->Position()) - centre); };
    // No selection is -1, which is then taken as the first slot. The value before is kept apart,
    // so that a first selection can still be told from an unchanged one.
    const int before = m_SelectedIndex, shown = std::max(before, 0);
    // The number of slots may have shrunk since, so the old index is brought back into range.
    m_SelectedIndex = std::min(shown, int(m_ItemContainers.size()) - 1);
    // Only a slot that is truly nearer wins, so the selection stays where it is on a tie. With
    // slots at 9, 5 and 1 and the centre at 4, the distances are 5, 1 and 3, and slot 1 is
    // selected.
    for (int i = 0; i < int(m_ItemContainers.size()); ++i)
        if (distance(i) < distance(m_SelectedIndex))
            m_SelectedIndex = i;
    if (m_SelectedIndex == before)
        return;
    // The selected slot may lie beyond the list of entries if the slots have shrunk, and then
    // counts as entry 0.
    const auto entry = [&](int slot) { return slot < int(m_ScrollItemReferenceIndex.size()) ? m_ScrollItemReferenceIndex[slot] : 0; };
    m_PreviousDataItemIndex = entry(shown);
    m_CurrentDataItemIndex = entry(m_SelectedIndex);
    // A list that has just been filled begins with its first slot, which is no news.
    if (m_SelectedIndex == shown)
        return;
    // Told only after both entry indices are set, so that observers can read the new and the
    // previous one.
    NotifyObservers(eNotifyState::ITEM_SELECTED);
    PlayRandomSelectionSFX();
}

int ScrollItemController::GetSelectedComponentIndex()
{
    Initialize(false);
    if (m_SelectedIndex == -1)
        FindSelectedComponent();
    // This is the index of the entry, not of the slot: if slot 1 is selected and shows entry 7,
    // the result is 7. Without slots it is -1.
    return m_SelectedIndex >= 0 && m_SelectedIndex < int(m_ScrollItemReferenceIndex.size()) ? m_ScrollItemReferenceIndex[m_SelectedIndex]
                                                                                            : -1;
}

Ref<ScrollDataItem> ScrollItemController::GetSelectedComponent()
{
    const int index = GetSelectedComponentIndex();
    // The data can have become shorter since the slots were filled, so the index is checked
    // against it again.
    return m_ScrollData && index >= 0 && index < m_ScrollData->Count() ? m_ScrollData->ComponentList()[index] : Ref<ScrollDataItem>();
}

Ref<ItemContainer> ScrollItemController::GetItemContainerBefore(Vector3 position, std::string_view excludedId) const
{
    return GetNearestContainer(position, true, excludedId);
}

Ref<ItemContainer> ScrollItemController::GetItemContainerAfter(Vector3 position, std::string_view excludedId) const
{
    return GetNearestContainer(position, false, excludedId);
}

Ref<ItemContainer> ScrollItemController::GetNearestContainer(Vector3 position, bool isBefore, std::string_view excludedId) const
{
    Ref<ItemContainer> nearest;
    float least = INFINITY;
    for (const Ref<SceneObject>& slot : m_ItemContainers)
    {
        // The sign makes the distance positive on the wanted side. From position 5 with slots at
        // 9, 7 and 2, the one before is at 7 and the one after at 2. A slot exactly at the
        // position is neither, and none is returned if that side is empty.
        const float distance = (Along(slot->Position()) - Along(position)) * (isBefore ? 1.0f : -1.0f);
        const Ref<ItemContainer> container = slot->Get<ItemContainer>();
        if (distance > 0 && distance < least && container->m_ItemId != excludedId)
            nearest = container, least = distance;
    }
    return nearest;
}

// To an entry

void ScrollItemController::SnapToItem(int index)
{
    Initialize(false);
    if (!m_ScrollData || index < 0 || index >= m_ScrollData->Count())
        return;
    // Jumps without a scroll: the slots are cleared and filled again around the entry, so a
    // running scroll ends here. To move there visibly, use ScrollTo.
    ClearScrollController();
    InitContainers(index, true);
}

void ScrollItemController::SnapToItem(const std::string& name)
{
    // The name is the id of an entry, not the name of its object.
    const int index = m_ScrollData ? m_ScrollData->GetIndex(name) : -1;
    if (index < 0)
        return LogWarning("SnapToItem: Invalid index to snap to, requested name was: " + name);
    SnapToItem(index);
}

bool ScrollItemController::CanScrollToIndex(int index) const
{
    // A single slot has nowhere to scroll. A loop also accepts indices outside the data, such as
    // -1 or the count, and they are passed on as they are.
    return m_ScrollData && m_ItemContainers.size() > 1 && (m_IsLoopable || (index >= 0 && index < m_ScrollData->Count()));
}

void ScrollItemController::ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
{
    // A request that can't be met is dropped without a warning.
    if (const auto behaviour = m_ScrollBehaviour; behaviour && CanScrollToIndex(index))
        behaviour->ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
}

void ScrollItemController::ScrollTo(float velocity, const std::string& name, bool scrollToClosest, bool ignoreCurrentIndex)
{
    const int index = m_ScrollData ? m_ScrollData->GetIndex(name) : -1;
    if (index < 0)
        return LogWarning("Invalid index to scroll to");
    ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
}

// A step of -1 from entry 0 asks for -1, which only a loop accepts; elsewhere the list stays at
// its end.
void ScrollItemController::ScrollFromSelected(int step) { ScrollTo(m_ScrollVelocity, GetSelectedComponentIndex() + step, true, false); }

void ScrollItemController::ScrollLoop(float velocity, bool upward)
{
    // A velocity of 0 stands for the list's own. The sign is dropped, since the direction is given
    // by the second argument: -2 upward is 2 upward.
    if (const auto behaviour = m_ScrollBehaviour; behaviour && m_IsLoopable)
        behaviour->ScrollLoop(velocity == 0 ? m_ScrollVelocity : std::abs(velocity), upward);
}

void ScrollItemController::Scroll360Momentum()
{
    if (auto* const momentum = BehaviourAs<MomentumScrollBehaviour>())
        momentum->Scroll360();
}

void ScrollItemController::StopScroll()
{
    if (const auto behaviour = m_ScrollBehaviour)
        behaviour->StopScroll();
}

// Touches

bool ScrollItemController::OnTouchStart(Ref<ScrollTouchController> touch)
{
    const auto behaviour = m_ScrollBehaviour;
    // Without a behaviour the touch is not taken, and false is returned.
    return behaviour && behaviour->OnScrollTouchStart(touch);
}

void ScrollItemController::OnTouchMoved(Ref<ScrollTouchController> touch)
{
    if (const auto behaviour = m_ScrollBehaviour)
        behaviour->OnScrollTouchMoved(touch);
}

void ScrollItemController::OnTouchEnd(Ref<ScrollTouchController> touch)
{
    const auto behaviour = m_ScrollBehaviour;
    // Only a touch that has turned into a scroll ends in the behaviour. Others go to the
    // observers, who get the touch itself and can ask it what it was, and so does a scroll if
    // there is no behaviour.
    if (behaviour && touch->TouchSubState() == ScrollTouchController::eTouchSubState::TOUCH_SCROLL)
        behaviour->OnScrollTouchEnd(touch);
    else
        NotifyObservers(touch);
}

void ScrollItemController::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    // Notices from other subjects end with the base class; only those of a slot's container are
    // looked at further.
    if (const Ref<ItemContainer> container = Cast<ItemContainer>(subject))
        HandleItemContainerTouchEvents(container, arguments);
}

void ScrollItemController::OnItemContainerTouchStart(Ref<ItemContainer> container)
{
    // Touches on a slot are handed on one by one, from start to end. Without a behaviour they are
    // dropped, and unlike in OnTouchEnd no observer is told here.
    if (const auto behaviour = m_ScrollBehaviour)
        behaviour->OnItemContainerTouchStart(container);
}

void ScrollItemController::OnItemContainerTouchMoved(Ref<ItemContainer> container)
{
    if (const auto behaviour = m_ScrollBehaviour)
        behaviour->OnItemContainerTouchMoved(container);
}

void ScrollItemController::OnItemContainerTouchEnd(Ref<ItemContainer> container)
{
    if (const auto behaviour = m_ScrollBehaviour)
        behaviour->OnItemContainerTouchEnd(container);
}
}
