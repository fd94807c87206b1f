#include "device/LODManager.h"

namespace game
{
ENGINE_FIELDS(LODManager)
}
