#pragma once

#include "engine/data/Preferences.h"

namespace game
{
// Whether screens show their buttons for developers. The answer is kept from run to run.
class DisplayDebugButtons
{
public:
    static constexpr const char* SAVE_KEY = "ShowDebug";

    static bool DisplayDebugButton() { return engine::Preferences().Get(SAVE_KEY, 1) == 1; }
    static void SetDisplayDebugButton(bool isShown) { engine::Preferences().Set(SAVE_KEY, int(isShown)); }
};
}
