#pragma once

#include "engine/Engine.h"

namespace game
{
// The game's log. Each entry carries tags that say where it comes from, such as "TOUCHMANAGER" or "JSONFile, Metadata";
// they suppress nothing. A tool may listen in.
class Depembo
{
public:
    static constexpr std::string_view DEFAULT_TAG = "DEFAULT";

    static void Log(const std::string& message) { Log(DEFAULT_TAG, message); }
    static void Log(std::string_view tags, const std::string& message) { Write(eLog::INFO, tags, message); }
    static void LogWarning(const std::string& message) { LogWarning(DEFAULT_TAG, message); }
    static void LogWarning(std::string_view tags, const std::string& message) { Write(eLog::WARNING, tags, message); }
    static void LogError(const std::string& message) { LogError(DEFAULT_TAG, message); }
    static void LogError(std::string_view tags, const std::string& message) { Write(eLog::ERROR, tags, message); }
    static void LogException(const std::exception& exception) { LogException(DEFAULT_TAG, exception); }
    static void LogException(std::string_view tags, const std::exception& exception) { LogError(tags, exception.what()); }

    // Hears the tags, the message and the functions that led to it. Add listeners with AddOnce.
    using DepemboLog = Event<std::vector<std::string>, std::string, std::string>;
    static DepemboLog& DepemboLogger();

private:
    static void Write(eLog kind, std::string_view tags, const std::string& message);
};
}
