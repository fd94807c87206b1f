#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class DynamicConfiguration;
class PemboNetworkCreativesConfiguration;

class PemboNetworkCrossPromotionSettings : public ModuleSettings
{
    ENGINE_CLASS(PemboNetworkCrossPromotionSettings, ModuleSettings)
};

// The catalogue of the maker's other games, then the rules by country, then those who show them. Each waits for the one before it.
class PemboNetworkCrossPromotionInitializer : public ModuleInitializerWith<PemboNetworkCrossPromotionSettings>
{
    ENGINE_CLASS(PemboNetworkCrossPromotionInitializer, ModuleInitializerWith<PemboNetworkCrossPromotionSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;

private:
    void LoadCreativesConfig(bool isReachable);
    void LoadDistributionConfig(Ref<DynamicConfiguration> creatives);
    void OnServerResponseReceivedForDistribution(Ref<DynamicConfiguration> rules);
    void InitializeCrossPromoModules();

    Ref<ModuleInitializer> m_PemboNetworkInitializer, m_AdvertisementHelperInitializer;
    // They start when advertisements are ready.
    std::vector<Ref<ModuleInitializer>> m_CrossPromoInitializers;
};
}
