#pragma once

#include "collection/rewards/PayoffSkin.h"
