#pragma once

#include <functional>

namespace game
{
// Shows advertisements for the maker's other games, at the places and times that are meant for them.
class AdvertisementHelper
{
public:
    // Asked before each; the game sets its own rule. At first it answers yes.
    static std::function<bool()>& CanShowAdvertisements();
};
}
