/*
 * Owns the card from its making to its end and turns its events into statuses for one callback.
 * Cache makes a fresh card and Show brings it up; both replace the callback, so later news goes to
 * the latest caller. Taps and the dismissal go out as events of their own. After a dismissal the
 * card is unloaded, so another Show needs a new Cache before it.
 */
#include "news/hub/PemboNetworkHubMorePemboAdService.h"

#include "device/PemboNetworkHardwareSettings.h"
#include "news/hub/PemboNetworkHubMorePembo.h"
#include "news/hub/configuration/LocalizedHeaderRequest.h"

namespace game
{
namespace
{
PerRun<bool> s_MorePemboIsShowing;

// The common shape serves where a folder has none.
Ref<PemboNetworkHubMorePembo> FindTemplate(AdConfig::AdType type)
{
    const bool isPortrait = PemboNetworkHardwareSettings::IsPortrait();
    const auto load = [&](std::string_view aspect)
    {
        return Load<PemboNetworkHubMorePembo>((isPortrait ? "Prefabs/Hub/Portrait/" : "Prefabs/Hub/Landscape/") + std::string(aspect) +
                                              "/PemboNetworkHubMorePembo");
    };
    // Only the button's card looks for the player's own shape. On an upright screen other types
    // load "Prefabs/Hub/Portrait/_3x4/PemboNetworkHubMorePembo" straight away.
    const Ref<PemboNetworkHubMorePembo> own =
        type == AdConfig::AdType::HubButton ? load(NameOf(PemboNetworkHardwareSettings::PlayerAspect())) : Ref<PemboNetworkHubMorePembo>();
    return own ? own : load(isPortrait ? "_3x4" : "_4x3");
}
}

PemboNetworkHubMorePemboAdService::PemboNetworkHubMorePemboAdService() : m_HeaderRequest(Ref(new LocalizedHeaderRequest))
{
    m_HeaderRequest->Init();
}
PemboNetworkHubMorePemboAdService::~PemboNetworkHubMorePemboAdService() = default;

bool PemboNetworkHubMorePemboAdService::MorePemboIsShowing() { return *s_MorePemboIsShowing; }

const PemboNetworkHubLayoutConfiguration& PemboNetworkHubMorePemboAdService::LayoutConfiguration()
{
    // Made at the first call and shared from then on.
    static const PemboNetworkHubLayoutConfiguration CONFIGURATION;
    return CONFIGURATION;
}

void PemboNetworkHubMorePemboAdService::Cache(StatusCallback callback, const CachedAdRef& ad)
{
    // SetUp leaves no card if there is no template, and the failure then reaches the callback
    // before Cache returns. So the callback must be stored by then.
    SetUp(*ad);
    m_Callback = std::move(callback);
    if (m_PemboNetworkHubMorePembo)
        m_PemboNetworkHubMorePembo->Cache(ad);
    else
        OnCacheFailed();
}

void PemboNetworkHubMorePemboAdService::SetUp(const CachedAd& ad)
{
    Unload();
    const Ref<PemboNetworkHubMorePembo> original = FindTemplate(ad.AdEntry.AdType());
    if (!original)
        return LogError("there is no card for the maker's other games");
    PemboNetworkHubMorePembo& card = *(m_PemboNetworkHubMorePembo = Instantiate(original));
    card.OnAdCacheSucceeded.Add(this, &PemboNetworkHubMorePemboAdService::OnCacheSucceeded);
    card.OnAdCacheFailed.Add(this, &PemboNetworkHubMorePemboAdService::OnCacheFailed);
    card.OnAdDisplayed.Add(this, &PemboNetworkHubMorePemboAdService::OnDisplayed);
    card.OnAdDismissed.Add(this, &PemboNetworkHubMorePemboAdService::OnDismissed);
    card.OnDownloadTapped.Add(this, &PemboNetworkHubMorePemboAdService::OnDownloadTapped);
}

void PemboNetworkHubMorePemboAdService::Unload()
{
    // The member is emptied first, and the listeners are cleared so that the old card can't report
    // while it goes.
    if (const Ref<PemboNetworkHubMorePembo> card = std::exchange(m_PemboNetworkHubMorePembo, nullptr))
    {
        for (const auto& event : {&card->OnAdCacheSucceeded, &card->OnAdCacheFailed, &card->OnAdDisplayed, &card->OnAdDismissed})
            event->Clear();
        card->OnDownloadTapped.Clear();
        Destroy(card->Owner());
    }
}

bool PemboNetworkHubMorePemboAdService::IsCached(const CachedAdRef& ad) const
{
    return m_PemboNetworkHubMorePembo && m_PemboNetworkHubMorePembo->IsCached(ad);
}

void PemboNetworkHubMorePemboAdService::Show(StatusCallback callback, const CachedAdRef& ad)
{
    m_Callback = std::move(callback);
    // With no card the callback hears nothing, so it pays to ask IsCached first.
    if (m_PemboNetworkHubMorePembo)
        m_PemboNetworkHubMorePembo->Show(ad);
}

void PemboNetworkHubMorePemboAdService::EnableTouches()
{
    if (m_PemboNetworkHubMorePembo)
        m_PemboNetworkHubMorePembo->EnableTouches();
}

void PemboNetworkHubMorePemboAdService::DisableTouches()
{
    if (m_PemboNetworkHubMorePembo)
        m_PemboNetworkHubMorePembo->DisableTouches();
}

// News of the card

void PemboNetworkHubMorePemboAdService::OnCacheSucceeded() { m_Callback(eStatus::AD_CACHE_SUCCESS); }
// A card raises this for each part that fails, so one Cache can report failure several times.
void PemboNetworkHubMorePemboAdService::OnCacheFailed() { m_Callback(eStatus::AD_CACHE_FAILED); }

void PemboNetworkHubMorePemboAdService::OnDisplayed()
{
    *s_MorePemboIsShowing = true;
    m_Callback(eStatus::AD_DISPLAYED);
}

void PemboNetworkHubMorePemboAdService::OnDownloadTapped(IconMetadata icon)
{
    // Off before the event, so that a listener may turn them on again and have it last.
    DisableTouches();
    ButtonTapped.Raise(std::move(icon));
}

void PemboNetworkHubMorePemboAdService::OnDismissed()
{
    *s_MorePemboIsShowing = false;
    // Listeners still find the card here, but one they cache now would be taken away by the Unload
    // that follows.
    AdDismissed.Raise();
    Unload();
}
}
