/*
 * Decides which events may go to the collector, keeps the player's properties and passes both on
 * to ProductAnalyticsWrapper. SetUserProperty only fills a local table; UpdateUserProperties sends
 * the whole table, and LogEvent does that before each event. AddUserProperty and
 * AppendUserProperty bypass the table and send changes at once, so these are lost while the
 * wrapper has no client.
 */
#include "telemetry/collector/ProductAnalyticsTelemetryService.h"

#include "engine/data/NumberText.h"
#include "telemetry/collector/ProductAnalyticsWrapper.h"

namespace game
{
namespace
{
bool Contains(const std::vector<std::string>& names, const std::string& name) { return std::ranges::find(names, name) != names.end(); }
}

void ProductAnalyticsTelemetryService::Initialize(const std::string& saveManagerKey)
{
    // Off until OnConfigurationUpdated sets it by the document. Only the base set-up is kept from
    // running twice.
    SetEnabled(false);
    if (!IsInitialized())
        TelemetryService::Initialize(saveManagerKey);
}

bool ProductAnalyticsTelemetryService::CanLogEvent(const std::string& eventName) const
{
    const Ref<ProductAnalyticsConfiguration> configuration = ProductAnalyticsWrapper::Configuration();
    const std::vector<std::string>& wanted = configuration->TelemetryWhitelist();
    // The blacklist wins. With A and B on the whitelist and B on the blacklist, A passes, B and C
    // don't.
    return (wanted.empty() || Contains(wanted, eventName)) && !Contains(configuration->TelemetryBlacklist(), eventName);
}

void ProductAnalyticsTelemetryService::LogEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    UpdateUserProperties();
    ProductAnalyticsWrapper::LogEvent(eventName, parameters);
}

void ProductAnalyticsTelemetryService::SetUserProperty(const std::string& key, const std::string& value)
{
    if (!key.empty())
        m_UserProperties[key] = value;
}

void ProductAnalyticsTelemetryService::UpdateUserProperties()
{
    if (ProductAnalyticsWrapper::Initialized())
        ProductAnalyticsWrapper::SetUser(m_UserProperties);
}

void ProductAnalyticsTelemetryService::AddUserProperty(const std::string& key, const TelemetryParameters& parameters)
{
    Hashtable changes;
    // With the key "coins", gold = "5" adds 5 to "coins.gold", while gold = "red" appends the text
    // to a list there.
    for (const auto& [entry, value] : parameters)
        if (const auto number = ParseNumber(value))
            changes[key + "." + entry] = Hashtable{{"$inc", *number}};
        else
            changes[key + "." + entry] = Hashtable{{"$push", value}};
    ProductAnalyticsWrapper::ChangeUser(changes);
}

void ProductAnalyticsTelemetryService::AppendUserProperty(const std::string& key, const TelemetryParameters& parameters)
{
    Hashtable changes;
    for (const auto& [entry, value] : parameters)
        changes[key + "." + entry] = Hashtable{{"$push", value}};
    ProductAnalyticsWrapper::ChangeUser(changes);
}
}
