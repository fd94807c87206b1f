#include "game/scene/hud/ReturnPanel.h"

namespace game
{
ENGINE_FIELDS(ReturnPanel)
}
