#pragma once

#include <string>

namespace game
{
// What links to a store tell of a player, in place of who he is.

class PlayerDefinition
{
public:
    // By where his account with the store is at home: "T1US", "T1EU" …
    static std::string CountryTierByLocale();
};

class RevenueDefinition
{
public:
    enum class Type
    {
        P00,
        P01,
        P10,
        P20,
        P30,
    };

    // By all that he has spent.
    static std::string GetPlayerSpendingTier(float total);
};
}
