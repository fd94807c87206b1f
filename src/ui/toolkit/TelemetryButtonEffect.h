#pragma once

#include "ui/toolkit/PUIButtonEffect.h"

namespace game
{
// Reports how its button is used.
class TelemetryButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(TelemetryButtonEffect, PUIButtonEffect)

public:
    // They come with every event from now on. A toggle adds whether it will be on.
    std::map<std::string, std::string>& Parameters() { return m_Parameters; }
    // "Paid.SettingsMusic_Tapped"
    std::string FormatEventName(const std::string& eventName, const std::string& eventType) const;

protected:
    void OnButtonPressed(Ref<IPUIButton>) override { LogEvent(m_LogPressedEvent, "Tapped"); }
    void OnButtonReleased(Ref<IPUIButton>) override { LogEvent(m_LogReleasedEvent, "Released"); }
    void OnButtonSelected(Ref<IPUIButton>) override { LogEvent(m_LogSelectedEvent, "Selected"); }
    void OnButtonDeselected(Ref<IPUIButton>) override { LogEvent(m_LogDeselectedEvent, "Deselected"); }

private:
    void LogEvent(bool isLogged, const std::string& eventType);

    std::string m_EventName;
    bool m_LogPressedEvent = false, m_LogReleasedEvent = false, m_LogSelectedEvent = false, m_LogDeselectedEvent = false;
    bool m_PrependUserType = true;

    std::map<std::string, std::string> m_Parameters;
};
}
