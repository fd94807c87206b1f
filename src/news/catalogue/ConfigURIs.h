#pragma once

#include "core/json/JsonValue.h"

namespace game
{
// Pictures or films of one kind for one game, of which one is drawn at a time: those with more weight more often.
class ConfigURIs
{
public:
    struct CreativeInfo
    {
        // Its name on the content host.
        std::string URI;
        float Weight = 100;
    };

    ConfigURIs() = default;
    // What is no table in the list is left out.
    explicit ConfigURIs(const ArrayList& list);

    bool IsEmpty() const { return Creatives.empty(); }
    // None when there is nothing to draw.
    const CreativeInfo* GetRandomWeightedIndex() const;
    // Keeps the last one when there is nothing to draw.
    void CalculateWeightedCreative();

    std::vector<CreativeInfo> Creatives;
    // The one drawn last.
    std::string WeightSelectedURI;
};

// Addresses on the content host. Empty, or nothing, without the maker's network.
struct URIExtensions
{
    static std::string BuildAssetURI(const std::string& assetName);
    static void BuildAssetURI(const ConfigURIs& config, std::vector<std::string>& uris);
};
}
