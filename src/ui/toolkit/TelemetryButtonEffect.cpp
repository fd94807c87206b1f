/*
 * Sends a telemetry event for a press, release, selection or deselection whose flag is set. The
 * name is put together from a prefix, m_EventName and the kind of event.
 */
#include "ui/toolkit/TelemetryButtonEffect.h"

#include "telemetry/PemboTelemetry.h"
#include "ui/toolkit/PUIToggle.h"

namespace game
{
ENGINE_FIELDS(TelemetryButtonEffect, m_EventName, m_LogPressedEvent, m_LogReleasedEvent, m_LogSelectedEvent, m_LogDeselectedEvent,
              m_PrependUserType)

std::string TelemetryButtonEffect::FormatEventName(const std::string& eventName, const std::string& eventType) const
{
    constexpr std::string_view USER_TYPE = "Paid.";
    return std::string(m_PrependUserType ? USER_TYPE : "") + eventName + "_" + eventType;
}

void TelemetryButtonEffect::LogEvent(bool isLogged, const std::string& eventType)
{
    if (!isLogged)
        return;
    // The opposite of the present state is reported: a toggle that is off gives "True". The entry
    // replaces that of the event before.
    if (const Ref<PUIToggle> toggle = Cast<PUIToggle>(GetButton()))
        m_Parameters["Toggled"] = toggle->IsOn() ? "False" : "True";
    PemboTelemetry::LogEvent(FormatEventName(m_EventName, eventType), m_Parameters);
}
}
