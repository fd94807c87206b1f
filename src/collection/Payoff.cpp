/*
 * Reports a finished showcase one frame late, through a callback that may be unset. The callback
 * is looked up after the wait, so one set during that frame still counts.
 */
#include "collection/Payoff.h"

namespace game
{
ENGINE_FIELDS(Payoff)

Routine Payoff::Complete()
{
    co_yield NextFrame();
    if (m_OnShowcaseCompleted)
        m_OnShowcaseCompleted({});
}
}
