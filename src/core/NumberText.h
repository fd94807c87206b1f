#pragma once

#include "engine/data/NumberText.h"
