#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"
#include "tests/game/grid/BoardTest.h"

namespace game
{
namespace
{
class GhostsTest : public BoardTest
{
protected:
    GhostsTest()
    {
        OpenBoard("COUNTRYSIDE_Blueprint1");
        m_Set->LoadGrid(false, true, false);
        EXPECT_TRUE(RunUntil([&] { return m_Set->IsVisualLoaded(); }));
        Run(2);
    }
    void HideTracks()
    {
        m_Set->ShowGhostObject("", eGridObjectType::TRACK);
        m_Set->HideVisibleGhostObjects(eGridObjectType::TRACK);
        Run(30);
    }
    int CountGhosts(const std::function<bool(GridObject&)>& isMeant)
    {
        int count = 0;
        for (const Ref<Tile>& tile : m_Set->GetGridHandler()->GridTiles())
            if (const Ref<GridObject> ghost = tile->GhostObject())
                count += isMeant(*ghost);
        return count;
    }
};
}

TEST_F(GhostsTest, ABlueprintShowsWhatIsMissingAndCountsWhatIsThere)
{
    ASSERT_TRUE(m_Set->IsBlueprint());
    const int tracks = CountGhosts([](GridObject& ghost) { return ghost.GridObjectType() == eGridObjectType::TRACK; });
    EXPECT_GT(tracks, 5);
    EXPECT_EQ(m_Set->CalculateBlueprintCompletion(), 0);

    m_Set->ShowGhostObject("", eGridObjectType::TRACK);
    EXPECT_EQ(int(m_Set->VisibleGhostObjects().size()), tracks);
    m_Set->HideVisibleGhostObjects(eGridObjectType::TRACK);
    EXPECT_TRUE(m_Set->VisibleGhostObjects().empty());
}

TEST_F(GhostsTest, FingersRestUntilTheLastGhostHasGrown)
{
    m_Set->ShowAllGhostObjects();
    EXPECT_TRUE(TouchManager::IsHandlingTouches()) << "all are there";
    HideTracks();
    m_Set->ShowAllGhostObjects();
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    EXPECT_TRUE(RunUntil([] { return TouchManager::IsHandlingTouches(); }));

    // Also when the layout is closed meanwhile.
    HideTracks();
    m_Set->ShowAllGhostObjects();
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    DestroyNow(m_Set->Owner());
    Run(1);
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
}
}
