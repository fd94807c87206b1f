/*
 * Moves the row when no finger does: on opening the menu, by the arrows, and on the way to a named
 * table. A move goes through the base class as a jump or a glide; then the selection is brought up
 * to date and the listeners are told. OnSnapped reports an arrival and gives back the touches held
 * during a glide. The last part pushes the slots around one table aside and lets them return.
 */
#include "game/menu/carousel/BuilderModeTrayController.h"

#include "core/touch/TouchManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/menu/booklets/Booklet.h"
#include "game/menu/carousel/BuilderModeTrayItemContainer.h"
#include "game/menu/view/MainMenuView.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/flow/SoftChange.h"
#include "ui/widgets/lists/ScrollBehaviour.h"
#include "ui/widgets/lists/ScrollData.h"

// Moving by itself

namespace game
{
namespace
{
bool IsBooklet(std::string_view id) { return id.find(GameConstants::BLUEPRINT_MODE_KEY) != std::string_view::npos; }
}

void BuilderModeTrayController::SnapToItem(int index)
{
    Super::SnapToItem(index);
    // The jump may have put other tables into the slots, so those left outside are dealt with now.
    RestHiddenTables();
    UpdateSelectedBuilderModeId();
}

void BuilderModeTrayController::SnapToItem(const std::string& name)
{
    Super::SnapToItem(name);
    UpdateSelectedBuilderModeId();
}

void BuilderModeTrayController::SnapToItemWithOffset(int currentIndex)
{
    // With an offset of 2, a glide to 5 starts from 3. For 1 the start would be -1, so it comes
    // from 3, on the other side. If there is no room behind the target, the row stays where it is.
    const int before = currentIndex - INITIAL_SCROLLING_INDEX_OFFSET, after = currentIndex + INITIAL_SCROLLING_INDEX_OFFSET;
    if (before < 0)
        SnapToItem(after);
    else if (after < GetScrollData()->Count())
        SnapToItem(before);
}

void BuilderModeTrayController::StartScrollingSequence()
{
    constexpr int BEHIND_SHOWCASES = int(Global::BuilderModeSaveData::SHOWCASE_BUILDER_MODE_IDS.size());
    const bool isFromGame = !FlowManager::IsInstanceNull() && FlowManager::Instance()->LastActiveViewKey == GameConstants::GAME_SCENE_KEY;
    const Ref<SaveManager> saves = SaveManager::Instance();
    const std::string last = saves->Load(GameConstants::LAST_SAVED_BUILDER_ID, "");
    // A negative index stands for no last layout, or for one without a table in this row.
    const int index = last.empty() ? -1 : GetScrollData()->GetIndex(last);

    // The tutorial goes before everything else. Next comes the last layout: shown at once after a
    // game, reached by a glide otherwise. Without one, the row goes to a fixed place.
    if (!GenericFunctions::IsTutorialOver())
        SnapToItem(std::string(Global::FTUXData::FtuxMapName()));
    else if (index >= 0)
        isFromGame ? ShowLastPlayed(last) : GlideTo(index);
    else if (isFromGame)
        SnapToItem(BEHIND_SHOWCASES);
    else
        GlideTo(m_FirstCustomMapIndex);
    OnScrollerStartScrolling();
}

// From a little way off.
void BuilderModeTrayController::GlideTo(int index)
{
    SnapToItemWithOffset(index);
    ScrollTo(ScrollVelocity(), index, true, false);
}

void BuilderModeTrayController::ShowLastPlayed(const std::string& last)
{
    if (!IsBooklet(last))
    {
        SnapToItem(last);
        // A jump is over at once, so the arrival is reported here.
        return OnSnapped(m_SelectedBuilderModeId);
    }
    // The booklet has a table of its own.
    if (const Ref<BuilderMode> layout = ToolProvider::GetBuilderMode(last))
        Destroy(layout->TableTransform());
    // SelectedBooklet looks for the selected id, which is set by this jump, so the order matters.
    SnapToItem(last);
    if (const Ref<Booklet> booklet = SelectedBooklet())
        booklet->Open(true);
}

void BuilderModeTrayController::StartAutoScrollingSequence(const std::string& itemID, bool snapTo)
{
    // A finger that rests on them would stop it when touches rest.
    TouchManager::CancelAllTouches();
    // The sign tells the direction: positive when the target lies to the right. An unknown id
    // gives a negative index and skips the shortcut below.
    const int index = GetScrollData()->GetIndex(itemID), way = index - CurrentDataItemIndex();
    // Most of a long way is left out.
    if (!snapTo && index >= 0 && std::abs(way) > MOST_LAYOUTS)
    {
        SoftChange::Begin();
        // Lands just short of the target on the side it comes from. From 0 to 20 with an offset of
        // 2, it jumps to 18 and glides the rest.
        SnapToItem(way > 0 ? index - INITIAL_SCROLLING_INDEX_OFFSET : index + INITIAL_SCROLLING_INDEX_OFFSET);
    }
    if (!snapTo)
        ScrollTo(ScrollVelocity(), itemID, true, false);
    else
        SnapToItem(itemID);
    // The id passed to OnSnapped below has to be the current one.
    UpdateSelectedBuilderModeId();
    // Touches come back when it arrives, so they may only rest when it has set off.
    if (!snapTo && IsScrolling())
        TouchManager::Hold("carousel", this);
    else
        OnSnapped(snapTo ? itemID : m_SelectedBuilderModeId);
    OnScrollerStartScrolling();
}

void BuilderModeTrayController::AutoScrollLeft()
{
    ScrollToPrevious();
    OnScrollerStartScrolling();
}

void BuilderModeTrayController::AutoScrollRight()
{
    ScrollToNext();
    OnScrollerStartScrolling();
}

// Making way

Ref<BuilderModeTrayItemContainer> BuilderModeTrayController::GetCentreContainer(std::string_view itemId)
{
    // The slot that shows the asked id wins. Failing that, the slot of the selected entry is
    // taken, and the result is empty when neither is there.
    const Ref<ScrollDataItem> selected = GetSelectedComponent();
    Ref<BuilderModeTrayItemContainer> showingSelected;
    for (const Ref<SceneObject>& slot : m_ItemContainers)
    {
        const Ref<BuilderModeTrayItemContainer> container = slot->Get<BuilderModeTrayItemContainer>();
        const Ref<ScrollDataItem> entry = container->GetScrollDataItem();
        if (entry && entry->ItemId() == itemId)
            return container;
        if (entry && entry == selected)
            showingSelected = container;
    }
    return showingSelected;
}

// Calls back for each slot but the centre one, with the centre's position. Without a centre
// nothing is called, as there is nothing to make way for.
template <class Call>
void BuilderModeTrayController::ForOtherContainers(std::string_view itemId, Call call)
{
    const Ref<BuilderModeTrayItemContainer> centre = GetCentreContainer(itemId);
    for (const Ref<SceneObject>& slot : m_ItemContainers)
        if (centre && slot != centre->Owner())
            call(*slot->Get<BuilderModeTrayItemContainer>(), centre->Owner()->Position());
}

void BuilderModeTrayController::SpaceOutTrayContainers(const std::string& itemId, bool immediate, float duration)
{
    ForOtherContainers(itemId,
                       [&](BuilderModeTrayItemContainer& other, Vector3 centre) { other.SetGoToStoreOffset(centre, immediate, duration); });
}

void BuilderModeTrayController::ResetSpacedOutTrayContainers(const std::string& itemId, bool immediate, float duration)
{
    ForOtherContainers(itemId, [&](BuilderModeTrayItemContainer& other, Vector3) { other.ResetGoToStoreOffset(immediate, duration); });
}
}
