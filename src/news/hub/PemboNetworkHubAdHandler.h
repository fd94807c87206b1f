#pragma once

#include "ads/services/AdHandler.h"

namespace game
{
// Runs one card: has it made ready or shown, quietens the game meanwhile, and reports how it went.
class PemboNetworkHubAdHandler : public AdHandler
{
    ENGINE_CLASS(PemboNetworkHubAdHandler, AdHandler)

protected:
    void OnEnable() override;
    void OnDisable() override;

    void LoadInterstitialAd(const std::string& id) override;
    void LoadVideoAd(const std::string& id) override;
    void LoadHubButtonAd(const std::string& id) override;
    void CallService() override;
    bool CanCacheAgain() const override;
    void OnCallbackReceived(Ref<AdStatusListener> listener) override;

private:
    using eStatus = AdStatusListener::eAdvertisementServiceStatus;

    void OnAdStatusReceived(eStatus status);
    void OnDisplayed();
    void OnDismissed();
    bool IsOfButton() const { return AdType() == AdConfig::AdType::HubButton; }
    void PauseAudio() const;
    static void UnPauseAudio();
};
}
