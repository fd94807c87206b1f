/*
 * Names m_IsActive to the engine as a field of BaseTouchable.
 */
#include "core/touch/BaseTouchable.h"

namespace game
{
ENGINE_FIELDS(BaseTouchable, m_IsActive)
}
