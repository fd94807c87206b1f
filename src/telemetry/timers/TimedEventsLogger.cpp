/*
 * Appends a line of quoted, comma-separated fields to a log in the data folder for each timed
 * event: local date and time, name, seconds, id and parameters. Nothing is written while logging
 * is off or there is no file name. With a line limit, the oldest lines go before the new one is
 * added.
 */
#include "telemetry/timers/TimedEventsLogger.h"

#include "core/log/Depembo.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Format.h"
#include "telemetry/timers/TelemetryTimer.h"

namespace game
{
namespace
{
constexpr std::string_view LOG_LINE_FORMAT = "\"{0:yyyy/MM/dd}\",\"{0:hh:mm:ss}\",\"{1}\",\"{2}\",\"{3}\",\"{4}\"";

// A quote within a field is doubled.
std::string Quoted(const std::string& field)
{
    std::string quoted;
    for (const char character : field)
        quoted += character == '"' ? "\"\"" : std::string(1, character);
    return quoted;
}

// The last lines of a text that ends each with a break.
std::string LastLines(const std::string& text, int count)
{
    // Goes back from the end, one line a round; the 2 steps over the break that ends the line. For
    // "a\nb\nc\n" and 2, begin goes from 6 to 4 to 2, which leaves "b\nc\n". Where no earlier
    // break is found, npos + 1 gives 0.
    std::size_t begin = text.size();
    for (; count > 0 && begin > 0; --count)
        begin = begin < 2 ? 0 : text.rfind('\n', begin - 2) + 1;
    return text.substr(begin);
}
}

TimedEventsLogger::TimedEventsLogger(const std::string& fileName)
    : m_LogFileName(fileName.empty() ? "" : std::filesystem::path(fileName).replace_extension(LOG_FILE_EXTENSION))
{
}

std::filesystem::path TimedEventsLogger::LogFilePath() const { return DataFolder() / m_LogFileName; }

void TimedEventsLogger::LogEvent(const TelemetryTimer& timer) const
{
    if (m_IsEnabled && !m_LogFileName.empty())
        AppendToLogFile(LogFilePath(), timer);
}

void TimedEventsLogger::AppendToLogFile(const std::filesystem::path& path, const TelemetryTimer& timer) const
{
    if (path.empty())
        return;
    const std::string line = Format(LOG_LINE_FORMAT, ToLocal(UtcNow()), Quoted(timer.EventName()), timer.AccumulatedTime(),
                                    Quoted(timer.EventId()), Quoted(timer.ParametersString()));
    try
    {
        // With a limit of 100, a file of 100 lines is cut to its last 99, and the new line makes
        // 100 again. A limit of 0 means none.
        if (m_MaxLogLineCount > 0 && FileExists(path))
            if (const std::string lines = ReadText(path); std::ranges::count(lines, '\n') >= m_MaxLogLineCount)
                WriteFile(path, LastLines(lines, m_MaxLogLineCount - 1));
        AppendToFile(path, line + "\n");
    }
    catch (const FileError& error)
    {
        Depembo::LogException("TimedEventsLogger", error);
    }
}

void TimedEventsLogger::DeleteLogFile() const { DeleteFile(LogFilePath()); }
}
