/*
 * Switches the colour, storing it before listeners are told.
 */
#include "tests/engine/sample/Signal.h"

namespace game
{
ENGINE_FIELDS(Signal, m_Colour, &Signal::Toggle)

void Signal::Toggle()
{
    m_Colour = m_Colour == eSignal::RED ? eSignal::GREEN : eSignal::RED;
    Changed.Raise(m_Colour);
}
}
