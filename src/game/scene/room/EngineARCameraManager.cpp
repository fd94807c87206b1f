/*
 * Registers the component with the engine and names no fields.
 */
#include "game/scene/room/EngineARCameraManager.h"

namespace game
{
ENGINE_FIELDS(EngineARCameraManager)
}
