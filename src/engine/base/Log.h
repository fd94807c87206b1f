#pragma once

#include <functional>
#include <string>

namespace engine
{
enum class eLog
{
    INFO,
    WARNING,
    ERROR,
};

// The engine's log. Information goes to the standard output, the rest to the standard error.
void Log(eLog kind, const std::string& text);
inline void LogInfo(const std::string& text) { Log(eLog::INFO, text); }
inline void LogWarning(const std::string& text) { Log(eLog::WARNING, text); }
inline void LogError(const std::string& text) { Log(eLog::ERROR, text); }

// The functions that have led here, a line each, the innermost first.
std::string StackTrace();
// The function that holds an address of the program; "?" when it has no name.
std::string FunctionAt(const void* address);

// Hears every entry instead of the terminal, so that tests can ask what was logged.
extern std::function<void(eLog, const std::string&)> g_LogListener;
}
