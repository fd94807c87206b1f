#pragma once

#include "telemetry/properties/UserProperties.h"

namespace game
{
// What can change while the game runs.
class DefaultDynamicUserProperties
{
public:
    static constexpr const char* LAST_LAUNCH_DATE_KEY = "DefaultDynamicUserProperties.LastLaunchDate";

    static std::map<std::string, UserProperties::Provider> KeyValuePairs();

    // Whole days since the game last began. Each run counts from its first question on, which is kept for the next.
    static std::string GetDaysSinceLastLaunch();
    // Of the game's language.
    static std::string GetLocaleIdentifier();
    // For whoever wants to add them.
    static std::string GetStoreLocation();
    static std::string IsAdvertisementHelperEnabled();
};
}
