// Fingers that touch different things at once, or rest somewhere while the other hand plays.
#include "audio/AudioManager.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/PlayState.h"
#include "tests/game/builder/PlayingChild.h"

namespace game
{
class TwoHandsTest : public PlayTest
{
protected:
    // All that a child needs in order to play on.
    void ExpectEverythingAnswers()
    {
        EXPECT_EQ(TouchManager::Holders(), "");
        EXPECT_FALSE(AudioManager::Instance()->IsMusicMuted() || AudioManager::Instance()->MusicPaused());
        for (const char* const key : {"Return/Key", "ShowPlace/Panel/Key", "Activation/Key", "Engine1/Whole/Key", "Engine2/Whole/Key"})
            EXPECT_TRUE(FindOnScreen(key)) << key;
        OpenTab(eTray::TERRAIN);
        EXPECT_TRUE(PlayState::Now().m_IsPainting);
        for (const auto& [tray, id] : {std::pair(eTray::TRAIN, "FerrowClassic"),
                                       {eTray::STUNT, "StandardBoostVertical"},
                                       {eTray::TOY, "Cottage1"},
                                       {eTray::TRACK, "StraightVertical"}})
        {
            OpenTab(tray);
            const Vector2 slot = Find(id);
            Press(slot);
            for (const float height : {25.0f, 60.0f, 250.0f})
                Move(slot + Vector2{0, height});
            EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1) << id;
            Move(slot);
            Lift();
        }
    }
};

TEST_F(TwoHandsTest, LeaveTheRailwayAndItsControlsAsTheyWere)
{
    constexpr const char* MEETINGS[] = {
        // A palm lies on a mountain.
        "down 1 600 500\nwait 0.1\ndown 2 640 500\nwait 0.1\ndown 3 620 540\nwait 0.1\nmove 1 601 500\nmove 2 641 500\nwait 1\n"
        "up 1\nup 2\nup 3",
        // Two pinch where pieces lie.
        "pinch 640 500 from 60 to 360 in 0.4\npinch 460 230 from 360 to 60 in 0.6",
        // A question comes while the tray changes,
        "tap Toys/Panel/Tab\ntap Activation/Key\nwait 1\nkey BACK",
        // and while a toy is in the hand.
        "down 1 Cottage1\nwait 0.1\ndown 2 Activation/Key\nmove 1 620 430\nwait 0.1\nup 2\nwait 1\nup 1\nkey BACK",
        // A tab takes the brush away while it paints grass onto grass.
        "tap Terrains/Panel/Tab\nwait 1\ntap 823 65\nwait 1\ndown 1 729 332\nwait 0.1\nmove 1 735 332\nwait 0.1\n"
        "tap Tracks/Panel/Tab\nup 1",
        // A finger rests on an engine in the tray through a ride.
        "tap Engines/Panel/Tab\nwait 1\ndown 1 460 64\ntap Engine1/Whole/Key\nwait 2\nup 1\nwait 1\ntap Return/Key",
        // Both arrows of the menu.
        "tap Return/Key\nwait for Arrows/Right/Key\nwait 1\ndown 1 Arrows/Right/Key\ndown 2 Arrows/Left/Key\nwait 0.1\nup 1\nup 2\n"
        "wait 1\ntap Controls/Play/Key\nwait for Toys/Panel/Tab",
    };
    GridLoader::SaveBuilderModeIds({"Showcase1"});
    Open("Showcase1");
    const std::string built = PlayingChild::Look();
    for (const char* const meeting : MEETINGS)
    {
        SCOPED_TRACE(meeting);
        Layout()->GetGearSpawner()->StopAllGearTimer();
        // It is asked once.
        SaveManager::Instance()->Save(GameConstants::HAS_SEEN_AR_SECURITY_WARNING, false);
        Touch(meeting);
        RunFor(3);
        ASSERT_EQ(ShownView(), "GAME_SCENE");
        EXPECT_EQ(PlayingChild::Look(), built);
        ExpectEverythingAnswers();
    }
}

TEST_F(TwoHandsTest, TwoFingersThatLieSideBySideCarryAPiece)
{
    Open();
    Lay("StraightHorizontal", 0, 0);
    Lay("StraightHorizontal", 7, 4);
    Lay("StandardBoostVertical", 3, 2);
    Run(40);
    const Vector2 from = OnScreen(Above(3, 2)), way = OnScreen(Above(5, 2)) - from, other = from + Vector2{30, 25};
    Press(from, 1);
    Press(other, 2);
    for (int i = 1; i <= 10; ++i)
    {
        Input::MoveFinger(1, from + way * (float(i) / 10));
        Move(other + way * (float(i) / 10), 2);
    }
    Lift(1);
    Lift(2);
    EXPECT_EQ(IdAt(5, 2), "StandardBoostVertical");
}

// The way to a gear is shown with track that isn't there yet, and can be tapped.
TEST_F(TwoHandsTest, PinchAlsoWhereTrackIsMissing)
{
    Open();
    BuildRing();
    AddEngine("CHUFFO_CLASSIC");
    const Ref<Tile> far = Layout()->GetGridHandler()->GetTileFromWorldPosition(Above(3, 4));
    Layout()->GetGearSpawner()->SpawnGearAtTile(far->TileIndex());
    Ref<GridObject> missing;
    const auto isShown = [&]
    {
        for (const Ref<Tile>& tile : Layout()->GetGridHandler()->GridTiles())
            missing = missing ? missing : tile->GhostObject();
        return bool(missing);
    };
    ASSERT_TRUE(RunUntil(isShown, 600));
    RunFor(2);
    Layout()->GetTrainController()->SetTargetSpeedWithUIUpdate(0);
    const Vector2 piece = OnScreen(Above(1, 2)), other = OnScreen(missing->Owner()->Position()), way = (other - piece).Normalized() * 15;
    Press(piece, 1);
    Press(other, 2);
    for (int i = 1; i <= 10; ++i)
    {
        Move(piece - way * float(i), 1);
        Move(other + way * float(i), 2);
    }
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
    Lift(1);
    Lift(2);
}
}
