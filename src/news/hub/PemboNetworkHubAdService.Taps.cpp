/*
 * Handles what the player does on a shown card, up to its end. A tap stores the chosen icon on the
 * card and counts it, then either opens the store page or first puts up an age gate, which opens
 * the page if it is passed. A dismissal ends the card, reports it and empties the prepared one.
 * Both ways work on m_ShownAd, which is set when a card begins and is null again after EndCard.
 */
#include "news/hub/PemboNetworkHubAdService.h"

#include "core/extensions/StringExtensions.h"
#include "engine/device/Desktop.h"
#include "news/PemboNetworkService.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "news/catalogue/PemboNetworkConfiguration.h"
#include "news/hub/HubTrigger.h"
#include "news/hub/PemboNetworkHubAgeGate.h"
#include "news/hub/UserActivity.h"
#include "news/hub/card/MorePemboView.h"
#include "settings/gates/AgeGateTelemetry.h"
#include "telemetry/player/PemboNetworkUser.h"
#include "ui/flow/FlowManager.h"

// What follows when a game is tapped on the card, and when the card closes.

namespace game
{
namespace
{
PerRun<Event<>> s_OnAgeGateSuccess, s_OnAgeGateClosed;
// Lasts for one card at most, because EndCard switches it off again.
PerRun<bool> s_SuppressExitGate;
}

Event<>& PemboNetworkHubAdService::OnAgeGateSuccess() { return *s_OnAgeGateSuccess; }
Event<>& PemboNetworkHubAdService::OnAgeGateClosed() { return *s_OnAgeGateClosed; }
void PemboNetworkHubAdService::SetSuppressExitGate(bool isSuppressed) { *s_SuppressExitGate = isSuppressed; }

// Taps

void PemboNetworkHubAdService::OnInterstitialAdTapped(IconMetadata icon)
{
    UserActivity::AddToHubTelemery("app_postion", std::to_string(icon.AppPosition));
    // The icon must be on the card before the next call, as both the gate and the store page read
    // it from there.
    m_ShownAd->TappedIcon = std::move(icon);
    OnDownloadButtonFired();
}

void PemboNetworkHubAdService::OnHubButtonAdTapped(IconMetadata icon)
{
    const std::string position = std::to_string(icon.AppPosition);
    UserActivity::AddToHubTelemery("app_postion", position);
    UserActivity::AddHubButtonAppTappedPosition(position);
    // For the button's card this is the place of the tapped game; for a card that comes by itself
    // the handler stores the session's count under the same key.
    AgeGateTelemetry::AddProperty("parent_position_number", position);
    m_ShownAd->TappedIcon = std::move(icon);
    OnDownloadButtonFired();
}

void PemboNetworkHubAdService::OnDownloadButtonFired()
{
    ++m_ShownAd->NbDownloadTapped;
    UserActivity::TapCTAPNHub();
    if (m_ShownAd->AdEntry.ShowExitGate && !*s_SuppressExitGate)
        return ShowGate();
    EnabledHubTouches();
    OpenProductStorePage(*m_ShownAd, eStoreLoading::OPEN_STORE);
}

// The gate asks for what the icon shows, so there is none without.
void PemboNetworkHubAdService::ShowGate()
{
    const IconMetadata& icon = *m_ShownAd->TappedIcon;
    // A further tap while the gate is up changes nothing here; AgeGateClosed gives the touches
    // back.
    if (m_AgeGate)
        return;
    if (!icon.IconTexture)
        return EnabledHubTouches();
    m_AgeGate = Ref(new PemboNetworkHubAgeGate);
    AgeGateTelemetry::AddProperty("app_name", icon.AppAcronym);
    // Listens before showing, so that no result can be missed.
    m_AgeGate->Closed.Add(this, &PemboNetworkHubAdService::AgeGateClosed);
    m_AgeGate->Show(*m_ShownAd);
}

void PemboNetworkHubAdService::AgeGateClosed(AgeGate::eResult result)
{
    EnabledHubTouches();
    if (result == AgeGate::eResult::SUCCESS)
    {
        // EndCard clears m_ShownAd before it has the flow close an open gate, so a gate that
        // outlives its card opens no store. The success is raised either way.
        if (m_ShownAd)
            OpenProductStorePage(*m_ShownAd, eStoreLoading::OPEN_STORE);
        s_OnAgeGateSuccess->Raise();
    }
    else
        s_OnAgeGateClosed->Raise();
    // Let go last, after everybody has been told; until then ShowGate puts up no other gate.
    m_AgeGate = {};
}

void PemboNetworkHubAdService::OpenProductStorePage(CachedAd& ad, eStoreLoading loading)
{
    const AppMetadataRef app = PemboNetworkCreativesConfiguration::GetAppMetadata(ad.TappedIcon ? ad.TappedIcon->AppAcronym : "");
    const std::string page = app ? app->Url : "";
    // The layout tells the two kinds apart: large icons belong to the button's card.
    const bool isOfButton = ad.Layout.Name == eLayout::LargeIcons;
    const std::string type = UserActivity::GetValueForKey("cross_promo_type");
    const std::string prefix = PemboNetworkConfiguration::CampaignTokenPrefix();
    // Joins six parts with underscores. For a game with its own address, a prefix PN1 becomes DD1,
    // and a button's card with the entry point Menu ends the token in _But_Menu.
    const std::string token = Join(std::vector{page.empty() ? prefix : ReplaceAll(prefix, "PN", "DD"),
                                               PemboNetworkUser::PlayerTierByLocale(), PemboNetworkService::User()->PlayerSpendingTier(),
                                               type, std::string(isOfButton ? "But" : "Int"), ad.AdEntry.EntryPoint},
                                   "_");
    const StoreParameters parameters{{"utm_campaign", token}, {"utm_medium", type}, {"utm_source", isOfButton ? "Hub" : "HubInterstitial"}};
    // Preloading shows the player nothing yet, so it isn't recorded as a prompt.
    if (loading != eStoreLoading::PRELOAD_STORE)
        UserActivity::PromptStore(token);
    // A game's own address goes before the store and is opened without the campaign parameters.
    if (!page.empty())
        OpenAddress(page);
    else
        PemboNetworkService::Distributer()->Open(loading, ad.TappedIcon->StoreKey, parameters);
}

// The end of a card

void PemboNetworkHubAdService::EndCard()
{
    SetSuppressExitGate(false);
    // Read before the card is let go below.
    UserActivity::AddToHubTelemery("nb_download_tapped", std::to_string(m_ShownAd->NbDownloadTapped));
    m_MorePemboAdService.ButtonTapped.Clear();
    m_MorePemboAdService.AdDismissed.Clear();
    m_ShownAd = nullptr;
    if (m_AgeGate)
        FlowManager::Instance()->TriggerAction(FlowManager::FLOW_ACTION_CLOSE);
}

void PemboNetworkHubAdService::OnInterstitialAdDismissed()
{
    // The number of taps has to be recorded before the dismissal is reported, because the handler
    // closes its record on that report.
    EndCard();
    UserActivity::SetCDNAnalytics(MorePemboView::LastDownloadRequest());
    Report(eStatus::AD_DISMISSED);
    // Emptied only after the report, since HasAppsLeft answers from this card and says no without
    // one.
    ClearInterstitialAdCache();
}

void PemboNetworkHubAdService::OnHubButtonAdDismissed()
{
    EndCard();
    Report(eStatus::AD_DISMISSED);
    // Only a tapped button waits for its callback. The trigger is reset first, so the callback
    // already finds NONE.
    if (HubTrigger() == eHubTrigger::HUB_BUTTON_TAPPED)
    {
        HubTrigger() = eHubTrigger::NONE;
        PemboNetworkHubButtonManager::Instance()->PemboNetworkHubButtonFinishedCallback();
    }
    ClearHubButtonAdCache();
}
}
