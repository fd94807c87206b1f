/*
 * Starts the advertisement helper as one of the game's modules and reports success at once,
 * without waiting for the data server's answer.
 */
#include "ads/AdvertisementHelperInitializer.h"

#include "ads/AdvertisementHelper.h"

namespace game
{
ENGINE_FIELDS(AdvertisementHelperSettings)
ENGINE_FIELDS(AdvertisementHelperInitializer)

void AdvertisementHelperInitializer::InitializeModule()
{
    AdvertisementHelper::Initialize();
    OnSuccess();
}

bool AdvertisementHelperInitializer::IsModuleInitialized() const { return AdvertisementHelper::Initialized(); }
}
