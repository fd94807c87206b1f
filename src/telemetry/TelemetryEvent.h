#pragma once

#include <map>
#include <string>

namespace game
{
using TelemetryParameters = std::map<std::string, std::string>;

// Something that happened, and what is told of it.
class TelemetryEvent
{
public:
    explicit TelemetryEvent(std::string eventName, bool isUniqueEvent = false)
        : m_EventName(std::move(eventName)), m_IsUniqueEvent(isUniqueEvent)
    {
    }
    TelemetryEvent(std::string eventName, TelemetryParameters parameters)
        : m_EventName(std::move(eventName)), m_IsUniqueEvent(false), m_Parameters(std::move(parameters))
    {
    }

    const std::string& EventName() const { return m_EventName; }
    // In a context it takes the place of all that came before.
    bool IsUniqueEvent() const { return m_IsUniqueEvent; }
    const TelemetryParameters& GetParameters() const { return m_Parameters; }

    void AddParameter(const std::string& key, std::string value) { m_Parameters[key] = std::move(value); }
    void RemoveParameter(const std::string& key) { m_Parameters.erase(key); }
    void ClearParameters() { m_Parameters.clear(); }

private:
    std::string m_EventName;
    bool m_IsUniqueEvent;
    TelemetryParameters m_Parameters;
};
}
