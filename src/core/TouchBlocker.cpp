/*
 * Lists m_Priority as the one field that TouchBlocker gives to the engine.
 */
#include "core/TouchBlocker.h"

namespace game
{
ENGINE_FIELDS(TouchBlocker, m_Priority)
}
