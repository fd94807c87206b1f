/*
 * Writes events and changed player properties as lines of a text file, and hands timed events to a
 * timer manager of its own. Initialize must come before the first timed event, because it makes
 * that manager. Setting a property only changes m_UserProperties; nothing is written until the
 * next update.
 */
#include "telemetry/services/DebugTelemetryService.h"

#include "core/log/Depembo.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Dates.h"
#include "engine/data/Files.h"
#include "telemetry/properties/ChangedProperties.h"

namespace game
{
namespace
{
constexpr const char* FOLDER = "Telemetry";
}

std::filesystem::path DebugTelemetryService::EventsFile() { return DataFolder() / FOLDER / "Events.log"; }

void DebugTelemetryService::Initialize(const std::string& saveManagerKey)
{
    TelemetryService::Initialize(saveManagerKey);
    // A second call keeps the manager, and with it the timers that are running.
    if (!m_Timers)
        m_Timers = std::make_unique<TimedEventsManager>(std::string(FOLDER) + "/" + TimedEventsManager::DEFAULT_SAVE_MANAGER_KEY);
    // There is nobody to wait for.
    LogPendingEventAndFlush();
}

void DebugTelemetryService::LogEvent(const std::string& eventName, const TelemetryParameters& parameters) { Write(eventName, parameters); }

void DebugTelemetryService::StartTimedEvent(const std::string& eventName, const TelemetryParameters& parameters)
{
    m_Timers->StartTimedEvent(eventName, parameters);
}
// The parameters given at the end aren't used; the manager gets only the name.
void DebugTelemetryService::EndTimedEvent(const std::string& eventName, const TelemetryParameters&) { m_Timers->EndTimedEvent(eventName); }

void DebugTelemetryService::UpdateUserProperties()
{
    const TelemetryParameters changed = TakeChanges(m_WrittenProperties, m_UserProperties);
    if (!changed.empty())
        Write("player", changed);
}

// 14:03:25 CloseMainMenu duration=12 exit_reason=grid
void DebugTelemetryService::Write(const std::string& what, const TelemetryParameters& parameters)
{
    std::string line = DateText(ToLocal(UtcNow()), "HH:mm:ss") + " " + what;
    for (const auto& [key, value] : parameters)
        line += " " + key + "=" + value;
    // A break within a value would split the entry, so it becomes a space and each call stays one
    // line.
    std::ranges::replace(line, '\n', ' ');
    try
    {
        AppendToFile(EventsFile(), line + "\n");
    }
    catch (const FileError& error)
    {
        // A failed write loses the line but doesn't disturb the game.
        Depembo::LogException("DebugTelemetryService", error);
    }
}
}
