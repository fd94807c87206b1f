/*
 * Sends log entries to a listener or the terminal, and turns code addresses into function names
 * for stack traces.
 */
#include "engine/base/Log.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>

namespace engine
{
std::function<void(eLog, const std::string&)> g_LogListener;

void Log(eLog kind, const std::string& text)
{
    // Other threads log too, and a listener may log itself.
    static std::recursive_mutex s_Mutex;
    const std::lock_guard lock(s_Mutex);
    if (g_LogListener)
        return g_LogListener(kind, text);
    // Indexed by eLog, so the order must be the same.
    static constexpr const char* NAMES[] = {"", "warning: ", "error: "};
    std::fprintf(kind == eLog::INFO ? stdout : stderr, "%s%s\n", NAMES[int(kind)], text.c_str());
}

std::string FunctionAt(const void* address)
{
    Dl_info info{};
    if (!dladdr(address, &info) || !info.dli_sname)
        return "?";
    int status = 0;
    // The demangled text is allocated with malloc, hence free. Names that aren't mangled, such as
    // those of C functions, give null and are returned as they stand.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &status), std::free);
    return name ? name.get() : info.dli_sname;
}

std::string StackTrace()
{
    // Deeper stacks lose their outermost calls.
    void* addresses[64];
    const int count = backtrace(addresses, std::size(addresses));
    std::string text;
    // Without this function.
    for (int i = 1; i < count; ++i)
        text += FunctionAt(addresses[i]) + "\n";
    return text;
}
}
