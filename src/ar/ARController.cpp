/*
 * Brings in both controller types that the header only declares ahead.
 */
#include "ar/ARController.h"

#include "ar/ARToolsController.h"
#include "ar/ARUIController.h"

namespace game
{
ENGINE_FIELDS(ARController)
}
