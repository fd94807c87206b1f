// Whatever a child does, and whatever comes in between: what it has built is in its layout's file two seconds later.
#include "engine/data/Files.h"
#include "game/builder/layout/GridLoader.h"
#include "game/menu/carousel/BuilderModeTrayController.h"
#include "game/menu/view/MainMenuView.h"
#include "tests/game/builder/PlayingChild.h"

namespace game
{
// Holds the layout's file against the states in m_Seen, which the base class collects while the
// child plays. Both are texts with one thing to a line, so a loss can be reported as the lines
// that differ.
class LostThingsTest : public PlayingChild
{
protected:
    // Empty while all is well.
    std::string FindLoss() const
    {
        constexpr double MOST = 2;
        if (m_Seen.empty())
            return "";
        const std::string file = LookInto(GridLoader::GetCustomFilePath(LAYOUT));
        // The file may lag behind as long as the first change it lacks is young enough. With
        // states since 10, 11 and 14 and the clock at 15, a file that tells the second lacks 15 -
        // 14 = 1 s and passes. One that tells the first lacks 15 - 11 = 4 s and fails.
        const auto missing = Missing(m_Seen, file, GameTime());
        if (missing && *missing <= MOST)
            return "";
        // No value means that the file matches none of the seen states, which is a loss at once,
        // however little time has passed.
        return (missing ? std::to_string(*missing) + " s are missing" : std::string("It never was so")) +
               Compare(file, m_Seen.back().m_Layout);
    }
    // The lines that only one of them has.
    static std::string Compare(const std::string& file, const std::string& board)
    {
        const auto linesOf = [](const std::string& text)
        {
            // Keeps equal lines apart, so one lost toy out of two alike still shows up, and keeps
            // them sorted, which set_difference needs.
            std::multiset<std::string> lines;
            std::istringstream stream(text);
            for (std::string line; std::getline(stream, line);)
                lines.insert(line);
            return lines;
        };
        const auto inFile = linesOf(file), onBoard = linesOf(board);
        std::vector<std::string> lost, unknown;
        std::ranges::set_difference(onBoard, inFile, std::back_inserter(lost));
        std::ranges::set_difference(inFile, onBoard, std::back_inserter(unknown));
        std::string text;
        for (const std::string& line : lost)
            text += "\n- " + line;
        for (const std::string& line : unknown)
            text += "\n+ " + line;
        return text;
    }
};

// PLAY_ROUNDS=100 lets more children play.
TEST_F(LostThingsTest, AChildFindsAgainWhatItHasBuilt)
{
    const char* const wanted = std::getenv("PLAY_ROUNDS");
    const char* const first = std::getenv("PLAY_FIRST");
    // The round is also the seed. PLAY_FIRST=7 without PLAY_ROUNDS plays round 7 alone, which
    // repeats a failure found in a longer run.
    for (int round = first ? std::atoi(first) : 0, left = wanted ? std::atoi(wanted) : 1; left > 0; --left, ++round)
    {
        StartAnew();
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        // States of the round before would otherwise pass as something this child has seen.
        m_Seen.clear();
        StartPlaying(unsigned(round));
        std::string story, loss;
        // Stops at the first loss, so the story ends with the deed after which it was noticed.
        for (int i = 0; i < 60 && loss.empty(); ++i)
        {
            story += DoSomething() + "; ";
            loss = FindLoss();
        }
        EXPECT_EQ(loss, "") << "round " << round << ": " << story;
    }
}

// Also after it has come home in the middle of something, and the next day.
TEST_F(LostThingsTest, ItsTableInTheMenuHoldsWhatTheFileTells)
{
    // Empty while the menu isn't there, the flow is busy or no entry has the id, so it serves both
    // as the condition to wait for and as the way to the table.
    const auto table = []() -> Ref<BuilderMode>
    {
        const Ref<MainMenuView> menu = Cast<MainMenuView>(FlowManager::Instance()->CurrentView());
        if (!menu || FlowManager::Instance()->IsBusy())
            return {};
        for (const Ref<ScrollDataItem>& entry : menu->GetBuilderModeTrayController()->GetScrollData()->ComponentList())
            if (entry->ItemId() == LAYOUT)
                return Cast<BuilderModeTrayDataItem>(entry)->GetBuilderMode();
        return {};
    };
    const char* const wanted = std::getenv("PLAY_ROUNDS");
    // Two rounds by default, seeds 0 and 1, because StartPlaying takes a different map for even
    // and odd seeds.
    for (int round = 0; round < (wanted ? std::atoi(wanted) : 2); ++round)
    {
        StartAnew();
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        m_Seen.clear();
        StartPlaying(unsigned(round));
        std::string story;
        for (int i = 0; i < 25; ++i)
            story += DoSomething() + "; ";
        ComeBack();
        FlowManager::Instance()->TriggerAction("GO_TO_MAIN_MENU");
        ASSERT_TRUE(RunUntil([&] { return bool(table()); }, 2000)) << story;
        Run(60);
        const std::string file = LookInto(GridLoader::GetCustomFilePath(LAYOUT));
        // The file has to come first: IsSame forgives additional engines in its first argument
        // only.
        EXPECT_TRUE(IsSame(file, Look(table()))) << "round " << round << ": " << story << Compare(file, Look(table()));

        // Read before the new start and written back after it, so the menu has to build the table
        // from the file again.
        const std::string layout = ReadFile(GridLoader::GetCustomFilePath(LAYOUT));
        StartAnew();
        WriteFile(GridLoader::GetCustomFilePath(LAYOUT), layout);
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        GridLoader::SaveBuilderModeIds({LAYOUT});
        FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
        ASSERT_TRUE(RunUntil([&] { return bool(table()); }, 2000));
        Run(60);
        // Still compared with what the file told before the new start.
        EXPECT_TRUE(IsSame(file, Look(table()))) << "the next day, round " << round << ": " << story << Compare(file, Look(table()));
    }
}
}
