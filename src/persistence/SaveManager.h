#pragma once

#include "persistence/saving/SaveManager.h"
