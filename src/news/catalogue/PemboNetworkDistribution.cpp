/*
 * Decides whether a game may be offered in a country by two lookups: from the game to its brand,
 * and from the brand to the countries that block it. One set of rules is held per run, and as long
 * as there is none every game counts as available.
 */
#include "news/catalogue/PemboNetworkDistribution.h"

#include "persistence/dataserver/DataServerClient.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkDistributionConfiguration)

namespace
{
PerRun<Held<PemboNetworkDistributionConfiguration>> s_DistributionConfiguration;
}

void PemboNetworkDistributionConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    // Each table is replaced only when the document has its key, so a document with one of them
    // leaves the other as it was.
    if (const auto* const brands = document.Values().FindAs<Hashtable>("APP_BRANDS"))
    {
        m_AppBrands.clear();
        for (const auto& [app, brand] : *brands)
            m_AppBrands[app] = brands->GetText(app);
    }
    if (const auto* const blocked = document.Values().FindAs<Hashtable>("BRAND_BLOCKED"))
    {
        m_BrandBlocked.clear();
        for (const auto& [brand, countries] : *blocked)
            for (const std::string& country : blocked->GetTexts(brand))
                m_BrandBlocked[brand].insert(country);
    }
}

bool PemboNetworkDistributionConfiguration::IsAppAvailable(std::string_view app, std::string_view countryCode) const
{
    const auto brand = m_AppBrands.find(app);
    // A missing brand and a brand without blocks both end at the same iterator. With A under brand
    // B and B blocked in FR, A gives false for FR and true for DE.
    const auto blocked = brand == m_AppBrands.end() ? m_BrandBlocked.end() : m_BrandBlocked.find(brand->second);
    return blocked == m_BrandBlocked.end() || brand->second.empty() || !blocked->second.contains(countryCode);
}

bool PemboNetworkDistributionUtility::IsAppAvailable(std::string_view app)
{
    return !*s_DistributionConfiguration || (*s_DistributionConfiguration)->IsAppAvailable(app, DataServerClient::ClientCountryCode());
}

Ref<PemboNetworkDistributionConfiguration> PemboNetworkDistributionUtility::MakeConfiguration()
{
    if (*s_DistributionConfiguration)
        return {};
    return *s_DistributionConfiguration = MakeAsset<PemboNetworkDistributionConfiguration>();
}
}
