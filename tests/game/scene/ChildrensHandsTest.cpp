// Hands that know no reason, and gears for those that do.
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/scene/gears/GearController.h"
#include "game/scene/hud/GearPanel.h"
#include "game/stunts/gears/Gear.h"
#include "game/stunts/gears/GearSpawner.h"
#include "tests/game/scene/GameSceneTest.h"

namespace game
{
class ChildrensHandsTest : public GameSceneTest
{
protected:
    static std::string Screen() { return FlowManager::Instance()->CurrentView() ? FlowManager::Instance()->CurrentView()->Key() : "none"; }
    // As a child would: by the way back, or by a tap on what stands in the way.
    void GoHome()
    {
        for (int tries = 0; tries < 8 && Screen() != "MAIN_MENU"; ++tries)
            if (Screen() != "GAME_SCENE")
                Play("key BACK\nwait 3");
            else
                Play(FindOnScreen("Return/Key") ? "tap Return/Key\nwait 4" : "tap 640 360\nwait 4");
    }
};

TEST_F(ChildrensHandsTest, ThreeGearsLeadToTheSurprise)
{
    Open("Showcase1");
    const Ref<GearController> counts = Layout()->GetGearController();
    const Ref<GearSpawner> spawner = Layout()->GetGearSpawner();
    for (int count = 1; count <= 3; ++count)
    {
        // Where an engine will come along.
        for (const Ref<GridObject>& piece : Layout()->SnapGridObjects())
            if (piece->ObjectID() == "StraightHorizontal" && spawner->GearsSpawned() == 0)
                spawner->SpawnGearAtTile(Layout()->GetGridHandler()->GetTileFromWorldPosition(piece->Owner()->Position())->TileIndex());
        ASSERT_TRUE(RunUntil([&] { return counts->CollectedGears() == count; }, 2000, FRAME)) << count;
        if (count < 3)
            ASSERT_TRUE(RunUntil([&] { return !counts->IsCollecting(); }, 600, FRAME)) << count;
    }
    EXPECT_TRUE(RunUntil([] { return Screen() == "COLLECTION"; }, 2000, FRAME)) << Screen();
}

class WildFingersTest : public ChildrensHandsTest, public testing::WithParamInterface<int>
{
};

TEST_P(WildFingersTest, LeaveNoScreenStuck)
{
    Open("Showcase1");
    Play("wild 10 for 60 seed " + std::to_string(GetParam()));
    if (IsQuitting())
    {
        // They found the way out of the app.
        TakeLogged();
        return;
    }
    GoHome();
    EXPECT_EQ(Screen(), "MAIN_MENU");
}

INSTANTIATE_TEST_SUITE_P(Seeds, WildFingersTest, testing::Range(1, 4));
}
