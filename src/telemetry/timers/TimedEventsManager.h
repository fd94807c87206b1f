#pragma once

#include "engine/Engine.h"
#include "telemetry/timers/TelemetryTimer.h"
#include "telemetry/timers/TimedEventsLogger.h"

namespace game
{
// Measures how long things last, such as a screen, for a telemetry service that doesn't do so itself. What was still running when
// the game ended is reported at the next start.
class TimedEventsManager : public Object
{
public:
    using Timers = std::map<std::string, TelemetryTimer>;

    static constexpr const char* DEFAULT_SAVE_MANAGER_KEY = "TimedTelemetryEvents";
    static constexpr const char* EVENT_ID_PARAMETER_KEY = TelemetryTimer::SERIALIZED_ID_KEY;
    static constexpr float DEFAULT_AUTO_SAVE_INTERVAL = 5;

    // Running events are saved under this key, and the table of those that have ended is named after it.
    explicit TimedEventsManager(const std::string& saveManagerKey);
    ~TimedEventsManager() override;

    // One that runs is ended first. One that was kept goes on.
    void StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters = {});
    // It is reported, unless it was too short, and dropped when it was too long to be true.
    void EndTimedEvent(const std::string& eventName);
    // Reports what has been measured so far; if it runs, it begins again at 0.
    void FlushTimedEvent(const std::string& eventName);
    void RemoveTimedEvent(const std::string& eventName);
    // Those of the run before, too.
    void FlushSavedTimers();
    void ClearTimers();

    // Whatever is reported; a service takes it from here.
    Event<const TelemetryTimer&> OnEventEnded;
    // Somebody has changed what was saved, so it doesn't count.
    Event<> OnLoadValidationFailed;

    TimedEventsLogger& Logger() { return m_Logger; }
    bool m_IsDebugEnabled = false;
    bool m_IsPaused = false;
    // Stands still while the game is paused.
    bool m_IsHandlingPauseManager = false;
    // All in seconds. An event that lasts longer than the threshold is reported while it runs, and a shorter one is kept. 0 for never.
    float m_AutoFlushInterval = 0, m_AutoSaveInterval = DEFAULT_AUTO_SAVE_INTERVAL, m_FlushThreshold = 0;

private:
    void OnFrame();
    void UpdateAutoSaveTimer();
    void UpdateAutoFlushTimer();
    void UpdateEventTimers();
    void SaveTimers() const;
    Timers LoadTimers() const;
    std::string TimerValidationHashKey() const { return m_SaveManagerKey + "Validation"; }
    template <class... Arguments>
    void Debug(std::string_view format, const Arguments&... arguments) const;

    std::string m_SaveManagerKey, m_SessionId;
    TimedEventsLogger m_Logger;
    Timers m_EventTimers;
    float m_AutoFlushTimer = 0, m_AutoSaveTimer = 0;
    int m_EventCount = 0;
};
}
