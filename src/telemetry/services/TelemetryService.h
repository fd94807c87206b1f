#pragma once

#include "telemetry/TelemetryEvent.h"

#include <deque>
#include <optional>

namespace game
{
// The way to one product that studies how the game is played. Until it is ready to send it keeps the first events.
class TelemetryService
{
public:
    // With more than so many waiting, others are dropped.
    static constexpr std::size_t QUEUE_LENGTH = 20;
    static constexpr const char* DATE_FORMAT = "dd/MM/yyyy";

    virtual ~TelemetryService() = default;

    // Told to every owner of a list of services.
    virtual std::string Name() const = 0;
    // The first call counts. What the service saves begins with this key and its name.
    virtual void Initialize(const std::string& saveManagerKey);
    virtual void SetEnabled(bool isEnabled) { m_IsEnabled = isEnabled; }
    bool IsEnabled() const { return m_IsEnabled; }

    virtual void QueueEvent(const std::string& eventName, const TelemetryParameters& parameters);
    bool CanQueueEvents() const { return m_QueuedEvents.has_value(); }
    // Sends what has waited, or drops it while the service is switched off. From then on nothing waits here.
    void LogPendingEventAndFlush();
    // The service is ready.
    virtual void LogInitEvents();

    virtual bool CanLogEvent(const std::string& eventName) const = 0;
    virtual void LogEvent(const std::string& eventName, const TelemetryParameters& parameters) = 0;
    virtual void StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters) = 0;
    virtual void EndTimedEvent(const std::string& eventName, const TelemetryParameters& parameters) = 0;

    // What is known of the player. It is kept until the next update sends it.
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;
    virtual void RemoveUserProperty(const std::string& key) = 0;
    virtual void UpdateUserProperties() = 0;
    // To what the product itself knows.
    virtual void AddUserProperty(const std::string& key, const TelemetryParameters& parameters) = 0;
    virtual void AppendUserProperty(const std::string& key, const TelemetryParameters& parameters) = 0;

protected:
    bool IsInitialized() const { return !m_SaveManagerKey.empty(); }

private:
    bool m_IsEnabled = true;
    std::string m_SaveManagerKey;
    // None once the service is ready.
    std::optional<std::deque<TelemetryEvent>> m_QueuedEvents{std::in_place};
};
}
