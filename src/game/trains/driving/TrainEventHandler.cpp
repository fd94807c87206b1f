/*
 * Hands the engine the field list of TrainEventHandler, which is empty.
 */
#include "game/trains/driving/TrainEventHandler.h"

namespace game
{
ENGINE_FIELDS(TrainEventHandler)
}
