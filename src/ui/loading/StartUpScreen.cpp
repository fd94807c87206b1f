#include "ui/loading/StartUpScreen.h"

#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(StartUpScreen)

Routine StartUpScreen::HideBehindFirstView()
{
    // There may never be one, when something is wrong with the app's files.
    constexpr double LONGEST = 5;
    const double start = GameTime();
    while (GameTime() - start < LONGEST && (FlowManager::IsInstanceNull() || !FlowManager::Instance()->CurrentView()))
        co_yield NextFrame();
    InitializationScreen::Hide();
}
}
