#pragma once

#include <map>
#include <string>
#include <vector>

namespace game
{
using TelemetryParameters = std::map<std::string, std::string>;

struct sTelemetryEvent
{
    std::string m_Name;
    TelemetryParameters m_Parameters;
};

// A named group of events, such as those of one screen. They are logged when it ends.
class TelemetryContext
{
public:
    TelemetryContext(std::string contextName, bool trackTelemetry) : m_ContextName(std::move(contextName)), m_TrackTelemetry(trackTelemetry)
    {
    }

    const std::string& ContextName() const { return m_ContextName; }
    bool TrackTelemetry() const { return m_TrackTelemetry; }

    std::vector<sTelemetryEvent> m_Events;

private:
    std::string m_ContextName;
    bool m_TrackTelemetry;
};
}
