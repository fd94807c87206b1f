#include "network/drawer/CrossPromoInitializer.h"

namespace game
{
ENGINE_FIELDS(CrossPromoSettings)
ENGINE_FIELDS(CrossPromoInitializer)
}
