/*
 * Reads one conditional rule from a table and offers CapitalTexts, which other configurations use
 * as well for lists they want in capitals.
 */
#include "ads/configuration/AdvertisementAdConfig.h"

#include "engine/data/Characters.h"

namespace game
{
using ConditionalRule = AdvertisementAdConfig::ConditionalRule;

ConditionalRule ConditionalRule::FromHashtable(const Hashtable& table)
{
    ConditionalRule rule;
    if (table.ContainsKey("LocationsCheckedForCondition"))
        rule.LocationsCheckedForCondition = table.GetTexts("LocationsCheckedForCondition");
    if (table.ContainsKey("SkipDisplayForTheseLocations"))
        rule.SkipDisplayForTheseLocations = table.GetTexts("SkipDisplayForTheseLocations");
    // Only the services are put in capitals; the locations keep the document's spelling. A key
    // that is present replaces its placeholders altogether.
    if (table.ContainsKey("ServicesToCheck"))
        rule.ServicesToCheck = CapitalTexts(table, "ServicesToCheck");
    return rule;
}

std::vector<std::string> CapitalTexts(const Hashtable& table, std::string_view key)
{
    std::vector<std::string> texts = table.GetTexts(key);
    for (std::string& text : texts)
        text = engine::ToUpper(text);
    return texts;
}
}
