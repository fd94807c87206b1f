/*
 * Lists the decoration container, the object that SetDecorationVisibility switches on and off.
 */
#include "menu/RoomEnvironmentHandler.h"

namespace game
{
ENGINE_FIELDS(RoomEnvironmentHandler, m_RoomDecorationContainer)
}
