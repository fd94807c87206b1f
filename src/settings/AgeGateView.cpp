/*
 * Gives the engine an empty field list for AgeGateView.
 */
#include "settings/AgeGateView.h"

namespace game
{
ENGINE_FIELDS(AgeGateView)
}
