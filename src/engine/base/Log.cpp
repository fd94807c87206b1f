#include "engine/base/Log.h"

#include <cstdio>

namespace engine
{
std::function<void(eLog, const std::string&)> g_LogListener;

void Log(eLog kind, const std::string& text)
{
    if (g_LogListener)
        return g_LogListener(kind, text);
    static constexpr const char* NAMES[] = {"", "warning: ", "error: "};
    std::fprintf(kind == eLog::INFO ? stdout : stderr, "%s%s\n", NAMES[int(kind)], text.c_str());
}
}
