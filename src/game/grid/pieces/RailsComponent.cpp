/*
 * Lists no fields for the engine, as the class only declares an interface.
 */
#include "game/grid/pieces/RailsComponent.h"

namespace game
{
ENGINE_FIELDS(RailsComponent)
}
