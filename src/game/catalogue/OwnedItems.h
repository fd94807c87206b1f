#pragma once

#include "engine/Engine.h"
#include "engine/base/PerRun.h"

#include <string>
#include <vector>

namespace game
{
// What the child owns, free or won, by asset names such as "StandardLoopVertical". WinnableObjectManager gathers it.
inline std::vector<std::string>& OwnedItems()
{
    static PerRun<std::vector<std::string>> s_Items;
    return *s_Items;
}
}
