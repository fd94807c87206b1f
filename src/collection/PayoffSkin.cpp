/*
 * Gives the engine the field list of PayoffSkin, which is empty.
 */
#include "collection/PayoffSkin.h"

namespace game
{
ENGINE_FIELDS(PayoffSkin)
}
