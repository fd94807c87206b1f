/*
 * Runs the list of shelves: it finds items on them, scrolls or snaps to them, and adds two clocks
 * to the base list. One waits for the shelves to be left alone and then starts a slow scroll; the
 * other counts the seconds without a tap on an item and leads to a spoken hint. OnFrame moves both
 * on, and touches set the first one back. NotifyObservers hears of the end of a scroll and calls
 * m_OnScrollCompleted.
 */
#include "game/collection/shelves/ShelfScrollItemController.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "core/time/PauseManager.h"
#include "engine/physics/Collider.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/catalogue/tables/BuilderModeSaveData.h"
#include "game/catalogue/tables/RunData.h"
#include "game/collection/shelves/Shelf.h"
#include "game/collection/shelves/ShelfItem.h"
#include "game/collection/shelves/ShelfScrollerDataItem.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "ui/widgets/lists/ItemContainer.h"
#include "ui/widgets/lists/ScrollBehaviour.h"
#include "ui/widgets/lists/ScrollData.h"

namespace game
{
ENGINE_FIELDS(ShelfScrollItemController)

namespace
{
Ref<ShelfScrollerDataItem> ShelfOf(const Ref<ScrollDataItem>& entry) { return Cast<ShelfScrollerDataItem>(entry); }
// The same rule as in ShelfScrollerDataItem::IsDummy, for bare ids, since the slots carry ids as
// well. The two must stay alike.
bool IsDummy(std::string_view id) { return id.find("Dummy") != std::string_view::npos; }
}

ShelfScrollItemController::ShelfScrollItemController()
{
    m_MaxScrollableAngleInDegrees = 30;
    m_ScrollVelocity = m_VelocityThreshold = 1136;
    m_Decceleration = 5000;
    m_ScrollThreshold = 0.25f;
    m_UseFixedSpacing = m_EvenlySpaceNonScrollable = true;
}

void ShelfScrollItemController::Initialize(bool force)
{
    if (m_IsInitialized && !force)
        return;
    Super::Initialize(force);
    if (GetScrollBehaviour())
        GetScrollBehaviour()->SetHandlingPauseManager(true);
}

void ShelfScrollItemController::OnDestroy()
{
    Super::OnDestroy();
    // Lets go of whatever the callback has captured.
    m_OnScrollCompleted = {};
}

void ShelfScrollItemController::UpdateContainerImage(int index)
{
    // The base goes first: it switches on even the pattern of the sparkles and the boards of the
    // wrong colour, and RefreshLook puts that right afterwards.
    Super::UpdateContainerImage(index);
    if (const auto entry = ShelfOf(m_ItemContainers[index]->Get<ItemContainer>()->GetScrollDataItem()); entry && entry->GetShelf())
        entry->GetShelf()->RefreshLook();
}

// Shelves are measured in the world, and the list is smaller on some screens.
void ShelfScrollItemController::AdjustItemObjectsColliderSize(Ref<SceneObject> slot, Ref<ScrollDataItem> dataItem)
{
    Super::AdjustItemObjectsColliderSize(slot, dataItem);
    // The box is scaled along with its slot, so that scale is taken out beforehand: 800 on a slot
    // of scale 0.8 becomes 1000, which covers 800 in the world again.
    if (const Ref<BoxCollider> box = slot->Get<BoxCollider>())
        box->SetSize(box->Size() / slot->Scale());
}

// To a shelf

void ShelfScrollItemController::PlaceCenterPoint(const std::string& name)
{
    constexpr std::string_view LEAD = "Chuffo";
    // Both ways to a named shelf come through here before the base moves the list. Without the
    // tablet layout, "Chuffo" puts the point 100 units lower; other names set it back to zero, so
    // that an earlier shift doesn't linger.
    const bool isLower = name == LEAD && !Global::Device::HasTabletLayout();
    CenterPoint()->SetPosition(isLower ? Vector3{0, -100, 0} : Vector3{});
}

void ShelfScrollItemController::ScrollTo(float velocity, const std::string& name, bool scrollToClosest, bool ignoreCurrentIndex)
{
    PlaceCenterPoint(name);
    Super::ScrollTo(velocity, name, scrollToClosest, ignoreCurrentIndex);
}

void ShelfScrollItemController::SnapToItem(const std::string& name)
{
    PlaceCenterPoint(name);
    Super::SnapToItem(name);
}

ShelfScrollItemController::sPlace ShelfScrollItemController::Find(const std::string& name) const
{
    // A part is first exchanged for its whole, if Exceptions lists it; otherwise the name stays.
    // Then both spellings are compared, so that "CHUFFO_HERO" finds the place called "ChuffoHero".
    const std::string item = GetValue(WinnableObjectManager::Instance()->Exceptions(), name, name), asset = EnumToAssetName(item);
    if (m_ScrollData)
        for (const Ref<ScrollDataItem>& entry : m_ScrollData->ComponentList())
            for (const Ref<ShelfItem>& place : ShelfOf(entry)->GetShelf()->ShelfItems())
                if (place && (place->ItemName() == item || place->ItemName() == asset))
                    return {entry->ItemId(), place};
    return {};
}

void ShelfScrollItemController::SnapToShelfItem(const std::string& itemId) { Start(SnapToPlace(itemId)); }

// The id is taken by value, because the routine goes on after SnapToShelfItem has returned, when a
// reference to the caller's string could be dangling.
Routine ShelfScrollItemController::SnapToPlace(std::string itemId)
{
    const auto [id, item] = Find(itemId);
    if (!item)
        co_return;
    SnapToItem(id);
    // The height is measured only after this frame, when the shelf has come to its new place.
    co_yield EndOfFrame();
    // What is left is the distance from the middle, at height 0. An item at 120 moves the list by
    // -120, one at -120 by 120, and one at 0 not at all.
    const float height = item->Owner()->Position().y;
    if (height < 0)
        GetScrollBehaviour()->MoveUpwards({0, -height, 0});
    else if (height > 0)
        GetScrollBehaviour()->MoveDownwards({0, -height, 0});
    // It rests there: fingers may touch, and the next scroll begins from here.
    GetScrollBehaviour()->ResetScrollState();
    ResetScrollItemContainerOffset();
}

void ShelfScrollItemController::RemoveDummyItems()
{
    // Noted before anything is removed, since the index may change with the slots.
    const int current = CurrentDataItemIndex();
    // From the back, so that removing a slot doesn't shift those still to be visited. The counter
    // is unsigned; this form of the test still visits index 0 and ends there.
    for (std::size_t i = m_ItemContainers.size(); i-- > 0;)
        if (const Ref<ItemContainer> slot = m_ItemContainers[i]->Get<ItemContainer>(); slot && IsDummy(slot->m_ItemId))
            RemoveScrollDataItem(slot);
    if (!m_ScrollData)
        return;
    // Slots and entries are separate lists, and both have to lose their dummies before the data is
    // set again.
    std::erase_if(m_ScrollData->ComponentList(), [](const Ref<ScrollDataItem>& entry) { return IsDummy(entry->ItemId()); });
    SetScrollData(m_ScrollData);
    // Stays as near as possible to where the list was: from index 9 with 7 entries left it goes to
    // 6. The inner max keeps the upper bound at 0 for an empty list, as clamp must not get one
    // below its lower bound.
    SnapToItem(std::clamp(current, 0, std::max(m_ScrollData->Count() - 1, 0)));
}

// Left alone

void ShelfScrollItemController::SetAutoScrollTimer(bool start)
{
    // Remembered beyond this call, because OnTouchEnd needs to know whether to start the wait
    // again.
    m_StartIdleTimer = start;
    m_IdleAutoScrollTimer.Stop();
    m_IdleAutoScrollTimer.m_OnDone = {};
    if (start)
        StartIdleTimer();
}

void ShelfScrollItemController::StartIdleTimer()
{
    m_IdleAutoScrollTimer.m_IsHandlingPauseManager = true;
    m_IdleAutoScrollTimer.m_OnDone = [this] { OnIdleAutoScrollTimerDone(); };
    m_IdleAutoScrollTimer.Start();
}

void ShelfScrollItemController::OnIdleAutoScrollTimerDone() { ScrollLoop(SHELVES_IDLE_SCROLL_SPEED, true); }

void ShelfScrollItemController::OnFrame()
{
    Super::OnFrame();
    if (m_IdleAutoScrollTimer.IsStarted())
    {
        // While something is shown large, the wait begins anew in each frame. The shelves
        // therefore move only after a full five seconds without a showcase.
        if (ShowcaseManager::Instance()->IsShowcasing())
            m_IdleAutoScrollTimer.Restart();
        else
            m_IdleAutoScrollTimer.Update();
    }
    // Counts only while the game isn't paused and the hint hasn't been spoken. That flag is
    // global, so another list doesn't say it again.
    if (!PauseManager::IsPaused() && !*Global::VOData::COLLECTION_TAP_HINT_PLAYED)
        CountToTapHint();
}

void ShelfScrollItemController::CountToTapHint()
{
    // Reads the flag set by ShelfItem::OnButtonTap and clears it in one step, so that one tap sets
    // the count back once.
    if (std::exchange(*Global::VOData::COLLECTION_SHELF_ITEM_TAPPED, false))
        m_TapHintTimer = 0;
    else
        m_TapHintTimer += FrameTime();
    // If a voice is playing when the 15 seconds are over, the count runs on, and the hint follows
    // in the first silent frame unless a tap comes before.
    if (m_TapHintTimer < TAP_HINT_TIME || VOController::IsPlaying())
        return;
    VOController::PlayVoiceOver("COLLECTION_HINT");
    *Global::VOData::COLLECTION_TAP_HINT_PLAYED = true;
}

bool ShelfScrollItemController::OnTouchStart(Ref<ScrollTouchController> touch)
{
    m_IdleAutoScrollTimer.Reset();
    return Super::OnTouchStart(touch);
}

void ShelfScrollItemController::OnTouchMoved(Ref<ScrollTouchController> touch)
{
    m_IdleAutoScrollTimer.Reset();
    Super::OnTouchMoved(touch);
}

void ShelfScrollItemController::OnTouchEnd(Ref<ScrollTouchController> touch)
{
    Super::OnTouchEnd(touch);
    // A touch only interrupts the waiting. It starts again here if SetAutoScrollTimer had asked
    // for it, and otherwise stays off.
    if (m_StartIdleTimer)
        StartIdleTimer();
}

void ShelfScrollItemController::NotifyObservers(const Value& arguments)
{
    Super::NotifyObservers(arguments);
    const auto state = arguments.Get<eNotifyState>();
    // Choosing another entry is news, too.
    if (!state || state == eNotifyState::ITEM_SELECTED)
        return;
    FindSelectedComponent();
    // The callback is taken out before it is called. It may begin another scroll and set a new
    // one, which clearing the member afterwards would wipe out.
    if (state == eNotifyState::SCROLL_FINISHED)
        if (const auto done = std::exchange(m_OnScrollCompleted, {}))
            done();
}
}
