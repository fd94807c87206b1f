#include "menu/Marketing.h"

namespace game
{
ENGINE_FIELDS(Marketing)
}
