/*
 * Makes m_IsEnabled known to the engine as a field.
 */
#include "app/ModuleSettings.h"

namespace game
{
ENGINE_FIELDS(ModuleSettings, m_IsEnabled)
}
