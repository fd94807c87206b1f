/*
 * Holds just the field entry of EngineARCameraManager, with an empty list.
 */
#include "ar/EngineARCameraManager.h"

namespace game
{
ENGINE_FIELDS(EngineARCameraManager)
}
