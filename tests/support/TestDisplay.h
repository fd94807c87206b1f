#pragma once

#include <sys/types.h>

namespace game
{
// A display without a monitor, for programs that open windows of their own. Its place stands in the environment meanwhile.
class TestDisplay
{
public:
    // Whether this machine has the program for it (package xvfb).
    static bool IsThere();

    TestDisplay();
    ~TestDisplay();

private:
    pid_t m_Process = 0;
};
}
