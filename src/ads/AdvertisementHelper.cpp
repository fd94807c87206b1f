/*
 * Owns the shared state of advertisements and starts configuration and services in order.
 * Initialize loads the saved values and then the configuration, whose server answer arrives in
 * OnServerResponse. That settles country and age, tells listeners, and starts the registered
 * services which the configuration names. Services have to be registered before they can be found
 * by name. The requests and the audience rules work on the same state through AdvertisementState.
 */
#include "ads/AdvertisementHelper.h"

#include "ads/AdvertisementState.h"
#include "ads/PlayTimeTracker.h"
#include "ads/debugging/AdvertisementConsole.h"
#include "ads/services/TimedAdService.h"
#include "ads/telemetry/AdvertisementTelemetry.h"
#include "engine/data/Characters.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"

// The start, the services, and what can be asked. How a request is granted stands in AdvertisementHelper.Requests.cpp, for whom in
// AdvertisementHelper.Audience.cpp.

namespace game
{
namespace
{
PerRun<sAdvertisementState> s_State;

// Searches the services in the order of their registration and takes the first match, without
// asking whether it is enabled. The pointer is for immediate reading, since it leads into a
// service's configuration.
const AdConfig::AdEntry* FirstEntryAt(const std::string& location)
{
    for (const AdServiceRef& service : s_State->m_Advertisements)
        if (const Ref<AdWrapperConfiguration> configuration = service->Advertisement().Configuration())
            for (const AdConfig::AdEntry& entry : configuration->Locations())
                if (entry.Location == location)
                    return &entry;
    return nullptr;
}
}

sAdvertisementState& AdvertisementState() { return *s_State; }

// Handed out by reference, so that the rule can be replaced from outside. ShowWithNextService
// calls it before each service.
std::function<bool()>& AdvertisementHelper::CanShowAdvertisements() { return s_State->m_CanShowAdvertisements; }
Event<>& AdvertisementHelper::OnAdSuccess() { return s_State->m_OnAdSuccess; }
Event<>& AdvertisementHelper::OnAdFailure() { return s_State->m_OnAdFailure; }
Event<>& AdvertisementHelper::OnAdResult() { return s_State->m_OnAdResult; }
Event<bool, std::string>& AdvertisementHelper::OnPreloadResult() { return s_State->m_OnPreloadResult; }
Event<bool, std::string>& AdvertisementHelper::OnRewardPreloadResult() { return s_State->m_OnRewardPreloadResult; }
Event<AdRewardInfo::eRewardResult, AdRewardInfo>& AdvertisementHelper::OnAdRewardResult() { return s_State->m_OnAdRewardResult; }
Event<>& AdvertisementHelper::AdvertisementsReady() { return s_State->m_AdvertisementsReady; }
Event<>& AdvertisementHelper::OnServerResponseReceivedCallback() { return s_State->m_OnServerResponseReceivedCallback; }

bool AdvertisementHelper::Initialized() { return s_State->m_InitializeCompleted; }
const std::vector<AdServiceRef>& AdvertisementHelper::RegisteredServices() { return s_State->m_Advertisements; }
int AdvertisementHelper::GetAdServiceIndex() { return s_State->m_AdServiceIndex; }
bool AdvertisementHelper::IsAttemptingToShowAd() { return s_State->m_IsAttemptingToShowAd; }
const std::string& AdvertisementHelper::LocationBeingShown() { return s_State->m_LocationBeingShown; }
const std::string& AdvertisementHelper::LocationPrefix() { return s_State->m_LocationPrefix; }
const std::string& AdvertisementHelper::LastServedService() { return s_State->m_LastServedService; }
AdServiceRef AdvertisementHelper::CurrentProcessingAdService() { return s_State->m_CurrentProcessingAdService; }
double AdvertisementHelper::LastShownTime() { return s_State->m_LastShownTime; }
AdConfig::AdType AdvertisementHelper::CurrentAdType() { return s_State->m_CurrentAdType; }
void AdvertisementHelper::SetCurrentAdType(AdConfig::AdType type) { s_State->m_CurrentAdType = type; }
std::string& AdvertisementHelper::SecondaryAdService() { return s_State->m_SecondaryAdService; }

void AdvertisementHelper::Initialize()
{
    // A second call does nothing as long as the first one waits for the server. OnServerResponse
    // takes the flag back, so a later call loads everything again.
    if (std::exchange(s_State->m_InitializeStarted, true))
        return;
    AdvertisementConsole::Load();
    const Ref<SaveManager> saves = SaveManager::Instance();
    s_State->m_AdServiceIndex = saves->Load("ADVERTISEMENT_INDEX", 0);
    s_State->m_LastServedService = saves->Load("LAST_SUCCESSFUL_SERVICE", "");
    AdvertisementTelemetry::LoadAdWatchedCount();
    UpdateConfiguration();
    PlayTimeTracker::Instance()->StartTimer();
}

Ref<AdvertisementHelperConfiguration> AdvertisementHelper::Configuration()
{
    if (!s_State->m_Configuration)
    {
        const Held<AdvertisementHelperConfiguration> made = MakeAsset<AdvertisementHelperConfiguration>();
        // Stored, and given its listener, before Load. OnServerResponse calls Configuration()
        // itself, and an answer during the load would otherwise find none and make a second one.
        s_State->m_Configuration = made;
        made->ServerResponseReceived.Add(Ref<AdvertisementHelperConfiguration>(made),
                                         [](Ref<DynamicConfiguration>) { OnServerResponse(); });
        made->Load();
    }
    return s_State->m_Configuration;
}

void AdvertisementHelper::UpdateConfiguration()
{
    // A configuration made by Configuration() is loaded there already, hence the two branches.
    if (s_State->m_Configuration)
        s_State->m_Configuration->Load();
    else
        Configuration();
}

void AdvertisementHelper::OnServerResponse()
{
    s_State->m_OnServerResponseReceived = true;
    // Comes before UpdateUnderageStatus, because a change of country makes the known age be
    // forgotten and the status has to be worked out after that.
    CheckCountryChange(DataServerClient::ClientCountryCode());
    // Completes only what Initialize has begun. An answer for a configuration that was made just
    // because somebody asked for it leaves Initialized() as it was.
    if (std::exchange(s_State->m_InitializeStarted, false))
        s_State->m_InitializeCompleted = true;
    PemboTelemetry::SetUserProperty("AD_PRIORITY_TYPE", std::string(NameOf(Configuration()->AdPriorityType())));
    UpdateUnderageStatus();
    OnServerResponseReceivedCallback().RaiseGuarded("OnServerResponseReceivedCallback");
    // Services whose own answer came first have waited for this one.
    InitializeServices();
}

void AdvertisementHelper::ResetAll()
{
    sAdvertisementState& state = *s_State;
    state.m_IsAttemptingToShowAd = state.m_InitializeStarted = state.m_InitializeCompleted = false;
    state.m_LocationBeingShown = state.m_LocationBeingCached = state.m_LocationPrefix = state.m_ViewLocation = state.m_SecondaryAdService =
        "";
    // Lets go of the service at work and raises OnAdResult, but not OnAdFailure.
    FinishDisplay(false);
    FinishCaching();
    state.m_AdvertisementsReady.Clear();
    // Dropped last, so listeners of OnAdResult still find the old one. The next call of
    // Configuration() makes and loads another, while the registered services and their order stay.
    state.m_Configuration = {};
}

void AdvertisementHelper::RegisterAdvertisement(Held<AdWrapper> wrapper, const std::string& serviceName)
{
    const Held<AdStatusListener> listener = MakeAsset<AdStatusListener>();
    listener->SetServiceName(serviceName);
    const AdServiceRef service = std::make_shared<AdService>(AdService{serviceName, wrapper, listener});
    auto& services = s_State->m_Advertisements;
    const auto known = std::ranges::find(services, serviceName, [](const AdServiceRef& one) { return one->ServiceName(); });
    // A known name is replaced in its place, which keeps the order of the list. Whoever still
    // holds the old reference keeps the old service, and the new one starts with a fresh listener.
    if (known == services.end())
        services.push_back(service);
    else
        *known = service;
}

AdServiceRef AdvertisementHelper::GetAdServiceFromName(std::string_view serviceName)
{
    const auto& services = s_State->m_Advertisements;
    const auto known =
        std::ranges::find(services, serviceName, [](const AdServiceRef& one) { return std::string_view(one->ServiceName()); });
    // Compares letter by letter, including case, and gives nullptr for a name that is not
    // registered.
    return known == services.end() ? nullptr : *known;
}

bool AdvertisementHelper::IsUsing3rdPartySDK()
{
    return std::ranges::any_of(s_State->m_Advertisements, [](const AdServiceRef& service) { return service->Advertisement().IsAdsSDK(); });
}

void AdvertisementHelper::InitializeServices()
{
    if (!s_State->m_OnServerResponseReceived)
        return;
    // Goes over a copy of the names, in case the configuration changes during a start. Services
    // that are already initialized are left out, so a repeated call starts only those still
    // missing.
    for (const std::string& name : std::vector(Configuration()->AdServices()))
        if (const AdServiceRef service = GetAdServiceFromName(name); service && !service->Advertisement().Initialized())
            service->Advertisement().Initialize();
}

void AdvertisementHelper::UpdateReadyStatus()
{
    const auto isReady = [](const AdServiceRef& service)
    { return !Configuration()->HasService(service->ServiceName()) || service->Advertisement().Initialized(); };
    // Registered services that the configuration does not name count as ready and hold nobody up.
    // With none registered the answer is yes. The event is raised at each call that finds all
    // ready, not just at the first.
    if (!std::ranges::all_of(s_State->m_Advertisements, isReady))
        return;
    AdvertisementsReady().RaiseGuarded("AdvertisementsReady");
    TimedAdService::Instance()->Init();
}

void AdvertisementHelper::PreloadAllServices()
{
    for (const AdServiceRef& service : std::vector(s_State->m_Advertisements))
        PreloadService(service, {});
}

void AdvertisementHelper::PreloadService(const AdServiceRef& service, AdWrapper::Callback callback)
{
    // Without a service the callback is dropped uncalled, which also holds for an unknown name
    // given to the overload below.
    if (service)
        service->Advertisement().PreloadService(std::move(callback));
}

void AdvertisementHelper::PreloadService(const std::string& serviceName, AdWrapper::Callback callback)
{
    PreloadService(GetAdServiceFromName(ToUpper(serviceName)), std::move(callback));
}

void AdvertisementHelper::RefreshCache()
{
    if (s_State->m_CurrentProcessingAdService)
        return;
    for (const AdServiceRef& service : std::vector(s_State->m_Advertisements))
    {
        const Ref<AdWrapperConfiguration> configuration = service->Advertisement().Configuration();
        // The exchange stands last, so the mark is set only for services that are enabled and
        // named in the configuration. A service whose mark is already set is not asked again.
        if (configuration && configuration->Enabled() && Configuration()->HasService(service->ServiceName()) &&
            !std::exchange(service->Listener().m_RefreshRequested, true))
            service->Advertisement().RefreshCache();
    }
}

bool AdvertisementHelper::IsCacheRefreshing()
{
    // Uses the same conditions as RefreshCache, and the two have to change together. Otherwise a
    // service could be waited for that was not asked.
    return std::ranges::any_of(s_State->m_Advertisements,
                               [](const AdServiceRef& service)
                               {
                                   const Ref<AdWrapperConfiguration> configuration = service->Advertisement().Configuration();
                                   return configuration && configuration->Enabled() &&
                                          Configuration()->HasService(service->ServiceName()) && service->Listener().m_RefreshRequested;
                               });
}

void AdvertisementHelper::AdRewardResult(AdRewardInfo::eRewardResult result)
{
    // The result is told only while a service is at work, so it has to come before FinishDisplay.
    // A wrapper without reward information gives an empty one with amount 0.
    if (const AdServiceRef service = s_State->m_CurrentProcessingAdService)
        OnAdRewardResult().RaiseGuarded("OnAdRewardResult", result, service->Advertisement().RewardInfo().value_or(AdRewardInfo()));
}

void AdvertisementHelper::OnAdPromptShown(const std::string& location)
{
    if (location.empty())
        return;
    // A prompt belongs to no service's entry, so a bare one is made that carries the location in
    // capitals.
    AdConfig::AdEntry entry;
    entry.Type = "";
    entry.Location = ToUpper(location);
    AdvertisementTelemetry::LogEvent(
        AdvertisementTelemetry::GetTelemetryEvent(AdTelemetryData(AdvertisementTelemetry::AD_PROMPT, std::move(entry), "", false)));
}

int AdvertisementHelper::GetRewardCurrencyValue(const std::string& location)
{
    const AdConfig::AdEntry& cached = s_State->m_LastCachedRewardAd;
    // The entry prepared last goes first if it is for this location and has a value. A prepared 0
    // falls through, so with 50 in the service's configuration the answer is 50.
    if (cached.Location == location && cached.CurrencyValue > 0)
        return cached.CurrencyValue;
    const AdConfig::AdEntry* const entry = FirstEntryAt(location);
    return entry ? entry->CurrencyValue : 0;
}

std::string AdvertisementHelper::GetRewardCurrencyType(const std::string& location)
{
    const AdConfig::AdEntry& cached = s_State->m_LastCachedRewardAd;
    // The text "None" stands for no currency, both in the prepared entry and in what is returned.
    if (cached.Location == location && cached.CurrencyType != "None")
        return cached.CurrencyType;
    const AdConfig::AdEntry* const entry = FirstEntryAt(location);
    return entry ? entry->CurrencyType : "None";
}

bool AdvertisementHelper::IsAdBeingDisplayed()
{
    const AdServiceRef service = s_State->m_CurrentProcessingAdService;
    // A current service alone proves little, since one is also set during a preparation and before
    // anything is on the screen.
    return service && service->Listener().Status() == AdStatusListener::eAdvertisementServiceStatus::AD_DISPLAYED;
}

AdServiceRef AdvertisementHelper::LastSuccessfullAdService()
{
    // NoteSuccess leaves at most one service marked, so the first one found will do.
    for (const AdServiceRef& service : s_State->m_Advertisements)
        if (service->Listener().m_DidSucceedLastAttempt)
            return service;
    return nullptr;
}
}
