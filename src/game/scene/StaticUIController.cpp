/*
 * Makes itself known to ToolProvider as soon as it is created.
 */
#include "game/scene/StaticUIController.h"

#include "game/builder/ToolProvider.h"

namespace game
{
ENGINE_FIELDS(StaticUIController)

void StaticUIController::OnCreate() { ToolProvider::SetStaticUIController(this); }
}
