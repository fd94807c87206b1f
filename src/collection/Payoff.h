#pragma once

#include "collection/rewards/Payoff.h"
