/*
 * Leads a tap through the internet check, the age gate if one is configured, and the loading of
 * the card, until the card is closed. m_IsTapped stays set all the way, so that further taps are
 * ignored, and steps that fail go to PemboNetworkHubButtonFinishedCallback, which clears it.
 * OpenHub only asks for the card; OnPreloadComplete calls ShowCard once it is loaded, and knows by
 * m_IsOpeningHub that a tap is waiting.
 */
#include "news/button/PemboNetworkHubButtonManager.h"

#include "core/extensions/StringExtensions.h"
#include "device/PemboInternetReachability.h"
#include "news/hub/HubTrigger.h"
#include "news/hub/UserActivity.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/flow/FlowManager.h"

// From the tap on the button to the end of the card.

namespace game
{
namespace
{
constexpr const char* GATE = "MORE_APPS_BUTTON_VERIFICATION";
}

void PemboNetworkHubButtonManager::OpenPemboNetworkHub()
{
    if (std::exchange(m_IsTapped, true))
        return;
    LogTelemetryEventWithLocation("PemboNetworkHubButton.ButtonTapped");
    OnPemboNetworkHubButtonTapped.Raise();
    // Comes after the event, so listeners hear of the tap and then of its end, even offline.
    if (!PemboInternetReachability::Instance()->IsInternetReachable())
        return PemboNetworkHubButtonFinishedCallback();
    if (!m_Configuration->UseButtonAgeGate())
        return OpenHub();
    const std::function<void(AgeGate::eResult)> closed = Bind(this, &PemboNetworkHubButtonManager::OnAgeGateClosed);
    // If the action isn't taken, no gate opens and nothing would call OnAgeGateClosed. The tap has
    // to end here, or m_IsTapped would block the next ones.
    if (!FlowManager::Instance()->TriggerAction(std::string("GO_TO_") + GATE, Parameters().Add("CLOSED_ACTION", closed)))
        PemboNetworkHubButtonFinishedCallback();
}

void PemboNetworkHubButtonManager::OnAgeGateClosed(AgeGate::eResult result)
{
    if (result == AgeGate::eResult::SUCCESS)
        OpenHub();
    else
        PemboNetworkHubButtonFinishedCallback();
}

void PemboNetworkHubButtonManager::OpenHub()
{
    // Without a button or a current app only the two reports are left out; the hub opens all the
    // same.
    if (const std::string app = m_PemboNetworkHubButton ? m_PemboNetworkHubButton->GetCurrentImage() : ""; !app.empty())
    {
        UserActivity::AddToHubTelemery("icon_button_tapped", app);
        LogTelemetryEventWithLocation("PemboNetworkHubButton." + app + "_Tapped");
    }
    HubTrigger() = eHubTrigger::HUB_BUTTON_TAPPED;
    // Has to be set before the preload, whose result reads and clears it. Otherwise the loaded
    // card would not be shown.
    m_IsOpeningHub = true;
    PreloadAdvertisement();
}

// A card that may not come ends the tap, too.
void PemboNetworkHubButtonManager::ShowCard()
{
    OnPemboNetworkHubButtonOpening.Raise();
    UserActivity::AddToHubTelemery("button_animation", m_CurrentButtonAnimationName);
    // Added before the card is shown, so that a result that comes at once isn't missed.
    AdvertisementHelper::OnAdResult().AddOnce(this, &PemboNetworkHubButtonManager::PemboNetworkHubButtonFinishedCallback);
    AdvertisementHelper::ShowAdvertisement(AdLocation(), 0, "", true);
}

void PemboNetworkHubButtonManager::PemboNetworkHubButtonFinishedCallback()
{
    // The tap can end without an ad result, and then the callback would still be waiting for one.
    AdvertisementHelper::OnAdResult().Remove(this, &PemboNetworkHubButtonManager::PemboNetworkHubButtonFinishedCallback);
    // Lets the end be raised once for a tap. A failed preload that no tap asked for also comes
    // here, and stops.
    if (!std::exchange(m_IsTapped, false))
        return;
    OnPemboNetworkHubButtonFinished.Raise();
    // When the timer is done, the button is shown again, provided that its screen is still the
    // current one.
    if (m_CanShowHubButton)
        m_TappedTimeoutTimer.Start();
}

// Telemetry

void PemboNetworkHubButtonManager::LogTelemetryEventWithLocation(const std::string& event) const
{
    TelemetryParameters parameters;
    if (!m_LocationCache.empty())
        parameters["location"] = m_LocationCache;
    PemboTelemetry::LogEvent(event, parameters);
}

void PemboNetworkHubButtonManager::LogShowButtonTelemetry() const
{
    std::vector<std::string> apps;
    // Keeps what stands before the first underscore: "abc_icon" becomes "abc". A name without one
    // stays whole, as find() then returns npos.
    for (const std::string& app : m_Configuration->Apps())
        apps.push_back(app.substr(0, app.find('_')));
    const std::string from = FlowManager::IsInstanceNull() ? "" : FlowManager::Instance()->LastActiveViewKey;
    // Asked before "SETTINGS", so a key that contains both counts as the landing page. One with
    // neither is the game loop.
    const bool isFromLandingPage = ContainsAnyOf(from, {"CROSS_PROMO_DRAWER", "LANDING_PAGE"});
    PemboTelemetry::LogEvent("DisplayPNButton", {{"location", m_LocationCache},
                                                 {"nb_icon_displayed", std::to_string(apps.size())},
                                                 {"list_icon_displayed", Join(apps, ",")},
                                                 {"entry_point", isFromLandingPage                            ? "LandingPage"
                                                                 : from.find("SETTINGS") != std::string::npos ? "Settings"
                                                                                                              : "GameLoop"},
                                                 {"button_animation", m_CurrentButtonAnimationName}});
}
}
