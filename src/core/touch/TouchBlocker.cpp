/*
 * Names to the engine the priority that TouchBlocker registers with.
 */
#include "core/touch/TouchBlocker.h"

namespace game
{
ENGINE_FIELDS(TouchBlocker, m_Priority)
}
