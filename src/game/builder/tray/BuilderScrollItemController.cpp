#include "game/builder/tray/BuilderScrollItemController.h"

namespace game
{
ENGINE_FIELDS(BuilderScrollItemController)
}
