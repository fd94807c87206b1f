#include "game/builder/tray/TrayController.h"

namespace game
{
ENGINE_FIELDS(TrayController)
}
