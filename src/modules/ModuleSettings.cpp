/*
 * Lists the switch that decides whether a module is started; it is on by default.
 */
#include "modules/ModuleSettings.h"

namespace game
{
ENGINE_FIELDS(ModuleSettings, m_IsEnabled)
}
