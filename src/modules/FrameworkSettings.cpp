/*
 * The order of m_Settings counts: Get returns the first entry of the wanted type.
 */
#include "modules/FrameworkSettings.h"

namespace game
{
ENGINE_FIELDS(FrameworkSettings, m_Settings)
}
