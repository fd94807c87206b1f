#pragma once

#include "news/catalogue/AppDistributor.h"
#include "news/hub/CachedAd.h"
#include "news/hub/PemboNetworkHubMorePemboAdService.h"
#include "settings/gates/AgeGate.h"

namespace game
{
class PemboNetworkHubAgeGate;

// The advertisements for the maker's other games. It keeps one card ready for places where cards come by themselves, and one for the button
// that leads to them; and it takes whoever taps a game to its store, by way of a question for grown-ups.
class PemboNetworkHubAdService : public Object
{
public:
    // Stands for all places that have the button.
    static constexpr const char* HUB_BUTTON_LOCATION_NAME = "HubButton";

    using CachedAd = game::CachedAd;
    using AdEntry = AdConfig::AdEntry;
    using eStatus = PemboNetworkHubMorePemboAdService::eStatus;

    // Loads the campaigns and their pictures.
    PemboNetworkHubAdService();
    ~PemboNetworkHubAdService() override;

    // None as long as the hub is switched off.
    static Ref<PemboNetworkHubAdService> Instance();
    // The pictures of all campaigns are there, or can't be had.
    static Event<>& OnIntialized();
    static Event<eStatus>& HubAdStatusUpdated();
    static Event<>& OnAgeGateSuccess();
    static Event<>& OnAgeGateClosed();
    // Once it was passed, the gate may stay away until the card closes.
    static void SetSuppressExitGate(bool isSuppressed);
    // Of the card, if there is any.
    static void EnabledHubTouches();
    static void DisableTouches();

    Ref<PemboNetworkHubCampaignConfiguration> Configuration() const { return m_Configuration; }

    void CacheInterstitialAd(const AdEntry& entry) { Cache(m_CachedInterstitialAd, entry); }
    void CacheHubButtonAd(const AdEntry& entry) { Cache(m_CachedHubButtonAd, entry); }
    // One that isn't, or doesn't suit, is forgotten.
    bool IsInterstitialAdCached(const AdEntry& entry) { return IsCached(m_CachedInterstitialAd, entry); }
    bool IsHubButtonAdCached(const AdEntry& entry) { return IsCached(m_CachedHubButtonAd, entry); }
    // A card that can't be had: whether its campaign has another game to show.
    bool HasAppsLeft(bool isOfButton) const;
    void PlayInterstitialAd();
    void PlayHubButtonAd();
    void ClearInterstitialAdCache() { m_CachedInterstitialAd = nullptr; }
    void ClearHubButtonAdCache() { m_CachedHubButtonAd = nullptr; }

    // Leaves for the tapped game's page in the store, or one of its own.
    void OpenProductStorePage(CachedAd& ad, eStoreLoading loading);

private:
    void OnServerResponseReceived(Ref<DynamicConfiguration> campaigns);
    void InitiateCreativesDownload();
    void Cache(CachedAdRef& slot, const AdEntry& entry);
    bool IsCached(CachedAdRef& slot, const AdEntry& entry) const;
    void BeginCard(const CachedAdRef& ad);
    static void Report(eStatus status) { HubAdStatusUpdated().Raise(status); }

    // Taps and the end of a card.
    void OnInterstitialAdTapped(IconMetadata icon);
    void OnHubButtonAdTapped(IconMetadata icon);
    void OnDownloadButtonFired();
    void ShowGate();
    void AgeGateClosed(AgeGate::eResult result);
    void OnInterstitialAdDismissed();
    void OnHubButtonAdDismissed();
    void EndCard();

    Held<PemboNetworkHubCampaignConfiguration> m_Configuration;
    PemboNetworkHubMorePemboAdService m_MorePemboAdService;
    CachedAdRef m_CachedInterstitialAd, m_CachedHubButtonAd;
    // What the child sees, and the gate before it; none at all other times.
    CachedAdRef m_ShownAd;
    Held<PemboNetworkHubAgeGate> m_AgeGate;
};
}
