/*
 * Multiplies a length by this screen's share of the default one, each axis by itself: 512 wide
 * gives 1024 on a screen 2048 wide.
 */
#include "game/builder/set/BuilderModeEmailHandler.h"

#include "engine/render/Screen.h"

namespace game
{
ENGINE_FIELDS(BuilderModeEmailHandler)

float BuilderModeEmailHandler::AdjustedWidth(float originalWidth) const
{
    return originalWidth / DEFAULT_SCREEN_WIDTH * float(Screen::Width());
}

float BuilderModeEmailHandler::AdjustedHeight(float originalHeight) const
{
    return originalHeight / DEFAULT_SCREEN_HEIGHT * float(Screen::HEIGHT);
}
}
