#include "settings/gates/AgeGate.h"

namespace game
{
ENGINE_FIELDS(AgeGate)
}
