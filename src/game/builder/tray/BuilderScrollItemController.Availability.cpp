/*
 * Decides which pictures in the tray can be pulled out, and makes it visible. The calls that take
 * an item id walk the row and pass the change to whatever bears that id, so an id that isn't in
 * the row changes nothing. For a blueprint the row is compared with the pieces still to be placed:
 * the rest is dimmed and disabled, and afterwards the row may scroll to something that is still
 * needed.
 */
#include "game/builder/tray/BuilderScrollItemController.h"

#include "core/notifications/Notification.h"
#include "game/builder/BlueprintNeeds.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/tray/BuilderDraggableItemContainer.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/TrayState.h"
#include "game/catalogue/PlayState.h"
#include "ui/widgets/lists/ScrollBehaviour.h"
#include "ui/widgets/sprites/PemboSprite.h"

// What can be had

namespace game
{
namespace
{
using eTray = eGridObjectType;

// Fainter than the 0.35 of ITEM_UNAVAILABLE_COLOR.
constexpr Colour BLUE_PRINT_ITEM_UNAVAILABLE{1, 1, 1, 0.2f};
}

void BuilderScrollItemController::UpdateTrainIconAvailabilities(const std::vector<eEngineId>& engineIds)
{
    if (TrayState::Now().m_Shown == eTray::TRAIN)
        for (const Ref<BuilderScrollDataItem>& item : BuilderItems())
            item->UpdateTrainSkinAvailability(engineIds);
}

void BuilderScrollItemController::SetTrayItemAvailability(const std::string& itemId, bool isAvailable)
{
    for (const Ref<BuilderScrollDataItem>& item : BuilderItems())
        if (item->ItemId() == itemId)
            item->SetItemAvailability(isAvailable);
    for (const Ref<BuilderDraggableItemContainer>& slot : BuilderItemContainers())
        if (slot->m_ItemId == itemId)
            slot->SetItemAvailability(isAvailable);
}

bool BuilderScrollItemController::GetTrayItemAvailability(const std::string& itemId) const
{
    const std::vector<Ref<BuilderScrollDataItem>> items = BuilderItems();
    const auto found = std::ranges::find_if(items, [&](const auto& item) { return item->ItemId() == itemId; });
    // An id that isn't in the row counts as not available.
    return found != items.end() && (*found)->IsItemAvailable();
}

void BuilderScrollItemController::SetItemTriedValue(const std::string& itemId, bool itemTried)
{
    for (const Ref<BuilderScrollDataItem>& item : BuilderItems())
        if (item->ItemId() == itemId)
            item->SetItemTried(itemTried);
}

void BuilderScrollItemController::Highlight(const std::string& itemId)
{
    for (const Ref<BuilderDraggableItemContainer>& slot : BuilderItemContainers())
        if (slot->m_ItemId == itemId)
            slot->Highlight();
}

// True when this tray holds nothing more that the blueprint needs, and also where the question
// doesn't arise: among the engines, or without a blueprint. An empty list of needs dims the whole
// row and gives true; no list at all leaves the row as it is and gives false.
bool BuilderScrollItemController::UpdateTrayForBlueprintMode()
{
    constexpr float VELOCITY = 2000, GROUND_VELOCITY = 750;
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const eTray tray = TrayState::Now().m_Shown;
    if (tray == eTray::TRAIN || !builderMode || !builderMode->IsBlueprint())
        return true;
    const auto missing = BlueprintNeeds::GetRemainingUnplacedObjects();
    if (!missing)
        return false;
    const auto isNeeded = [&](const std::string& id) { return std::ranges::find(*missing, id) != missing->end(); };
    bool isComplete = true;
    for (const Ref<BuilderScrollDataItem>& item : BuilderItems())
        if (isNeeded(item->ItemId()))
            isComplete = false;
        else
        {
            // The colour is only for the eye. IsItemAvailable reads the two flags, and the
            // scrolling below goes by the disabled one.
            item->IconSprite()->SetColor(BLUE_PRINT_ITEM_UNAVAILABLE);
            item->m_IsDraggable = false;
            item->SetIsDisabled(true);
        }
    for (const Ref<BuilderDraggableItemContainer>& slot : BuilderItemContainers())
        if (slot->BuilderItem() && !isNeeded(slot->m_ItemId))
            for (const Ref<PemboSprite>& sprite : slot->Owner()->GetAllBelow<PemboSprite>(true))
                sprite->SetColor(BLUE_PRINT_ITEM_UNAVAILABLE);

    const Ref<BuilderScrollDataItem> selected = Cast<BuilderScrollDataItem>(GetSelectedComponent());
    // Has to come after the loops, since these tests read the marks that were set there.
    if (!isComplete && AreAllVisibleItemsDisabled())
        ScrollToNeededItem(VELOCITY, true);
    else if (tray == eTray::TERRAIN && selected && selected->IsDisabled())
        ScrollToNeededItem(GROUND_VELOCITY, false);
    return isComplete;
}

void BuilderScrollItemController::ScrollToNeededItem(float velocity, bool scrollToClosest)
{
    // Only the first that is not disabled counts; if there is none, the row stays where it is.
    for (const Ref<BuilderScrollDataItem>& item : BuilderItems())
        if (!item->IsDisabled())
            return ScrollTo(velocity, item->ItemId(), scrollToClosest, false);
}

// The four around the middle.
bool BuilderScrollItemController::AreAllVisibleItemsDisabled()
{
    const std::vector<Ref<BuilderScrollDataItem>> items = BuilderItems();
    const int count = int(items.size()), middle = GetSelectedComponentIndex();
    if (count == 0)
        return true;
    // From two before the middle to one after it, going round at the ends: with five items and the
    // middle at 0, i runs from -2 to 1 and looks at 3, 4, 0 and 1. In a short row the start is
    // held at 1 - count, so that i + count never falls below 1.
    for (int i = std::max(middle - 2, 1 - count); i <= middle + 1; ++i)
        if (!items[std::size_t((i + count) % count)]->IsDisabled())
            return false;
    return true;
}
}
