/*
 * Wraps the game's own set-up and reports how it ended.
 */
#include "modules/GameInitializer.h"

namespace game
{
ENGINE_FIELDS(GameInitializer)

void GameInitializer::Initialize()
{
    try
    {
        InitializeGame();
    }
    catch (...)
    {
        OnFailure();
        throw;
    }
    // Outside the try block, so an exception thrown while success is reported is not also reported
    // as a failure.
    OnSuccess();
}
}
