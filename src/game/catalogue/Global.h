#pragma once

// The game's fixed tables, and what it remembers for the length of a run.

#include "game/catalogue/tables/Blueprints.h"
#include "game/catalogue/tables/BuilderModeSaveData.h"
#include "game/catalogue/tables/EventData.h"
#include "game/catalogue/tables/FTUXData.h"
#include "game/catalogue/tables/GridObjectData.h"
#include "game/catalogue/tables/RunData.h"
#include "game/catalogue/tables/SFXData.h"
#include "game/catalogue/tables/ThemeHelper.h"
#include "game/catalogue/tables/TrainData.h"
#include "game/catalogue/tables/TrayItemData.h"
