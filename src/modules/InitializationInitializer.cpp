/*
 * Hands the screen from the module's settings to AppInitializer::Show, or does nothing if none is
 * set. No success is reported, which fits IsReporting being false.
 */
#include "modules/InitializationInitializer.h"

#include "modules/AppInitializer.h"
#include "modules/InitializationScreen.h"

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
