#pragma once

#include "collection/Payoff.h"

namespace game
{
// Shows an engine that was won.
class PayoffSkin : public Payoff
{
    ENGINE_CLASS(PayoffSkin, Payoff)
};
}
