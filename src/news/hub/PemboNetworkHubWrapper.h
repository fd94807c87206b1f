#pragma once

#include "ads/services/AdWrapper.h"

namespace game
{
// When and where the cards may come. Its document is like that of any service.
class PemboNetworkHubConfiguration : public AdWrapperConfiguration
{
    ENGINE_CLASS(PemboNetworkHubConfiguration, AdWrapperConfiguration)

public:
    static constexpr const char* CONFIG_FILENAME = "PemboNetworkHub";

    std::string Key() const override { return CONFIG_FILENAME; }
};

// The cards with the maker's other games, as the advertisements know them: the only service there is.
class PemboNetworkHubWrapper : public AdWrapper
{
    ENGINE_CLASS(PemboNetworkHubWrapper, AdWrapper)

public:
    static constexpr const char* MODULE_KEY = "PEMBONETWORKHUB";

    static void Load() { RegisterService<PemboNetworkHubWrapper>(MODULE_KEY); }

    void Initialize() override;
    std::optional<bool> IsInterstitialLoaded(const AdEntry& entry) const override;
    std::optional<bool> IsVideoAdLoaded(const AdEntry& entry) const override { return IsInterstitialLoaded(entry); }
    std::optional<bool> IsHubButtonAdLoaded(const AdEntry& entry) const override;
    bool IsAdsSDK() const override;

protected:
    void CreateInstance() override;
    Held<AdWrapperConfiguration> GetWrapperConfiguration() override { return MakeAsset<PemboNetworkHubConfiguration>(); }

private:
    void OnSDKInitializeComplete();
};
}
