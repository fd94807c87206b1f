/*
 * Keeps one timer per event name, advances the timers frame by frame and raises OnEventEnded with
 * a copy of a timer when it is flushed. A measurement goes from StartTimedEvent through the
 * updates of the frames to EndTimedEvent, which drops it, keeps it stopped for a later start, or
 * flushes it. At intervals the timers are saved as JSON beside a digest of that text, and the
 * constructor reads them back and flushes them. The map is the one state all of this shares, and
 * flushing can erase from it, so loops that flush go over copies.
 */
#include "telemetry/timers/TimedEventsManager.h"

#include "core/json/PemboJson.h"
#include "core/log/Depembo.h"
#include "core/time/PauseManager.h"
#include "core/time/UpdateRunner.h"
#include "engine/data/Bytes.h"
#include "engine/data/Characters.h"
#include "engine/data/Comparison.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Format.h"
#include "engine/device/DeviceFacts.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/PemboTelemetryWrapperConfiguration.h"

namespace game
{
namespace
{
constexpr std::string_view DEBUG_TAG = "TimedEventsManager";

// 32 hex digits in capitals, for the 16 bytes of an MD5.
std::string GetMD5HashString(const std::string& input) { return ToUpper(ToHex(Md5(input))); }
// The name of the app keeps what another one has saved from counting here.
std::string Digest(const std::string& saved) { return GetMD5HashString(AppFacts().m_Identifier + saved); }

// The time is hashed together with the device's identifier, so that two runs on one device get
// different ids.
std::string GetSessionId()
{
    constexpr auto SINCE_YEAR_1 = UtcTime() - UtcTime(std::chrono::sys_days(std::chrono::year(1) / 1 / 1));
    return GetMD5HashString(DeviceFacts().m_Identifier + std::to_string((UtcNow().time_since_epoch() + SINCE_YEAR_1).count()));
}

// "from: MENU, level: 3"
std::string GetParametersString(const TelemetryParameters& parameters)
{
    std::string text;
    for (const auto& [key, value] : parameters)
        text += (text.empty() ? "" : ", ") + key + ": " + value;
    return text;
}
}

// The key in brackets tells several managers apart in the log. Arguments are evaluated even when
// the log is off, which LoadTimers relies on.
template <class... Arguments>
void TimedEventsManager::Debug(std::string_view format, const Arguments&... arguments) const
{
    if (m_IsDebugEnabled)
        Depembo::Log(DEBUG_TAG, "[" + m_SaveManagerKey + "] " + Format(format, arguments...));
}

TimedEventsManager::TimedEventsManager(const std::string& saveManagerKey)
    : m_SaveManagerKey(saveManagerKey), m_SessionId(GetSessionId()), m_Logger(saveManagerKey)
{
    UpdateRunner::UpdateCallback().Add(this, &TimedEventsManager::OnFrame);
    // Has to come before the flush below, or the events of the run before would not reach the
    // table.
    OnEventEnded.Add(this, [this](const TelemetryTimer& timer) { m_Logger.LogEvent(timer); });
    FlushSavedTimers();
}

TimedEventsManager::~TimedEventsManager() = default;

void TimedEventsManager::StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    if (eventName.empty())
        return;
    // Ends a running measurement. One below the threshold stays in the map, stopped, and is found
    // by the next lines.
    EndTimedEvent(eventName);
    if (const auto kept = m_EventTimers.find(eventName); kept != m_EventTimers.end())
    {
        // Goes on with the time gathered so far. The id and parameters of its first start stay,
        // and those passed now are not used.
        kept->second.Start(false);
        return Debug("Resumed timed event \"{0}\" ({1:N6})...", eventName, kept->second.AccumulatedTime());
    }
    // The session's id and a running number, such as "<session>_0", then "<session>_1".
    const std::string id = m_SessionId + "_" + std::to_string(m_EventCount++);
    TelemetryParameters withId = parameters;
    withId[EVENT_ID_PARAMETER_KEY] = id;
    m_EventTimers.emplace(eventName, TelemetryTimer(eventName, PemboJson::toJson(withId), id)).first->second.Start(true);
    Debug("Started timed event \"{0}\" ({1})", eventName, GetParametersString(withId));
}

void TimedEventsManager::EndTimedEvent(const std::string& eventName)
{
    const auto found = m_EventTimers.find(eventName);
    if (found == m_EventTimers.end())
        return;
    TelemetryTimer& timer = found->second;
    timer.Stop();
    const float time = timer.AccumulatedTime();
    // Tested before the threshold, so a time over the cutoff is dropped without a report. A flush
    // that doesn't come through here has no such test.
    if (const int cutoff = PemboTelemetry::Configuration()->TimerCutoff; time > float(cutoff))
    {
        Depembo::LogError(Format("Removed timed event {0} (over cutoff: {1} / {2}).", eventName, time, cutoff));
        return RemoveTimedEvent(eventName);
    }
    // With a threshold of 10, an event ended at 4 is kept for later and one ended at exactly 10 is
    // flushed. At 0 even the shortest is flushed.
    if (m_FlushThreshold > time)
        return Debug("Ended timed event \"{0}\" without flush (below threshold: {1:N6} / {2:N6}).", eventName, time, m_FlushThreshold);
    FlushTimedEvent(eventName);
    Debug("Ended timed event \"{0}\" ({1:N6}).", eventName, time);
}

void TimedEventsManager::FlushTimedEvent(const std::string& eventName)
{
    const auto found = m_EventTimers.find(eventName);
    if (found == m_EventTimers.end())
        return;
    // A copy, because the timer in the map is restarted or erased before the listeners hear of it.
    // A listener may thus start or end the same event and finds the map up to date.
    const TelemetryTimer ended = found->second;
    if (ended.IsStarted())
        found->second.Start(true);
    else
        m_EventTimers.erase(found);
    OnEventEnded.Raise(ended);
    Debug("Flushed timed event \"{0}\" ({1:N6}).", eventName, ended.AccumulatedTime());
}

void TimedEventsManager::RemoveTimedEvent(const std::string& eventName) { m_EventTimers.erase(eventName); }

void TimedEventsManager::FlushSavedTimers()
{
    // Of two with one name that which is being measured counts.
    m_EventTimers.merge(LoadTimers());
    if (!m_EventTimers.empty())
        Debug("Flushing {0} timed events...", m_EventTimers.size());
    // Goes over a copy, since flushing erases stopped timers. The copy also keeps the name alive,
    // which FlushTimedEvent still logs after the erase.
    for (const auto& [name, timer] : Timers(m_EventTimers))
        FlushTimedEvent(name);
    // Replaces what was loaded, so that the next start doesn't find the timers just erased.
    SaveTimers();
}

void TimedEventsManager::ClearTimers()
{
    m_EventTimers.clear();
    // Saved at once, or the cleared timers would come back from the save.
    SaveTimers();
}

// Frames

void TimedEventsManager::OnFrame()
{
    // Comes before the test for a pause, so saving goes on while measuring and flushing stand
    // still.
    UpdateAutoSaveTimer();
    if (m_IsPaused || (m_IsHandlingPauseManager && PauseManager::IsPaused()))
        return;
    UpdateAutoFlushTimer();
    UpdateEventTimers();
}

void TimedEventsManager::UpdateAutoSaveTimer()
{
    m_AutoSaveTimer += FrameTime();
    if (m_AutoSaveTimer < m_AutoSaveInterval)
        return;
    m_AutoSaveTimer = 0;
    SaveTimers();
}

void TimedEventsManager::UpdateAutoFlushTimer()
{
    if (m_AutoFlushInterval <= 0)
        return;
    m_AutoFlushTimer += FrameTime();
    if (m_AutoFlushTimer < m_AutoFlushInterval)
        return;
    m_AutoFlushTimer = 0;
    FlushSavedTimers();
}

void TimedEventsManager::UpdateEventTimers()
{
    // Names are gathered first, because a flush may erase from the map or let listeners change it
    // during the loop.
    std::vector<std::string> thresholded;
    for (auto& [name, timer] : m_EventTimers)
    {
        timer.Update();
        if (m_FlushThreshold > 0 && timer.AccumulatedTime() > m_FlushThreshold)
            thresholded.push_back(name);
    }
    for (const std::string& name : thresholded)
        FlushTimedEvent(name);
}

// From run to run

void TimedEventsManager::SaveTimers() const
{
    // Without a save manager the timers stay in memory and nothing is written.
    if (SaveManager::IsInstanceNull())
        return;
    Hashtable timers;
    for (const auto& [name, timer] : m_EventTimers)
    {
        timers[name] = timer.ToHashtable();
        Debug("Saved timed event \"{0}\" ({1:N6}).", name, timer.AccumulatedTime());
    }
    const std::string text = PemboJson::toJson(timers);
    SaveManager::Instance()->Save(m_SaveManagerKey, text);
    // Made from exactly the text saved above. Both must be written together, or LoadTimers rejects
    // the timers.
    SaveManager::Instance()->Save(TimerValidationHashKey(), Digest(text));
    if (!timers.empty())
        Debug("Saved {0} timed events.", timers.size());
}

TimedEventsManager::Timers TimedEventsManager::LoadTimers() const
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    const std::string text = saves->Load(m_SaveManagerKey, "");
    // No text, as on a first run, passes without a digest and gives no timers. A digest that
    // doesn't match discards all of them.
    if (!text.empty() && !EqualsIgnoringCase(Digest(text), saves->Load(TimerValidationHashKey(), "")))
    {
        Debug("Failed to load timed events.");
        PemboTelemetry::LogDebug("Failed to load timed events. Invalid hash.");
        OnLoadValidationFailed.Raise();
        return {};
    }
    Timers timers;
    // Entries that aren't tables are skipped. The timer is added inside the argument of Debug, so
    // removing that call would load nothing.
    for (const auto& [name, value] : PemboJson::hashtableFromJson(text))
        if (const Hashtable* const record = value.As<Hashtable>())
            Debug("Loaded timed event \"{0}\" ({1:N6}).", name,
                  timers.emplace(name, TelemetryTimer::FromHashtable(name, *record)).first->second.AccumulatedTime());
    if (!timers.empty())
        Debug("Loaded {0} timed events.", timers.size());
    return timers;
}
}
