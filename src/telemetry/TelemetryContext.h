#pragma once

#include "telemetry/TelemetryEvent.h"

#include <vector>

namespace game
{
// A named group of events, such as those of one screen. They are logged when it ends.
class TelemetryContext
{
public:
    TelemetryContext(std::string contextName, bool trackTelemetry) : m_ContextName(std::move(contextName)), m_TrackTelemetry(trackTelemetry)
    {
    }

    const std::string& ContextName() const { return m_ContextName; }
    bool TrackTelemetry() const { return m_TrackTelemetry; }

    void AddEvent(TelemetryEvent event)
    {
        if (event.IsUniqueEvent())
            ClearEvents();
        m_ContextEvents.push_back(std::move(event));
    }
    void ClearEvents() { m_ContextEvents.clear(); }
    // In order. They stay.
    void LogEvents() const;

private:
    std::string m_ContextName;
    bool m_TrackTelemetry;
    std::vector<TelemetryEvent> m_ContextEvents;
};
}
