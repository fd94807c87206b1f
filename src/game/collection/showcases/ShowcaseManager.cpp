/*
 * Finds which of the three showcases is busy, and switches the collection's own light and the hub
 * button off while one shows something and on again afterwards. Nothing is stored about the
 * current showcase: it is asked for anew each time, so it can't go stale.
 */
#include "game/collection/showcases/ShowcaseManager.h"

#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Marketing.h"
#include "game/collection/showcases/CollectionToyShowcase.h"
#include "game/collection/showcases/CollectionTrackAndStuntsShowcase.h"
#include "game/collection/showcases/CollectionTrainShowcase.h"

namespace game
{
ENGINE_FIELDS(ShowcaseManager, m_CollectionDirectionalLight, m_TrainShowcase, m_ToyShowcase, m_TrackStuntsShowcase)

Ref<CollectionShowcase> ShowcaseManager::Current() const
{
    // Engines come before toys, and toys before tracks and stunts. A showcase that is not set is
    // passed over.
    for (const Ref<CollectionShowcase>& showcase :
         {Ref<CollectionShowcase>(m_TrainShowcase), Ref<CollectionShowcase>(m_ToyShowcase), Ref<CollectionShowcase>(m_TrackStuntsShowcase)})
        if (showcase && showcase->IsShowcasing())
            return showcase;
    return {};
}

void ShowcaseManager::StopShowcase()
{
    if (const Ref<CollectionShowcase> showcase = Current())
        showcase->StopShowcase();
}

void ShowcaseManager::OnShowCaseStart()
{
    if (m_CollectionDirectionalLight)
        m_CollectionDirectionalLight->SetEnabled(false);
    Marketing::HideHubButton();
}

void ShowcaseManager::OnShowcaseStopped()
{
    if (m_CollectionDirectionalLight)
        m_CollectionDirectionalLight->SetEnabled(true);
    Marketing::ShowHubButton(GameConstants::HUB_BUTTON_COLLECTION_LOCATION);
}
}
