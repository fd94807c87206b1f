/*
 * Sorts a player into a coarse group by the country of the store or by money spent, by walking a
 * fixed table and taking the first row that fits.
 */
#include "telemetry/player/PlayerTiers.h"

#include "engine/base/Enum.h"
#include "localization/StoreLocalization.h"

namespace game
{
namespace
{
struct sCountryTier
{
    std::string_view m_Countries, m_Tier;
};
constexpr sCountryTier COUNTRY_TIERS[] = {{"US", "T1US"}, {"AU,CA,GB", "T1EN"}, {"DE,FR,IT", "T1EU"}, {"CN,HK,MO,TW", "T1ZH"}};
constexpr const char* REST_OF_THE_WORLD = "TROW";

struct sSpendingTier
{
    float m_Minimum;
    RevenueDefinition::Type m_Tier;
};
// Must stay in falling order, since the first minimum reached wins: 25 misses 30, reaches 20 and
// gives P20. With the lowest row first, 25 would end as P01.
constexpr sSpendingTier SPENDING_TIERS[] = {{30, RevenueDefinition::Type::P30},
                                            {20, RevenueDefinition::Type::P20},
                                            {10, RevenueDefinition::Type::P10},
                                            {0.01f, RevenueDefinition::Type::P01}};
}

std::string PlayerDefinition::CountryTierByLocale()
{
    const std::string& country = StoreLocalization::GetLocale().CountryCode();
    // The code is searched for within the joined text: "GB" is found in "AU,CA,GB" and gives
    // "T1EN", while "BR" is in no row and falls through to "TROW".
    for (const sCountryTier& tier : COUNTRY_TIERS)
        if (tier.m_Countries.find(country) != tier.m_Countries.npos)
            return std::string(tier.m_Tier);
    return REST_OF_THE_WORLD;
}

std::string RevenueDefinition::GetPlayerSpendingTier(float total)
{
    for (const sSpendingTier& tier : SPENDING_TIERS)
        if (total >= tier.m_Minimum)
            return std::string(engine::NameOf(tier.m_Tier));
    return std::string(engine::NameOf(Type::P00));
}
}
