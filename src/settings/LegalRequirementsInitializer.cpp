/*
 * Gives the engine an empty field list for LegalRequirementsInitializer.
 */
#include "settings/LegalRequirementsInitializer.h"

namespace game
{
ENGINE_FIELDS(LegalRequirementsInitializer)
}
