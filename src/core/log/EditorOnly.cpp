/*
 * Lists no fields for EditorOnly, which has none.
 */
#include "core/log/EditorOnly.h"

namespace game
{
ENGINE_FIELDS(EditorOnly)
}
