#pragma once

#include "persistence/configuration/ConfigurationManager.h"
