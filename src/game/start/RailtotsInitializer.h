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
