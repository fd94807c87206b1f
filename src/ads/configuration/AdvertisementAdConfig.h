#pragma once

#include "core/json/JsonValue.h"

namespace game
{
// What the configuration of all advertisements consists of.
class AdvertisementAdConfig
{
public:
    // What parents are told before the first one.
    enum class eWarningViewAction
    {
        NONE,
        AGE_GATE,
        MESSAGE_BOX,
        MESSAGE_BOX_AGE_GATE,
        AGE_GATE_MESSAGE_BOX,
    };

    // Once one of these services has shown something at one of the first places, the others are left out.
    struct ConditionalRule
    {
        std::vector<std::string> LocationsCheckedForCondition{"LocationName1"};
        std::vector<std::string> SkipDisplayForTheseLocations{"LocationName2"};
        std::vector<std::string> ServicesToCheck{"DefaultService1", "DefaultService2"};

        // A list that is missing keeps its placeholder, so that the rule holds for nobody.
        static ConditionalRule FromHashtable(const Hashtable& table);
    };
};

// The texts of a list, all in capitals.
std::vector<std::string> CapitalTexts(const Hashtable& table, std::string_view key);
}
