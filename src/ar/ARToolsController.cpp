/*
 * Brings in Camera, which the header only declares ahead.
 */
#include "ar/ARToolsController.h"

#include "engine/render/Camera.h"

namespace game
{
ENGINE_FIELDS(ARToolsController)
}
