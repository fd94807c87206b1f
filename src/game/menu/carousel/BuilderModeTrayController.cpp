/*
 * Keeps track of which table of the menu's row stands in the middle and tells others about it.
 * Touches and the scroller's own news arrive through NotifyObservers and OnNotify, and lead to a
 * glide to a neighbour, a return to the nearest table or a report of arrival.
 * UpdateSelectedBuilderModeId is where the selected entry and its id change together; the lookups
 * of layout and booklet rely on that id. The end of the code makes the slots, empties them and
 * puts tables outside them to rest.
 */
#include "game/menu/carousel/BuilderModeTrayController.h"

#include "core/touch/TouchManager.h"
#include "engine/physics/Collider.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/menu/MainMenuTelemetry.h"
#include "game/menu/MainMenuTrayConfiguration.h"
#include "game/menu/booklets/Booklet.h"
#include "game/menu/carousel/BuilderModeScrollData.h"
#include "game/menu/carousel/BuilderModeTrayItemContainer.h"
#include "game/menu/view/MainMenuUIController.h"
#include "game/menu/view/MainMenuView.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/layout/ScaleToDevice.h"
#include "ui/widgets/lists/ScrollBehaviour.h"
#include "ui/widgets/lists/ScrollTouchController.h"

namespace game
{
ENGINE_FIELDS(BuilderModeTrayController, m_TouchControllerCollider)

namespace
{
// Given to m_OnScrolling in place of a distance while the row moves, so that no table seems close
// to the middle.
constexpr float FAR_AWAY = 100000;

// Where the row ends on this screen. Beyond, its tables lean no further.
float HalfWidth()
{
    using enum ScaleToDevice::eScreenRatio;
    const auto ratio = ScaleToDevice::ScreenRatio();
    return ratio == iPad_4_3 || ratio == iPhone_3_2 ? 512 : 960;
}

AnchorTable MakeAnchors(Vector3 middle, Vector3 toTheEnd, float lean)
{
    // Only x is mirrored. From {0, 28, -171} and {42, -2, 0} the left end becomes {-42, 26, -171}
    // and the right end {42, 26, -171}. The angles are the same at all three anchors, so the lean
    // stays constant along the row.
    const Vector3 toTheBegin{-toTheEnd.x, toTheEnd.y, toTheEnd.z}, angles{lean, 0, 0};
    return {-HalfWidth(), HalfWidth(), {{{middle + toTheBegin, angles}, {middle, angles}, {middle + toTheEnd, angles}}}};
}
}

void BuilderModeTrayController::OnCreate()
{
    Super::OnCreate();
    // Layouts and booklets share their places and differ only in how they lean.
    m_AnchorItemTransformDatas = MakeAnchors({0, 28, -171}, {42, -2, 0}, 330);
    m_BookletsAnchorItemTransformDatas = MakeAnchors({0, 28, -171}, {42, -2, 0}, 60);
}

void BuilderModeTrayController::OnDestroy()
{
    // Listeners go first, so that nothing the base class does while it ends can reach them.
    m_OnScrolling = {};
    m_OnSnapped.Clear();
    Super::OnDestroy();
}

void BuilderModeTrayController::Initialize(bool force)
{
    if (m_IsInitialized && !force)
        return;
    Super::Initialize(force);
    if (ScrollBehaviour* const behaviour = GetScrollBehaviour())
        behaviour->SetHandlingPauseManager(true);
    // PackOrder reads this configuration, so it must be loaded before the row is filled.
    m_Config = MakeAsset<MainMenuTrayConfiguration>();
    m_Config->Load();
}

// The selected table

std::string BuilderModeTrayController::SelectedItemId() const { return m_SelectedDataItem ? m_SelectedDataItem->ItemId() : ""; }

BuilderModeTrayDataItem::ItemType BuilderModeTrayController::SelectedItemType() const
{
    return m_SelectedDataItem ? m_SelectedDataItem->DataItemType() : BuilderModeTrayDataItem::ItemType::NONE;
}

Ref<SceneObject> BuilderModeTrayController::SelectedItem() const
{
    // The index is -1 after ClearData and may not fit the slots; the result is then empty.
    return m_SelectedIndex >= 0 && m_SelectedIndex < int(m_ItemContainers.size()) ? m_ItemContainers[m_SelectedIndex] : Ref<SceneObject>();
}

Ref<BuilderModeTrayDataItem> BuilderModeTrayController::EntryInSelectedSlot() const
{
    // Goes by the place in the middle, not by the id, so it also works while the selected id
    // belongs to no entry.
    const Ref<SceneObject> slot = SelectedItem();
    return slot ? Cast<BuilderModeTrayDataItem>(slot->Get<ItemContainer>()->GetScrollDataItem()) : Ref<BuilderModeTrayDataItem>();
}

// There may be two empty tables, of which the one in the middle is meant.
Ref<BuilderMode> BuilderModeTrayController::SelectedBuilderMode() const
{
    const Ref<BuilderModeTrayDataItem> entry = m_SelectedBuilderModeId == GameConstants::EMPTY_BUILDER_ID
                                                   ? EntryInSelectedSlot()
                                                   : GetBuildmodeTrayDataItem(m_SelectedBuilderModeId);
    return entry ? entry->GetBuilderMode() : Ref<BuilderMode>();
}

Ref<Booklet> BuilderModeTrayController::SelectedBooklet() const
{
    const Ref<BuilderModeTrayDataItem> entry = GetBuildmodeTrayDataItem(m_SelectedBuilderModeId);
    return entry ? entry->GetBooklet() : Ref<Booklet>();
}

Ref<BuilderModeTrayDataItem> BuilderModeTrayController::GetBuildmodeTrayDataItem(std::string_view itemId) const
{
    return Cast<BuilderModeTrayDataItem>(GetScrollData()->GetScrollDataItemItemByItemId(itemId));
}

void BuilderModeTrayController::UpdateSelectedBuilderModeId()
{
    // Called on each movement, so it has to be cheap while the same entry stays selected.
    FindSelectedComponent();
    const auto& entries = GetScrollData()->ComponentList();
    const int index = CurrentDataItemIndex();
    // In an empty row the former selection is kept.
    if (index < 0 || index >= int(entries.size()))
        return;
    // The arrows are set even if the entry is the same, since the number of entries may have
    // changed. Of five, index 0 shows only the right one and index 4 only the left one.
    if (const Ref<MainMenuUIController> controls = ToolProvider::GetMainMenuUIController())
        controls->SetArrows(index > 0, index + 1 < int(entries.size()));
    const Ref<BuilderModeTrayDataItem> entry = Cast<BuilderModeTrayDataItem>(entries[index]);
    if (entry == m_SelectedDataItem)
        return;
    // A quick swipe is past it before anybody hears that the tables move.
    if (const Ref<Booklet> left = SelectedBooklet())
        left->Close();
    // The booklet left behind was found by the old id, so the id may not change any earlier.
    m_SelectedDataItem = entry;
    m_SelectedBuilderModeId = entry->ItemId();
    FollowWithLayouts();
}

float BuilderModeTrayController::SelectedOffset() const
{
    // Positive when the table is right of the middle. Without a selected slot it is 0, the same as
    // being exactly there.
    const Ref<SceneObject> slot = SelectedItem();
    return slot ? slot->Position().x - m_CenterPoint->Position().x : 0;
}

// News of the row

void BuilderModeTrayController::OnScrollerStartScrolling()
{
    UpdateSelectedBuilderModeId();
    if (m_OnScrolling)
        m_OnScrolling(m_SelectedBuilderModeId, IsScrolling() ? FAR_AWAY : std::abs(SelectedOffset()));
}

void BuilderModeTrayController::OnScrollerSnappedToItem()
{
    UpdateSelectedBuilderModeId();
    // Taps and lifted fingers lead here too, so being in the middle is checked before an arrival
    // is reported.
    if (std::abs(SelectedOffset()) > SNAP_TOLERANCE)
        return;
    OnSnapped(m_SelectedBuilderModeId);
    RestHiddenTables();
    ReleaseUnused();
}

void BuilderModeTrayController::OnSnapped(const std::string& itemId)
{
    // StartAutoScrollingSequence holds the touches under this name. An arrival that didn't pass
    // through here would leave them held.
    TouchManager::Release("carousel");
    m_OnSnapped.Raise(itemId);
}

void BuilderModeTrayController::NotifyObservers(const Value& arguments)
{
    Super::NotifyObservers(arguments);
    // The arguments carry either a state of the scroller or the touch controller.
    if (const auto state = arguments.Get<eNotifyState>())
    {
        m_CurrentScrollerState = *state;
        FindSelectedComponent();
        // An arrival is checked and reported, while a mere selection only brings the layouts near
        // it.
        if (*state == eNotifyState::ITEM_SNAPPED)
            OnScrollerSnappedToItem();
        else if (*state == eNotifyState::ITEM_SELECTED)
            FollowWithLayouts();
    }
    else if (const auto touch = arguments.Get<Ref<ScrollTouchController>>())
        FollowTouch(**touch);
}

void BuilderModeTrayController::FollowTouch(ScrollTouchController& touch)
{
    // While the finger is down the listeners are only kept informed. What follows decides where
    // the row goes afterwards.
    if (touch.TouchState() == eTouchState::TOUCH_START || touch.TouchState() == eTouchState::TOUCH_MOVE)
        return OnScrollerStartScrolling();

    const float offset = SelectedOffset();
    // The row stood still when the finger came, and the same table is still nearest to the middle: a little is enough to go on.
    if (m_WasAtRest && SelectedIndex() == m_ScrollStartIndex)
    {
        if (std::abs(offset) < MainMenuView::SELECTED_ITEM_TO_CENTER_THRESHOLD)
            ScrollToNearest();
        else
        {
            // A table right of the middle means the row was pulled to the right, so the one before
            // it is coming in. With a negative offset it is the next one.
            offset > 0 ? ScrollToPrevious() : ScrollToNext();
            // One that has been to another table and back is counted already.
            if (!m_HasUserScrolled)
                MainMenuTelemetry::OnUserScrolled();
        }
        return OnScrollerSnappedToItem();
    }
    if (offset == 0)
        return;
    ScrollToNearest();
    // Moving the start index along keeps the same change from being counted again.
    if (!m_HasUserScrolled && SelectedIndex() != m_ScrollStartIndex)
    {
        m_ScrollStartIndex = SelectedIndex();
        MainMenuTelemetry::OnUserScrolled();
    }
}

void BuilderModeTrayController::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const Ref<ItemContainer> slot = Cast<ItemContainer>(subject);
    if (!slot || slot->TouchState() != eTouchState::TOUCH_END)
        return;
    if (slot->TouchSubState() == ItemContainer::eTouchSubState::TOUCH_TAP)
        OnScrollerSnappedToItem();
    // A moving row comes to rest by itself and must not be sent elsewhere.
    if (IsScrolling())
        return;
    UpdateSelectedBuilderModeId();
    if (std::abs(SelectedOffset()) > SNAP_TOLERANCE)
        ScrollToNearest();
}

bool BuilderModeTrayController::OnTouchStart(Ref<ScrollTouchController> touch)
{
    // Noted before the base class handles the touch, so that FollowTouch can compare with the row
    // as the finger found it.
    m_HasUserScrolled = false;
    m_WasAtRest = !IsScrolling();
    m_ScrollStartIndex = SelectedIndex();
    return Super::OnTouchStart(touch);
}

void BuilderModeTrayController::OnTouchMoved(Ref<ScrollTouchController> touch)
{
    // Once set it stays set until the next touch, even if the finger brings the first table back.
    m_HasUserScrolled |= SelectedIndex() != m_ScrollStartIndex;
    Super::OnTouchMoved(touch);
}

void BuilderModeTrayController::OnTouchEnd(Ref<ScrollTouchController> touch)
{
    if (m_HasUserScrolled)
        MainMenuTelemetry::OnUserScrolled();
    Super::OnTouchEnd(touch);
    // It was stopped before it had moved, so it is there already.
    if (m_CurrentScrollerState == eNotifyState::SCROLL_STARTED && !IsScrolling() && std::abs(SelectedOffset()) <= SNAP_TOLERANCE)
        StopScroll();
}

// The places in the row

void BuilderModeTrayController::DetectIsScrollable()
{
    // The row can be moved however few tables it has.
    if (ScrollBehaviour* const behaviour = GetScrollBehaviour())
        behaviour->SetScrollable(true);
}

void BuilderModeTrayController::CreateItemContainer(const std::string& name)
{
    const Ref<SceneObject> slot = World::Current().Create(name, ItemContainersParent());
    const Ref<BuilderModeTrayItemContainer> container = slot->AddComponent<BuilderModeTrayItemContainer>();
    container->m_IsVertical = m_IsVertical;
    container->SetTouchPriority(m_TouchPriority);
    container->SetHandleMultipleTouch(m_HandleMultipleTouch);
    container->SetScrollController(this);
    slot->AddComponent<BoxCollider>();
    // SelectedItem uses its index on this list, so the slots must be added in their order.
    m_ItemContainers.push_back(slot);
}

// Each table waits at a place of its own until it is shown again.
void BuilderModeTrayController::ClearScrollController()
{
    // Takes every table out of its slot while the entries still exist.
    if (ScrollBehaviour* const behaviour = GetScrollBehaviour())
        behaviour->ResetScrollState();
    if (GetScrollData())
        for (int i = 0; i < GetScrollData()->Count(); ++i)
            if (const Ref<ScrollDataItem> entry = GetScrollData()->ComponentList()[i]; entry && entry->m_ToBeDisplayed)
            {
                // Being attached to its own entry marks a table as not shown, which is what
                // RestHiddenTables looks for.
                entry->m_ToBeDisplayed->AttachKeepingWorld(entry->Owner());
                // Entry 0 goes to 5000 on each axis, entry 1 to 6000, so no two meet.
                entry->m_ToBeDisplayed->SetPosition(Vector3{1, 1, 1} * (float(i + 5) * 1000));
            }
    // The slots let go of their entries here, before ClearData destroys them.
    for (const Ref<SceneObject>& slot : m_ItemContainers)
    {
        slot->Get<ItemContainer>()->SetScrollDataItem({});
        slot->Get<ItemContainer>()->SetItem({});
    }
}

void BuilderModeTrayController::RestHiddenTables()
{
    // A table in a slot has another parent and is left alone. The others are switched off or,
    // while still loading, sent far away.
    for (const Ref<ScrollDataItem>& entry : GetScrollData()->ComponentList())
        if (entry->m_ToBeDisplayed->Parent() == entry->Owner())
            GetScrollData()->SetComponentVisible(entry, false);
}
}
