#include "game/builder/tray/TrayController.h"

#include "game/builder/tray/BuilderScrollItemController.h"

namespace game
{
ENGINE_FIELDS(TrayController)

Ref<BuilderScrollItemController> TrayController::ScrollItemController() const { return Get<BuilderScrollItemController>(); }
}
