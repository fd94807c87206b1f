/*
 * Gathers the games that the row shows: switched on below this object and still known to the
 * configuration.
 */
#include "news/drawer/CrossPromoScrollData.h"

#include "news/drawer/CrossPromoDrawer.h"
#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
ENGINE_FIELDS(CrossPromoScrollData)

void CrossPromoScrollData::RefreshComponentList()
{
    // Emptied first, so that without a drawer the list is empty rather than outdated.
    m_ComponentList.clear();
    // It is created together with the drawer.
    if (CrossPromoDrawer::IsInstanceNull())
        return;
    const Ref<CrossPromoConfiguration> configuration = CrossPromoDrawer::Instance()->Configuration();
    for (const Ref<ScrollDataItem>& item : Owner()->GetAllBelow<ScrollDataItem>(true))
        if (item->Owner()->IsActiveSelf() && item->IsEnabled() && configuration && configuration->Find(item->ItemId()))
            m_ComponentList.push_back(item);
}
}
