/*
 * Tests the ghosts that a blueprint shows where pieces are missing. The fixture opens one
 * blueprint layout, and its tests count ghosts on the tiles, show and hide them, and watch how
 * touch handling rests while they grow. A separate drawing test renders liquids from above, first
 * with their own material and then with the blueprint's, and compares how light they are.
 */
#include "core/extensions/EnumExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/render/Light.h"
#include "game/builder/blueprints/BlueprintController.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"
#include "tests/engine/render/DrawingTest.h"
#include "tests/support/BoardTest.h"

namespace game
{
namespace
{
class GhostsTest : public BoardTest
{
protected:
    GhostsTest()
    {
        OpenLayout("COUNTRYSIDE_Blueprint1");
        Run(2);
    }
    void HideTracks()
    {
        // The tracks are shown first so that there is something to hide, whatever was visible
        // before.
        Layout()->ShowGhostObject("", eGridObjectType::TRACK);
        Layout()->HideVisibleGhostObjects(eGridObjectType::TRACK);
        Run(30);
    }
    int CountGhosts(const std::function<bool(GridObject&)>& isMeant)
    {
        int count = 0;
        // Counts on the tiles and not in the visible list, so the number can be taken before a
        // ghost is shown.
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
            if (const Ref<GridObject> ghost = tile->GhostObject())
                count += isMeant(*ghost);
        return count;
    }
};
}

TEST_F(GhostsTest, ABlueprintShowsWhatIsMissingAndCountsWhatIsThere)
{
    ASSERT_TRUE(Layout()->IsBlueprint());
    const int tracks = CountGhosts([](GridObject& ghost) { return ghost.GridObjectType() == eGridObjectType::TRACK; });
    EXPECT_GT(tracks, 5);
    EXPECT_EQ(Layout()->CalculateBlueprintCompletion(), 0);

    Layout()->ShowGhostObject("", eGridObjectType::TRACK);
    EXPECT_EQ(int(Layout()->VisibleGhostObjects().size()), tracks);
    Layout()->HideVisibleGhostObjects(eGridObjectType::TRACK);
    EXPECT_TRUE(Layout()->VisibleGhostObjects().empty());
}

TEST_F(GhostsTest, FingersRestUntilTheLastGhostHasGrown)
{
    Layout()->ShowAllGhostObjects();
    EXPECT_TRUE(TouchManager::IsHandlingTouches()) << "all are there";
    // While all ghosts are there, showing them again has nothing to grow. Taking the tracks away
    // gives the next call some work.
    HideTracks();
    Layout()->ShowAllGhostObjects();
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    EXPECT_TRUE(RunUntil([] { return TouchManager::IsHandlingTouches(); }));

    // Also when the layout is closed meanwhile.
    HideTracks();
    Layout()->ShowAllGhostObjects();
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    // Closed before a step could let the ghosts finish, so the closing itself has to give the
    // touches back.
    DestroyNow(Layout()->Owner());
    Run(1);
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
}

using GhostDrawingTest = DrawingTest;

// Where the brush had water, the child saw a board on which nothing was missing.
TEST_F(GhostDrawingTest, LiquidThatIsStillMissingIsMuchPalerThanThatWhichIsThere)
{
    const Ref<BlueprintController> looks = Instantiate(Load<BlueprintController>("Templates/Grid/BluePrintController"));
    m_World->Create("sky")->AddComponent<SkyLight>();
    const Ref<Camera> camera = MakeCamera();
    camera->SetBackground(WHITE);
    camera->Owner()->SetLocalPosition({0, 10, 0});
    camera->Owner()->SetLocalAngles({90, 0, 0});
    for (const eTerrainType type :
         {eTerrainType::WATER, eTerrainType::BEACH_WATER, eTerrainType::LAVA, eTerrainType::GREEN_SWAMP, eTerrainType::MAGICAL_WATER})
    {
        const Ref<SceneObject> liquid = Instantiate(Load<SceneObject>("Prefabs/Visuals/Terrain/" + EnumToAssetName(NameOf(type))));
        // Renders anew at each call, so the same spot can be read before and after the change of
        // material.
        const auto light = [&]
        {
            camera->Render();
            const Colour32 pixel = PixelAt(camera, {0.2f, 0, 0.2f});
            return pixel.r + pixel.g + pixel.b;
        };
        const int there = light();
        for (const Ref<MeshRenderer>& part : liquid->GetAllBelow<MeshRenderer>())
            part->SetSharedMaterial(looks->Ground(type, true));
        // The sum of three channels reaches 765 at most, on pure white. A liquid that gives 300
        // must give at least 386 as a ghost.
        EXPECT_GT(light(), there + 85) << NameOf(type);
        DestroyNow(liquid);
    }
}
}
