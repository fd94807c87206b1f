/*
 * Names the host and the port to the engine as fields.
 */
#include "persistence/time/ValidatedTimeSettings.h"

namespace game
{
ENGINE_FIELDS(ValidatedTimeSettings, m_HostName, m_Port)
}
