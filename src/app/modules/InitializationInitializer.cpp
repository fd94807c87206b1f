/*
 * Shows the screen named in the module's settings through AppInitializer. Without one there,
 * nothing is shown and start-up goes on.
 */
#include "app/modules/InitializationInitializer.h"

#include "app/modules/AppInitializer.h"
#include "app/modules/InitializationScreen.h"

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
