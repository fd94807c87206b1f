/*
 * Ties the hub to the common handling of advertisement services. Initialize makes the hub service
 * once the server's configuration is in and enables it, and the wrapper reports itself complete
 * when that service raises OnIntialized. Questions about loaded cards are passed on to the
 * service.
 */
#include "news/hub/PemboNetworkHubWrapper.h"

#include "core/singletons/CoreServices.h"
#include "news/catalogue/PemboNetworkContentProvider.h"
#include "news/hub/PemboNetworkHubAdHandler.h"
#include "news/hub/PemboNetworkHubAdService.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubConfiguration)
ENGINE_FIELDS(PemboNetworkHubWrapper)

namespace
{
// Neither the cards nor their button will say what they show, and old pictures would wait for that for ever.
void ReleasePictures()
{
    using eClient = PemboNetworkContentProvider::eClient;
    for (const eClient client : {eClient::HUB, eClient::HUB_BUTTON})
        PemboNetworkContentProvider::Instance()->QueueCachedAssetsCleanup(client, {});
}
}

// Ready once all pictures are there.
void PemboNetworkHubWrapper::Initialize()
{
    AdWrapper::Initialize();
    if (m_IsAdFeaturesInitialized || !m_Configuration || !IsUpdatedFromServer())
        return;
    // The flag isn't set on this way out, so a later call can still start the hub once it is
    // enabled.
    if (!m_Configuration->Enabled())
        return ReleasePictures();
    m_IsAdFeaturesInitialized = true;
    // Listening starts before the service is made, since its constructor loads the campaigns and
    // the event could come at once.
    PemboNetworkHubAdService::OnIntialized().AddOnce(this, &PemboNetworkHubWrapper::OnSDKInitializeComplete);
    CoreServices::Set<PemboNetworkHubAdService>(std::make_shared<PemboNetworkHubAdService>());
}

void PemboNetworkHubWrapper::OnSDKInitializeComplete()
{
    PemboNetworkHubAdService::OnIntialized().Remove(this, &PemboNetworkHubWrapper::OnSDKInitializeComplete);
    SetInitComplete();
}

std::optional<bool> PemboNetworkHubWrapper::IsInterstitialLoaded(const AdEntry& entry) const
{
    const Ref<PemboNetworkHubAdService> hub = PemboNetworkHubAdService::Instance();
    // Without a hub the answer is false, not an empty optional.
    return hub && hub->IsInterstitialAdCached(entry);
}

std::optional<bool> PemboNetworkHubWrapper::IsHubButtonAdLoaded(const AdEntry& entry) const
{
    const Ref<PemboNetworkHubAdService> hub = PemboNetworkHubAdService::Instance();
    return hub && hub->IsHubButtonAdCached(entry);
}

bool PemboNetworkHubWrapper::IsAdsSDK() const
{
    // One enabled "Reward" location is enough; a disabled one doesn't count, nor does a missing
    // configuration.
    return m_Configuration &&
           std::ranges::any_of(m_Configuration->Locations(), [](const AdEntry& entry) { return entry.Type == "Reward" && entry.Enabled; });
}

void PemboNetworkHubWrapper::CreateInstance() { GetHandlerInstance<PemboNetworkHubAdHandler>(); }
}
