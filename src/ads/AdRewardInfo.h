#pragma once

#include <string>

namespace game
{
// What the player gets for watching.
class AdRewardInfo
{
public:
    enum class eRewardResult
    {
        NONE,
        REWARD_SUCCESS,
        REWARD_FAILED,
    };

    std::string m_CurrencyType;
    float m_Amount = 0;
    std::string m_AdvertisementID;
};
}
