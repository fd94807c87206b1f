/*
 * Holds just the field entry of TreasureHuntController, with an empty list.
 */
#include "ar/TreasureHuntController.h"

namespace game
{
ENGINE_FIELDS(TreasureHuntController)
}
