/*
 * Builds a card from the sections of a layout, waits until its parts have their pictures, shows it
 * and clears up after it. Cache has to come first, as Show works on the parts that Cache made. The
 * close key, the back key, a lost connection and a pause meet in OnClosePressed, which gives back
 * what Show took, such as the sound's focus handling and the game's cameras, and ends in
 * ClearCache. Events tell the owner about each stage, the dismissal being the last.
 */
#include "news/hub/PemboNetworkHubMorePembo.h"

#include "audio/AudioManager.h"
#include "device/PemboInternetReachability.h"
#include "device/PemboNetworkHardwareSettings.h"
#include "engine/canvas/CanvasGroup.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/AppDistributor.h"
#include "news/hub/PemboNetworkHubAdService.h"
#include "news/hub/UserActivity.h"
#include "ui/cameras/CameraManager.h"
#include "ui/toolkit/PUIEventSystem.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubMorePembo, m_LayoutContainer, m_EventSystem, m_CanvasGroup, m_CloseButton, m_CloseButtonImageAlpha, m_Camera,
              m_UIMorePemboHeader, m_BlurbHeader, m_UILocalizedAdText)

// Its life

void PemboNetworkHubMorePembo::OnCreate()
{
    Owner()->KeepAcrossScenes();
    PemboInternetReachability::Instance()->RegisterCallback(this, &PemboNetworkHubMorePembo::InternetStatusChange);
    if (const Ref<PUIButton> key = m_CloseButton ? m_CloseButton->Get<PUIButton>() : Ref<PUIButton>())
        key->Released.AddOnce(this, &PemboNetworkHubMorePembo::OnCloseReleased);
    Owner()->SetActive(false);
}

void PemboNetworkHubMorePembo::OnDestroy()
{
    // A card that was only made ready hasn't registered the name, and must not take it from the
    // card on screen.
    if (m_IsShown && !CameraManager::IsInstanceNull())
        CameraManager::Instance()->UnregisterCamera(HUB_CAMERA_NAME);
}

void PemboNetworkHubMorePembo::OnFrame()
{
    m_CloseButtonTimer.Update();
    m_SkipTimeTracker.Update();
}

void PemboNetworkHubMorePembo::OnAppPause(bool)
{
    // The flag is ignored, so going away and coming back both get here; after a close the second
    // finds no parts and returns. While the store's own view is open the card stays.
    const IAppDistributor* const store = PemboNetworkService::Distributer();
    if (m_CacheViews.empty() || (store && store->StoreViewActive()))
        return;
    UserActivity::AddToHubTelemery("close_reason", "CloseApp");
    OnClosePressed();
}

void PemboNetworkHubMorePembo::InternetStatusChange(bool isReachable)
{
    // A card that still waits unseen is inactive, so a lost connection leaves it alone.
    if (!isReachable && Owner()->IsActive())
        OnClosePressed();
}

// Getting ready

void PemboNetworkHubMorePembo::Cache(const CachedAdRef& ad)
{
    m_CachedAd = ad;
    CleanUpViews();
    const bool isPortrait = PemboNetworkHardwareSettings::IsPortrait();
    const std::string root = isPortrait ? "Prefabs/Layouts/Portrait/" : "Prefabs/Layouts/Landscape/";
    std::string folder = root + std::string(NameOf(PemboNetworkHardwareSettings::PlayerAspect()));
    std::vector<Ref<MorePemboView>> originals;
    for (const std::string& section : ad->Layout.Sections)
    {
        // Say the second of three sections isn't in the player's folder on an upright screen: the
        // first stays from there, the second and third come from "_3x4".
        Ref<MorePemboView> original = Load<MorePemboView>(folder + "/" + section);
        // Where one is missing, the others come from there too.
        if (!original)
            original = Load<MorePemboView>((folder = root + (isPortrait ? "_3x4" : "_4x3")) + "/" + section);
        if (original)
            originals.push_back(original);
    }
    // Set before the first part is made, as a part with its pictures at hand could answer at once
    // and be taken for the last. Sections found in neither folder don't count: three with one
    // missing make 2.
    m_CacheExpected = originals.size();
    for (const Ref<MorePemboView>& original : originals)
        AddView(original, ad);
}

void PemboNetworkHubMorePembo::AddView(Ref<MorePemboView> original, const CachedAdRef& ad)
{
    const Ref<MorePemboView> view = Instantiate(original, m_LayoutContainer);
    m_CacheViews.push_back(view);
    view->ButtonTapped.Add(this, &PemboNetworkHubMorePembo::DownloadTapped);
    view->OnCachedAdSuccess.Add(this, &PemboNetworkHubMorePembo::CacheSucceeded);
    view->OnCachedAdFailed.Add(this, &PemboNetworkHubMorePembo::CacheFailed);
    view->ClearCache.Add(this, &PemboNetworkHubMorePembo::ClearCache);
    view->CacheAd(ad);
}

bool PemboNetworkHubMorePembo::IsCached(const CachedAdRef& ad) const
{
    // Goes by the layout's name, so another ad with the same layout counts as cached too.
    return std::ranges::any_of(m_CacheViews, [&](const Ref<MorePemboView>& view)
                               { return view->CachedAdvertisement() && view->CachedAdvertisement()->Layout.Name == ad->Layout.Name; });
}

void PemboNetworkHubMorePembo::CacheSucceeded()
{
    // When one of three parts fails, the count stays at 2 and no success is raised.
    if (++m_CacheCompleted == m_CacheExpected)
        OnAdCacheSucceeded.Raise();
}

void PemboNetworkHubMorePembo::CleanUpViews()
{
    for (const Ref<MorePemboView>& view : std::exchange(m_CacheViews, {}))
        if (view)
            Destroy(view->Owner());
    m_CacheCompleted = 0;
}

void PemboNetworkHubMorePembo::ClearCache()
{
    CleanUpViews();
    Owner()->SetActive(false);
    FlowManager::ReleaseBackKey("hub");
    OnAdDismissed.Raise();
}

// Being shown

void PemboNetworkHubMorePembo::Show(const CachedAdRef& ad)
{
    if (ad->Layout.Sections.empty())
        return;
    m_IsShown = true;
    Owner()->SetActive(true);
    // Not earlier: the card before this one had the name until the end of its frame.
    CameraManager::Instance()->RegisterCamera(HUB_CAMERA_NAME, m_Camera, false);
    LayOut(ad);
    if (m_UILocalizedAdText)
        m_UILocalizedAdText->UpdateAdText();
    if (m_UIMorePemboHeader)
        m_UIMorePemboHeader->SetLocalizedHeader();
    OnAdDisplayed.Raise();
    // ClearCache gives the key back by the same name, "hub", so the two must agree.
    FlowManager::HoldBackKey("hub", this, Bind(this, &PemboNetworkHubMorePembo::OnBackButtonPressed));
    PemboNetworkHubAdService::OnAgeGateSuccess().AddOnce(this, &PemboNetworkHubMorePembo::OnAgeGateSuccess);
    const Ref<AudioManager> sounds = AudioManager::Instance();
    m_AudioManagerFocusChange = sounds->ShouldHandleFocusChange();
    sounds->SetShouldHandleFocusChange(false);
}

void PemboNetworkHubMorePembo::LayOut(const CachedAdRef& ad)
{
    bool isHidingGame = false;
    for (const Ref<MorePemboView>& view : m_CacheViews)
    {
        view->CreateLayout(ad);
        isHidingGame = isHidingGame || view->ShouldTurnOffInGameCameras();
        if (view->ShouldTurnOffPemboBranding() && m_UIMorePemboHeader && m_BlurbHeader)
        {
            m_UIMorePemboHeader->ToggleUI(false);
            m_BlurbHeader->SetEnabled(false);
        }
        // The first part that asks for a second or more decides: 0, 5 and 10 make 5, as the timer
        // has been started when the third is asked.
        if (!m_CloseButtonTimer.IsStarted() && view->CloseButtonTimer() >= 1)
            DelayCloseButton(view->CloseButtonTimer());
    }
    if (isHidingGame)
        HideGame();
}

void PemboNetworkHubMorePembo::DelayCloseButton(int seconds)
{
    constexpr float SKIP_TIME = 30;
    // While this key is hidden the back key does nothing either, as OnBackButtonPressed looks at
    // it.
    m_CloseButton->SetActive(false);
    m_CloseButtonTimer.m_OnDone = [this] { ShowCloseButton(); };
    m_CloseButtonTimer.Start(float(seconds));
    m_SkipTimeTracker.Start(SKIP_TIME);
}

void PemboNetworkHubMorePembo::ShowCloseButton()
{
    m_CloseButton->SetActive(true);
    if (m_CloseButtonImageAlpha)
        m_CloseButtonImageAlpha->StartFadeIn();
}

void PemboNetworkHubMorePembo::HideGame()
{
    // Cameras with the same mask as the card's stay on. With the others off nothing is painted
    // behind the card, so its own camera has to clear to a colour.
    for (const Ref<Camera>& camera : Camera::All())
        if (camera->Mask() != m_Camera->Mask())
        {
            camera->SetEnabled(false);
            m_DisabledCameras.push_back(camera);
        }
    m_Camera->SetClear(eClear::COLOUR);
    m_Camera->SetBackground(CLEAR);
}

void PemboNetworkHubMorePembo::ShowGame()
{
    // Runs for cards that hid nothing as well; the list is empty then. A camera may be gone by
    // now, hence the check.
    for (const Ref<Camera>& camera : std::exchange(m_DisabledCameras, {}))
        if (camera)
            camera->SetEnabled(true);
    m_Camera->SetClear(eClear::DEPTH);
}

// Only while there is a key to close it by.
void PemboNetworkHubMorePembo::OnBackButtonPressed()
{
    if (m_CloseButton && m_CloseButton->IsActive())
        OnClosePressed();
}

void PemboNetworkHubMorePembo::OnAgeGateSuccess()
{
    if (m_CachedAd && m_CachedAd->CurrentServingRequest)
        PemboNetworkHubAdService::SetSuppressExitGate(m_CachedAd->CurrentServingRequest->SuppressExitGate);
}

void PemboNetworkHubMorePembo::SetTakingTouches(bool isTaking)
{
    m_CanvasGroup->SetBlocksRaycasts(isTaking);
    m_EventSystem->SetEnabled(isTaking);
}

void PemboNetworkHubMorePembo::OnClosePressed()
{
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->SetShouldHandleFocusChange(m_AudioManagerFocusChange);
    // The listener still waits if no gate was passed, and the leave to skip the gate ends with
    // this card.
    PemboNetworkHubAdService::OnAgeGateSuccess().Remove(this, &PemboNetworkHubMorePembo::OnAgeGateSuccess);
    PemboNetworkHubAdService::SetSuppressExitGate(false);
    ShowGame();
    // Has to be read before the tracker stops. A close after 12.7 seconds is told as "12".
    if (m_SkipTimeTracker.IsStarted())
        UserActivity::AddToHubTelemery("video_skipped_after", std::to_string(int(m_SkipTimeTracker.TimeSpent())));
    m_SkipTimeTracker.Stop();
    // Comes last, because the dismissal it raises makes the service destroy this card.
    ClearCache();
}
}
