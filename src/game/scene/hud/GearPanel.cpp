#include "game/scene/hud/GearPanel.h"

namespace game
{
ENGINE_FIELDS(GearPanel)
}
