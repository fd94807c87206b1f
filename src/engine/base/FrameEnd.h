#pragma once

#include <functional>

namespace engine
{
// For the rest of the run: called whenever a frame is over, and when a pause has been announced. What belongs together has been
// changed by then, or not at all.
void AtFrameEnd(std::function<void()> call);
// The world calls this.
void TellFrameEnd();
}
