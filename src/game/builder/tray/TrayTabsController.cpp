#include "game/builder/tray/TrayTabsController.h"

namespace game
{
ENGINE_FIELDS(TrayTabsController)
}
