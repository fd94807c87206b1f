#pragma once

#include "persistence/configuration/DynamicConfiguration.h"
