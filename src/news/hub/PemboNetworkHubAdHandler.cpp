/*
 * Carries one advertising request from loading to dismissal by passing it to the hub service and
 * turning the service's answers into results for the base class. Loading asks the service to
 * prepare a card, and CallService has it shown. Answers come back through the service's status
 * event, which is heard only while this handler is enabled. Display pauses audio and opens the
 * telemetry record; dismissal reverses both and reports success. The type of the advertisement
 * decides at each step between the button's card and the one that comes by itself.
 */
#include "news/hub/PemboNetworkHubAdHandler.h"

#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "core/extensions/StringExtensions.h"
#include "engine/net/Network.h"
#include "news/hub/HubTrigger.h"
#include "news/hub/PemboNetworkHubAdService.h"
#include "news/hub/UserActivity.h"
#include "settings/gates/AgeGateTelemetry.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubAdHandler)

namespace
{
// What a card has paused, so that nothing else goes on after it.
struct sPaused
{
    bool m_Music = false, m_UIMusic = false, m_SFX = false, m_VO = false;
};
// Shared by all handlers: PauseAudio fills it, and the static UnPauseAudio, which has no handler
// to read from, empties it.
PerRun<sPaused> s_PausedByAd;
}

void PemboNetworkHubAdHandler::OnEnable()
{
    AdHandler::OnEnable();
    // The event carries a status but not whose card it means, so a handler must listen only while
    // it is enabled.
    PemboNetworkHubAdService::HubAdStatusUpdated().AddOnce(this, &PemboNetworkHubAdHandler::OnAdStatusReceived);
}

void PemboNetworkHubAdHandler::OnDisable()
{
    PemboNetworkHubAdService::HubAdStatusUpdated().Remove(this, &PemboNetworkHubAdHandler::OnAdStatusReceived);
    AdHandler::OnDisable();
}

// What it is asked for

void PemboNetworkHubAdHandler::LoadInterstitialAd(const std::string& id)
{
    AdHandler::LoadInterstitialAd(id);
    if (const Ref<PemboNetworkHubAdService> hub = PemboNetworkHubAdService::Instance())
        hub->CacheInterstitialAd(AdBeingProcessed());
}

void PemboNetworkHubAdHandler::LoadVideoAd(const std::string& id)
{
    AdHandler::LoadVideoAd(id);
    // Films go through the same call as pictures, so both use the interstitial card of the
    // service.
    if (const Ref<PemboNetworkHubAdService> hub = PemboNetworkHubAdService::Instance())
        hub->CacheInterstitialAd(AdBeingProcessed());
}

void PemboNetworkHubAdHandler::LoadHubButtonAd(const std::string& id)
{
    AdHandler::LoadHubButtonAd(id);
    if (const Ref<PemboNetworkHubAdService> hub = PemboNetworkHubAdService::Instance())
        hub->CacheHubButtonAd(AdBeingProcessed());
}

void PemboNetworkHubAdHandler::CallService()
{
    AdHandler::CallService();
    const Ref<PemboNetworkHubAdService> hub = PemboNetworkHubAdService::Instance();
    if (!hub)
        return;
    if (IsOfButton())
    {
        UserActivity::AddToHubTelemery("open_reason", "Player");
        return hub->PlayHubButtonAd();
    }
    // Only a card that comes by itself sets the trigger. The button's card leaves it alone,
    // because OnHubButtonAdDismissed reads it to tell whether the button was tapped.
    HubTrigger() = eHubTrigger::AUTOMATIC;
    UserActivity::AddToHubTelemery("open_reason", "Automatic");
    UserActivity::AddToHubTelemery("icon_button_tapped", "Automatic");
    hub->PlayInterstitialAd();
}

// As long as it isn't the first game's turn again.
bool PemboNetworkHubAdHandler::CanCacheAgain() const
{
    // Without a service the answer is no.
    const Ref<PemboNetworkHubAdService> hub = PemboNetworkHubAdService::Instance();
    return hub && hub->HasAppsLeft(IsOfButton());
}

// How it goes

void PemboNetworkHubAdHandler::OnCallbackReceived(Ref<AdStatusListener> listener)
{
    AdHandler::OnCallbackReceived(listener);
    const Ref<PemboNetworkHubAdService> hub = PemboNetworkHubAdService::Instance();
    // Only a time out empties the prepared card here. That covers a place without a campaign too,
    // for which the service's Cache reports nothing and leaves an unfilled card behind.
    if (!hub || listener->Status() != eStatus::AD_CACHE_TIME_OUT)
        return;
    if (IsOfButton())
        hub->ClearHubButtonAdCache();
    else
        hub->ClearInterstitialAdCache();
}

void PemboNetworkHubAdHandler::OnAdStatusReceived(eStatus status)
{
    switch (status)
    {
    case eStatus::AD_DISPLAYED:
        return OnDisplayed();
    case eStatus::AD_DISMISSED:
        return OnDismissed();
    case eStatus::AD_CACHE_SUCCESS:
        return CacheSuccess("");
    case eStatus::AD_CACHE_FAILED:
        return CacheFailed("");
    case eStatus::AD_CLICKED_BY_USER:
        return Listener().SendServiceStatus(status);
    default:
        return;
    }
}

void PemboNetworkHubAdHandler::OnDisplayed()
{
    // Takes the button's name out of the location, so a location that is nothing but that name
    // leaves an empty text.
    const std::string place = ReplaceAll(AdBeingProcessed().Location, PemboNetworkHubAdService::HUB_BUTTON_LOCATION_NAME, "");
    // Both records get the same two values. The list holds plain function pointers, so the two
    // functions must keep the same signature.
    for (const auto tell : {&UserActivity::AddToHubTelemery, &AgeGateTelemetry::AddProperty})
    {
        tell("entry_point", AdBeingProcessed().EntryPoint);
        tell("entry_point_details", place);
    }
    PauseAudio();
    Listener().SendServiceStatus(eStatus::AD_DISPLAYED);
    if (IsOfButton())
        return UserActivity::OpenHub();
    UserActivity::OpenInterstitial();
    // Read after OpenInterstitial, so that the count is taken with this card already opened.
    AgeGateTelemetry::AddProperty("parent_position_number", UserActivity::GetCurrentSessionInterstitialCount());
}

void PemboNetworkHubAdHandler::OnDismissed()
{
    UnPauseAudio();
    // These values must be added before the record is closed below.
    UserActivity::AddToHubTelemery("connection_status", Network::IsReachable() ? "online" : "offline");
    // Anything but a local network counts as cellular.
    UserActivity::AddToHubTelemery("connection_type", Network::Connection() == eNetwork::LOCAL ? "wifi" : "cellular");
    UserActivity::AddToHubTelemery("total_duration", NumberText(GetAdDuration()));
    if (IsOfButton())
        UserActivity::CloseHub();
    else
        UserActivity::CloseInterstitial();
    // OnDisplayed and the taps filled this record; it is emptied so that the next card doesn't
    // inherit their values.
    AgeGateTelemetry::ClearAgeGateTelemetry();
    // A card that was shown counts as a success, but earns the player nothing.
    AdShowSuccess(eRewardResult::NONE);
}

// Only voices rest for a picture that comes by itself.
void PemboNetworkHubAdHandler::PauseAudio() const
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    const bool isLoud = AdType() != AdConfig::AdType::Interstitial;
    if (isLoud && !sounds->IsMusicMuted())
    {
        // Notes what was playing before pausing it, since afterwards both would look silent. Music
        // that was already paused is noted as false and stays paused after the card.
        s_PausedByAd->m_Music = !sounds->MusicPaused();
        s_PausedByAd->m_UIMusic = !sounds->IsUIMusicSilent();
        sounds->PauseUIMusic();
        sounds->PauseMusic();
    }
    if (isLoud && !sounds->IsSFXMuted())
    {
        sounds->PauseVOSFX();
        sounds->PauseAllLoopingSFX();
        s_PausedByAd->m_SFX = true;
    }
    if (const Ref<VoiceoverManager> voices = VoiceoverManager::Instance(); !voices->IsPaused())
    {
        voices->Pause();
        s_PausedByAd->m_VO = true;
    }
}

void PemboNetworkHubAdHandler::UnPauseAudio()
{
    // Takes the notes and resets them in one step, so a second call resumes nothing. Whatever was
    // muted or paused before the card is left as it was.
    const sPaused paused = std::exchange(*s_PausedByAd, {});
    const Ref<AudioManager> sounds = AudioManager::Instance();
    if (paused.m_Music)
        sounds->PlayMusic();
    if (paused.m_UIMusic)
        sounds->PlayUIMusic();
    if (paused.m_SFX)
    {
        sounds->ResumeVOSFX();
        sounds->ResumeAllLoopingSFX();
    }
    if (paused.m_VO)
        VoiceoverManager::Instance()->Resume();
}
}
