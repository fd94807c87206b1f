#pragma once

#include <optional>
#include <string>

namespace game
{
// What somebody asks for.
struct Advertisement
{
    std::string m_Location;
    std::string m_LocationPrefix;
    float m_RewardValue = 0;
    // Without the rules of the service.
    bool m_IgnoreTimers = false;
};

// Waits for its turn.
struct AdRequest
{
    enum class eType
    {
        NONE,
        PRELOAD_AD,
        PRELOAD_REWARD_AD,
        SHOW_AD,
        SHOW_REWARD_AD,
    };

    Advertisement m_Ad;
    eType m_Type = eType::NONE;
    // The screen that asked. None when there was no screen.
    std::optional<std::string> ViewLocation;
};
}
