/*
 * Lists no fields for the engine; the piece is set from code.
 */
#include "game/track/CustomTrackPath.h"

namespace game
{
ENGINE_FIELDS(CustomTrackPath)
}
