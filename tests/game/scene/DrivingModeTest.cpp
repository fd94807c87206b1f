// The child rides along with its engines.
#include "game/trains/camera/NavigationCamera.h"
#include "tests/game/scene/GameSceneTest.h"

namespace game
{
using DrivingModeTest = GameSceneTest;

TEST_F(DrivingModeTest, EachOfThreeEnginesIsDrivenAndLeftAgain)
{
    Open("Showcase1");
    AddEngine("WENDLE_CLASSIC");
    RunFor(2);

    std::set<std::string> driven;
    for (const std::string number : {"1", "2", "3"})
    {
        Play("tap Engine" + number + "/Whole/Key\nwait 3.5");
        ASSERT_EQ(Hud()->GameMode(), eGameMode::NAVIGATION_MODE);
        const Ref<BasicTrain> engine = DrivingCamera()->SelectedTrain();
        ASSERT_TRUE(engine);
        driven.insert(engine->TrainId());

        Play("tap Speed/Lever\nwait 2");
        EXPECT_EQ(engine->CurrentSpeed(), 0);
        Play("tap Speed/Lever\nwait 2");
        EXPECT_GT(engine->CurrentSpeed(), 0);
    }
    EXPECT_EQ(driven.size(), 3u);

    EXPECT_FALSE(SaveManager::Instance()->Load("WhistleActivated", false));
    const auto isPullShown = [] { return FindOnScreen("Pull/Hand").has_value(); };
    EXPECT_TRUE(RunUntil(isPullShown));
    Play("drag 1194 513 to 1194 300 in 0.3");
    EXPECT_TRUE(SaveManager::Instance()->Load("WhistleActivated", false));
    EXPECT_FALSE(RunUntil(isPullShown));

    Play("tap Return/Key\nwait 3.5");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE);
    EXPECT_FALSE(Hud()->IsCameraTransitioning());
    EXPECT_EQ(Hud()->CurrentNavigationModeEngineId(), eEngineId::NONE);
}

TEST_F(DrivingModeTest, TheRideNeverJerksNorLosesTheEngineNotEvenInALoop)
{
    constexpr float MOST_DEGREES_A_SECOND = 180, MOST_TILES_A_SECOND = 6, MIDDLE_OF_ENGINE = 0.4f;
    Open("Showcase1");
    Play("tap Engine1/Whole/Key\nwait 4");
    const Ref<SceneObject> eye = DrivingCamera()->GetCamera()->Owner();
    const Ref<SceneObject> engine = DrivingCamera()->SelectedTrain()->Owner();
    // Around bends, walls and toys would stand between them; straight on, only what is as wide as the engine opens.
    const auto windowInWalls = [walls = Load<Material>("Materials/Toys/Wall")] { return walls->GetVector("_Window").w; };
    float widest = 0, narrowest = 2;
    for (int frame = 0; frame < 900; ++frame)
    {
        const Vector3 place = eye->Position(), forward = eye->Forward();
        Run(1, FRAME);
        ASSERT_LT(Vector3::Angle(forward, eye->Forward()) / FRAME, MOST_DEGREES_A_SECOND) << frame;
        ASSERT_LT(Vector3::Distance(place, eye->Position()) / FRAME, MOST_TILES_A_SECOND) << frame;
        const Vector3 seen = DrivingCamera()->GetCamera()->WorldToScreen(engine->Position() + engine->Up() * MIDDLE_OF_ENGINE);
        ASSERT_TRUE(seen.z > 0 && seen.x > 0 && seen.x < float(Screen::Width()) && seen.y > 0 && seen.y < float(Screen::HEIGHT)) << frame;
        widest = std::max(widest, windowInWalls());
        narrowest = std::min(narrowest, windowInWalls());
    }
    EXPECT_GT(widest, 1);
    EXPECT_LT(narrowest, 0.35f);
    Play("tap Return/Key\nwait 3.5");
    EXPECT_EQ(windowInWalls(), 0);
}
}
