#pragma once

#include "engine/base/Enum.h"

namespace game
{
// Which game of a list comes first the next time.
struct PemboNetworkHubCycle
{
    // Spelled as the documents have them.
    enum class eType
    {
        // The first one again.
        NoCycle,
        // The next one, until the game is started anew.
        SessionCycle,
        // The next one, for ever.
        ResumeCycle,
    };
    static eType CycleType(std::string_view name) { return engine::MemberNamed<eType>(name, true).value_or(eType::NoCycle); }
};
}
