#include "game/scene/tutorial/BuilderModeFtuxController.h"

namespace game
{
ENGINE_FIELDS(BuilderModeFtuxController)
}
