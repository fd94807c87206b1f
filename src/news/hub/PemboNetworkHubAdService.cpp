/*
 * Prepares promotional cards from campaigns and puts them on screen. Each server response starts a
 * download of the small pictures and a clean-up of stored files. Cache then fills a slot with
 * campaign, game and layout and hands it to the card service, and the two Play methods show what
 * is in their slot. There is one slot for the button and one for cards that come by themselves;
 * m_ShownAd shares the card on display, so it stays alive even if its slot is emptied. Results go
 * out through Report.
 */
#include "news/hub/PemboNetworkHubAdService.h"

#include "core/singletons/CoreServices.h"
#include "news/catalogue/PemboNetworkContentProvider.h"
#include "news/hub/HubTrigger.h"
#include "news/hub/PemboNetworkHubAgeGate.h"
#include "news/hub/UserActivity.h"
#include "settings/gates/AgeGateTelemetry.h"

namespace game
{
namespace
{
PerRun<Event<>> s_OnIntialized;
PerRun<Event<PemboNetworkHubAdService::eStatus>> s_HubAdStatusUpdated;

void TellLayout(const CachedAd& ad)
{
    const std::string name(NameOf(ad.Layout.Name));
    UserActivity::AddToHubTelemery("hub_type", name);
    AgeGateTelemetry::AddProperty("hub_type", name);
}
}

Event<>& PemboNetworkHubAdService::OnIntialized() { return *s_OnIntialized; }
Event<PemboNetworkHubAdService::eStatus>& PemboNetworkHubAdService::HubAdStatusUpdated() { return *s_HubAdStatusUpdated; }

// Can be null, which is why callers check it before use.
Ref<PemboNetworkHubAdService> PemboNetworkHubAdService::Instance() { return CoreServices::Get<PemboNetworkHubAdService>().get(); }

void PemboNetworkHubAdService::EnabledHubTouches()
{
    if (const Ref<PemboNetworkHubAdService> hub = Instance())
        hub->m_MorePemboAdService.EnableTouches();
}

void PemboNetworkHubAdService::DisableTouches()
{
    if (const Ref<PemboNetworkHubAdService> hub = Instance())
        hub->m_MorePemboAdService.DisableTouches();
}

// Campaigns

PemboNetworkHubAdService::PemboNetworkHubAdService() : m_Configuration(MakeAsset<PemboNetworkHubCampaignConfiguration>())
{
    // Subscribes before loading, so that even an immediate response is heard.
    m_Configuration->ServerResponseReceived.Add(this, &PemboNetworkHubAdService::OnServerResponseReceived);
    m_Configuration->Load();
}
PemboNetworkHubAdService::~PemboNetworkHubAdService() = default;

void PemboNetworkHubAdService::OnServerResponseReceived(Ref<DynamicConfiguration>) { InitiateCreativesDownload(); }

// Films and large pictures come when a card gets ready.
void PemboNetworkHubAdService::InitiateCreativesDownload()
{
    std::vector<AppMetadataRef> apps;
    // Collects each game once, in the order of the campaigns, and passes over codes that the
    // catalogue doesn't know. Campaigns with A, B and B, C give A, B, C.
    for (const HubCampaignRef& campaign : m_Configuration->Locations())
        for (const std::string& code : campaign->Apps)
            if (const AppMetadataRef app = PemboNetworkCreativesConfiguration::GetAppMetadata(code);
                app && std::ranges::find(apps, app) == apps.end())
                apps.push_back(app);

    // The first list is downloaded now; the second is what the clean-up must spare.
    std::vector<std::string> needed, kept;
    for (const AppMetadataRef& app : apps)
        for (const ConfigURIs* const info : {&app->IconURIInfo, &app->ScreenshotURIInfo, &app->LogoURIInfo})
            URIExtensions::BuildAssetURI(*info, needed);
    // Starts from the small pictures and adds the large files, so that films and banners fetched
    // earlier for a card survive the clean-up though they aren't downloaded here.
    kept = needed;
    for (const AppMetadataRef& app : apps)
        for (const ConfigURIs* const info : {&app->VideoURIInfo, &app->BannerURIInfo, &app->ImageURIInfo})
            URIExtensions::BuildAssetURI(*info, kept);
    const Ref<PemboNetworkContentProvider> pictures = PemboNetworkContentProvider::Instance();
    pictures->QueueCachedAssetsCleanup(PemboNetworkContentProvider::eClient::HUB, kept);
    // Also without any, or everybody would wait for ever.
    pictures->Download(std::move(needed), [] { s_OnIntialized->Raise(); });
}

// Cards

void PemboNetworkHubAdService::Cache(CachedAdRef& slot, const AdEntry& entry)
{
    // Replaces the slot's card at once, even if the new one can't be filled. The local copy keeps
    // the new card alive whatever happens to the slot meanwhile.
    const CachedAdRef ad = slot = std::make_shared<CachedAd>();
    // Containing the name is enough, so places that only add something to it share the button's
    // one campaign.
    const bool isOfButton = entry.Location.find(HUB_BUTTON_LOCATION_NAME) != entry.Location.npos;
    ad->CurrentServingRequest = m_Configuration->GetLocationServing(isOfButton ? HUB_BUTTON_LOCATION_NAME : entry.Location);
    // Whoever asked gives up after a while.
    if (!ad->CurrentServingRequest)
        return;
    // A campaign without games can't succeed, so this failure is reported at once instead of being
    // left to the time out.
    if (ad->CurrentServingRequest->Apps.empty())
        return Report(eStatus::AD_CACHE_FAILED);
    ad->App = PemboNetworkCreativesConfiguration::GetAppMetadata(ad->CurrentServingRequest->GetApp());
    ad->AdEntry = entry;
    // Compares addresses to learn which slot this is. A card that follows a tap on the button
    // keeps the animation noted before.
    if (&slot == &m_CachedInterstitialAd && HubTrigger() != eHubTrigger::HUB_BUTTON_TAPPED)
        UserActivity::AddToHubTelemery("button_animation", "Automatic");
    // Chosen before the card is handed on, because the card service gets it with its layout, and
    // IsCached checks that layout again later.
    ad->Layout = PemboNetworkHubMorePemboAdService::LayoutConfiguration().GetRandomLayout(entry, entry.AdType());
    m_MorePemboAdService.Cache(&Report, ad);
}

bool PemboNetworkHubAdService::IsCached(CachedAdRef& slot, const AdEntry& entry) const
{
    // The layout is checked against the new request because pictures and films share a slot: a
    // card laid out for one may not suit the other.
    if (slot && slot->CurrentServingRequest && m_MorePemboAdService.IsCached(slot) &&
        PemboNetworkHubLayoutConfiguration::IsValidLayout(slot->Layout.Name, entry.AdType()))
    {
        // The card is reused for whoever asks now, so entry point and location in the telemetry
        // are those of the latest request.
        slot->AdEntry = entry;
        return true;
    }
    // The slot belongs to the caller, so even this const method can empty it; an unsuitable card
    // isn't found again.
    slot = nullptr;
    return false;
}

bool PemboNetworkHubAdService::HasAppsLeft(bool isOfButton) const
{
    const CachedAdRef ad = isOfButton ? m_CachedHubButtonAd : m_CachedInterstitialAd;
    // Index 0 means that the round is back at its start: 1 or 2 of three games answers yes, 0
    // answers no.
    return ad && ad->CurrentServingRequest && ad->CurrentServingRequest->AppIndex() != 0;
}

// One before it that never came has not ended either.
void PemboNetworkHubAdService::BeginCard(const CachedAdRef& ad)
{
    m_ShownAd = ad;
    TellLayout(*ad);
    // Leftover listeners would answer for the new card as well. Callers must add theirs after this
    // call, or they would be cleared too.
    m_MorePemboAdService.ButtonTapped.Clear();
    m_MorePemboAdService.AdDismissed.Clear();
}

void PemboNetworkHubAdService::PlayInterstitialAd()
{
    // Without a prepared card nothing is shown and no status is reported.
    if (!m_CachedInterstitialAd)
        return;
    BeginCard(m_CachedInterstitialAd);
    // Both listeners are in place before the card is shown, so an early tap or dismissal finds
    // them.
    m_MorePemboAdService.ButtonTapped.AddOnce(this, &PemboNetworkHubAdService::OnInterstitialAdTapped);
    m_MorePemboAdService.AdDismissed.AddOnce(this, &PemboNetworkHubAdService::OnInterstitialAdDismissed);
    m_MorePemboAdService.Show(&Report, m_ShownAd);
}

void PemboNetworkHubAdService::PlayHubButtonAd()
{
    if (!m_CachedHubButtonAd)
        return;
    BeginCard(m_CachedHubButtonAd);
    // The button's card has its own pair: its tap also records the game's position for the button,
    // and its dismissal calls the button back.
    m_MorePemboAdService.ButtonTapped.AddOnce(this, &PemboNetworkHubAdService::OnHubButtonAdTapped);
    m_MorePemboAdService.AdDismissed.AddOnce(this, &PemboNetworkHubAdService::OnHubButtonAdDismissed);
    m_MorePemboAdService.Show(&Report, m_ShownAd);
}
}
