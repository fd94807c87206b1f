#include "engine/base/FrameEnd.h"

#include "engine/base/Object.h"
#include "engine/base/PerRun.h"

#include <deque>

namespace engine
{
static PerRun<std::deque<std::function<void()>>> s_Calls;

void AtFrameEnd(std::function<void()> call) { s_Calls->push_back(std::move(call)); }

void TellFrameEnd()
{
    // By index: one may add another. A deque leaves the one that runs where it is.
    for (std::size_t i = 0; i < s_Calls->size(); ++i)
        Guarded(nullptr, "end of the frame", (*s_Calls)[i]);
}
}
