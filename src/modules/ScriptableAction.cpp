#include "modules/ScriptableAction.h"

namespace game
{
ENGINE_FIELDS(ScriptableAction)
}
