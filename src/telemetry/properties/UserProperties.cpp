/*
 * Keeps two maps, one of fixed texts and one of functions that are asked for their text at each
 * reading. A key may stand in both: reading all lays the fixed values over the results, and
 * reading one key looks among the fixed ones first, so the answer is the same.
 */
#include "telemetry/properties/UserProperties.h"

#include "telemetry/properties/DefaultDynamicUserProperties.h"
#include "telemetry/properties/DefaultStaticUserProperties.h"

namespace game
{
void UserProperties::LoadDefaults()
{
    m_DynamicProperties = DefaultDynamicUserProperties::KeyValuePairs();
    m_StaticProperties = DefaultStaticUserProperties::KeyValuePairs();
}

TelemetryParameters UserProperties::GetUserProperties() const
{
    // Each provider runs here, even one whose result a fixed value then replaces.
    TelemetryParameters properties = EvaluateDynamicUserProperties();
    for (const auto& [key, value] : m_StaticProperties)
        properties[key] = value;
    return properties;
}

TelemetryParameters UserProperties::EvaluateDynamicUserProperties() const
{
    TelemetryParameters properties;
    for (const auto& [key, provider] : m_DynamicProperties)
        properties[key] = provider();
    return properties;
}

std::optional<std::string> UserProperties::Get(const std::string& key) const
{
    if (const auto found = m_StaticProperties.find(key); found != m_StaticProperties.end())
        return found->second;
    const auto found = m_DynamicProperties.find(key);
    return found == m_DynamicProperties.end() ? std::nullopt : std::optional(found->second());
}

void UserProperties::Set(const std::string& key, Provider value)
{
    // An empty function would throw when called, so one that gives "null" takes its place.
    if (!key.empty())
        m_DynamicProperties[key] = value ? std::move(value) : [] { return std::string(NULL_VALUE); };
}

void UserProperties::Set(const std::string& key, const std::optional<std::string>& value)
{
    if (!key.empty())
        m_StaticProperties[key] = value.value_or(NULL_VALUE);
}

void UserProperties::Remove(const std::string& key)
{
    // Out of both maps, or removing a fixed value would uncover a provider beneath it.
    m_DynamicProperties.erase(key);
    m_StaticProperties.erase(key);
}

void UserProperties::ClearAll()
{
    ClearDynamic();
    ClearStatic();
}

std::string UserProperties::ToString() const
{
    std::string pairs;
    // Two pairs read as LEVEL: '3', MODE: 'easy'.
    for (const auto& [key, value] : GetUserProperties())
        pairs += (pairs.empty() ? "" : ", ") + key + ": '" + value + "'";
    return "UserProperties {m_Properties=\"" + pairs + "\"}";
}
}
