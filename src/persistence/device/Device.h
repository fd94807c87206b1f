#pragma once

#include "engine/base/Event.h"

namespace game
{
// Whether this is one of the maker's own devices, on which things can be tried out.
class Device
{
public:
    // By its name, by a file on it, or by the network that it has been found in.
    static bool IsInternal();
    // Looks for the maker's network, unless it has been found.
    static void UpdateStatus();
    // The number alone, such as "8.1.0".
    static std::string SystemVersion();
    // After each update.
    static engine::Event<>& FileRequestComplete();
};
}
