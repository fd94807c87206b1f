#include "game/scene/hud/GameUIController.h"

#include "game/scene/hud/GearPanel.h"
#include "game/trains/camera/NavigationHandler.h"

namespace game
{
ENGINE_FIELDS(GameUIController, m_NavigationHandler, m_GearPanel)
}
