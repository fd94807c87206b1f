/*
 * Keeps telemetry calls in memory, so that a test can check what was reported. Events are stored
 * with their parameters, while timed events and added properties leave only a marked name. User
 * properties show their present state and no history. Names and Text turn the stored events into
 * plain strings to compare.
 */
#pragma once

#include "telemetry/services/TelemetryServiceManager.h"

namespace game
{
// Keeps what the game reports: `const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();`
class RecordedTelemetry : public TelemetryService
{
public:
    std::string Name() const override { return "Recorded"; }
    // Ready at once.
    void Initialize(const std::string& saveManagerKey) override
    {
        // The base class goes first. The flush then hands over events that were waiting, so
        // reports from before this service are kept, too.
        TelemetryService::Initialize(saveManagerKey);
        LogPendingEventAndFlush();
    }
    bool CanLogEvent(const std::string&) const override { return true; }
    void LogEvent(const std::string& eventName, const TelemetryParameters& parameters) override
    {
        m_Events.emplace_back(eventName, parameters);
    }
    // Starts and ends share one list, so their order shows: "+Ride", "-Ride".
    void StartTimedEvent(const std::string& eventName, const TelemetryParameters&) override { m_Timed.push_back("+" + eventName); }
    void EndTimedEvent(const std::string& eventName, const TelemetryParameters&) override { m_Timed.push_back("-" + eventName); }
    void SetUserProperty(const std::string& key, const std::string& value) override { m_Properties[key] = value; }
    void RemoveUserProperty(const std::string& key) override { m_Properties.erase(key); }
    void UpdateUserProperties() override { ++m_NbUpdates; }
    // "+" stands for added and ">" for appended. The values aren't kept.
    void AddUserProperty(const std::string& key, const TelemetryParameters&) override { m_Added.push_back("+" + key); }
    void AppendUserProperty(const std::string& key, const TelemetryParameters&) override { m_Added.push_back(">" + key); }

    std::vector<std::string> Names() const
    {
        std::vector<std::string> names;
        for (const TelemetryEvent& event : m_Events)
            names.push_back(event.EventName());
        return names;
    }
    // "Crash: speed=3 train=CHUFFO_CLASSIC ", one after the other.
    std::string Text() const
    {
        std::string text;
        for (const TelemetryEvent& event : m_Events)
        {
            // An event without parameters still leaves "Name: ", and each pair ends with a space,
            // so expected texts need the last one as well.
            text += event.EventName() + ": ";
            for (const auto& [key, value] : event.GetParameters())
                text += key + "=" + value + " ";
        }
        return text;
    }

    std::vector<TelemetryEvent> m_Events;
    std::vector<std::string> m_Timed, m_Added;
    TelemetryParameters m_Properties;
    int m_NbUpdates = 0;
};
}
