#include "news/PemboNetworkCrossPromotionInitializer.h"

#include "ads/AdvertisementHelper.h"
#include "device/PemboInternetReachability.h"
#include "news/catalogue/PemboNetworkCreativesConfiguration.h"
#include "news/catalogue/PemboNetworkDistribution.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkCrossPromotionSettings)
ENGINE_FIELDS(PemboNetworkCrossPromotionInitializer, m_PemboNetworkInitializer, m_AdvertisementHelperInitializer, m_CrossPromoInitializers)

namespace
{
PerRun<Held<PemboNetworkCreativesConfiguration>> s_CreativesConfiguration;
}

bool PemboNetworkCrossPromotionInitializer::IsModuleInitialized() const { return bool(*s_CreativesConfiguration); }

void PemboNetworkCrossPromotionInitializer::InitializeModule()
{
    const Ref<PemboInternetReachability> internet = PemboInternetReachability::Instance();
    LoadCreativesConfig(internet->IsInternetReachable());
    internet->RegisterCallback(this, &PemboNetworkCrossPromotionInitializer::LoadCreativesConfig);
    OnSuccess();
}

void PemboNetworkCrossPromotionInitializer::LoadCreativesConfig(bool isReachable)
{
    if (!isReachable || *s_CreativesConfiguration)
        return;
    *s_CreativesConfiguration = MakeAsset<PemboNetworkCreativesConfiguration>();
    (*s_CreativesConfiguration)->ServerResponseReceived.AddOnce(this, &PemboNetworkCrossPromotionInitializer::LoadDistributionConfig);
    (*s_CreativesConfiguration)->Load();
}

void PemboNetworkCrossPromotionInitializer::LoadDistributionConfig(Ref<DynamicConfiguration>)
{
    PemboNetworkDistributionUtility::LoadConfiguration(this,
                                                       &PemboNetworkCrossPromotionInitializer::OnServerResponseReceivedForDistribution);
}

void PemboNetworkCrossPromotionInitializer::OnServerResponseReceivedForDistribution(Ref<DynamicConfiguration>)
{
    AdvertisementHelper::AdvertisementsReady().AddOnce(this, &PemboNetworkCrossPromotionInitializer::InitializeCrossPromoModules);
    if (m_PemboNetworkInitializer)
        AdvertisementHelper::OnServerResponseReceivedCallback().AddOnce(m_PemboNetworkInitializer, &ModuleInitializer::Initialize);
    if (m_AdvertisementHelperInitializer)
        m_AdvertisementHelperInitializer->Initialize();
}

void PemboNetworkCrossPromotionInitializer::InitializeCrossPromoModules()
{
    AdvertisementHelper::AdvertisementsReady().Remove(this, &PemboNetworkCrossPromotionInitializer::InitializeCrossPromoModules);
    if (m_PemboNetworkInitializer)
        AdvertisementHelper::OnServerResponseReceivedCallback().Remove(m_PemboNetworkInitializer, &ModuleInitializer::Initialize);
    for (const Ref<ModuleInitializer>& module : m_CrossPromoInitializers)
        if (module)
            module->Initialize();
}
}
