#pragma once

#include "ads/AdvertisementHelper.h"
#include "core/singletons/SingletonComponent.h"
#include "core/time/Timer.h"
#include "engine/render/Texture.h"
#include "news/button/PemboNetworkHubButton.h"

namespace game
{
// The button that leads to the maker's other games. Screens ask for it and have it removed; it hangs there while the device is online and
// the card behind it is ready, and comes back when that closes.
class PemboNetworkHubButtonManager : public SingletonComponent<PemboNetworkHubButtonManager>
{
    ENGINE_CLASS(PemboNetworkHubButtonManager, SingletonComponent<PemboNetworkHubButtonManager>)

public:
    using SingletonComponent<PemboNetworkHubButtonManager>::Initialize;
    void Initialize(bool useUnscaledTime);
    static bool Initialized() { return !IsInstanceNull() && Instance()->m_Initialized; }

    // For a screen, such as "MainMenu". Asking again changes nothing. Without a parent it hangs on the manager.
    void ShowHubButton(std::string_view location, Ref<SceneObject> parent);
    // Cleared, the next one is another; else the same one comes back with the internet.
    void RemovePemboNetworkHubButton(bool clearCache);
    bool IsPemboNetworkHubButtonVisible() const { return m_PemboNetworkHubButton && m_PemboNetworkHubButton->IsVisible(); }
    float PemboNetworkHubButtonWidth() const { return m_PemboNetworkHubButton ? m_PemboNetworkHubButton->Width() : 0; }

    // What a tap does. Each tapped is followed by exactly one finished, whatever comes between.
    void OpenPemboNetworkHub();
    void PemboNetworkHubButtonFinishedCallback();
    Event<> OnPemboNetworkHubButtonTapped, OnPemboNetworkHubButtonOpening, OnPemboNetworkHubButtonFinished;
    Event<ePemboNetworkHubButtonStatus> OnPemboNetworkHubButtonStatusChanged;

    // For something that covers the game: all of it stands still, unheard.
    void Pause(bool isPaused);
    Event<> OnPaused, OnResumed;

    // A game's icon by its code, and what it is seen through.
    Held<Texture> GetTexture(const std::string& app) const;
    Held<Texture> GetMaskTexture() const;
    Held<Texture> GetOutlineTexture() const;
    bool HasTexture(const std::string& app) const;

    Ref<PemboNetworkHubButtonConfiguration> Configuration() const { return m_Configuration; }
    bool UseUnscaledTime() const { return m_UseUnscaledTime; }
    const std::string& CustomOverlayPath() const { return m_PemboNetworkHubButtonOverlayPath; }
    void SetCustomOverlayPath(std::string path) { m_PemboNetworkHubButtonOverlayPath = std::move(path); }
    // How the present button moves.
    const std::string& CurrentButtonAnimationName() const { return m_CurrentButtonAnimationName; }

    // Of the game's language, such as "en". Empty as long as there is none.
    static std::string GetActiveLanguageTag();
    // What stands in for that language, the best first, and the one that all understand last.
    static std::vector<std::string> GetFallbackLocaleIdentifiers();

    void LogShowButtonTelemetry() const;
    void LogTelemetryEventWithLocation(const std::string& event) const;

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void Clear() override;
    void OnFrame() override { m_TappedTimeoutTimer.Update(); }

private:
    using LocationEntry = PemboNetworkHubButtonConfiguration::LocationEntry;

    void InitiateDownload(Ref<DynamicConfiguration> configuration);
    void OnDownloadsComplete();
    void InternetStatusChange(bool isReachable);
    void OnAdstatusReceived(Ref<AdStatusListener> listener);

    bool ShouldShow(const LocationEntry& entry) const;
    std::string AdLocation() const;
    void CheckForHubButtonAdLocation(const LocationEntry& entry) const;
    void PreloadAdvertisement();
    void OnPreloadComplete(bool isSuccess, std::string location);
    bool IsAtView() const;
    void ShowPemboNetworkHubButton();
    void CreatePemboNetworkHubButton();
    Ref<SceneObject> FindTemplate() const;
    std::string GetAnimationType();
    void DestroyPemboNetworkHubButton();

    void OnAgeGateClosed(AgeGate::eResult result);
    void OpenHub();
    void ShowCard();

    Held<PemboNetworkHubButtonConfiguration> m_Configuration;
    bool m_Initialized = false, m_UseUnscaledTime = false;
    std::string m_PemboNetworkHubButtonOverlayPath;

    // A screen wants it: which one, and where it hangs there.
    bool m_CanShowHubButton = false;
    std::string m_LocationCache, m_ViewLocation;
    LocationEntry m_LocationEntry;
    Ref<SceneObject> m_ParentObject;

    Ref<PemboNetworkHubButton> m_PemboNetworkHubButton;
    Ref<SceneObject> m_PemboNetworkHubButtonObject;
    // Empty when the next one is to move in another way.
    std::string m_CurrentButtonAnimationName;
    std::size_t m_AnimationIndex = 0;

    // Between tapped and finished; and until the card is ready.
    bool m_IsTapped = false, m_IsOpeningHub = false;
    // The next frame after a card, the button is back.
    Timer m_TappedTimeoutTimer;
    bool m_AppWasPaused = false;
};
}
