/*
 * Kills a playing game with SIGKILL at random moments and measures how many seconds of building
 * are missing from the saved layout. A forked process plays and notes the states of its layout in
 * shared memory, while the test waits for enough of them, pulls the plug and compares the notes
 * with the file left on disk. The shared memory has to be mapped before the fork and outlives the
 * player.
 */
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/render/GraphicsCard.h"
#include "tests/game/builder/PlayingChild.h"

#include <sys/mman.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <random>
#include <thread>

namespace game
{
namespace
{
// The last states of the layout, as the one who pulls the plug can see them. Times are those of the game.
struct sWitness
{
    static constexpr int MOST_STATES = 256, LONGEST = 8192;
    // Counts on without wrapping; the place in the ring is the remainder, so state 300 lies at 300
    // - 256 = 44.
    std::atomic<int> m_Count;
    std::atomic<double> m_Now;
    double m_Since[MOST_STATES];
    char m_Layouts[MOST_STATES][LONGEST];
};

class WatchedChild : public PlayingChild
{
public:
    [[noreturn]] void Play(sWitness& witness, unsigned seed)
    {
        g_LogListener = [](eLog, const std::string&) {};
        m_Witness = &witness;
        StartPlaying(seed);
        m_World->At(ePhase::DRAW, [this] { m_Witness->m_Now = GameTime(); });
        while (true)
            DoSomething();
    }

protected:
    void OnSeen(const sSeen& state) override
    {
        const int place = m_Witness->m_Count % sWitness::MOST_STATES;
        m_Witness->m_Since[place] = state.m_Since;
        std::snprintf(m_Witness->m_Layouts[place], sWitness::LONGEST, "%s", state.m_Layout.c_str());
        // Raised only after the entry is complete, so a kill in the middle of writing leaves that
        // entry uncounted.
        ++m_Witness->m_Count;
    }

private:
    // Needed because this fixture is created by hand and not by a test macro.
    void TestBody() override {}

    sWitness* m_Witness = nullptr;
};
}

class BuildingKillTest : public PlayingChild
{
protected:
    BuildingKillTest()
    {
        m_World = nullptr;
        // Shared, because after a fork ordinary memory would be a separate copy and the notes
        // would never arrive here.
        void* const shared = mmap(nullptr, sizeof(sWitness), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        m_Witness = new (shared) sWitness{};
    }
    ~BuildingKillTest() override
    {
        munmap(m_Witness, sizeof(sWitness));
        m_World = std::make_unique<World>();
    }

    // How many seconds of the game the child has lost. None when its layout is one that never was.
    std::optional<double> Kill(unsigned seed, int states, int microseconds)
    {
        new (m_Witness) sWitness{};
        // Named before the fork, so both processes mean the same folder.
        const std::filesystem::path place = std::filesystem::path(testing::TempDir()) / ("building" + std::to_string(getpid()));
        const pid_t game = fork();
        if (game == 0)
        {
            // A window that an earlier test has opened stays with the other process.
            GraphicsCard::Disconnect();
            SetDataRoot(place);
            WatchedChild().Play(*m_Witness, seed);
        }
        while (m_Witness->m_Count < states && waitpid(game, nullptr, WNOHANG) == 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
        // Fails if the game has ended by itself, since the loop above has then already reaped it.
        EXPECT_EQ(::kill(game, SIGKILL), 0);
        waitpid(game, nullptr, 0);

        const int count = m_Witness->m_Count;
        // Leaves out the oldest entry, which the kill may have caught half overwritten. With a
        // count of 300 the next write goes to place 44, where state 44 lay, so reading starts at
        // 45.
        for (int i = std::max(0, count - sWitness::MOST_STATES + 1); i < count; ++i)
            m_Seen.push_back({m_Witness->m_Since[i % sWitness::MOST_STATES], m_Witness->m_Layouts[i % sWitness::MOST_STATES]});
        const auto missing =
            Missing(std::exchange(m_Seen, {}), LookInto(place / "files" / (std::string(LAYOUT) + ".json")), m_Witness->m_Now);
        DeleteFolder(place);
        return missing;
    }

    sWitness* m_Witness;
};

// KILLS=1000 build/check/tests/tests --gtest_filter='BuildingKill*' tries it at length.
TEST_F(BuildingKillTest, ACrashCostsAtMostTheLastTwoSeconds)
{
    const char* const wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 2;
    std::mt19937 chance(std::random_device{}());
    double worst = 0;
    for (int kill = 0; kill < kills; ++kill)
    {
        const unsigned seed = chance() % 1000000;
        const int states = std::uniform_int_distribution(2, 40)(chance), later = int(chance() % 200000);
        const auto lost = Kill(seed, states, later);
        EXPECT_TRUE(lost) << "a layout that never was; seed " << seed << ", killed after " << states << " changes and " << later << " us";
        EXPECT_LE(lost.value_or(0), 2) << "seed " << seed << ", killed after " << states << " changes and " << later << " us";
        worst = std::max(worst, lost.value_or(0));
    }
    if (wanted)
        std::printf("%d kills, at most %.2f s lost\n", kills, worst);
}
}
