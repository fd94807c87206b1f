/*
 * Passes the collected events on one by one and keeps them.
 */
#include "telemetry/TelemetryContext.h"

#include "telemetry/PemboTelemetry.h"

namespace game
{
void TelemetryContext::LogEvents() const
{
    for (const TelemetryEvent& event : m_ContextEvents)
        PemboTelemetry::LogEvent(event);
}
}
