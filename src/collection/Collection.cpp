/*
 * Gives the engine the field list of Collection, which is empty.
 */
#include "collection/Collection.h"

namespace game
{
ENGINE_FIELDS(Collection)
}
