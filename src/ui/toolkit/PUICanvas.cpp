#include "ui/toolkit/PUICanvas.h"

#include "ui/toolkit/PUIEventSystem.h"

namespace game
{
ENGINE_FIELDS(PUICanvas)
ENGINE_FIELDS(PUIEventSystem)
}
