#include "tests/support/TestDisplay.h"

#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <string>

namespace game
{
namespace
{
constexpr const char* PROGRAM = "/usr/bin/Xvfb";
}

bool TestDisplay::IsThere() { return access(PROGRAM, X_OK) == 0; }

TestDisplay::TestDisplay()
{
    int news[2];
    if (pipe(news) != 0)
        return;
    const std::string end = std::to_string(news[1]);
    m_Process = fork();
    if (m_Process == 0)
    {
        // Also when the test dies.
        prctl(PR_SET_PDEATHSIG, SIGTERM);
        execl(PROGRAM, PROGRAM, "-displayfd", end.c_str(), "-nolisten", "tcp", "-screen", "0", "1280x800x24", nullptr);
        _exit(1);
    }
    close(news[1]);
    // It tells its number once it is ready, and a line end apart from it.
    std::string place = ":";
    for (char letter = 0; read(news[0], &letter, 1) == 1 && letter != '\n';)
        place += letter;
    close(news[0]);
    setenv("DISPLAY", place.c_str(), 1);
    // Or the window's library looks for a desktop around it.
    setenv("GDK_BACKEND", "x11", 1);
    setenv("NO_AT_BRIDGE", "1", 1);
}

TestDisplay::~TestDisplay()
{
    unsetenv("DISPLAY");
    kill(m_Process, SIGTERM);
    waitpid(m_Process, nullptr, 0);
}
}
