#pragma once

#include <filesystem>
#include <string>

namespace game
{
class TelemetryTimer;

// Writes each timed event that has ended as a row of a table, which any spreadsheet opens.
class TimedEventsLogger
{
public:
    static constexpr const char* LOG_FILE_EXTENSION = ".csv";

    // Below the data folder; the table's ending takes the place of its own.
    explicit TimedEventsLogger(const std::string& fileName);

    std::filesystem::path LogFilePath() const;
    void LogEvent(const TelemetryTimer& timer) const;
    void AppendToLogFile(const std::filesystem::path& path, const TelemetryTimer& timer) const;
    void DeleteLogFile() const;

    bool m_IsEnabled = true;
    // Old lines make room for new ones. 0 for no limit.
    int m_MaxLogLineCount = 0;

private:
    std::filesystem::path m_LogFileName;
};
}
