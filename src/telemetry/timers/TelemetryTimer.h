#pragma once

#include "core/json/JsonValue.h"
#include "telemetry/TelemetryEvent.h"

namespace game
{
// Measures one timed event, frame by frame.
class TelemetryTimer
{
public:
    static constexpr const char* SERIALIZED_NAME_KEY = "EVENT_NAME";
    static constexpr const char* SERIALIZED_TIME_KEY = "ACCUMULATED_TIME";
    static constexpr const char* SERIALIZED_PARAMETERS_KEY = "PARAMETERS_JSON";
    static constexpr const char* SERIALIZED_ID_KEY = "EVENT_ID";
    static constexpr std::string_view PARAMETERS_STRING_DELIMITER = "; ";
    // Seconds. A longer frame is a hitch, which is reported and doesn't count.
    static constexpr float LONGEST_FRAME = 1;

    // The parameters as JSON, with the id of this occurrence among them.
    TelemetryTimer(std::string eventName, std::string parametersJson, std::string eventId = {})
        : m_EventId(std::move(eventId)), m_EventName(std::move(eventName)), m_ParametersJson(std::move(parametersJson))
    {
    }
    // As it was saved; it stands still.
    static TelemetryTimer FromHashtable(const std::string& eventName, const Hashtable& table);
    Hashtable ToHashtable() const;

    void Start(bool fromZero);
    void Stop() { m_IsStarted = false; }
    void Reset();
    void Update();

    bool IsStarted() const { return m_IsStarted; }
    float AccumulatedTime() const { return m_AccumulatedTime; }
    const std::string& EventId() const { return m_EventId; }
    const std::string& EventName() const { return m_EventName; }
    const std::string& ParametersJSON() const { return m_ParametersJson; }
    TelemetryParameters ParametersDictionary() const;
    // "from: MENU; level: 3", without the id.
    std::string ParametersString() const;

    // Stands still while the game is paused.
    bool m_IsHandlingPauseManager = false;

private:
    bool m_IsStarted = false;
    float m_AccumulatedTime = 0;
    std::string m_EventId, m_EventName, m_ParametersJson;
};
}
