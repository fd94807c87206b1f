#pragma once

#include "core/time/Timer.h"
#include "news/hub/card/MorePemboView.h"
#include "news/hub/widgets/CardWidgets.h"
#include "ui/flow/FlowManager.h"

namespace engine
{
class Camera;
class CanvasGroup;
}

namespace game
{
class PUIEventSystem;

// The card with the maker's other games. It waits unseen until its pictures are there. While it is shown it has the back key, and closes by
// it, by its own key, and when the internet or the player goes away.
class PemboNetworkHubMorePembo : public Component
{
    ENGINE_CLASS(PemboNetworkHubMorePembo, Component)

public:
    static constexpr const char* HUB_CAMERA_NAME = "HubCamera";

    Event<> OnAdCacheSucceeded, OnAdCacheFailed, OnAdDisplayed, OnAdDismissed;
    Event<IconMetadata> OnDownloadTapped;

    // Makes the parts of its layout, which get their pictures ready.
    void Cache(const CachedAdRef& ad);
    // Whether the parts are those of this layout.
    bool IsCached(const CachedAdRef& ad) const;
    void Show(const CachedAdRef& ad);
    void OnClosePressed();

    void EnableTouches() { SetTakingTouches(true); }
    void DisableTouches() { SetTakingTouches(false); }

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void OnAppPause(bool isPaused) override;

private:
    void AddView(Ref<MorePemboView> original, const CachedAdRef& ad);
    void CleanUpViews();
    void CacheSucceeded();
    void CacheFailed() { OnAdCacheFailed.Raise(); }
    void DownloadTapped(IconMetadata icon) { OnDownloadTapped.Raise(icon); }
    void ClearCache();

    void LayOut(const CachedAdRef& ad);
    void DelayCloseButton(int seconds);
    void ShowCloseButton();
    void HideGame();
    void ShowGame();
    void OnBackButtonPressed();
    void OnCloseReleased(Ref<IPUIButton>) { OnClosePressed(); }
    void InternetStatusChange(bool isReachable);
    void OnAgeGateSuccess();
    void SetTakingTouches(bool isTaking);

    Ref<SceneObject> m_LayoutContainer;
    Ref<PUIEventSystem> m_EventSystem;
    Ref<CanvasGroup> m_CanvasGroup;
    Ref<SceneObject> m_CloseButton;
    Ref<Camera> m_Camera;
    // Not every card has these.
    Ref<UIImageAlpha> m_CloseButtonImageAlpha;
    Ref<UIMorePemboHeader> m_UIMorePemboHeader;
    Ref<PUIImage> m_BlurbHeader;
    Ref<UILocalizedAdText> m_UILocalizedAdText;

    CachedAdRef m_CachedAd;
    std::vector<Ref<MorePemboView>> m_CacheViews;
    // How many parts are to get ready, and are.
    std::size_t m_CacheExpected = 0, m_CacheCompleted = 0;
    // Those of the game, which rest behind a film.
    std::vector<Ref<Camera>> m_DisabledCameras;
    Timer m_CloseButtonTimer;
    // Whoever closes a film so soon has skipped it.
    Timer m_SkipTimeTracker;
    bool m_AudioManagerFocusChange = true;
    bool m_IsShown = false;
};
}
