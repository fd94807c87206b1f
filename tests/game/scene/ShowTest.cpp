// The railway shown from all sides, and photos of it.
#include "engine/render/MeshRenderer.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/stunts/gears/Gear.h"
#include "game/stunts/gears/GearSpawner.h"
#include "tests/support/PlayTest.h"

namespace game
{
// Opens a layout and taps the key that starts the show. There is no wait after that tap, so a test
// begins in the first moments of the show and waits as long as it needs to.
class ShowTest : public PlayTest
{
protected:
    ShowTest()
    {
        Open("Showcase1");
        Touch("tap ShowPlace/Panel/Key");
    }
};

TEST_F(ShowTest, TheEyeGoesAroundUntilSomebodyTouchesTheScreen)
{
    RunFor(3);
    const Ref<SceneObject> eye = Layout()->GetBuilderCamera()->GetCamera()->Owner();
    const Vector3 before = eye->Forward();
    RunFor(9);
    // The direction is compared with the one after 3 seconds, when the show is under way, so the
    // flight towards it does not count as going around.
    EXPECT_GT(Vector3::Angle(before, eye->Forward()), 45);
    EXPECT_EQ(Hud()->GameMode(), eGameMode::SHOW_CASE_MODE);
    Touch("tap 640 360\nwait 1");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::BUILD_MODE);
}

TEST_F(ShowTest, WhoTapsTwiceSeesIt)
{
    // The key was tapped by the constructor, so this is the second tap of a quick pair, and it
    // must not end the show that the first has begun.
    Touch("wait 0.1\ntap 640 360\nwait 1");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::SHOW_CASE_MODE);
}

TEST_F(ShowTest, WhoTapsTwiceSeesItAlsoWhereItComesLate)
{
    // A single frame of 0.6 seconds lies between the taps. By the clock they are far apart, yet
    // only one frame has passed, and the second must still not end the show.
    Run(1, 0.6f);
    Touch("tap 640 360\nwait 1");
    EXPECT_EQ(Hud()->GameMode(), eGameMode::SHOW_CASE_MODE);
}

// The first finger ends the show, and the other one comes down on the board.
TEST_F(ShowTest, WhoPinchesTakesNoPieceOffTheBoard)
{
    RunFor(3);
    Touch("down 1 640 360\ndown 2 300 500\nwait 0.1\nmove 2 400 560");
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
    // The same movement on a board with all fingers lifted does take a piece, which proves that
    // the zero above came from the pinch and not from a missing piece.
    Touch("up 1\nup 2\nwait 0.5\ndown 1 StraightHorizontal\nwait 0.1\nmove 1 640 360");
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);
}

TEST_F(ShowTest, WhoSwipesOnTakesNoPieceOffTheBoard)
{
    RunFor(3);
    // The new finger comes down 0.2 seconds after the swipe that ended the show, which is too soon
    // to take anything. Once it is lifted and 0.3 seconds have passed, the same movement takes the
    // piece.
    Touch("drag 640 360 to 800 360 in 0.8\nwait 0.2\ndown 1 StraightHorizontal\nwait 0.1\nmove 1 640 360");
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
    Touch("up 1\nwait 0.3\ndown 1 StraightHorizontal\nwait 0.1\nmove 1 640 360");
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);
}

TEST_F(ShowTest, ItEndsOnceHoweverOftenTheScreenIsTapped)
{
    RunFor(3);
    int ends = 0;
    // Just the calls with false are counted, as those tell that the show is over.
    Layout()->GetBuilderCamera()->m_OnShowCase.Add(Layout(), [&](bool isShown) { ends += !isShown; });
    for (int finger = 0; finger < 10; ++finger)
    {
        Press({640, 360}, finger);
        Input::LiftFinger(finger);
    }
    EXPECT_EQ(ends, 1);
}

// On screens of 4:3 it flies around further out than the wall.
TEST_F(ShowTest, TheTitleIsNotSeenFromBehindItsWall)
{
    RunFor(3);
    const Ref<SceneObject> eye = Layout()->GetBuilderCamera()->GetCamera()->Owner();
    const Ref<SceneObject> title = Layout()->GetRoomEnvironmentHandler()->Owner()->Child("Room/Title");
    const Vector3 before = eye->Position();
    EXPECT_TRUE(title->IsActive());
    // Three units against the direction in which the title looks, which is behind its wall. The
    // eye is then put back, so that the title has to come again as well.
    eye->SetPosition(title->Position() - title->Forward() * 3);
    RunFor(0.1f);
    EXPECT_FALSE(title->IsActive());
    eye->SetPosition(before);
    RunFor(0.1f);
    EXPECT_TRUE(title->IsActive());
}

TEST_F(ShowTest, TheKeyToTheRoomIsAwayWithItsShadow)
{
    constexpr float UPPER_EDGE = 384;
    RunFor(3);
    const Ref<SceneObject> key = m_World->Find("Activation")->Child("Key");
    // The lowest point of the mesh is measured, so the whole key has to be above the edge, and not
    // just its middle.
    EXPECT_GE(key->Get<MeshRenderer>()->WorldBounds().m_Min.y, UPPER_EDGE);
}

TEST_F(ShowTest, AGearIsAwayMeanwhileAndLiesThereAgain)
{
    // The show that the constructor began is ended first, so that the gear comes to a board in
    // use. It then has to vanish with the next show.
    Touch("wait 1\ntap 640 360\nwait 1");
    Layout()->GetGearSpawner()->SpawnGearAtTile(1);
    RunFor(2);
    const Ref<Gear> gear = Layout()->GetGearSpawner()->GearsOnGrid().at(0);
    const auto isSeen = [&] { return bool(gear->Owner()->GetBelow<MeshRenderer>()); };
    EXPECT_TRUE(isSeen());
    Touch("wait for ShowPlace/Panel/Key\ntap ShowPlace/Panel/Key\nwait 1");
    EXPECT_FALSE(isSeen());
    Touch("tap 640 360\nwait 1");
    EXPECT_TRUE(isSeen());
}

TEST_F(ShowTest, OnePhotoFollowsAnotherAndTheEyeSeesAsMuchAsBefore)
{
    const Ref<Camera> eye = Layout()->GetBuilderCamera()->GetCamera();
    // Measured once, before the first photo. A change that each photo adds would be found at the
    // second one at the latest.
    const float seen = eye->FieldOfView();
    for (int count = 0; count < 2; ++count)
    {
        Touch("wait for Photo/Key");
        Touch("wait 1\ntap Photo/Key");
        WaitForView("PHOTOFRAME");
        EXPECT_EQ(eye->FieldOfView(), seen);
        Touch("wait 1\nkey BACK");
        WaitForView("GAME_SCENE");
    }
}
}
