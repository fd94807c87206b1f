#include "game/trains/camera/NavigationHandler.h"

namespace game
{
ENGINE_FIELDS(NavigationHandler, m_NavigationCamera)
}
