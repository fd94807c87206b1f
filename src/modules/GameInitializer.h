#pragma once

#include "modules/ScriptableInitializer.h"

namespace game
{
// Sets up the game itself once all modules have been started.
class GameInitializer : public ScriptableInitializer
{
    ENGINE_CLASS(GameInitializer, ScriptableInitializer)

public:
    // Passes on what goes wrong, after reporting it.
    void Initialize() override;

protected:
    virtual void InitializeGame() = 0;
};
}
