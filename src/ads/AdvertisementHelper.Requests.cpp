/*
 * Takes requests to show or prepare an advertisement through one queue, which stands still while a
 * service is being asked. Ask puts a request in, ProcessQueue takes out the front one, and
 * DisplayAd or PreloadAd fills m_ListOfAdServices. The services are then tried from the front,
 * each answering through a callback, until one succeeds or the list is empty. Showing and
 * preparing share the list, the current service and the question number, so FinishDisplay or
 * FinishCaching must clear them before the next request starts.
 */
#include "ads/AdUtils.h"
#include "ads/AdvertisementState.h"
#include "ads/debugging/AdvertisementConsole.h"
#include "ads/telemetry/RewardAdsTelemetry.h"
#include "core/time/DelayCall.h"
#include "device/PemboInternetReachability.h"
#include "engine/data/Characters.h"
#include "engine/scene/LaunchHook.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/flow/FlowManager.h"

// The way of a request: it waits for its turn, then one service after the other is asked until one has shown or prepared something.

namespace game
{
namespace
{
// Set before the first scene, so that events reported there can already bring advertisements.
const LaunchHook s_Launch(eLaunch::BEFORE_FIRST_SCENE,
                          [] { PemboTelemetry::Listener() = &AdvertisementHelper::ShowTelemetryInterstitial; });

using eStatus = AdStatusListener::eAdvertisementServiceStatus;
using PriorityType = AdvertisementHelperConfiguration::PriorityType;

std::optional<std::string> CurrentScreen()
{
    const Ref<View> view = FlowManager::IsInstanceNull() ? Ref<View>() : FlowManager::Instance()->CurrentView();
    return view ? std::optional(view->Key()) : std::nullopt;
}

// The rule for the first run of a service asks what kind it is about.
void TakeTypeOf(const AdWrapper& wrapper, const std::string& location)
{
    // The first enabled entry decides. Without one, the type that was set before stays.
    if (const AdConfig::Entries entries = wrapper.EnabledEntries(location); !entries.empty())
        AdvertisementHelper::SetCurrentAdType(entries.front().AdType());
}

// What a service says counts only as long as somebody waits for it.
AdWrapper::Callback Awaited(void (*then)(bool isSuccess))
{
    // Each question takes a new number. If one service was given 5 and the next one 6, a late
    // answer to 5 is dropped. The finishing methods raise the number too, so after the end a
    // second answer to 6 finds 7 and does nothing.
    return [then, question = ++AdvertisementState().m_LastQuestion](bool isSuccess)
    {
        if (question == AdvertisementState().m_LastQuestion)
            then(isSuccess);
    };
}

void NoteRefusal(const std::string& location, std::string_view reason)
{
    AdvertisementConsole::LogMessage(AdvertisementConsole::eLevel::INFO, location + " refused: " + std::string(reason));
}
}

void AdvertisementHelper::ShowAdvertisement(const std::string& location, float reward, const std::string& locationPrefix, bool ignoreTimers)
{
    Ask(AdRequest::eType::SHOW_AD, {location, locationPrefix, reward, ignoreTimers});
}

void AdvertisementHelper::ShowRewardAdvertisement(const std::string& location, bool ignoreTimers)
{
    Ask(AdRequest::eType::SHOW_REWARD_AD, {location, "", 0, ignoreTimers});
}

void AdvertisementHelper::PreloadAdvertisement(const std::string& location, bool ignorePlaytimeTimer)
{
    Ask(AdRequest::eType::PRELOAD_AD, {location, "", 0, ignorePlaytimeTimer});
}

void AdvertisementHelper::PreloadRewardAdvertisement(const std::string& location, bool ignorePlaytimeTimer)
{
    Ask(AdRequest::eType::PRELOAD_REWARD_AD, {location, "", 0, ignorePlaytimeTimer});
}

// Advertisements report events themselves, which must not bring more of them.
void AdvertisementHelper::ShowTelemetryInterstitial(const std::string& eventName, const std::string& locationPrefix)
{
    const auto& events = Configuration()->ListOfEnabledTelemetryLocations();
    if (IsAdvertisementEnabled() && !IsAttemptingToShowAd() && eventName != "ADIMPRESSION" &&
        std::ranges::find(events, eventName) != events.end())
        ShowAdvertisement(eventName, 0, locationPrefix);
}

void AdvertisementHelper::Ask(AdRequest::eType type, Advertisement ad)
{
    // The screen is noted at the time of asking, and DisplayAd compares it with the one that is
    // open when the turn comes.
    AdvertisementState().m_RequestQueue.push({std::move(ad), type, CurrentScreen()});
    ProcessQueue();
}

void AdvertisementHelper::ProcessQueue()
{
    sAdvertisementState& state = AdvertisementState();
    // While results are being reported, a listener's new request just joins the queue. GoOnLater
    // at the end of FinishDisplay brings it up.
    if (state.m_CurrentProcessingAdService || state.m_IsReporting || state.m_RequestQueue.empty())
        return;
    // Taken out before it is handled. A refusal reaches GoOnLater at once, which would otherwise
    // find the same request still waiting.
    const AdRequest request = std::move(state.m_RequestQueue.front());
    state.m_RequestQueue.pop();
    if (request.m_Type == AdRequest::eType::PRELOAD_AD || request.m_Type == AdRequest::eType::PRELOAD_REWARD_AD)
        PreloadAd(request);
    else
        DisplayAd(request);
}

// In the next frame, or somebody who asks again at each refusal would never come to an end.
void AdvertisementHelper::GoOnLater()
{
    if (!AdvertisementState().m_RequestQueue.empty())
        DelayCall::ByOneFrame(&AdvertisementHelper::ProcessQueue);
}

void AdvertisementHelper::DisplayAd(const AdRequest& request)
{
    sAdvertisementState& state = AdvertisementState();
    const std::string& location = request.m_Ad.m_Location;
    // The checks run in this order and the first that fails gives the reason. The last one also
    // fills the list of services, so nothing is put in order for a request that is refused
    // earlier.
    const char* refusal = nullptr;
    if (!IsAdvertisementEnabled())
        refusal = "advertisements are off";
    else if (Configuration()->IsLocationDisabled(location))
        refusal = "nothing is shown there";
    else if (!PemboInternetReachability::Instance()->IsInternetReachable())
        refusal = "offline";
    else if (const auto screen = CurrentScreen(); !screen || screen != request.ViewLocation)
        refusal = "another screen is open";
    else if (state.m_ListOfAdServices = ServicesInOrder(); state.m_ListOfAdServices.empty())
        refusal = "there is no service";
    if (refusal)
    {
        NoteRefusal(location, refusal);
        return FinishDisplay(true);
    }
    // ViewLocation has a value here, since the check above demands an open screen that equals it.
    state.m_ViewLocation = *request.ViewLocation;
    state.m_LocationBeingShown = location;
    state.m_LocationPrefix = request.m_Ad.m_LocationPrefix;
    state.m_IsAttemptingToShowAd = true;
    // Has to follow the setting of m_LocationBeingShown, which IncreaseAttempt reads. The raised
    // count is what ShowInterstitial gets further on.
    IncreaseAttempt();
    state.m_RequestedReward = request.m_Ad.m_RewardValue;
    ShowWithNextService(request.m_Ad.m_IgnoreTimers);
}

// Tries the front service and leaves the rest to the callback, which comes back here after a
// failure. With A and B in the list, A's failure leads to B, and B's failure to an empty list and
// a refusal. Timers are ignored for the first entry at most, as each further call passes false.
void AdvertisementHelper::ShowWithNextService(bool ignoreTimers)
{
    sAdvertisementState& state = AdvertisementState();
    if (state.m_ListOfAdServices.empty())
        return FinishDisplay(true);
    // Asked again before each service, because the player may have left the screen or the
    // permission may have changed while the one before was trying. The second pair of brackets
    // calls the function that the first one fetches.
    const bool isSameScreen = CurrentScreen() == state.m_ViewLocation;
    if (!isSameScreen || !CanShowAdvertisements()())
    {
        NoteRefusal(state.m_LocationBeingShown, isSameScreen ? "no grown-up has agreed" : "another screen is open");
        return FinishDisplay(true);
    }
    // ToUpper makes a copy, which is still needed after pop_front has destroyed the entry.
    const std::string name = ToUpper(state.m_ListOfAdServices.front());
    state.m_ListOfAdServices.pop_front();
    const AdServiceRef service = GetAdServiceFromName(name);
    if (!service)
        return ShowWithNextService(false);
    // Set before the service is called. It keeps the queue waiting, and NoteSuccess reads it even
    // when the answer comes within the call.
    state.m_CurrentProcessingAdService = service;
    AdWrapper& wrapper = service->Advertisement();
    TakeTypeOf(wrapper, state.m_LocationBeingShown);
    service->Listener().SendServiceStatus(eStatus::AD_DISPLAY_REQUESTED);
    // Copies, because an answer within the call below can reach FinishDisplay, which clears the
    // location in the state.
    const std::string location = state.m_LocationBeingShown, prefix = state.m_LocationPrefix;
    if (ignoreTimers)
        wrapper.ShowAd(location, state.m_RequestedReward, Awaited(&AdvertisementHelper::OnDisplayResult));
    else
        wrapper.ShowInterstitial(location, prefix, state.m_RequestedReward, state.AttemptsAt(location),
                                 Awaited(&AdvertisementHelper::OnDisplayResult));
}

void AdvertisementHelper::OnDisplayResult(bool isSuccess)
{
    if (!isSuccess)
        return ShowWithNextService(false);
    // The order matters: listeners of OnAdSuccess still find the location, the type and the
    // service in the state, with the last shown time already updated. FinishDisplay wipes them
    // afterwards.
    NoteSuccess();
    OnAdSuccess().RaiseGuarded("OnAdSuccess");
    FinishDisplay(false);
}

void AdvertisementHelper::NoteSuccess()
{
    sAdvertisementState& state = AdvertisementState();
    const AdServiceRef service = state.m_CurrentProcessingAdService;
    const Ref<SaveManager> saves = SaveManager::Instance();
    state.m_LastServedService = service->ServiceName();
    saves->Save("LAST_SUCCESSFUL_SERVICE", state.m_LastServedService);
    // Takes the mark from all others, so that at most one registered service carries it.
    // ServicesInOrder passes over that one at the front.
    for (const AdServiceRef& one : state.m_Advertisements)
        one->Listener().m_DidSucceedLastAttempt = one == service;
    // A HubButton leaves the time alone, so the wait since the last other advertisement goes on
    // through it.
    if (state.m_CurrentAdType != AdConfig::AdType::HubButton)
        state.m_LastShownTime = AdUtils::GetUnixTimestamp();
    service->Advertisement().UpdateMaxAdsTimeStamp(state.m_CurrentAdType);
    if (state.m_CurrentAdType == AdConfig::AdType::Reward)
        saves->Save(ADS_SHOWN_TODAY_COUNT, saves->Load(ADS_SHOWN_TODAY_COUNT, 0) + 1);
}

// All is tidy before anybody hears of a refusal, since he may ask for the next one at once.
void AdvertisementHelper::FinishDisplay(bool isRefused)
{
    sAdvertisementState& state = AdvertisementState();
    state.m_IsAttemptingToShowAd = false;
    state.m_ListOfAdServices.clear();
    state.m_LocationBeingShown.clear();
    state.m_CurrentAdType = AdConfig::AdType::None;
    // The exchange empties the field before the wrapper cleans up, so code called from there no
    // longer finds a service at work.
    if (const AdServiceRef service = std::exchange(state.m_CurrentProcessingAdService, nullptr))
        service->Advertisement().CleanHandlerInstance();
    state.m_RequestedReward = 0;
    ++state.m_LastQuestion;
    state.m_IsReporting = true;
    if (isRefused)
        OnAdFailure().RaiseGuarded("OnAdFailure");
    // Raised after success and refusal alike, and after OnAdFailure where there was one.
    OnAdResult().RaiseGuarded("OnAdResult");
    state.m_IsReporting = false;
    GoOnLater();
}

void AdvertisementHelper::PreloadAd(const AdRequest& request)
{
    sAdvertisementState& state = AdvertisementState();
    state.m_LocationBeingCached = request.m_Ad.m_Location;
    state.m_IsForReward = request.m_Type == AdRequest::eType::PRELOAD_REWARD_AD;
    // Emptied first, so that OnPreloaded(false) below finds no service left over from before. It
    // then ends the caching and tells of one failure.
    state.m_ListOfAdServices.clear();
    if (!CanShowAdvertisement(request.m_Ad.m_Location, request.m_Ad.m_IgnoreTimers))
        return OnPreloaded(false);
    state.m_ListOfAdServices = ServicesInOrder();
    PreloadWithNextService();
}

void AdvertisementHelper::PreloadWithNextService()
{
    sAdvertisementState& state = AdvertisementState();
    // Raises no event here, since OnPreloaded has told the answers one by one.
    if (state.m_ListOfAdServices.empty())
        return FinishCaching();
    const AdServiceRef service = GetAdServiceFromName(ToUpper(state.m_ListOfAdServices.front()));
    state.m_ListOfAdServices.pop_front();
    state.m_CurrentProcessingAdService = service;
    // For a reward, a service that is unknown or has no ads SDK is passed over without an event.
    // For an ordinary preparation an unknown name is told as a failure, and OnPreloaded moves on
    // to the next.
    if (state.m_IsForReward && (!service || !service->Advertisement().IsAdsSDK()))
        return PreloadWithNextService();
    if (!service)
        return OnPreloaded(false);
    service->Listener().SendServiceStatus(eStatus::AD_CACHE_REQUESTED);
    const std::string location = state.m_LocationBeingCached, prefix = state.m_LocationPrefix;
    service->Advertisement().PreloadAdvertisement(location, prefix, 0, Awaited(&AdvertisementHelper::OnPreloaded));
}

// Each answer of a service is told.
void AdvertisementHelper::OnPreloaded(bool isSuccess)
{
    sAdvertisementState& state = AdvertisementState();
    // Location and kind are copied now, because FinishCaching clears the location before the event
    // below is raised.
    const std::string location = state.m_LocationBeingCached;
    const bool isForReward = state.m_IsForReward;
    // Has to be read before FinishCaching lets go of the service. The reward's value and currency
    // are looked up in this entry first.
    if (isSuccess && isForReward)
        state.m_LastCachedRewardAd = state.m_CurrentProcessingAdService->Advertisement().CachedAd();
    // The next service is asked before this answer is told. If A fails and B answers within that
    // call, listeners hear of B first and of A after it.
    if (isSuccess)
        FinishCaching();
    else
        PreloadWithNextService();
    if (isForReward)
        RewardAdsTelemetry::UpdateRewardedAdsEligibility(isSuccess);
    (isForReward ? OnRewardPreloadResult() : OnPreloadResult()).RaiseGuarded("how a preparation went", isSuccess, location);
}

void AdvertisementHelper::FinishCaching()
{
    sAdvertisementState& state = AdvertisementState();
    state.m_LocationBeingCached.clear();
    if (const AdServiceRef service = std::exchange(state.m_CurrentProcessingAdService, nullptr))
        service->Advertisement().CleanHandlerInstance();
    state.m_ListOfAdServices.clear();
    ++state.m_LastQuestion;
    GoOnLater();
}

bool AdvertisementHelper::CanShowAdvertisement(const std::string& location, bool ignoreTimer)
{
    const sAdvertisementState& state = AdvertisementState();
    // While a service is at work the answer is no for each location, whoever asks.
    if (!IsAdvertisementEnabled() || Configuration()->IsLocationDisabled(location) || state.m_CurrentProcessingAdService)
        return false;
    // Goes over a copy, so that a registration during these calls cannot invalidate the loop.
    for (const AdServiceRef& service : std::vector(state.m_Advertisements))
    {
        if (!Configuration()->HasService(service->ServiceName()))
            continue;
        // This question changes the state: the current type stays that of the last service tried
        // that had an enabled entry here.
        TakeTypeOf(service->Advertisement(), location);
        if (service->Advertisement().CanShowInterstitial(location, state.m_LocationPrefix, state.AttemptsAt(location), ignoreTimer) ==
            AdWrapper::SUCCESS)
            return true;
    }
    return false;
}

// Under CYCLE another one begins each time, but never the one that was last to succeed.
std::deque<std::string> AdvertisementHelper::ServicesInOrder()
{
    const auto& names = Configuration()->AdServices();
    std::deque<std::string> order(names.begin(), names.end());
    if (order.empty() || Configuration()->AdPriorityType() != PriorityType::CYCLE)
        return order;
    // Turns the list to the left. The remainder brings an index saved for a longer list back into
    // range, and the list is not empty here. With A, B, C and index 1 the order is B, C, A.
    const auto turn = [&](std::size_t by) { std::rotate(order.begin(), order.begin() + std::ptrdiff_t(by % order.size()), order.end()); };
    turn(std::size_t(AdvertisementState().m_AdServiceIndex));
    // If B stands in front and was the last to succeed, one more turn gives C, A, B. With a single
    // service the turn changes nothing.
    if (const AdServiceRef first = GetAdServiceFromName(order.front()); first && first->Listener().m_DidSucceedLastAttempt)
        turn(1);
    return order;
}

void AdvertisementHelper::MoveToNextService()
{
    if (Configuration()->AdPriorityType() != PriorityType::CYCLE)
        return;
    int& index = AdvertisementState().m_AdServiceIndex;
    // Three services give 0, 1, 2 and again 0. An index beyond a list that has become shorter also
    // goes back to 0.
    if (++index >= int(Configuration()->AdServices().size()))
        index = 0;
    // Saved so that Initialize can take up the cycle at this place in the next run.
    SaveManager::Instance()->Save("ADVERTISEMENT_INDEX", index);
}
}
