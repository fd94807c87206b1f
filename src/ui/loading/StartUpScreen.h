#pragma once

#include "modules/InitializationScreen.h"

namespace game
{
// Stays until the first screen covers it, so that the child never looks into the dark.
class StartUpScreen : public InitializationScreen
{
    ENGINE_CLASS(StartUpScreen, InitializationScreen)

public:
    void Hide() override { Start(HideBehindFirstView()); }

private:
    Routine HideBehindFirstView();
};
}
