/*
 * Holds events back until the service is ready, then logs them oldest first and gives up the queue
 * for good.
 */
#include "telemetry/services/TelemetryService.h"

#include "persistence/saving/SaveManagerTelemetry.h"

namespace game
{
void TelemetryService::Initialize(const std::string& saveManagerKey)
{
    // A later call leaves the key as it is, but still passes the state to SetEnabled, which a
    // service may override.
    if (!IsInitialized())
        m_SaveManagerKey = saveManagerKey + Name();
    SetEnabled(m_IsEnabled);
}

void TelemetryService::QueueEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    if (m_QueuedEvents && m_QueuedEvents->size() <= QUEUE_LENGTH)
        m_QueuedEvents->emplace_back(eventName, parameters);
}

void TelemetryService::LogPendingEventAndFlush()
{
    for (; m_QueuedEvents && !m_QueuedEvents->empty(); m_QueuedEvents->pop_front())
        if (const TelemetryEvent event = m_QueuedEvents->front(); m_IsEnabled && CanLogEvent(event.EventName()))
            LogEvent(event.EventName(), event.GetParameters());
    // Gone, not just empty: CanQueueEvents is false from here on and QueueEvent does nothing.
    m_QueuedEvents.reset();
}

void TelemetryService::LogInitEvents()
{
    LogPendingEventAndFlush();
    SaveManagerTelemetry::SendFirstLaunchEvent();
    SaveManagerTelemetry::LogNewInstall();
}
}
