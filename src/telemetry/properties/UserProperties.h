#pragma once

#include "telemetry/TelemetryEvent.h"

#include <functional>
#include <optional>

namespace game
{
// What the telemetry tells of the player and the device, by name. A value stands fast, or is asked for anew each time; one that
// stands fast comes first.
class UserProperties
{
public:
    // It is called often, so it must be quick, and may set no properties itself.
    using Provider = std::function<std::string()>;

    static constexpr const char* NULL_VALUE = "null";

    // In place of all that was set.
    void LoadDefaults();

    // As they are now.
    TelemetryParameters GetUserProperties() const;
    TelemetryParameters EvaluateDynamicUserProperties() const;
    std::optional<std::string> Get(const std::string& key) const;
    // Without a value it is "null". An empty key changes nothing.
    void Set(const std::string& key, Provider value);
    void Set(const std::string& key, const std::optional<std::string>& value);
    void Remove(const std::string& key);
    void ClearAll();
    void ClearDynamic() { m_DynamicProperties.clear(); }
    void ClearStatic() { m_StaticProperties.clear(); }

    // For the log.
    std::string ToString() const;

private:
    std::map<std::string, Provider> m_DynamicProperties;
    TelemetryParameters m_StaticProperties;
};
}
