#pragma once

#include <string_view>

namespace game
{
// Questions and wishes that every part of the game has.
class GenericFunctions
{
public:
    // The child begins from the start.
    static void Reset();
    // 0 when there is no such level.
    static int GetQualityLevelIndex(std::string_view name);
};
}
