#pragma once

#include "collection/rewards/Bag.h"
