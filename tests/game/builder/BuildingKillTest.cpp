#include "core/json/PemboJson.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"
#include "tests/game/grid/BoardTest.h"

#include <sys/mman.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <random>

namespace game
{
namespace
{
constexpr int MOST_PIECES = 40;

// What the child has built, as the one who pulls the plug can see it. Times are those of the game.
struct sSeen
{
    std::atomic<int> m_Pieces;
    std::atomic<double> m_Now;
    std::atomic<double> m_PlacedAt[MOST_PIECES];
};

// Builds one piece after the other and never rests for long.
class Builder : public BoardTest
{
public:
    [[noreturn]] void Play(sSeen& seen, unsigned seed)
    {
        g_LogListener = [](eLog, const std::string&) {};
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        m_Set->InitializeForGameScene(false, 0);
        m_Set->ActivateBuildMode(true);
        Random chance(seed);
        for (int piece = 0;; ++piece)
        {
            if (piece < MOST_PIECES)
            {
                Drop("StraightHorizontal", piece % 8, piece / 8);
                seen.m_PlacedAt[piece] = GameTime();
                seen.m_Pieces = piece + 1;
            }
            for (int frames = chance.Int(0, 30); frames > 0; --frames)
            {
                Run(1);
                seen.m_Now = GameTime();
            }
        }
    }

private:
    void TestBody() override {}
};

int CountPieces(const std::filesystem::path& file)
{
    if (!std::filesystem::exists(file))
        return 0;
    const JsonValue layout = PemboJson::jsonDecode(ReadFile(file));
    const Hashtable* const tiles = layout.As<Hashtable>();
    EXPECT_TRUE(tiles) << "half a layout was saved";
    int pieces = 0;
    for (const auto& [key, value] : tiles ? *tiles : Hashtable())
        if (const Hashtable* const tile = value.As<Hashtable>(); tile && key.starts_with("TileIndex"))
            pieces += tile->GetValue("SnapObject", "None") != "None";
    return pieces;
}
}

class BuildingKillTest : public GameTest
{
};

// KILLS=50 build/check/tests/tests --gtest_filter='BuildingKill*' tries it at length.
TEST_F(BuildingKillTest, ACrashCostsAtMostTheLastTwoSeconds)
{
    const char* const wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 2;
    m_World = nullptr;
    const std::filesystem::path place = std::filesystem::path(testing::TempDir()) / ("building" + std::to_string(getpid()));
    void* const shared = mmap(nullptr, sizeof(sSeen), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    std::mt19937 chance(std::random_device{}());
    double worst = 0;
    for (int kill = 0; kill < kills; ++kill)
    {
        const auto seen = new (shared) sSeen{};
        const unsigned seed = chance();
        const int pieces = std::uniform_int_distribution(2, MOST_PIECES)(chance);
        const pid_t game = fork();
        if (game == 0)
        {
            SetDataRoot(place);
            Builder().Play(*seen, seed);
        }
        while (seen->m_Pieces < pieces && waitpid(game, nullptr, WNOHANG) == 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        std::this_thread::sleep_for(std::chrono::microseconds(chance() % 20000));
        ASSERT_EQ(::kill(game, SIGKILL), 0);
        waitpid(game, nullptr, 0);

        const int kept = CountPieces(place / "files" / "42.json");
        const double lost = kept < seen->m_Pieces ? seen->m_Now - seen->m_PlacedAt[kept] : 0;
        EXPECT_LE(lost, 2.2) << kept << " of " << seen->m_Pieces << " pieces, seed " << seed;
        worst = std::max(worst, lost);
        DeleteFolder(place);
    }
    if (wanted)
        std::printf("%d kills, at most %.2f s lost\n", kills, worst);
    munmap(shared, sizeof(sSeen));
    m_World = std::make_unique<World>();
}
}
