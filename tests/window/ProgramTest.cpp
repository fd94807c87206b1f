/*
 * Ends a running game by signal and expects an ordinary exit with code 0. The parent forks and the
 * child starts the same executable again, filtered down to the disabled test, which plays the
 * game. The data folder travels in an environment variable, and its appearance on disk tells the
 * parent that the game is under way.
 */
#include "window/Program.h"

#include "engine/data/Files.h"
#include "window/Options.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <thread>

namespace engine
{
constexpr const char* FOLDER = "PROGRAM_TEST_FOLDER";

// The whole game, in a process of its own: the test below starts this very program for it.
TEST(ProgramTest, DISABLED_Plays)
{
    sOptions options;
    options.m_IsOffscreen = true;
    options.m_Data = std::getenv(FOLDER);
    // What the graphics driver keeps is no leak of ours.
    std::_Exit(RunProgram(options));
}

TEST(ProgramTest, SignalsEndItAsClosingItsWindowDoes)
{
    for (const int signal : {SIGHUP, SIGINT, SIGTERM})
    {
        const auto folder = std::filesystem::path(testing::TempDir()) / ("program" + std::to_string(getpid()));
        const pid_t game = fork();
        if (game == 0)
        {
            setenv(FOLDER, folder.c_str(), 1);
            // In a sharded run the child would inherit these and might skip the one test it is
            // started for.
            unsetenv("GTEST_TOTAL_SHARDS");
            unsetenv("GTEST_SHARD_INDEX");
            const int silence = open("/dev/null", O_WRONLY);
            dup2(silence, STDOUT_FILENO);
            dup2(silence, STDERR_FILENO);
            execl("/proc/self/exe", "tests", "--gtest_filter=ProgramTest.DISABLED_Plays", "--gtest_also_run_disabled_tests", nullptr);
            // Reached only if execl fails.
            _exit(127);
        }
        // Waits at most 6000 * 10 ms, a minute.
        for (int i = 0; i < 6000 && !std::filesystem::exists(folder); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        kill(game, signal);
        int status = 0;
        waitpid(game, &status, 0);
        // A process killed by the signal itself does not count as WIFEXITED.
        EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << strsignal(signal) << ": " << status;
        DeleteFolder(folder);
    }
}
}
