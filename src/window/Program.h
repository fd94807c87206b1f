#pragma once

#include "window/Options.h"

namespace engine
{
// Runs the game from its first scene until the player closes it, or the options end it. Answers what the process does.
int RunProgram(const sOptions& options);
}
