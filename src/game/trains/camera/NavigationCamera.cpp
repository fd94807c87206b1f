#include "game/trains/camera/NavigationCamera.h"

namespace game
{
ENGINE_FIELDS(NavigationCamera, m_NavigationCamera)
}
