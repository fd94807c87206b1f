/*
 * Fills in the steps of Payoff for tracks, stunts and toys. The kind of item picks one of two
 * showcases, which is stored in the base class; when the time comes to play it, the type of that
 * stored showcase decides what is called, not the item.
 */
#include "game/collection/rewards/PayoffToysAndTracks.h"

#include "core/extensions/DictionaryExtensions.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/collection/showcases/CollectionToyShowcase.h"
#include "game/collection/showcases/CollectionTrackAndStuntsShowcase.h"
#include "game/collection/showcases/ShowcaseManager.h"
#include "ui/widgets/sprites/PemboSpriteAtlasData.h"

namespace game
{
ENGINE_FIELDS(PayoffToysAndTracks)

void PayoffToysAndTracks::LoadCollectionShowcase()
{
    const std::string& item = Prize();
    const Ref<ShowcaseManager> showcases = ShowcaseManager::Instance();
    // Tracks and stunts share one showcase. An item of neither this kind nor the next sets none,
    // and if none was set before, Payoff logs an error and goes straight on to the icon.
    if (GenericFunctions::IsItemAStunt(item) || GenericFunctions::IsItemATrack(item))
    {
        m_CollectionShowcase = showcases->TrackShowcase();
        if (const Ref<CollectionTrackAndStuntsShowcase> showcase = showcases->TrackShowcase())
            showcase->SetupShowcaseTrackOrStunt(item);
    }
    else if (GenericFunctions::IsItemAToy(item))
    {
        m_CollectionShowcase = showcases->ToyShowcase();
        if (const Ref<CollectionToyShowcase> showcase = showcases->ToyShowcase())
            showcase->SetupToyShowCase(item);
    }
}

void PayoffToysAndTracks::PlayShowCase()
{
    // The base class lifts the dusk, whichever showcase follows.
    Super::PlayShowCase();
    if (const Ref<CollectionToyShowcase> toys = Cast<CollectionToyShowcase>(m_CollectionShowcase))
        toys->ShowcaseToy(Prize(), true, true);
    else if (const Ref<CollectionTrackAndStuntsShowcase> tracks = Cast<CollectionTrackAndStuntsShowcase>(m_CollectionShowcase))
        tracks->ShowcaseTrackOrStunt(Prize(), true, true);
}

void PayoffToysAndTracks::PlayRewardItemVO()
{
    VOController::StopAllVoiceOvers();
    VOController::PlayGridObjectName(Prize());
}

// The last part that has a picture.
std::string PayoffToysAndTracks::IconName(const std::string& item) const
{
    const Ref<PemboSpriteAtlasData> atlas = GenericFunctions::GetAtlasDataForItem(item);
    std::string name = item;
    // Later parts overwrite earlier ones: if A and B of the parts A, B and C are in the atlas, B
    // is the result. Without an atlas, or with no part in it, the item's own name remains.
    for (const std::string& part : GetValue(WinnableObjectManager::Instance()->AssetToExceptions(), item))
        if (atlas && atlas->Has(part))
            name = part;
    return name;
}
}
