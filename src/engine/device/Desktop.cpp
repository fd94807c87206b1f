/*
 * Opens pages and letters through the desktop's own programs. OpenAddress checks the address and
 * passes it to m_Open, which by default leads to OpenWith. That starts the command and returns
 * without waiting, while a detached thread waits for its end. Desktop() holds these defaults until
 * others are put in their place.
 */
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
// Each word is an argument of its own, which no shell ever reads. The last is the address.
void OpenWith(std::vector<std::string> command)
{
    const std::string address = command.back();
    if (!Network::IsOpen())
        return LogInfo("this run opens no pages, and so not " + address);
    // posix_spawnp wants pointers to writable words and a null at the end. They point into
    // command, which lives until the call has returned.
    std::vector<char*> arguments;
    for (std::string& word : command)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t process = 0;
    if (const int error = posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ))
        return LogWarning("cannot open " + address + ": " + std::strerror(error));
    // It may run as long as the page is shown, and must not stay behind as a dead process.
    std::thread(
        [process, address]
        {
            int end = 0;
            waitpid(process, &end, 0);
            // That the program could be started says nothing about the page. Only its exit status
            // does, and by then OpenAddress has long returned true.
            if (WIFEXITED(end) && WEXITSTATUS(end) != 0)
                LogWarning("no program of this desktop has opened " + address);
        })
        .detach();
}

PerRun<sDesktop> s_Desktop(
    []
    {
        // m_Ask is left empty here, and calling an empty std::function throws.
        return sDesktop{.m_Ask = {},
                        .m_Text = [](const std::string&, const std::string& otherwise) { return otherwise; },
                        .m_Open = [](const std::string& address) { OpenWith({"xdg-open", address}); },
                        .m_Attach = [](const std::string& letter, const std::string& file)
                        { OpenWith({"xdg-email", "--utf8", "--attach", file, letter}); },
                        .m_Link = {}};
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
