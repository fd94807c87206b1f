#include "engine/device/Desktop.h"

#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/net/Network.h"
#include "engine/net/Uri.h"

#include <spawn.h>
#include <sys/wait.h>

#include <cstring>
#include <thread>

extern char** environ;

namespace engine
{
namespace
{
// The address is an argument of its own, which no shell ever reads.
void OpenWithSystem(const std::string& address)
{
    if (!Network::IsOpen())
        return LogInfo("this run opens no pages, and so not " + address);
    std::string program = "xdg-open", argument = address;
    char* const arguments[] = {program.data(), argument.data(), nullptr};
    pid_t process = 0;
    if (const int error = posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ))
        return LogWarning("cannot open " + address + ": " + std::strerror(error));
    // It may run as long as the page is shown, and must not stay behind as a dead process.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

PerRun<sDesktop> s_Desktop(
    []
    {
        return sDesktop{
            .m_Ask = {}, .m_Text = [](const std::string&, const std::string& otherwise) { return otherwise; }, .m_Open = OpenWithSystem};
    });
}

sDesktop& Desktop() { return *s_Desktop; }

bool OpenAddress(const std::string& address)
{
    const auto uri = Uri::Parse(address);
    if (!uri || !uri->IsWellFormed() || (uri->Scheme() != "http" && uri->Scheme() != "https" && uri->Scheme() != "mailto"))
    {
        LogWarning("refused to open \"" + address + "\": only well-formed http, https and mailto addresses are");
        return false;
    }
    Desktop().m_Open(address);
    return true;
}
}
