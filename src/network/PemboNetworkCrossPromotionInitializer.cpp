#include "network/PemboNetworkCrossPromotionInitializer.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkCrossPromotionSettings)
ENGINE_FIELDS(PemboNetworkCrossPromotionInitializer)
}
