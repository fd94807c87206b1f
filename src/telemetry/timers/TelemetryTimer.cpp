/*
 * Adds up the real time of the frames in which one timed event runs, and turns the timer into a
 * table and back for saving. Update has to be called once a frame. Whether the timer runs isn't
 * saved, so a restored one goes on only after Start(false).
 */
#include "telemetry/timers/TelemetryTimer.h"

#include "core/json/PemboJson.h"
#include "core/time/PauseManager.h"
#include "engine/data/NumberText.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
TelemetryTimer TelemetryTimer::FromHashtable(const std::string& eventName, const Hashtable& table)
{
    // A missing entry, or one that isn't text, gives the other value.
    const auto text = [&](const char* key, const std::string& otherwise)
    {
        const JsonValue* const value = table.Find(key);
        return value && value->As<std::string>() ? *value->As<std::string>() : otherwise;
    };
    TelemetryTimer timer(text(SERIALIZED_NAME_KEY, eventName), text(SERIALIZED_PARAMETERS_KEY, ""), text(SERIALIZED_ID_KEY, ""));
    timer.m_AccumulatedTime = table.TryGetValue<float>(SERIALIZED_TIME_KEY).value_or(0);
    return timer;
}

Hashtable TelemetryTimer::ToHashtable() const
{
    return {{SERIALIZED_NAME_KEY, m_EventName},
            {SERIALIZED_TIME_KEY, m_AccumulatedTime},
            {SERIALIZED_PARAMETERS_KEY, m_ParametersJson},
            {SERIALIZED_ID_KEY, m_EventId}};
}

void TelemetryTimer::Start(bool fromZero)
{
    // With 12 seconds measured, Start(false) goes on from 12 and Start(true) from 0. Reset also
    // stops the timer, so the flag must be set after it.
    if (fromZero)
        Reset();
    m_IsStarted = true;
}

void TelemetryTimer::Reset()
{
    m_IsStarted = false;
    m_AccumulatedTime = 0;
}

void TelemetryTimer::Update()
{
    if (!m_IsStarted || (m_IsHandlingPauseManager && PauseManager::IsPaused()))
        return;
    const float frame = RealFrameTime();
    // A frame of exactly 1 second still counts; one of 1.5 is left out whole, not cut to 1.
    if (frame <= LONGEST_FRAME)
        m_AccumulatedTime += frame;
    else
        PemboTelemetry::LogEvent("DEBUG.Timer.DeltaTime", {{"AccumulatedTime", ShortNumberText(m_AccumulatedTime)},
                                                           {"UnscaledDeltaTime", ShortNumberText(frame)},
                                                           {"EventName", m_EventName}});
}

TelemetryParameters TelemetryTimer::ParametersDictionary() const
{
    TelemetryParameters parameters;
    const Hashtable table = PemboJson::hashtableFromJson(m_ParametersJson);
    // Entries with an empty key, or from which no text can be had, are left out.
    for (const auto& [key, value] : table)
        if (const auto text = table.TryGetValue<std::string>(key); text && !key.empty())
            parameters[key] = *text;
    return parameters;
}

std::string TelemetryTimer::ParametersString() const
{
    std::string text;
    // The id is skipped because the log gives it a field of its own.
    for (const auto& [key, value] : ParametersDictionary())
        if (key != SERIALIZED_ID_KEY)
            text += (text.empty() ? "" : std::string(PARAMETERS_STRING_DELIMITER)) + key + ": " + value;
    return text;
}
}
