/*
 * Kills running games at random moments and checks how much of their progress is lost. Play runs
 * in forked children, each with a folder of its own, and reports its latest finished frame through
 * memory shared with the parent. The parent kills the children, opens their folders as a new start
 * would and compares what it finds with those reports.
 */
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"

#include <sys/mman.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <random>

namespace game
{
// A game that is ended at any moment, as by a crash or an empty battery, while a child wins something all the time.
class KillTest : public GameTest
{
protected:
    // Seen by both: what the game had saved at last.
    static constexpr std::size_t PER_SECOND = 20;
    // Lies in memory shared by two processes, so the parent can still read the count after the
    // game is dead.
    struct sSeen
    {
        std::atomic<int> m_Count;
    };

    // Runs in the child and must not return, or the child would go on with the parent's test.
    [[noreturn]] static void Play(const std::filesystem::path& root, sSeen& seen)
    {
        g_LogListener = [](eLog, const std::string&) {};
        World world(std::make_unique<SystemClock>());
        SetDataRoot(root);
        SaveManager::Instance()->AddEncryptedKey("Stars");
        for (int count = 1;; ++count)
        {
            // Both belong together, and so do the two halves of a frame.
            SaveManager::Instance()->Save("Stars", count);
            Preferences().Set("Left", count);
            // A kill during these 50 ms finds "Left" set and "Right" not yet. If preferences were
            // written in the middle of a frame, the two would differ on the disk.
            std::this_thread::sleep_for(std::chrono::milliseconds(1000 / PER_SECOND));
            Preferences().Set("Right", count);
            world.Step(1.0 / PER_SECOND);
            // Set only after the frame is over, so the parent never expects a frame that was cut
            // off.
            seen.m_Count = count;
        }
    }
};

// KILLS=200 build/check/tests/tests --gtest_filter='Kill*' tries it at length.
TEST_F(KillTest, LosesAtMostTheLastTwoSeconds)
{
    const char* const wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 4;
    constexpr int AT_ONCE = 8;
    // The parent gives up its world before it forks, and each child makes its own.
    m_World = nullptr;
    const std::filesystem::path place = std::filesystem::path(testing::TempDir()) / ("kills" + std::to_string(getpid()));
    // Ordinary memory would be copied by fork, and the parent would never see the children's
    // counts.
    void* const shared = mmap(nullptr, sizeof(sSeen) * AT_ONCE, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    const auto seen = new (shared) sSeen[AT_ONCE]{};
    std::mt19937 chance(std::random_device{}());
    int worst = 0;
    // Goes in rounds of up to 8 games: KILLS=20 makes 8, 8 and 4.
    for (int kill = 0; kill < kills; kill += AT_ONCE)
    {
        std::vector<std::pair<int, pid_t>> games;
        for (int i = 0; i < std::min(AT_ONCE, kills - kill); ++i)
        {
            seen[i].m_Count = 0;
            const pid_t game = fork();
            if (game == 0)
                Play(place / std::to_string(i), seen[i]);
            games.emplace_back(std::uniform_int_distribution(1500, 4000)(chance), game);
        }
        int waited = 0;
        auto order = games;
        std::ranges::sort(order);
        for (const auto& [moment, game] : order)
        {
            // Sleeps only for the difference to the kill before: moments of 1500, 2100 and 4000 ms
            // make pauses of 1500, 600 and 1900. This needs the sorted order.
            std::this_thread::sleep_for(std::chrono::milliseconds(moment - std::exchange(waited, moment)));
            ::kill(game, SIGKILL);
            // Waits until the game is really gone, so that nothing writes to its folder while it
            // is read.
            waitpid(game, nullptr, 0);
        }
        for (std::size_t i = 0; i < games.size(); ++i)
        {
            StartAnew();
            SetDataRoot(place / std::to_string(i));
            SaveManager::Instance()->AddEncryptedKey("Stars");
            const int before = seen[i].m_Count, stars = SaveManager::Instance()->Load("Stars", 0);
            EXPECT_EQ(Preferences().Get("Left", 0), Preferences().Get("Right", 0)) << "half a frame was saved";
            // Two seconds are 40 frames: a game last seen at 70 must have at least 30 on the disk.
            EXPECT_GE(Preferences().Get("Left", 0), before - 2 * int(PER_SECOND));
            worst = std::max(worst, before - stars);
            m_World = nullptr;
        }
        // The next round uses the same folder names and has to begin with empty ones.
        DeleteFolder(place);
    }
    EXPECT_LE(worst, 2 * int(PER_SECOND));
    RecordProperty("worst loss in seconds", std::to_string(float(worst) / PER_SECOND));
    if (wanted)
        std::printf("%d kills, at most %.2f s lost\n", kills, float(worst) / PER_SECOND);
    munmap(shared, sizeof(sSeen) * AT_ONCE);
    StartAnew();
}
}
