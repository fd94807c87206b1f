#pragma once

#include <string_view>

namespace game
{
class AppFilter
{
public:
    // Whether another of the maker's games is on this device, by its code.
    static bool IsAppInstalled(std::string_view app);
};
}
