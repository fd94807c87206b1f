/*
 * Gives the engine the field list of Booklet, which is empty.
 */
#include "collection/Booklet.h"

namespace game
{
ENGINE_FIELDS(Booklet)
}
