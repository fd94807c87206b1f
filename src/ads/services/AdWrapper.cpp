/*
 * Takes a service from registration to showing or preparing its advertisements. RegisterService
 * makes the wrapper and loads its configuration; only after the server's response does Initialize
 * take effect. A request to show passes the rules, is sorted by priority and goes through
 * ShowSorted and HandleAd to an AdHandler, which tries the entries in turn. Preparing ahead runs
 * through HandlePreloadAdvertisement to the same kind of handler. Both share m_CurrentAdHandler,
 * so each calls CleanHandlerInstance before it asks for a handler.
 */
#include "ads/services/AdWrapper.h"

#include "ads/AdUtils.h"
#include "ads/AdvertisementHelper.h"
#include "ads/debugging/MasterKey.h"
#include "ads/services/AdHandler.h"
#include "ads/telemetry/AdvertisementTelemetry.h"
#include "device/PemboInternetReachability.h"
#include "engine/data/Characters.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(AdWrapper)

void AdWrapper::RegisterService(const std::string& moduleKey, Held<AdWrapper> (*make)())
{
    if (!AdvertisementHelper::CanRegisterService(moduleKey))
        return;
    const Held<AdWrapper> wrapper = make();
    // Set before OnWrapperLoaded, which builds the key of its save from it.
    wrapper->m_ModuleKey = moduleKey;
    AdvertisementHelper::RegisterAdvertisement(wrapper, moduleKey);
    wrapper->OnWrapperLoaded();
    wrapper->CreateConfiguration();
}

Ref<AdWrapper> AdWrapper::FindRegistered(const Class& type)
{
    for (const AdServiceRef& service : AdvertisementHelper::RegisteredServices())
        if (service->Advertisement().GetClass().Is(type))
            return &service->Advertisement();
    return {};
}

// The first run of a service is told by its own key.
void AdWrapper::OnWrapperLoaded()
{
    const std::string key = m_ModuleKey + "_FirstLaunch";
    // A missing save reads as true. It is overwritten right after, so only the run that finds none
    // counts as the first, even if nothing is shown in it.
    m_IsFirstLaunch = SaveManager::Instance()->Load(key, true);
    SaveManager::Instance()->Save(key, false);
}

void AdWrapper::CreateConfiguration()
{
    // May be called again at will: a configuration that exists is kept, and one that couldn't be
    // had is asked for anew.
    if (m_Configuration)
        return;
    m_Configuration = GetWrapperConfiguration();
    if (!m_Configuration)
        return;
    // Subscribed before Load, so that a response that comes during the call is heard.
    m_Configuration->ServerResponseReceived.AddOnce(this, &AdWrapper::OnResponseReceivedFromServer);
    m_Configuration->Load();
}

void AdWrapper::OnResponseReceivedFromServer(Ref<DynamicConfiguration>)
{
    m_IsUpdatedFromServer = true;
    // If the helper isn't initialized yet, only the flag is kept, and Initialize finds it later.
    if (AdvertisementHelper::Initialized())
        AdvertisementHelper::InitializeServices();
}

void AdWrapper::Initialize()
{
    // Does nothing before the server has answered, and a second call doesn't register the callback
    // twice.
    if (!m_IsUpdatedFromServer || m_IsInitialized)
        return;
    PemboInternetReachability::Instance()->RegisterCallback(this, &AdWrapper::OnInternetStatusChanged);
    m_IsInitialized = true;
}

void AdWrapper::OnInternetStatusChanged(bool isReachable)
{
    if (isReachable)
        CreateConfiguration();
}

void AdWrapper::SetInitComplete()
{
    if (!m_Configuration || !m_Configuration->Enabled())
        return;
    AdvertisementHelper::UpdateReadyStatus();
    LoadAdIdsForCache();
    if (m_Configuration->PreloadOnInitialize())
        PreloadService({});
    // ServiceRules counts the seconds before the first one of the session from here. With a
    // missing or disabled configuration this isn't reached.
    m_InitializationTime = AdUtils::GetUnixTimestamp();
}

void AdWrapper::LoadMasterKey()
{
    if (m_MasterKey)
        return;
    const std::string path = "MasterKeys/" + ToLower(m_ModuleKey);
    m_MasterKey = std::make_shared<MasterKey>(path);
    m_MasterKey->Load(path + ".json");
}

// The handler finds its service again by the name of its object. Without a parent it outlives the screen.
Ref<AdHandler> AdWrapper::GetHandlerInstance(const Class& type)
{
    // An existing handler is returned whatever type is asked for. With the module key "Foo" a new
    // object is called "FOOAdHandler".
    if (!m_CurrentAdHandler)
        m_CurrentAdHandler = Cast<AdHandler>(World::Current().Create(ToUpper(m_ModuleKey) + AdHandler::HANDLER_PREFIX)->AddComponent(type));
    return m_CurrentAdHandler;
}

Ref<AdHandler> AdWrapper::CurrentInstance()
{
    CreateInstance();
    return m_CurrentAdHandler;
}

void AdWrapper::TriggerTimedCleanUp()
{
    if (m_CurrentAdHandler)
        m_CurrentAdHandler->StartTimedCleanUp();
}

namespace
{
AdWrapper::SortedEntries Sorted(const AdConfig::Entries& entries)
{
    // A multimap sorts upwards and keeps equal keys in the order they were added: priorities 2, 1,
    // 1 become 1, 1, 2, with the two ones as they stood.
    std::multimap<int, AdConfig::AdEntry> byPriority;
    for (const AdConfig::AdEntry& entry : entries)
        byPriority.emplace(entry.Priority, entry);
    const auto sorted = std::views::values(byPriority);
    return {sorted.begin(), sorted.end()};
}

void Answer(const AdWrapper::Callback& callback, bool isSuccess)
{
    // Callers may pass no callback, and calling an empty std::function throws.
    if (callback)
        callback(isSuccess);
}
}

void AdWrapper::ShowInterstitial(const std::string& location, const std::string& locationPrefix, float reward, int frequency,
                                 Callback callback, bool ignoreTimers)
{
    AdConfig::Entries entries;
    if (CanShowInterstitial(location, locationPrefix, entries, frequency, ignoreTimers) != SUCCESS)
        return Answer(callback, false);
    ShowSorted(Sorted(entries), reward, std::move(callback));
}

void AdWrapper::ShowAd(const std::string& location, float reward, Callback callback)
{
    // Goes past CanShowInterstitial: no limit, timer or frequency is checked, only that the
    // entries are enabled.
    ShowSorted(Sorted(EnabledEntries(location)), reward, std::move(callback));
}

void AdWrapper::ShowSorted(const SortedEntries& sortedAds, float reward, Callback callback)
{
    if (!m_RewardInfo)
        m_RewardInfo.emplace();
    m_RewardInfo->m_Amount = reward;
    AdvertisementHelper::MoveToNextService();
    // CheckAdLoadStatus has three answers, and only a definite false stops here. When no entry is
    // of a kind that can be checked, the handler gets its try.
    if (!m_Configuration->PreloadRequired() || CheckAdLoadStatus(sortedAds) != false)
        return HandleAd(sortedAds, std::move(callback));
    for (const AdEntry& entry : sortedAds)
    {
        NoteRefusal(entry.Location, "nothing is ready");
        TelemetryEvent event =
            AdvertisementTelemetry::GetTelemetryEvent(AdTelemetryData("ADDISPLAYREQUEST", entry, ToUpper(m_ModuleKey), true));
        event.AddParameter("error_code", "NO_AD_CACHED");
        AdvertisementTelemetry::LogEvent(event);
    }
    Answer(callback, false);
}

// Where preloading is required, the entries were checked by ShowSorted and are shown directly.
// Otherwise one handler prepares them first, and only its success starts a second round that shows
// them; a failure answers the callback with false.
void AdWrapper::HandleAd(const SortedEntries& sortedAds, Callback callback)
{
    CleanHandlerInstance();
    const bool isTest = m_Configuration->TestModeEnabled();
    if (m_Configuration->PreloadRequired())
        CurrentInstance()->ManageAd(sortedAds, std::move(callback), isTest);
    else
        CurrentInstance()->ManagePreloadAd(sortedAds,
                                           [self = Ref(this), sortedAds, callback, isTest](bool isSuccess)
                                           {
                                               if (!isSuccess)
                                                   return Answer(callback, false);
                                               self->CleanHandlerInstance();
                                               self->CurrentInstance()->ManageAd(sortedAds, callback, isTest);
                                           },
                                           {});
    // What counts between two at the same place is when the first one began.
    for (const AdEntry& entry : sortedAds)
        if (std::ranges::find(m_Configuration->IgnoreTimeLocations(), entry.Location) == m_Configuration->IgnoreTimeLocations().end())
            m_LocationTimer[entry.Location] = AdUtils::GetUnixTimestamp();
}

void AdWrapper::PreloadAdvertisement(const std::string& location, const std::string&, int frequency, Callback callback)
{
    if (!m_Configuration->Enabled() || !PemboInternetReachability::Instance()->IsInternetReachable())
        return Answer(callback, false);
    const SortedEntries sorted = Sorted(EnabledEntries(location));
    // One entry whose turn it is will do; the whole sorted list is then prepared, not just that
    // entry.
    if (std::ranges::none_of(sorted, [&](const AdEntry& entry) { return FrequencyCheck(entry, frequency, location); }))
        return Answer(callback, false);
    // What is ready already counts as success, so the daily limit below isn't asked.
    if (CheckAdLoadStatus(sorted) == true)
        return Answer(callback, true);
    for (const AdEntry& entry : sorted)
        UpdateMaxAdsTimeStamp(entry.AdType());
    if (MaxAdsPerDayShown(sorted))
        return Answer(callback, false);
    HandlePreloadAdvertisement(sorted, std::move(callback));
}

void AdWrapper::PreloadService(Callback callback)
{
    AdConfig::Entries entries;
    // Looks at the list while copy_if is filling it, so of two enabled entries with the same id
    // and type at different places only the first is taken.
    const auto isNew = [&](const AdEntry& one)
    { return std::ranges::none_of(entries, [&](const AdEntry& other) { return other.Id == one.Id && other.Type == one.Type; }); };
    if (m_Configuration->Enabled() && PemboInternetReachability::Instance()->IsInternetReachable())
        std::ranges::copy_if(m_Configuration->Locations(), std::back_inserter(entries),
                             [&](const AdEntry& entry) { return entry.Enabled && isNew(entry); });
    // Also the way out when the service is disabled or offline, since nothing was copied then.
    if (entries.empty())
        return Answer(callback, false);
    const SortedEntries sorted = Sorted(entries);
    if (CheckAdLoadStatus(sorted) == true)
        return Answer(callback, true);
    HandlePreloadAdvertisement(sorted, std::move(callback));
}

void AdWrapper::HandlePreloadAdvertisement(const SortedEntries& sortedAds, Callback callback)
{
    CleanHandlerInstance();
    CurrentInstance()->ManagePreloadAd(sortedAds, std::move(callback), Bind(this, &AdWrapper::OnCacheSuccess));
}

std::optional<bool> AdWrapper::CheckAdLoadStatus(const AdConfig::Entries& entries) const
{
    // Stays empty when no entry is of a kind that can be checked. True means that those checked
    // are all loaded, as the first that isn't ends the loop with false.
    std::optional<bool> isLoaded;
    for (const AdEntry& entry : entries)
    {
        switch (entry.AdType())
        {
        case AdConfig::AdType::Interstitial:
            isLoaded = IsInterstitialLoaded(entry);
            break;
        case AdConfig::AdType::Video:
            isLoaded = IsVideoAdLoaded(entry);
            break;
        case AdConfig::AdType::Reward:
            isLoaded = IsRewardAdLoaded(entry);
            break;
        case AdConfig::AdType::HubButton:
            isLoaded = IsHubButtonAdLoaded(entry);
            break;
        case AdConfig::AdType::None:
        case AdConfig::AdType::Banner:
            break;
        }
        if (isLoaded == false)
            break;
    }
    return isLoaded;
}

void AdWrapper::LoadAdIdsForCache()
{
    // Entries known already keep their status, so a repeated call only adds new ones. Disabled
    // entries are listed too.
    for (const AdEntry& entry : m_Configuration->Locations())
        if (std::ranges::find(m_CacheMap, entry, &decltype(m_CacheMap)::value_type::first) == m_CacheMap.end())
            m_CacheMap.emplace_back(entry, eCacheStatus::UNKNOWN);
}

// One of several with the same id and kind is enough.
void AdWrapper::RefreshCache()
{
    for (std::size_t i = 0; i < m_CacheMap.size(); ++i)
        m_CacheMap.erase(std::remove_if(m_CacheMap.begin() + std::ptrdiff_t(i) + 1, m_CacheMap.end(),
                                        [first = m_CacheMap[i].first](const auto& one)
                                        { return one.first.Id == first.Id && one.first.Type == first.Type; }),
                         m_CacheMap.end());
    AdConfig::Entries entries;
    for (const auto& [entry, status] : m_CacheMap)
        entries.push_back(entry);
    // This call fetches the handler for the work, so the subscription has to follow it.
    HandlePreloadAdvertisement(Sorted(entries), {});
    m_CurrentAdHandler->RefreshCacheCallback.AddOnce(this, &AdWrapper::OnCacheRefreshCompleted);
}

void AdWrapper::OnCacheRefreshCompleted(AdEntry entry, eCacheStatus status)
{
    // Compares whole entries, not just ids; one that isn't listed is added with its status.
    const auto known = std::ranges::find(m_CacheMap, entry, &decltype(m_CacheMap)::value_type::first);
    if (known == m_CacheMap.end())
        m_CacheMap.emplace_back(std::move(entry), status);
    else
        known->second = status;
}
}
