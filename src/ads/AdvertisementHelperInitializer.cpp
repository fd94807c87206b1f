#include "ads/AdvertisementHelperInitializer.h"

namespace game
{
ENGINE_FIELDS(AdvertisementHelperSettings)
ENGINE_FIELDS(AdvertisementHelperInitializer)
}
