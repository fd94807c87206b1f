/*
 * Updates the remembered properties and collects the differences in one pass.
 */
#include "telemetry/properties/ChangedProperties.h"

#include <utility>

namespace game
{
TelemetryParameters TakeChanges(TelemetryParameters& known, const TelemetryParameters& properties)
{
    TelemetryParameters changes;
    // An existing entry is left alone by try_emplace, so exchange can store the new value and
    // compare the old: "1" then "2" is a change, "2" again is not.
    for (const auto& [key, value] : properties)
        if (const auto [place, isNew] = known.try_emplace(key, value); isNew || std::exchange(place->second, value) != value)
            changes[key] = value;
    return changes;
}
}
