/*
 * Decides when the button is there and loads the card behind it. A screen asks through
 * ShowHubButton, which remembers the request and preloads the card; when that has worked and the
 * screen is still current, the button is created from its template and shown. Requests that come
 * too early are kept and repeated after the downloads or when the internet returns. Closing the
 * screen forgets the request, while losing the connection removes only the button.
 */
#include "news/button/PemboNetworkHubButtonManager.h"

#include "ads/services/AdvertisementStatusHandler.h"
#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "core/log/Depembo.h"
#include "core/singletons/CoreServices.h"
#include "core/time/PauseManager.h"
#include "device/PemboInternetReachability.h"
#include "localization/ILocalizationService.h"
#include "news/catalogue/PemboNetworkContentProvider.h"
#include "news/hub/PemboNetworkHubAdService.h"
#include "news/hub/PemboNetworkHubWrapper.h"
#include "persistence/saving/UserPreferences.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubButtonManager)

using eStatus = ePemboNetworkHubButtonStatus;

// The start

void PemboNetworkHubButtonManager::Initialize(bool useUnscaledTime)
{
    // A repeated call doesn't make a second configuration or callback, but loads the settings
    // again.
    if (!m_Configuration)
    {
        m_Configuration = MakeAsset<PemboNetworkHubButtonConfiguration>();
        // Added before Load(), so that a response that comes during it is heard.
        m_Configuration->ServerResponseReceived.Add(this, &PemboNetworkHubButtonManager::InitiateDownload);
    }
    m_Configuration->Load();
    // Offline, m_Initialized stays false and no callbacks are registered, so a later call can do
    // the rest.
    if (m_Initialized || !PemboInternetReachability::Instance()->IsInternetReachable())
        return;
    AdvertisementStatusHandler::RegisterAdvertisementCallbacks(this, &PemboNetworkHubButtonManager::OnAdstatusReceived);
    PemboNetworkHubAdService::OnIntialized().AddOnce(this, &PemboNetworkHubButtonManager::OnDownloadsComplete);
    PemboInternetReachability::Instance()->RegisterCallback(this, &PemboNetworkHubButtonManager::InternetStatusChange);
    m_UseUnscaledTime = useUnscaledTime;
    m_TappedTimeoutTimer = Timer(0, useUnscaledTime);
    // PemboNetworkHubButtonFinishedCallback starts this timer. The player may have gone to another
    // screen by then, hence the check.
    m_TappedTimeoutTimer.m_OnDone = [this]
    {
        if (IsAtView())
            ShowPemboNetworkHubButton();
    };
    m_Initialized = true;
}

void PemboNetworkHubButtonManager::Clear()
{
    m_PemboNetworkHubButton = nullptr;
    SingletonComponent::Clear();
}

void PemboNetworkHubButtonManager::InitiateDownload(Ref<DynamicConfiguration>)
{
    // Made once, so that the cleanup and the download work from the same addresses.
    const std::vector<std::string> uris = m_Configuration->TextureUris();
    const Ref<PemboNetworkContentProvider> pictures = PemboNetworkContentProvider::Instance();
    pictures->QueueCachedAssetsCleanup(PemboNetworkContentProvider::eClient::HUB_BUTTON, uris);
    pictures->Download(uris, Bind(this, &PemboNetworkHubButtonManager::OnDownloadsComplete));
}

void PemboNetworkHubButtonManager::OnDownloadsComplete()
{
    // The downloads may be done before the ad service is. Its callback is then no longer needed,
    // and the request is not repeated for it.
    PemboNetworkHubAdService::OnIntialized().Remove(this, &PemboNetworkHubButtonManager::OnDownloadsComplete);
    // The copy keeps ShowHubButton from assigning m_LocationCache from a view into itself.
    if (m_CanShowHubButton)
        ShowHubButton(std::string(m_LocationCache), m_ParentObject);
}

// What screens ask for

bool PemboNetworkHubButtonManager::ShouldShow(const LocationEntry& entry) const
{
    // One loaded texture is enough here. Whether it belongs to an app on the list is checked later
    // by the button's HasImages().
    return entry.EnabledForPaidUser && PemboNetworkContentProvider::Instance()->TextureCount() > 0;
}

bool PemboNetworkHubButtonManager::IsAtView() const
{
    const Ref<View> view = FlowManager::IsInstanceNull() ? Ref<View>() : FlowManager::Instance()->CurrentView();
    // The key is the one noted by ShowHubButton, so a result that comes after a change of screen
    // shows nothing.
    return m_CanShowHubButton && view && view->Key() == m_ViewLocation;
}

void PemboNetworkHubButtonManager::ShowHubButton(std::string_view location, Ref<SceneObject> parent)
{
    // The request is noted before the checks below, so that OnDownloadsComplete and
    // InternetStatusChange can repeat one that fails now.
    m_LocationCache = location;
    m_CanShowHubButton = true;
    m_ParentObject = parent;
    if (const Ref<View> view = FlowManager::IsInstanceNull() ? Ref<View>() : FlowManager::Instance()->CurrentView())
    {
        m_ViewLocation = view->Key();
        // OnNotify hears through this that the screen is closing, and removes the button.
        view->RegisterObserver(this);
    }
    const LocationEntry* const entry = m_Initialized ? m_Configuration->FindLocation(m_LocationCache) : nullptr;
    if (!entry || !ShouldShow(*entry))
        return;
    // The ad service has to know the location before a card can be loaded for it.
    CheckForHubButtonAdLocation(*entry);
    PreloadAdvertisement();
}

void PemboNetworkHubButtonManager::RemovePemboNetworkHubButton(bool clearCache)
{
    // With true the screen is forgotten altogether. With false its name, parent and animation
    // stay, so that the same button can come back.
    if (clearCache)
    {
        m_CurrentButtonAnimationName.clear();
        m_LocationCache.clear();
        m_LocationEntry = {};
        // Must be cleared before the callback below, which would otherwise start the timer for a
        // screen that is going.
        m_CanShowHubButton = false;
        // Its screen goes, and nobody waits for the card any more.
        if (std::exchange(m_IsOpeningHub, false))
            PemboNetworkHubButtonFinishedCallback();
    }
    // Hide() stops the turn and saves the index. The object is destroyed right after it, so the
    // slide isn't waited for.
    if (m_PemboNetworkHubButton)
        m_PemboNetworkHubButton->Hide();
    DestroyPemboNetworkHubButton();
}

void PemboNetworkHubButtonManager::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    SingletonComponent::OnNotify(subject, arguments);
    // The cast gives nothing for subjects that aren't views, and states other than CLOSING leave
    // the button alone.
    if (const Ref<View> view = Cast<View>(subject); view && view->State() == View::eStateId::CLOSING)
        RemovePemboNetworkHubButton(true);
}

void PemboNetworkHubButtonManager::InternetStatusChange(bool isReachable)
{
    if (!isReachable)
        RemovePemboNetworkHubButton(false);
    else if (m_CanShowHubButton)
        ShowHubButton(std::string(m_LocationCache), m_ParentObject);
}

// The card behind it. Nobody gets a button that leads nowhere.

std::string PemboNetworkHubButtonManager::AdLocation() const
{
    // Each screen gets an ad location of its own, its name followed by the common ending. When the
    // screen changes, the results for the old one no longer match.
    return m_LocationCache + PemboNetworkHubAdService::HUB_BUTTON_LOCATION_NAME;
}

void PemboNetworkHubButtonManager::CheckForHubButtonAdLocation(const LocationEntry& location) const
{
    const AdServiceRef service = AdvertisementHelper::GetAdServiceFromName(PemboNetworkHubWrapper::MODULE_KEY);
    // Without the service or its configuration no location is added, though the caller still tries
    // to preload.
    if (!service || !service->Advertisement().Configuration())
        return;
    AdConfig::AdEntry entry;
    entry.Location = AdLocation();
    entry.Type = std::string(NameOf(AdConfig::AdType::HubButton));
    entry.EntryPoint = PemboNetworkHubAdService::HUB_BUTTON_LOCATION_NAME;
    entry.Enabled = true;
    entry.ShowExitGate = m_Configuration->ShowExitGate();
    entry.PaidFrequency = location.EnabledForPaidUser;
    entry.UnpaidFrequency = location.EnabledForFreeUser;
    service->Advertisement().Configuration()->AddLocation(entry);
}

void PemboNetworkHubButtonManager::PreloadAdvertisement()
{
    // Listens before it asks, so that an answer during the call isn't lost.
    AdvertisementHelper::OnPreloadResult().AddOnce(this, &PemboNetworkHubButtonManager::OnPreloadComplete);
    AdvertisementHelper::PreloadAdvertisement(AdLocation(), true);
}

void PemboNetworkHubButtonManager::OnPreloadComplete(bool isSuccess, std::string location)
{
    // Results for other ads come here as well, and so do late ones for a screen left behind.
    if (location != AdLocation())
        return;
    // Read and cleared in one step, before the ways part, so that neither success nor failure
    // leaves it set for a later preload.
    const bool isOpeningHub = std::exchange(m_IsOpeningHub, false);
    // It would lead nowhere any more.
    if (!isSuccess && AdvertisementHelper::AreSwitchedOffByParents())
        RemovePemboNetworkHubButton(false);
    if (!isSuccess)
        return PemboNetworkHubButtonFinishedCallback();
    AdvertisementHelper::OnPreloadResult().Remove(this, &PemboNetworkHubButtonManager::OnPreloadComplete);
    // The player has tapped and is waiting, so the card comes up now. Otherwise the loaded card
    // only allows the button to appear.
    if (isOpeningHub)
        return ShowCard();
    // A button on display or still sliding isn't shown again, as that would restart its turn.
    const bool isThere = m_PemboNetworkHubButton && (m_PemboNetworkHubButton->IsVisible() || m_PemboNetworkHubButton->IsAnimating());
    if (!isThere && IsAtView())
        ShowPemboNetworkHubButton();
}

// After each card the next one gets ready, and the button comes back with it.
void PemboNetworkHubButtonManager::OnAdstatusReceived(Ref<AdStatusListener> listener)
{
    // Reward ads are left out, and so are other statuses than a dismissed ad.
    if (m_CanShowHubButton && listener->Status() == AdStatusListener::eAdvertisementServiceStatus::AD_DISMISSED &&
        AdvertisementHelper::CurrentAdType() != AdConfig::AdType::Reward)
        PreloadAdvertisement();
}

// The button itself

void PemboNetworkHubButtonManager::ShowPemboNetworkHubButton()
{
    // Fetched again, as the settings may have been reloaded since the request.
    if (const LocationEntry* const entry = m_Initialized ? m_Configuration->FindLocation(m_LocationCache) : nullptr)
        m_LocationEntry = *entry;
    if (!ShouldShow(m_LocationEntry) || !PemboInternetReachability::Instance()->IsInternetReachable())
        return;
    // Chosen once for a stay on the screen; only RemovePemboNetworkHubButton(true) clears it. A
    // button left from before goes first, because its template was chosen by another name.
    if (m_CurrentButtonAnimationName.empty())
    {
        DestroyPemboNetworkHubButton();
        m_CurrentButtonAnimationName = GetAnimationType();
    }
    // Empty when the screen names no kind or an unknown one, or when there are no animations of
    // that kind.
    if (m_CurrentButtonAnimationName.empty())
        return Depembo::LogError("Button Animation is not set");
    // Listeners hear IN_ACTIVE and then HIDDEN, which the panel sets as it goes.
    if (m_PemboNetworkHubButton && !m_PemboNetworkHubButton->Button()->IsEnabled())
    {
        m_PemboNetworkHubButton->SetCurrentStatus(eStatus::IN_ACTIVE);
        return m_PemboNetworkHubButton->HideImmediately();
    }
    // An existing button is used again. Creating one can fail, so the pointer is checked once more
    // before it is shown.
    if (!m_PemboNetworkHubButton)
        CreatePemboNetworkHubButton();
    if (m_PemboNetworkHubButton)
        m_PemboNetworkHubButton->ShowButton();
}

// The kinds that the screen names take turns.
std::string PemboNetworkHubButtonManager::GetAnimationType()
{
    const std::vector<std::string>& types = m_LocationEntry.ButtonTypes;
    // The counter runs on across screens, also past an unknown name. With the types "Simple" and
    // "Complex" a counter of 3 gives 3 % 2 = 1, the complex one.
    const auto type = types.empty() ? std::nullopt : MemberNamed<eAnimationType>(types[m_AnimationIndex++ % types.size()]);
    if (!type)
        return "";
    return *type == eAnimationType::Simple ? m_Configuration->GetRandomSimpleAnimation() : m_Configuration->GetComplexAnimation();
}

// A screen may have one of its own.
Ref<SceneObject> PemboNetworkHubButtonManager::FindTemplate() const
{
    const std::string folder = "Prefabs/PemboNetworkHubButton/";
    // For the screen "Shop" and the animation "Blurb_Wave" it looks for "ShopBlurb_Wave" first and
    // then for "Blurb_Wave" in the same folder.
    const Ref<SceneObject> own = Load<SceneObject>(folder + m_LocationCache + m_CurrentButtonAnimationName);
    return own ? own : Load<SceneObject>(folder + m_CurrentButtonAnimationName);
}

void PemboNetworkHubButtonManager::CreatePemboNetworkHubButton()
{
    const Ref<SceneObject> original = FindTemplate();
    if (!original)
        return LogError("Failed to create PemboNetworkHubButton button prefab (" + m_CurrentButtonAnimationName + ").");
    // Without a parent from the screen the button hangs below the manager's own object.
    m_PemboNetworkHubButtonObject = Instantiate(original, m_ParentObject ? m_ParentObject : Owner());
    m_PemboNetworkHubButton = m_PemboNetworkHubButtonObject->GetBelow<PemboNetworkHubButton>(true);
    // The place and the waiting times have to be set before ShowButton() slides it in and starts a
    // turn.
    m_PemboNetworkHubButton->InitializeButton(m_LocationEntry, m_LocationCache);
}

void PemboNetworkHubButtonManager::DestroyPemboNetworkHubButton()
{
    Destroy(std::exchange(m_PemboNetworkHubButtonObject, nullptr));
    // The component belonged to the destroyed object. Clearing it makes the next show create a new
    // button.
    m_PemboNetworkHubButton = nullptr;
}

Held<Texture> PemboNetworkHubButtonManager::GetTexture(const std::string& app) const
{
    return PemboNetworkContentProvider::Instance()->GetTextureForUri(m_Configuration->ExpandIconName(app));
}
Held<Texture> PemboNetworkHubButtonManager::GetMaskTexture() const
{
    return PemboNetworkContentProvider::Instance()->GetTextureForUri(m_Configuration->Mask());
}
Held<Texture> PemboNetworkHubButtonManager::GetOutlineTexture() const
{
    return PemboNetworkContentProvider::Instance()->GetTextureForUri(m_Configuration->Outline());
}
bool PemboNetworkHubButtonManager::HasTexture(const std::string& app) const
{
    return PemboNetworkContentProvider::Instance()->HasTextureForUri(m_Configuration->ExpandIconName(app));
}

// Languages

std::string PemboNetworkHubButtonManager::GetActiveLanguageTag()
{
    const auto service = CoreServices::Get<ILocalizationService>();
    const auto locale = service ? service->GetLocale() : std::nullopt;
    // Empty when there is no localization service or it has no locale yet.
    return locale ? locale->GetLanguage().GetTag() : "";
}

std::vector<std::string> PemboNetworkHubButtonManager::GetFallbackLocaleIdentifiers()
{
    std::vector<std::string> identifiers;
    const auto service = CoreServices::Get<ILocalizationService>();
    if (!service)
        return identifiers;
    if (const auto locale = service->GetLocale())
        for (const Locale& fallback : service->GetFallbacks(*locale))
            if (fallback != *locale)
                identifiers.push_back(fallback.ID());
    // The default comes last and isn't compared with the others, so it can stand in the list
    // twice. Without a current locale it is the only one.
    if (const auto common = service->DefaultLocale())
        identifiers.push_back(common->ID());
    return identifiers;
}

// Standing still

void PemboNetworkHubButtonManager::Pause(bool isPaused)
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    const bool hasVoices = !isPaused && UserPreferences::VoiceoversEnabled();
    if (isPaused)
    {
        // Remembers whether the game stood still already, so that going on doesn't lift a pause
        // made elsewhere. Calls with true and false have to alternate: a second true would take
        // this pause for the game's own, and Resume() would be left out.
        m_AppWasPaused = PauseManager::IsPaused();
        PauseManager::Instance()->Pause();
    }
    else if (!m_AppWasPaused)
        PauseManager::Instance()->Resume();
    // On the way back the sound follows the player's settings, not what was playing before: music
    // that is switched off there stays mute.
    sounds->MuteMusic(isPaused || !UserPreferences::MusicEnabled());
    sounds->MuteSFX(isPaused || !UserPreferences::SoundEffectsEnabled());
    sounds->EnableVO(hasVoices);
    VoiceoverManager::Instance()->SetEnabled(hasVoices);
    (isPaused ? OnPaused : OnResumed).Raise();
}
}
