/*
 * Reads weighted lists of creatives, draws from them by chance, and builds full addresses from
 * their names. A draw is remembered in the list itself, and stays until the next one that
 * succeeds. Addresses depend on the network's configuration being there.
 */
#include "news/catalogue/ConfigURIs.h"

#include "core/extensions/StringExtensions.h"
#include "engine/base/Random.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/PemboNetworkConfiguration.h"
#include "persistence/configuration/ReadSetting.h"

#include <numeric>

namespace game
{
ConfigURIs::ConfigURIs(const ArrayList& list)
{
    // An entry without a weight counts 100, so a list without weights is drawn from evenly.
    for (const JsonValue& element : list)
        if (const auto* const creative = element.As<Hashtable>())
            Creatives.push_back({creative->GetText("URI"), float(ReadSetting(*creative, "Weight", 100))});
}

const ConfigURIs::CreativeInfo* ConfigURIs::GetRandomWeightedIndex() const
{
    const float sum =
        std::accumulate(Creatives.begin(), Creatives.end(), 0.0f, [](float all, const auto& one) { return all + one.Weight; });
    const float drawn = GlobalRandom().Float();
    float total = 0;
    // Shares are added up until they reach the number drawn. Weights of 100 and 300 end at 0.25
    // and 1, so 0.6 gives the second.
    for (const CreativeInfo& creative : Creatives)
        if (drawn <= (total += creative.Weight / sum))
            return &creative;
    // Reached with an empty list, with weights that are all 0, or when rounding leaves the total
    // just below the number.
    return nullptr;
}

void ConfigURIs::CalculateWeightedCreative()
{
    if (const CreativeInfo* const drawn = GetRandomWeightedIndex())
        WeightSelectedURI = drawn->URI;
}

std::string URIExtensions::BuildAssetURI(const std::string& assetName)
{
    const Ref<PemboNetworkConfiguration> configuration = PemboNetworkService::Configuration();
    return configuration ? ReplaceAll(configuration->BaseURI(), "{0}", assetName) : "";
}

void URIExtensions::BuildAssetURI(const ConfigURIs& config, std::vector<std::string>& uris)
{
    // Without this check, each creative would add an empty address.
    if (PemboNetworkService::Configuration())
        for (const ConfigURIs::CreativeInfo& creative : config.Creatives)
            uris.push_back(BuildAssetURI(creative.URI));
}
}
