/*
 * Decides what becomes of a table that goes out of sight: it is switched off, or it stays active
 * and is moved thousands of units away.
 */
#include "game/menu/carousel/BuilderModeScrollData.h"

#include "engine/base/Random.h"
#include "game/builder/BuilderMode.h"
#include "game/menu/carousel/BuilderModeTrayDataItem.h"

namespace game
{
ENGINE_FIELDS(BuilderModeScrollData)

Vector3 BuilderModeScrollData::HiddenPlace()
{
    const auto far = [] { return float(GlobalRandom().Int(5, 10)) * 1000; };
    const float x = far(), y = far();
    return {x, y, far()};
}

// Only the table itself is switched: parts of a layout may be hidden for reasons of their own.
void BuilderModeScrollData::SetComponentVisible(Ref<ScrollDataItem> dataItem, bool isVisible)
{
    if (!dataItem || !dataItem->m_ToBeDisplayed)
        return;
    const Ref<BuilderModeTrayDataItem> item = Cast<BuilderModeTrayDataItem>(dataItem);
    const Ref<BuilderMode> layout = item ? item->GetBuilderMode() : nullptr;
    const bool isExpected = item && !layout && item->DataItemType() == BuilderModeTrayDataItem::ItemType::BUILDER_MODE;
    // An entry that only expects its layout has nothing to load yet, so it may be switched off.
    // Anything else without a loaded layout, such as a booklet, stays active.
    const bool mayRest = isExpected || (layout && layout->IsVisualLoaded());
    dataItem->m_ToBeDisplayed->SetActive(isVisible || !mayRest);
    if (!isVisible && !mayRest)
        dataItem->m_ToBeDisplayed->SetPosition(HiddenPlace());
}
}
