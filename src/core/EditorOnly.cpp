/*
 * Gives the engine the field list of EditorOnly, which is empty.
 */
#include "core/EditorOnly.h"

namespace game
{
ENGINE_FIELDS(EditorOnly)
}
