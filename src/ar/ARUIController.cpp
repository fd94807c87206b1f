/*
 * Lists no fields for the engine, so the colour handlers are not among them.
 */
#include "ar/ARUIController.h"

#include "game/builder/effects/ColorRampBlendHandler.h"

namespace game
{
ENGINE_FIELDS(ARUIController)
}
