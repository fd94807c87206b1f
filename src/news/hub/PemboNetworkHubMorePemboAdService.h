#pragma once

#include "ads/services/AdStatusListener.h"

#include <memory>

namespace game
{
struct CachedAd;
struct IconMetadata;
class LocalizedHeaderRequest;
class PemboNetworkHubLayoutConfiguration;
class PemboNetworkHubMorePembo;

// Makes the card with the maker's other games, one at a time, and takes it away again.
class PemboNetworkHubMorePemboAdService : public Object
{
public:
    using eStatus = AdStatusListener::eAdvertisementServiceStatus;
    using StatusCallback = std::function<void(eStatus)>;

    PemboNetworkHubMorePemboAdService();
    ~PemboNetworkHubMorePemboAdService() override;

    // Whether the child sees it. Keys of the game rest meanwhile.
    static bool MorePemboIsShowing();
    static const PemboNetworkHubLayoutConfiguration& LayoutConfiguration();
    Ref<PemboNetworkHubMorePembo> MorePemboHub() const { return m_PemboNetworkHubMorePembo; }

    // A game was tapped; the card is closed.
    Event<IconMetadata> ButtonTapped;
    Event<> AdDismissed;

    // A new card gets ready in place of the one before it, and the callback hears how it gets on.
    void Cache(StatusCallback callback, const std::shared_ptr<CachedAd>& ad);
    bool IsCached(const std::shared_ptr<CachedAd>& ad) const;
    void Show(StatusCallback callback, const std::shared_ptr<CachedAd>& ad);

    void EnableTouches();
    void DisableTouches();

private:
    void SetUp(const CachedAd& ad);
    void Unload();
    void OnCacheSucceeded();
    void OnCacheFailed();
    void OnDisplayed();
    void OnDismissed();
    void OnDownloadTapped(IconMetadata icon);

    Ref<PemboNetworkHubMorePembo> m_PemboNetworkHubMorePembo;
    Held<LocalizedHeaderRequest> m_HeaderRequest;
    StatusCallback m_Callback;
};
}
