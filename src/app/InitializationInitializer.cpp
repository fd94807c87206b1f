/*
 * Shows the screen from the settings when the module is initialized; without one it does nothing.
 */
#include "app/InitializationInitializer.h"

#include "app/AppInitializer.h"
#include "app/InitializationScreen.h"

namespace game
{
ENGINE_FIELDS(InitializationSettings, m_InitializationScreen)
ENGINE_FIELDS(InitializationInitializer)

void InitializationInitializer::InitializeModule()
{
    if (const auto screen = m_Settings->GetInitializationScreen())
        AppInitializer::Show(screen);
}
}
