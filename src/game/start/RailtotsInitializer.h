#pragma once

#include "modules/GameInitializer.h"

namespace game
{
class MainMenuTrayConfiguration;

// Sets up the game once the framework stands, so that the first screen finds everything in its place. The first thing that
// goes wrong ends it, and the start with it.
class RailtotsInitializer : public GameInitializer
{
    ENGINE_CLASS(RailtotsInitializer, GameInitializer)

public:
    // Tells the maker whether headphones are plugged in. The start doesn't ask for it.
    static void LaunchTelemetry();

protected:
    void InitializeGame() override;

private:
    void LoadTemplates();
    void InitMarketing();
    void InitGameSpecific();
    void InitTelemetry();

    Held<MainMenuTrayConfiguration> m_MainMenuTray;
};
}
