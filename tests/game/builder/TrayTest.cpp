/*
 * Plays the builder's tray with fingers on the screen and checks what comes of it: pieces in the
 * hand or on the board, engines on the track, the selected ground, the open tab. A test opens a
 * board, looks up where an item is seen, then presses, moves and lifts, and runs frames in between
 * because rows, trays and cameras take time to move. Screen y grows upwards, so a pull out of the
 * tray adds to y and a push of the row changes x. The last argument of Press, Move and Lift is the
 * finger, 0 when left out.
 */
#include "engine/physics/RigidBody.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/DragHint.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/trains/driving/TrainController.h"
#include "tests/support/PlayTest.h"
#include "ui/widgets/sprites/PemboSprite.h"
#include "window/Sight.h"

namespace game
{
namespace
{
class TrayTest : public PlayTest
{
protected:
    // The number comes from the train controller's own list of grid ids, not from a search of the
    // scene.
    static std::size_t EnginesOnScreen() { return Layout()->GetTrainController()->EnginesOnGridIds().size(); }
    // Lays columns 2 to 5 of row 2, a line of four pieces, and leaves the engines' tab open. It
    // switches tabs, so Open() has to come first.
    void BuildTrack()
    {
        OpenTab(eTray::TRACK);
        for (int column = 2; column < 6; ++column)
            Build("StraightHorizontal", column, 2);
        OpenTab(eTray::TRAIN);
    }
    // The 20 frames let what the tap starts come to its end before engines are counted. A bare Tap
    // leaves it in progress, which the test of the double tap relies on.
    void TapItem(const std::string& id)
    {
        Tap(Find(id));
        Run(20);
    }
};
}

TEST_F(TrayTest, APieceIsInTheHandInTheFrameOfThePull)
{
    Open();
    // Marked as untried first, so that the check of ItemTried below can't pass on an older save.
    SaveManager::Instance()->Save("StraightHorizontalBuilderItemTried", false);
    const Vector2 from = Find("StraightHorizontal");
    Press(from);
    // A rise of 25 may still be a tap, one of 45 is a pull. No Run stands between the second move
    // and the look into the hand, so the piece has to be there at once.
    Move(from + Vector2{0, 25});
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0) << "it may still be a tap";
    Move(from + Vector2{0, 45});
    ASSERT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    const Ref<GridObject> piece = Layout()->TouchedGridObject().at(0);
    const Vector2 seen = OnScreen(piece->Owner()->Position());
    EXPECT_NEAR(seen.x, from.x, 30);
    EXPECT_GT(seen.y, from.y + 45) << "a little above the finger";
    EXPECT_LT(seen.y, from.y + 130);
    EXPECT_TRUE(Slot("StraightHorizontal")) << "there is always another one";
    EXPECT_TRUE(Item("StraightHorizontal")->ItemTried());

    // The finger goes to the tile itself. That the piece is held higher than the finger doesn't
    // shift the tile on which it lands.
    Move(OnScreen(TileAt(3, 2)->Owner()->Position()));
    Lift();
    EXPECT_EQ(IdAt(3, 2), "StraightHorizontal");
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
    Run(30);
    // And again.
    Build("StraightHorizontal", 4, 2);
    EXPECT_EQ(IdAt(4, 2), "StraightHorizontal");
}

TEST_F(TrayTest, AFingerThatTremblesOnItsWayStillPullsAPieceOut)
{
    Open();
    const Vector2 from = Find("StraightHorizontal");
    Press(from);
    // Three moves stay about 24 high and tremble by 1 to the side; the last one rises to 60. The
    // trembling must not settle the touch as something other than a pull before that.
    for (const Vector2 way : {Vector2{1, 24}, {2, 24}, {1, 24}, {2, 60}})
        Move(from + way);
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    Lift();
}

TEST_F(TrayTest, AFingerThatGoesSlantinglyOntoTheBoardPullsAPieceOutAndOneAlongTheRowPushesIt)
{
    Open();
    // Twenty steps of {15, 8} end 300 to the side and 160 up, those of {15, 5} 300 and 100. Both
    // rise far more than a straight pull needs, so the slope decides: about 28 degrees pulls a
    // piece out, about 18 pushes the row.
    const auto isPulledOut = [this](Vector2 step)
    {
        const Vector2 from = Find("StraightHorizontal");
        Press(from);
        for (int i = 1; i <= 20; ++i)
            Move(from + step * float(i));
        // Kept before the lift, which empties the hand. The 40 frames afterwards let things settle
        // before the next call looks for the slot.
        const bool isOut = Layout()->DraggedGridObjectsCount() > 0;
        Lift();
        Run(40);
        return isOut;
    };
    EXPECT_TRUE(isPulledOut({15, 8}));
    EXPECT_FALSE(isPulledOut({15, 5}));
}

TEST_F(TrayTest, WhatIsPulledOutInTheMiddleOfItsHopLeavesNoGiantInTheTray)
{
    Open();
    const Vector2 from = Find("StraightHorizontal");
    // Highlight makes the picture hop, and three frames later it is more than 1.2 times its size.
    // The pull comes at that moment, and the scale must still find its way back to 1.
    Slot("StraightHorizontal")->Highlight();
    Run(3);
    EXPECT_GT(Slot("StraightHorizontal")->Owner()->Child(0)->LocalScale().x, 1.2f);
    Press(from);
    Move(from + Vector2{0, 60});
    Move(OnScreen(Above(3, 2)));
    Lift();
    Run(20);
    EXPECT_NEAR(Slot("StraightHorizontal")->Owner()->Child(0)->LocalScale().x, 1, 0.01f);
}

// Its last place lies behind the tray's rim.
TEST_F(TrayTest, ALineThatIsBuiltTowardsTheChildReachesTheEdgeOfTheBoard)
{
    Open();
    // Goes from row 4 down to row 0, the nearest one. The last piece is the one that is checked,
    // as it has to be put down closest to the tray.
    for (int row = 4; row >= 0; --row)
        Build("StraightVertical", 3, row);
    EXPECT_EQ(IdAt(3, 0), "StraightVertical");
}

TEST_F(TrayTest, AFingerBetweenItsThingsLeavesTheTrackBehindItWhereItLies)
{
    Open();
    for (int column = 1; column < 7; ++column)
        Lay("StraightHorizontal", column, 0);
    Run(30);
    // As when the child has brought the board near.
    const Ref<SceneObject> camera = Layout()->GetBuilderCamera()->GetCamera()->Owner();
    // Shifts the camera by 0.05 at a time until row 0 is seen at a height of 80 or less. A press
    // at y 80 then meets the tray with the track right behind it.
    while (OnScreen(Above(3, 0)).y > 80)
        camera->SetPosition(camera->Position() + Vector3{0, 0, 0.05f});
    // Seventy presses from x 300 to 990 meet slots and the gaps between them alike. The touched
    // list is read before the lift, while the finger is still down.
    for (float x = 300; x < 1000; x += 10)
    {
        Press({x, 80});
        EXPECT_TRUE(Layout()->TouchedGridObject().empty()) << x;
        Lift();
    }
}

// It left a slot in the tray from which nothing could be taken.
TEST_F(TrayTest, AFingerThatPullsAsTheTrayComesBackLeavesNoDeadSlot)
{
    Open();
    Lay("StraightHorizontal", 3, 2);
    const Vector2 slot = Find("StraightHorizontal"), piece = OnScreen(Above(3, 2));
    // Finger 1 takes the piece on the board while finger 0 already rests on the slot, so both have
    // something to pull.
    Press(piece, 1);
    Press(slot);
    // The bin comes in place of the tray.
    for (const float way : {30.0f, 60.0f, 90.0f})
        Move(piece + Vector2{way, 0}, 1);
    ASSERT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    Run(10);
    // Both events are handed to Input before a single frame runs. The tray is thus called back in
    // the same frame in which finger 0 pulls at its slot.
    Input::LiftFinger(1);
    Input::MoveFinger(0, slot + Vector2{0, 100});
    Run(1);
    Lift();
    RunFor(1);
    // Compares all containers in the scene with the row's own list. One that exists but isn't
    // listed would be the dead slot.
    const std::vector<Ref<SceneObject>>& slots = Items()->ItemContainers();
    for (const Ref<BuilderDraggableItemContainer>& any : FindAll<BuilderDraggableItemContainer>())
        EXPECT_NE(std::ranges::find(slots, any->Owner()), slots.end()) << any->m_ItemId;
}

TEST_F(TrayTest, TheAppMayEndWhileSomethingIsInTheHand)
{
    Open();
    const Vector2 from = Find("StraightHorizontal");
    Press(from);
    Move(from + Vector2{0, 60});
    ASSERT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    // Comes with the finger down and the piece still held. Nothing is expected afterwards: getting
    // through the restart is the test.
    StartAnew();
}

TEST_F(TrayTest, OneAtATime)
{
    Open();
    const Vector2 one = Find("StraightHorizontal"), other = OnScreen(Slot("StraightVertical")->Owner());
    Press(one);
    Move(one + Vector2{0, 60});
    // The second finger makes the same rise of 60 that took the first piece out, but the hand is
    // full and the count stays 1.
    Press(other, 1);
    Move(other + Vector2{0, 60}, 1);
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    Lift(1);
    Lift();
    Run(30);
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
}

TEST_F(TrayTest, AThumbThatLeavesATabLeavesANewPieceInTheHand)
{
    Open();
    OpenTab(eTray::TRACK);
    const Vector2 tab = *FindOnScreen("Toys/Panel/Tab");
    // Finger 5 stays on the tab of the toys while finger 0 fetches a piece. It is lifted in the
    // middle of that drag.
    Input::PressFinger(5, tab);
    Run(3);
    Press(Find("StraightHorizontal"));
    for (int i = 0; i < 3; ++i)
        Move(OnScreen(TileAt(3, 2)->Owner()->Position()));
    Input::LiftFinger(5);
    Run(2);
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    Lift();
    EXPECT_EQ(IdAt(3, 2), "StraightHorizontal");
    // The lift over the tab didn't count as a tap, as a piece was being carried. With the hand
    // empty, the tap below does change the tray.
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TRACK);
    Run(20);
    Tap(tab);
    EXPECT_TRUE(RunUntil([] { return Tray()->CurrentTrayID() == eTray::TOY; }));
}

TEST_F(TrayTest, ADragThatCantEndWellIsForgotten)
{
    Open();
    BuildTrack();
    const std::string engine = "ChuffoClassic";
    const Vector2 from = Find(engine);
    Press(from);
    Move(from + Vector2{0, 60});
    EXPECT_FALSE(Item(engine)->IsAvailableToClone()) << "there is only one";
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    // The camera flies off while the finger is lifted.
    Hud()->SetCameraTransitioning(true);
    // The flag is up for the lift alone, so the drag can't end as a usual drop. Five frames later
    // all of it must be undone: hand and touched list empty, the engine on offer again, and none
    // on the track.
    Lift();
    Hud()->SetCameraTransitioning(false);
    Run(5);
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
    EXPECT_TRUE(Layout()->TouchedGridObject().empty());
    EXPECT_TRUE(Item(engine)->IsAvailableToClone());
    EXPECT_EQ(EnginesOnScreen(), 0u);
}

TEST_F(TrayTest, ATapPutsAnEngineOnTheTrackAndTakesItHome)
{
    Open();
    BuildTrack();
    const std::string engines[] = {"ChuffoClassic", "FerrowClassic", "WendleClassic", "VelmoreClassic"};
    // Its two fingers lie on two engines.
    Input::MoveMouse(Find(engines[0]) + Vector2{70, 0});
    Input::TurnWheel(-1);
    Run(30);
    EXPECT_EQ(EnginesOnScreen(), 0u) << "the wheel of the mouse is no tap";
    for (std::size_t i = 0; i < 3; ++i)
    {
        // Two taps with no frames run between them: the second must not take the engine home again
        // while the first is being carried out. After i = 0, 1 and 2 there are 1, 2 and 3 engines.
        Tap(Find(engines[i]));
        TapItem(engines[i]);
        EXPECT_EQ(EnginesOnScreen(), i + 1) << "also for who taps twice";
        EXPECT_FALSE(Item(engines[i])->IsAvailableToClone());
    }
    TapItem(engines[3]);
    EXPECT_EQ(EnginesOnScreen(), 3u) << "a fourth one has no room";
    const Vector2 fourth = Find(engines[3]);
    Press(fourth);
    Move(fourth + Vector2{0, 60});
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0) << "nor can it be pulled out";
    Lift();
    // For an engine that is on the track already the same tap means the way home: 3 become 2, and
    // its slot can be used again.
    TapItem(engines[0]);
    EXPECT_EQ(EnginesOnScreen(), 2u);
    EXPECT_TRUE(Item(engines[0])->IsAvailableToClone());
    EXPECT_TRUE(Item(engines[0])->m_ToBeDisplayed->GetBelow<ParticleSystem>()) << "its place sparkles";
}

TEST_F(TrayTest, AFingerThatRestsOnAnEngineAndTremblesHasTappedIt)
{
    Open();
    BuildTrack();
    const Vector2 finger = Find("ChuffoClassic");
    Press(finger);
    // x changes between 0 and 1 for sixty moves. Neither the long rest nor the many small moves
    // may turn the tap into a drag.
    for (int i = 0; i < 60; ++i)
        Move(finger + Vector2{float(i % 2), 0});
    Lift();
    Run(20);
    EXPECT_EQ(EnginesOnScreen(), 1u);
}

TEST_F(TrayTest, APalmThatRestsOnAnEngineBelowAFingerThatPullsAnotherOneOutHasTappedNothing)
{
    Open();
    BuildTrack();
    const Vector2 palm = Find("FerrowClassic"), finger = Find("ChuffoClassic");
    Press(palm, 1);
    Press(finger);
    // The finger rises to 300 while the palm trembles by 1 on another engine. On its own such
    // trembling ends as a tap, but here another finger is pulling at the same time.
    for (int i = 1; i <= 15; ++i)
    {
        Move(finger + Vector2{0, 20.0f * float(i)});
        Move(palm + Vector2{float(i % 2), 0}, 1);
    }
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    // Brought back to its start, so that the engine is let go over the tray and not over the
    // track. The count of 0 then speaks for both touches.
    Move(finger);
    Lift();
    Lift(1);
    Run(30);
    EXPECT_EQ(EnginesOnScreen(), 0u);
}

TEST_F(TrayTest, AFingerThatPushesTheRowToAndFroHasTappedNothing)
{
    Open();
    BuildTrack();
    const auto push = [this](const std::string& item)
    {
        const Vector2 finger = Find(item);
        Press(finger);
        // Goes 120 to the left and back, so the lift is exactly where the press was. The distance
        // between the two is 0, and only the way in between tells a push from a tap.
        for (const float way : {-60.0f, -120.0f, -60.0f, 0.0f})
            Move(finger + Vector2{way, 0});
        // At rest again, or the row would coast on.
        Run(10);
        Lift();
        Run(30);
    };
    push("FerrowClassic");
    EXPECT_EQ(EnginesOnScreen(), 0u);
    // A tap on a ground would select it, so here the selected component shows whether the push was
    // taken for one.
    OpenTab(eTray::TERRAIN);
    const std::string chosen = Items()->GetSelectedComponent()->ItemId();
    push("LongDarkGrass");
    EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), chosen);
}

// Whatever comes into sight comes from an edge, also where the row is only a little longer than the screen.
TEST_F(TrayTest, NothingInARowAppearsOutOfNothing)
{
    constexpr float STEP = 20;
    Open();
    for (const eTray tray : {eTray::TOY, eTray::TRACK})
    {
        OpenTab(tray);
        // The end clipping point gives the right edge and its negative the left one: the visible
        // part is taken to be symmetric about x = 0.
        const float right = Items()->EndClippingPoint()->Position().x;
        // How much of each is seen.
        const auto look = [&]
        {
            std::map<std::string, float> seen;
            for (const Ref<SceneObject>& slot : Items()->ItemContainers())
            {
                const Bounds bounds = BaseItemController::SlotBounds(slot);
                // The length of the slot that lies within -right and right. With right at 10, a
                // slot from 8 to 12 gives 2, and one from 12 to 16 gives -2: below zero means
                // wholly out of sight.
                seen[slot->Get<ItemContainer>()->m_ItemId] = std::min(bounds.m_Max.x, right) - std::max(bounds.m_Min.x, -right);
            }
            return seen;
        };
        float x = float(Screen::Width()) - 60;
        Press({x, 60});
        // Compares each slot before and after a step of 20. It may show less than 40 more than
        // before, with hidden ones counted as 0: one at -30 stays under 40, one at 15 under 55. An
        // id that is new to the map also starts from 0.
        for (auto before = look(); x > 60; before = look())
        {
            Move({x -= STEP, 60});
            for (const auto& [id, length] : look())
                EXPECT_LT(length, std::max(before[id], 0.0f) + 2 * STEP) << id;
        }
        Lift();
    }
}

// In long frames the row ran past it, and the child painted with its neighbour.
TEST_F(TrayTest, TheGroundThatIsTappedIsTheBrushOnASlowDeviceToo)
{
    Open();
    OpenTab(eTray::TERRAIN);
    const auto& grounds = Items()->GetScrollData()->ComponentList();
    // Takes every second ground, so that the row has to travel past a neighbour to reach the
    // tapped one.
    for (std::size_t i = 0; i < grounds.size(); i += 2)
    {
        Tap(Find(grounds[i]->ItemId()));
        // Fifteen frames of a twelfth of a second are 1.25 seconds. With so few steps the row must
        // still stop at the tapped ground and not beyond it.
        Run(15, 1 / 12.0f);
        EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), grounds[i]->ItemId());
    }
}

TEST_F(TrayTest, AFingerThatIsQuickerThanTheBrushCarriesNoTrackAway)
{
    Open();
    Lay("StraightHorizontal", 3, 2);
    Run(30);
    const auto wipe = [&]
    {
        const Vector2 from = OnScreen(Above(3, 2)), to = OnScreen(Above(5, 2));
        Press(from);
        for (int i = 1; i <= 15; ++i)
            Move(Lerp(from, to, float(i) / 15));
        Lift();
        Run(30);
    };
    // The wipe starts without waiting for the tray of grounds, and the track must stay. Under the
    // toys the very same wipe takes the piece away, which proves that the gesture is able to.
    Tap(*FindOnScreen("Terrains/Panel/Tab"));
    wipe();
    EXPECT_EQ(IdAt(3, 2), "StraightHorizontal");
    OpenTab(eTray::TOY);
    wipe();
    EXPECT_NE(IdAt(3, 2), "StraightHorizontal");
}

TEST_F(TrayTest, ATapThatSlipsChoosesItsGround)
{
    Open();
    OpenTab(eTray::TERRAIN);
    // A slip of 28 to either side is still a tap on the ground under the finger. Both directions
    // are tried, as the row could follow either way.
    for (const auto& [ground, slip] : {std::pair("ShortGreenGrass", 28.0f), {"LongDarkGrass", -28.0f}})
    {
        const Vector2 finger = Find(ground);
        Press(finger);
        Move(finger + Vector2{slip, 0});
        Lift();
        Run(30);
        EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), ground);
    }
}

// It stayed in the tray, and the child painted with another one.
TEST_F(TrayTest, AGroundThatIsPulledOntoTheBoardLikeAllElseIsChosen)
{
    Open();
    OpenTab(eTray::TERRAIN);
    for (const std::string ground : {"ShortGreenGrass", "LongDarkGrass"})
    {
        // Were the ground selected beforehand, the check after the pull would pass by itself.
        ASSERT_NE(Items()->GetSelectedComponent()->ItemId(), ground);
        const Vector2 finger = Find(ground);
        Press(finger);
        // Three moves, to {8, 60}, {24, 180} and {40, 300}: steep enough for a pull, and far onto
        // the board.
        for (const float share : {0.2f, 0.6f, 1.0f})
            Move(finger + Vector2{40, 300} * share);
        Lift();
        Run(30);
        EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), ground);
        // From now on a thumb holds the device.
        Press({20, 400}, 1);
    }
    // The thumb went down at the end of the first pass, so the second ground was pulled out with
    // it resting there. The push below is done with one finger again.
    Lift(1);

    const Vector2 finger = Find("LongDarkGrass");
    Press(finger);
    for (const float share : {0.2f, 0.6f, 1.0f})
        Move(finger + Vector2{-260, 0} * share);
    Lift();
    Run(30);
    EXPECT_NE(Items()->GetSelectedComponent()->ItemId(), "LongDarkGrass") << "the row was only pushed along";
}

TEST_F(TrayTest, APalmThatRestsOnTheTrayOfGroundsBelowAFingerThatPaintsChoosesNone)
{
    Open();
    OpenTab(eTray::TERRAIN);
    const std::string chosen = Items()->GetSelectedComponent()->ItemId();
    const Vector2 palm = Find("LongDarkGrass"), finger = OnScreen(Above(3, 1));
    // Tries both orders of lifting: with 1 the palm goes first and then the finger, with 0 the
    // other way round. 1 - liftedFirst is the number of the other one.
    for (const int liftedFirst : {1, 0})
    {
        Press(palm, 1);
        Press(finger);
        for (const float way : {20.0f, 40.0f, 60.0f})
        {
            // The finger climbs by 40, 80 and 120, the palm by 20, 40 and 60. A rise of 60 is a
            // pull elsewhere, but it chooses nothing while another finger paints.
            Move(finger + Vector2{0, 2 * way});
            Move(palm + Vector2{0, way}, 1);
        }
        Lift(liftedFirst);
        Lift(1 - liftedFirst);
        Run(30);
        EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), chosen) << liftedFirst;
    }
}

TEST_F(TrayTest, AnEngineThatIsDroppedBesideTheTrackFallsThroughToysAndPushesNone)
{
    Open();
    // The track lies in row 0, the rock on grass in row 2. The engine is let go over the rock,
    // where it has no rails below it.
    LayStraight(0);
    Lay("ShortGreenGrass", 4, 2);
    const Ref<GridObject> rock = Lay("RockFormation1", 4, 2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 0));
    Run(5);
    Press(OnScreen(engine->Owner()->Position() + Vector3{0, 0.2f, 0}));
    for (int i = 0; i < 4; ++i)
        Move(OnScreen(Above(4, 2)));
    Lift();
    // The Ref turns false once the engine is gone. The rock is looked at only then, and a body
    // that is still kinematic has not been set loose by the fall.
    EXPECT_TRUE(RunUntil([&] { return !engine; }));
    ASSERT_TRUE(rock);
    EXPECT_TRUE(rock->Get<RigidBody>()->IsKinematic());
}

TEST_F(TrayTest, WhoPinchesNeedsNoHandAndNoHandStopsAPinch)
{
    Open();
    // Returns how far the camera has come down during a pinch that opens from 100 to 400. A
    // positive number means nearer to the board.
    const auto pinch = [&]
    {
        const float before = Layout()->GetBuilderCamera()->GetCamera()->Owner()->Position().y;
        Touch("pinch 640 450 from 100 to 400 in 0.4\nwait 0.3", FRAME);
        return before - Layout()->GetBuilderCamera()->GetCamera()->Owner()->Position().y;
    };
    // Also while it carries a piece.
    for (const float seconds : {0.2f, 1.0f})
    {
        Items()->PlayDragHint("StraightHorizontal", -1, {});
        RunFor(seconds);
        ASSERT_TRUE(Items()->HintIsPlaying());
        EXPECT_GT(pinch(), 0.5f);
        EXPECT_FALSE(Items()->HintIsPlaying());
        // The opposite pinch brings the camera out again, so that the next one has room to come
        // nearer by more than 0.5.
        Touch("pinch 640 450 from 400 to 50 in 0.4\nwait 0.3", FRAME);
    }
    // The finger only wanted to push the row.
    Items()->PlayDragHint("StraightHorizontal", -1, {});
    RunFor(0.2f);
    // Pushing the row also ends the hint. The pinch after it checks that nothing of the hand is
    // left to block two fingers.
    Touch("drag 800 60 to 700 60 in 0.2\nwait 1");
    EXPECT_FALSE(Items()->HintIsPlaying());
    EXPECT_GT(pinch(), 0.5f);
}

TEST_F(TrayTest, TheHandThatShowsHowKeepsNobodyFromBuilding)
{
    Open();
    Build("StraightHorizontal", 3, 2);
    Items()->PlayDragHint("StraightHorizontal", -1, {});
    // By now the touched list holds the piece that the hand carries. That it isn't empty must not
    // keep the press below from taking the child's own piece.
    RunFor(1.5f);
    ASSERT_FALSE(Layout()->TouchedGridObject().empty()) << "it carries a piece";
    Press(OnScreen(Above(3, 2)));
    Move(OnScreen(Above(4, 2)));
    Move(OnScreen(Above(5, 2)));
    Lift();
    EXPECT_EQ(IdAt(5, 2), "StraightHorizontal");
}

TEST_F(TrayTest, ItsThingsPopOutOneAfterTheOtherAndAreThereWhateverHappens)
{
    Open();
    // Counts the slots by the scale of their item: first has those above 0.9, second the ones that
    // are still small.
    const auto sizes = [&]
    {
        std::pair<int, int> shown;
        for (const Ref<SceneObject>& slot : Items()->ItemContainers())
            ++(slot->Get<ItemContainer>()->Item()->LocalScale().x > 0.9f ? shown.first : shown.second);
        return shown;
    };
    const int count = int(Items()->ItemContainers().size());
    int ends = 0;
    Items()->PlayItemShowcaseAnimation([&] { ++ends; });
    // Touches are off while the things pop out, and must be on again both when the show ends and
    // when it is cut short.
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    RunFor(0.5f);
    EXPECT_EQ(sizes(), std::pair(1, count - 1));
    EXPECT_TRUE(RunUntil([&] { return ends > 0; }));
    Run(30);
    EXPECT_EQ(sizes(), std::pair(count, 0));
    EXPECT_TRUE(TouchManager::IsHandlingTouches());

    // The tray goes in the middle of it.
    Items()->PlayItemShowcaseAnimation([&] { ++ends; });
    RunFor(0.5f);
    // Switching the row off ends the show. Touches come back at once, the items have their full
    // size later, and the callback isn't called for it: ends stays at 1 from the first show.
    Items()->Owner()->SetActive(false);
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
    Items()->Owner()->SetActive(true);
    Run(30);
    EXPECT_EQ(sizes(), std::pair(count, 0));
    EXPECT_EQ(ends, 1);
}

TEST_F(TrayTest, StarsComeOutOfWhatWasNotTriedYet)
{
    Open();
    EXPECT_TRUE(Items()->GetTrayItemAvailability("StraightHorizontal"));
    EXPECT_FALSE(Items()->GetTrayItemAvailability("Teapot"));
    Items()->SetTrayItemAvailability("StraightHorizontal", false);
    EXPECT_FALSE(Items()->GetTrayItemAvailability("StraightHorizontal"));
    const Ref<BuilderScrollDataItem> item = Item("StraightHorizontal");
    // Counts the particle systems below the icon. An item that was tried gets none, one that
    // wasn't gets one, so the numbers are 0 and then 1.
    const auto stars = [&] { return item->IconSprite()->Owner()->GetAllBelow<ParticleSystem>().size(); };
    item->SetItemTried(true);
    item->ShowTryMeSparkles();
    EXPECT_EQ(stars(), 0u);
    item->SetItemTried(false);
    item->ShowTryMeSparkles();
    ASSERT_EQ(stars(), 1u);
    Run(10);
    EXPECT_FALSE(item->IconSprite()->Owner()->GetBelow<ParticleSystem>()->Particles().empty());
}

TEST_F(TrayTest, ATabletsEngineIsTakenWhereverItIsSeen)
{
    // Width over height. It is set before Open(), so that the board is opened in the shape of a
    // tablet.
    Screen::SetShape(4 / 3.0f);
    Open();
    BuildTrack();
    Vector2 top = Find("ChuffoClassic");
    // Keeps the x that Find gives and replaces the height. The press has to take the engine there
    // too, away from the point where tests usually touch it.
    top.y = 130;
    Press(top);
    Move(top + Vector2{0, 60});
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 1);
    Lift();
}

TEST_F(TrayTest, ATabletShowsWhichGroundIsTheBrush)
{
    Screen::SetShape(4 / 3.0f);
    Open();
    OpenTab(eTray::TERRAIN);
    const Ref<SceneObject> row = Items()->Owner(), ring = row->Child("Chosen");
    ASSERT_TRUE(ring->Get<MeshRenderer>()->IsEnabled());
    // A smaller z lies in front here. The ring has to be in between: before the body of the tray,
    // yet behind the slot of the selected ground.
    EXPECT_LT(ring->Position().z, row->Parent()->Child("Body")->Position().z) << "the tray covers it";
    EXPECT_GT(ring->Position().z, Slot(Items()->GetSelectedComponent()->ItemId())->Owner()->Position().z) << "it covers the ground";
}

TEST_F(TrayTest, AFingerThatStopsTheRowPutsNoEngineDown)
{
    Open();
    BuildTrack();
    Press({900, 60});
    // Five moves of 90, from 850 to 490, and a lift without any rest, so the row coasts on.
    for (int x = 850; x > 400; x -= 90)
        Move({float(x), 60});
    Lift();
    ASSERT_TRUE(Items()->IsScrollingMomentum());
    // The row is still moving when this tap comes. It is used up by stopping the row, and
    // whichever engine lies under it stays in the tray.
    Tap({640, 60});
    Run(20);
    EXPECT_FALSE(Items()->IsScrolling());
    EXPECT_EQ(EnginesOnScreen(), 0u);
}

TEST_F(TrayTest, AFingerThatRestsOnAnEngineThroughARidePutsNoneDown)
{
    Open("Showcase1");
    OpenTab(eTray::TRAIN);
    const std::size_t engines = EnginesOnScreen();
    ASSERT_LT(engines, 3u) << "there is room for one more";
    // Finger 0 is down on an engine in the tray when finger 1 taps the key on the board, which
    // starts the ride.
    Press(Find("FerrowClassic"));
    Press(*FindOnScreen("Engine1/Whole/Key"), 1);
    Lift(1);
    ASSERT_TRUE(RunUntil([] { return Hud()->GameMode() == eGameMode::NAVIGATION_MODE; }, 60));
    RunFor(2);
    // The press belongs to building and the lift to the ride. What was begun before the change of
    // mode must not be completed as a tap.
    Lift();
    Run(30);
    EXPECT_EQ(EnginesOnScreen(), engines);
}

TEST_F(TrayTest, AFingerThatRestsOnAPieceThroughARidePullsNoneOut)
{
    Open("Showcase1");
    const Vector2 piece = Find("StraightHorizontal");
    Press(piece);
    Press(*FindOnScreen("Engine1/Whole/Key"), 1);
    Lift(1);
    ASSERT_TRUE(RunUntil([] { return Hud()->GameMode() == eGameMode::NAVIGATION_MODE; }, 60));
    RunFor(2);
    // Rises to 250, far more than a pull needs, but with a press from before the ride.
    for (const float up : {50, 150, 250})
        Move(piece + Vector2{0, up});
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
}

TEST_F(TrayTest, AnEngineCanBeTappedWhileItsTrayComes)
{
    Open("Showcase1");
    OpenTab(eTray::TRAIN);
    const std::size_t engines = EnginesOnScreen();
    const Vector2 engine = Find("FerrowClassic");
    Tray()->CloseTray();
    RunFor(1);
    Tray()->OpenTray();
    // Stops when the slot is within 20 of its height in the open tray. IsHidden is still true
    // then, so the tap falls into the last stretch of the way.
    ASSERT_TRUE(RunUntil([&] { return std::abs(OnScreen(Slot("FerrowClassic")->Owner()).y - engine.y) < 20; }));
    ASSERT_TRUE(Tray()->IsHidden()) << "it is still on its way";
    Tap(OnScreen(Slot("FerrowClassic")->Owner()));
    Run(20);
    EXPECT_EQ(EnginesOnScreen(), engines + 1);
}

// As when a gear is met, or the last piece of a blueprint lies, while a tap on a tab changes the tray.
TEST_F(TrayTest, OneThatIsClosedInTheMiddleOfAChangeStaysSoUntilItIsOpened)
{
    Open();
    for (const eTray tray : {eTray::STUNT, eTray::TOY})
        for (const int frames : {2, 18, 24})
        {
            // Asks for the track and right away for another tray. Closing after 2, 18 or 24 frames
            // then meets the change at different stages.
            Hud()->GetTrayTabsController()->SwitchToTab(eTray::TRACK, true, false);
            Hud()->GetTrayTabsController()->SwitchToTab(tray, false, tray == eTray::TOY);
            Run(frames);
            Tray()->CloseTray();
            RunFor(3);
            // Below 0 is under the lower edge of the screen: in three seconds the unfinished
            // change has not brought the tray up again.
            EXPECT_LT(OnScreen(Items()->ItemContainers().front()).y, 0) << frames;
            Tray()->OpenTray();
            WaitForTray();
            EXPECT_EQ(Tray()->CurrentTrayID(), tray);
            EXPECT_GT(OnScreen(Items()->ItemContainers().front()).y, 0) << frames;
        }
}

// A blueprint changes the tray by itself once all of it lies on the board.
TEST_F(TrayTest, TabsCanBeTappedInTheMiddleOfAChangeThatTheGameMakes)
{
    Open();
    // Goes from the tray to the id of its button and from there to the toggle, and gives the point
    // at which that tab is seen.
    const auto tab = [](eTray tray)
    {
        const auto tabs = Hud()->GetTrayTabsController()->ToggleButtonGroup();
        return OnScreen(tabs->ToggleOf(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(tray))->Owner());
    };
    for (const eTray tapped : {eTray::STUNT, eTray::TRAIN})
        for (const int frames : {3, 18, 21, 26, 32})
        {
            OpenTab(eTray::TRACK);
            Run(20);
            Hud()->GetTrayTabsController()->SwitchToTab(eTray::STUNT, false, true);
            Run(frames);
            Tap(tab(tapped));
            RunFor(3);
            // Whichever tab was tapped, and however far the change had come, a row has to be in
            // sight after three seconds.
            EXPECT_GT(OnScreen(Items()->ItemContainers().front()).y, 0) << NameOf(tapped) << " after " << frames;
            Tap(tab(eTray::TOY));
            // Read without waiting: the id changes with the tap itself, not when the tray arrives.
            EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TOY) << NameOf(tapped) << " after " << frames;
            WaitForTray();
        }

    // The game's comes while the child's is still on its way.
    Tap(tab(eTray::STUNT));
    // Below -100 the old row is out of the way, and above -50 the new one is coming but not yet in
    // sight. The game's request falls into that gap.
    ASSERT_TRUE(RunUntil([] { return OnScreen(Items()->ItemContainers().front()).y < -100; }));
    ASSERT_TRUE(RunUntil([] { return OnScreen(Items()->ItemContainers().front()).y > -50; }));
    Hud()->GetTrayTabsController()->SwitchToTab(eTray::TRACK, false, true);
    RunFor(4);
    EXPECT_GT(OnScreen(Items()->ItemContainers().front()).y, 0);
    OpenTab(eTray::TOY);
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TOY);
}

TEST_F(TrayTest, EachShowsOnceThatItsRowCanBePushed)
{
    Open("Showcase1");
    const auto place = [] { return Items()->ItemContainers().front()->Position().x; };
    const auto open = [&](eTray tray)
    {
        const auto tabs = Hud()->GetTrayTabsController()->ToggleButtonGroup();
        Tap(OnScreen(tabs->ToggleOf(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(tray))->Owner()));
        EXPECT_TRUE(RunUntil([] { return !Tray()->IsHidden(); }));
    };
    for (const bool isFirst : {true, false})
        for (const eTray tray : {eTray::STUNT, eTray::TRAIN})
        {
            open(tray);
            const float before = place();
            Run(10);
            // Ten frames after it has opened, the row has shifted by more than 50 in the first
            // round and not in the second. The 60 frames that follow let the movement end before
            // the next tab is tapped.
            EXPECT_EQ(std::abs(place() - before) > 50, isFirst);
            Run(60);
        }
    // A row of grounds that moved by itself could change the brush, so here the selected one must
    // be the same 20 frames later.
    open(eTray::TERRAIN);
    const std::string brush = Items()->GetSelectedComponent()->ItemId();
    Run(20);
    EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), brush) << "whoever paints at once paints with one ground";
}

// The tray that comes would look for it among its own things, and log an error.
TEST_F(TrayTest, ATapOnWhatIsJustMakingWayDoesNothing)
{
    Open("Showcase1");
    OpenTab(eTray::TOY);
    const std::size_t pieces = Layout()->SnapGridObjects().size();
    // Taken while the tray of toys is open. The tap on this point follows directly on the one on
    // the tab, when the toy is still there but its tray is leaving.
    const Vector2 toy = OnScreen(Items()->ItemContainers().front());
    Tap(OnScreen(
        Hud()->GetTrayTabsController()->ToggleButtonGroup()->ToggleOf(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(eTray::TRACK))->Owner()));
    Tap(toy);
    EXPECT_EQ(Layout()->SnapGridObjects().size(), pieces);
}

TEST_F(TrayTest, EnginesThatComeHomeFlyIntoTheirTab)
{
    Open();
    BuildTrack();
    TapItem("ChuffoClassic");
    TapItem("FerrowClassic");
    OpenTab(eTray::TRACK);
    // Both are removed in one go, yet their pictures come one after the other: first
    // ChuffoClassic, then FerrowClassic in the same sprite.
    for (const eEngineId engine : {eEngineId::CHUFFO_CLASSIC, eEngineId::FERROW_CLASSIC})
        Layout()->GetTrainController()->RemoveEngineFromGrid(engine);
    const Ref<SceneObject> home = Hud()->GetTrayTabsController()->Owner()->Child("Home/Engine");
    EXPECT_TRUE(RunUntil([&] { return home->IsActive() && home->LocalScale().x > 0.9f; }));
    EXPECT_EQ(home->Get<PemboSprite>()->CurrentSprite(), "ChuffoClassic");
    EXPECT_TRUE(RunUntil([&] { return home->Get<PemboSprite>()->CurrentSprite() == "FerrowClassic"; }));
    const Ref<SceneObject> light =
        Hud()->GetTrayTabsController()->Owner()->GetBelow<CustomToggleButtonGroup>()->Owner()->Child("Engines/Ring");
    EXPECT_TRUE(light->IsActive());
    EXPECT_TRUE(RunUntil([&] { return !light->IsActive(); }));
}

// As while a bag comes.
TEST_F(TrayTest, AnEngineThatComesHomeWhileTheTabsAreAwayLeavesNoPictureBehind)
{
    Open();
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    const Ref<SceneObject> picture = tabs->Owner()->Child("Home/Engine");
    // The tabs are hidden before the engine is announced. Its picture grows all the same, above
    // 0.9 after half a second, and must have shrunk below 0.1 two seconds later.
    tabs->SetVisualActivationStatus(false);
    tabs->TrainAppearing({"ChuffoClassic"});
    RunFor(0.5f);
    EXPECT_GT(picture->LocalScale().x, 0.9f);
    RunFor(2);
    EXPECT_LT(picture->LocalScale().x, 0.1f);
}

TEST_F(TrayTest, OnlyWhatTheChildOwnsLiesInTheTray)
{
    // The lists are uneven on purpose: a string with commas, blanks, an empty entry, a repetition
    // and a number, then plain arrays, and an object where a list belongs. They are replaced
    // before Open().
    ReplaceResource("Configs/TraysDefinition.json", R"({
        "TRACK_TRAY": "StraightVertical , ,StraightHorizontal,StraightVertical, 12, Teapot",
        "STUNT_TRAY": ["EngineWashVertical", "FoundryVertical"], "ENGINES": ["ChuffoHero", "FerrowClassic", "ChuffoClassic"],
        "TOYS": {}, "TERRAINS": ["Water", "Sand"]
    })");
    WinnableObjectManager::Instance();
    Open();
    // Of six entries two are left: the empty one and the repetition drop out, 12 is logged, and
    // Teapot isn't offered among the tracks. The order is that of the first mention.
    EXPECT_EQ(Offered(), "StraightVertical StraightHorizontal");
    EXPECT_FALSE(TakeLogged().empty()) << "12 is no name";
    OpenTab(eTray::TRAIN);
    EXPECT_EQ(Offered(), "FerrowClassic ChuffoClassic");
    // Whether the foundry is in a bag isn't settled by the test, so the expected row is worked out
    // from BaggedItems: what is in a bag isn't offered.
    const std::vector<std::string> inBag = WinnableObjectManager::Instance()->BaggedItems();
    const auto isInBag = [&](const char* id) { return std::ranges::find(inBag, id) != inBag.end(); };
    OpenTab(eTray::STUNT);
    EXPECT_EQ(Offered(), isInBag("FoundryVertical") ? "EngineWashVertical" : "EngineWashVertical FoundryVertical");
    OpenTab(eTray::TOY);
    // An object instead of a list gives an empty tray and an entry in the log, but the tab still
    // opens.
    EXPECT_EQ(Offered(), "");
    EXPECT_FALSE(TakeLogged().empty());
}

TEST_F(TrayTest, TheGroundInTheMiddleIsTheOneThatIsPainted)
{
    Open();
    OpenTab(eTray::TERRAIN);
    EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), "Water");
    // Takes the offset off the tile's point, as the brush adds it to the finger's. With an offset
    // of {0, 50}, a tile seen at {600, 400} would need a tap at {600, 350}.
    const auto paint = [&](int column, int row)
    {
        // The brush is held aside, so that the finger doesn't hide it.
        Tap(OnScreen(TileAt(column, row)->Owner()->Position()) - GridPainter::BrushOffset());
        Run(20);
    };
    paint(3, 2);
    EXPECT_EQ(IdAt(3, 2), "Water");
    Tap(Find("ShortGreenGrass"));
    Run(20);
    EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), "ShortGreenGrass");
    paint(4, 2);
    EXPECT_EQ(IdAt(4, 2), "ShortGreenGrass");

    // Elsewhere, fingers don't paint; and the tray comes back as it was.
    OpenTab(eTray::TOY);
    EXPECT_FALSE(ToolProvider::GetGridPainter()->IsPainterActive());
    OpenTab(eTray::TERRAIN);
    EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), "ShortGreenGrass");
}

TEST_F(TrayTest, AFingerPaintsAllAlongTheNearEdgeOfTheBoard)
{
    Open();
    LayStraight(0);
    LayStraight(4);
    OpenTab(eTray::TERRAIN);
    // Presses at every tenth from x 0.5 to just under 7.5, with z at -0.5. The press alone has to
    // start the painting, as there is no move before the check.
    for (float x = 0.5f; x < 7.5f; x += 0.1f)
    {
        Press(OnScreen(Vector3{x, 0.2f, -0.5f}));
        EXPECT_TRUE(ToolProvider::GetGridPainter()->IsPainting()) << x;
        Lift();
    }
}

TEST_F(TrayTest, OnATabletAFingerOnTheNearestRowPaintsThatRow)
{
    Screen::SetShape(4 / 3.0f);
    Open();
    LayStraight(2);
    LayStraight(5);
    OpenTab(eTray::TERRAIN);
    for (int column = 1; column < 9; ++column)
    {
        // Here the tap is on the tile itself, with no offset taken off. In the nearest row the
        // ground has to come down under the finger, and "None" shows that the row behind it stayed
        // empty.
        Tap(OnScreen(Above(column, 0)));
        Run(20);
        EXPECT_EQ(IdAt(column, 0), "Water") << column;
        EXPECT_EQ(IdAt(column, 1), "None") << column;
    }
}

TEST_F(TrayTest, AnEmptyBoardStaysBelowTheBrushUntilItIsLifted)
{
    // The places for the finger that bring the brush over row 2. The four beginnings below differ
    // only in how the stroke starts; what follows is the same for all.
    const auto brush = [](int column) { return OnScreen(Above(column, 2)) - GridPainter::BrushOffset(); };
    const auto onTheBoard = [&] { Press(brush(1)); };
    const auto besideIt = [&] { Press(brush(0) - Vector2{200, 0}); };
    const auto whileTheHandPaints = [&]
    {
        ASSERT_TRUE(RunUntil([] { return ToolProvider::GetGridPainter()->IsPainting(); }, 700));
        Press(brush(1));
    };
    const auto withASecondFinger = [&]
    {
        Press(brush(1), 1);
        Press(brush(1));
        Lift(1);
        Run(20);
    };
    int id = 100;
    for (const auto& begin : std::vector<std::function<void()>>{onTheBoard, besideIt, whileTheHandPaints, withASecondFinger})
    {
        // Ids "101" to "104" give each beginning a board of its own, so no ground from the last
        // pass is there to satisfy the checks.
        Open(std::to_string(++id));
        OpenTab(eTray::TERRAIN);
        // All five places are worked out before the stroke. If the camera moved during it, they
        // would no longer match row 2, and the ground would land elsewhere.
        std::vector<Vector2> way;
        for (int column = 1; column < 6; ++column)
            way.push_back(brush(column));
        const Ref<SceneObject> eye = Layout()->GetBuilderCamera()->GetCamera()->Owner();
        const float height = eye->Position().y;
        begin();
        for (const Vector2 place : way)
        {
            Move(place);
            Run(20);
        }
        Lift();
        for (int column = 1; column < 6; ++column)
            EXPECT_EQ(IdAt(column, 2), "Water") << id << ": " << column;
        for (const Ref<GridObject>& ground : Layout()->SnapGridObjects())
            EXPECT_NEAR(ground->Owner()->Position().z, Above(0, 2).z, 0.1f) << id << ": no other row";
        // The camera may come nearer only once the finger is up. Its height has to be less than
        // before the stroke.
        RunFor(2);
        EXPECT_LT(eye->Position().y, height) << id << ": then it comes nearer";
    }
}

TEST_F(TrayTest, TabsThatRestKeepTheirLook)
{
    Open();
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    tabs->RemoveInteractableTabs(eTray::TOY);
    const auto tap = [&](eTray tray)
    { Tap(OnScreen(tabs->ToggleButtonGroup()->ToggleOf(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(tray))->Owner())); };
    tap(eTray::TOY);
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TRACK);
    EXPECT_TRUE(tabs->ToggleButtonGroup()->ToggleOf(1)->IsButtonOn());
    EXPECT_FALSE(tabs->ToggleButtonGroup()->ToggleOf(3)->IsButtonOn());
    // While one tray goes, no other can be asked for, and nothing is pulled out.
    tap(eTray::STUNT);
    // The id is that of the new tray from the tap on. A further tap is ignored until that tray has
    // come, and the same tap works after the wait.
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::STUNT);
    EXPECT_FALSE(TrayState::Now().m_CanDragOutBuilderItem);
    tap(eTray::TRAIN);
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::STUNT);
    WaitForTray();
    Run(10);
    tap(eTray::TRAIN);
    EXPECT_EQ(Tray()->CurrentTrayID(), eTray::TRAIN);
}

TEST_F(TrayTest, ABallRollsThroughTheLoopOnTheStuntsTabWhenItIsTapped)
{
    for (const auto& [shape, picture] : {std::pair{16 / 9.0f, "RideTab_"}, {4 / 3.0f, "RideKey_"}})
    {
        Screen::SetShape(shape);
        Open();
        const Ref<UIToggleButton> tab = Hud()->GetTrayTabsController()->ToggleButtonGroup()->ToggleOf(2);
        const Ref<PemboSprite> sprite = tab->Get<PemboSprite>();
        EXPECT_EQ(sprite->CurrentSprite(), "Tab_Stunts_Up");
        Press(OnScreen(tab->Owner()));
        EXPECT_EQ(sprite->CurrentSprite(), "Tab_Stunts_Down");
        Lift();
        // Each wait goes on from the frame in which the last picture was met, with a limit of just
        // 3. The ten pictures must therefore follow in order and without a long gap.
        for (int step = 3; step <= 12; ++step)
            EXPECT_TRUE(RunUntil([&] { return sprite->CurrentSprite() == picture + std::to_string(step); }, 3)) << picture << step;
        EXPECT_TRUE(RunUntil([&] { return sprite->CurrentSprite() == "Tab_Stunts_Up"; }, 5));
        EXPECT_EQ(Tray()->CurrentTrayID(), eTray::STUNT);
    }
}

TEST_F(TrayTest, AHandShowsHowItIsDoneAndLeavesNoTrace)
{
    Open();
    const std::size_t cameras = Camera::All().size();
    SaveManager::Instance()->Save("StraightHorizontalBuilderItemTried", false);
    Items()->PlayDragHint("StraightHorizontal", TileAt(3, 2)->TileIndex(), {});
    EXPECT_TRUE(Items()->HintIsPlaying());
    // Waits for the stages in their order: the drag has started, there is an object in the hand,
    // the hint is over. After that, tile, hand, cameras and the saved mark must be as they were
    // before.
    EXPECT_TRUE(RunUntil([] { return Items()->HintIsDragStarted(); }));
    EXPECT_TRUE(Items()->HintGridObject());
    EXPECT_TRUE(RunUntil([] { return !Items()->HintIsPlaying(); }));
    Run(30);
    EXPECT_EQ(IdAt(3, 2), "None");
    EXPECT_EQ(Layout()->DraggedGridObjectsCount(), 0);
    EXPECT_EQ(Camera::All().size(), cameras) << "one more draws what is in a hand";
    EXPECT_FALSE(Item("StraightHorizontal")->ItemTried());
    Build("StraightHorizontal", 3, 2);
    EXPECT_EQ(IdAt(3, 2), "StraightHorizontal");

    // The child takes the very thing that the hand is about to take, or carries already.
    for (const int frames : {15, 25})
    {
        // The hand aims at tile (1, 1) and the child at (4, 2), so the tiles tell whose piece was
        // put down. The two numbers of frames catch the hand before and after it takes the piece.
        Items()->PlayDragHint("StraightHorizontal", TileAt(1, 1)->TileIndex(), {});
        Run(frames);
        EXPECT_TRUE(Items()->HintIsPlaying());
        Build("StraightHorizontal", 4, 2);
        EXPECT_FALSE(Items()->HintIsPlaying());
        EXPECT_EQ(IdAt(4, 2), "StraightHorizontal") << frames;
        EXPECT_EQ(IdAt(1, 1), "None");
        // Removed again, so that the second pass finds the tile free and can't pass on the piece
        // of the first.
        TileAt(4, 2)->SnappedObject()->StartDeletionProcess(true, false);
        Run(5);
    }
}

// A small finger hardly ever comes down where the hand's has.
TEST_F(TrayTest, WhoDoesWhatTheHandShowsTakesTheSamePiece)
{
    for (const float shape : {16 / 9.0f, 4 / 3.0f})
    {
        StartAnew();
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        Screen::SetShape(shape);
        Screen::SetNextShape(shape);
        Open();
        for (const float higher : {-25.0f, 25.0f})
        {
            Find("StraightHorizontal");
            Items()->PlayDragHint("StraightHorizontal", TileAt(3, 2)->TileIndex(), {});
            // Read right after the hint has started, and through the highlight camera: this is
            // where the hand takes the piece on the screen.
            const Vector3 taken =
                Layout()->GetBuilderCamera()->HighlightCamera()->WorldToScreen(FindAll<DragHint>().front()->Owner()->Position());
            ASSERT_TRUE(RunUntil([] { return !Items()->HintIsPlaying(); }));
            // Comes down 25 below and then 25 above the hand's point. Both have to take the same
            // piece and bring it to the same tile.
            Press({taken.x, taken.y + higher});
            for (int step = 1; step <= 10; ++step)
                Move(Lerp(Vector2{taken.x, taken.y}, OnScreen(Above(3, 2)), float(step) / 10));
            Lift();
            Run(20);
            ASSERT_EQ(IdAt(3, 2), "StraightHorizontal") << higher << " at " << shape;
            TileAt(3, 2)->SnappedObject()->StartDeletionProcess(true, false);
            Run(5);
        }
    }
}

TEST_F(TrayTest, ATapOnWhatTheHandShowsDropsNothing)
{
    Open();
    // Or a finger that has rested on the slot since before.
    for (const bool hasRested : {false, true})
    {
        // In the second pass the finger is down before the hint begins, and its lift is all that
        // happens. In the first, the carried piece itself is tapped.
        if (hasRested)
            Press(Find("StraightHorizontal"));
        Run(2);
        Items()->PlayDragHint("StraightHorizontal", TileAt(3, 2)->TileIndex(), {});
        // Waits until the piece is over the board, where letting it go could put it down for good.
        ASSERT_TRUE(RunUntil([] { return Items()->HintGridObject() && Items()->HintGridObject()->IsWithinGridBounds(); }));
        hasRested ? Lift() : Tap(OnScreen(Items()->HintGridObject()->Owner()->Position() + Vector3{0, 0.1f, 0}));
        EXPECT_TRUE(Items()->HintIsPlaying()) << hasRested;
        EXPECT_TRUE(RunUntil([] { return !Items()->HintIsPlaying(); }));
        EXPECT_TRUE(Layout()->SnapGridObjects().empty()) << hasRested;
    }
}

// The finger doesn't reach through it, either.
TEST_F(TrayTest, WhoeverGrabsWhatTheHandShowsLeavesTheTrackBelowWhereItLies)
{
    Open();
    Lay("StraightVertical", 3, 2);
    Items()->PlayDragHint("StraightHorizontal", TileAt(3, 2)->TileIndex(), {});
    // True once the hand's piece is over the tile with the child's. The press then hits both at
    // one point. The object may not exist yet, so that is asked first.
    const auto isAbove = []
    {
        const Ref<GridObject> shown = Items()->HintGridObject();
        return shown && Layout()->GetGridHandler()->GetTileFromWorldPosition(shown->Owner()->Position()) == TileAt(3, 2);
    };
    ASSERT_TRUE(RunUntil(isAbove));
    Press(OnScreen(Items()->HintGridObject()->Owner()->Position() + Vector3{0, 0.1f, 0}));
    // Two columns further, the vertical piece would have left its tile if the press had taken it.
    for (const int column : {4, 5})
        Move(OnScreen(Above(column, 2)));
    Lift();
    EXPECT_TRUE(RunUntil([] { return !Items()->HintIsPlaying(); }));
    EXPECT_EQ(IdAt(3, 2), "StraightVertical");
}

// It seemed to stand there, without room for another.
TEST_F(TrayTest, AnEngineIsPutDownWhereTheHandShowsOne)
{
    Open();
    Lay("StraightHorizontal", 3, 2);
    Lay("StraightHorizontal", 5, 2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(5, 2));
    // Stops the engine, so that it stays on column 5 until the finger takes it.
    Trains()->SetTargetSpeedWithUIUpdate(0);
    OpenTab(eTray::TRAIN);
    Run(25);
    Items()->PlayDragHint("FerrowClassic", TileAt(3, 2)->TileIndex(), {});
    ASSERT_TRUE(RunUntil([] { return Items()->HintIsDragStarted(); }));
    Press(OnScreen(engine->Owner()->Position() + Vector3{0, 0.2f, 0}));
    Move(OnScreen(Above(4, 2)));
    const auto isThere = []
    {
        const Ref<GridObject> shown = Items()->HintGridObject();
        // A carried thing is held DRAG_OFFSET away from its place, so the target is that point and
        // not the tile. Less than 0.1 from it counts as there.
        return shown && Vector3::Distance(shown->Owner()->Position(), Above(3, 2) + PieceInHand::DRAG_OFFSET) < 0.1f;
    };
    ASSERT_TRUE(RunUntil(isThere));
    for (int i = 0; i < 3; ++i)
        Move(OnScreen(Above(3, 2)));
    Lift();
    // The Ref still holds, so the engine was not dropped beside the track and lost. Half a unit is
    // the room it has along column 3.
    ASSERT_TRUE(engine);
    EXPECT_NEAR(engine->Owner()->Position().x, Above(3, 2).x, 0.5f);
}

// Else it would go on as soon as a piece is touched, and that would come down elsewhere.
TEST_F(TrayTest, TheBoardStaysWhereTheChildHasBroughtItAlsoAfterAHand)
{
    Open("Showcase1");
    // Brings the camera near, and the two seconds let it come to rest. Its place is read only
    // afterwards, as it is compared exactly below.
    Touch("pinch 640 690 from 120 to 600 in 0.4\nwait 2");
    const auto eye = [] { return Layout()->GetBuilderCamera()->GetCamera()->Owner()->Position(); };
    const Vector3 near = eye();
    for (const auto& [tray, id] : {std::pair(eTray::STUNT, "StandardBoostVertical"), {eTray::TRAIN, "FerrowClassic"}})
    {
        OpenTab(tray);
        Find(id);
        Items()->PlayDragHint(id, -1, {});
        ASSERT_TRUE(RunUntil([] { return Items()->HintIsDragStarted(); })) << id;
        ASSERT_TRUE(RunUntil([] { return !Items()->HintIsPlaying(); })) << id;
        const auto pieces = Layout()->SnapGridObjects();
        // Searches the pieces by their type for the first one of track, and relies on Showcase1
        // having one.
        Press(OnScreen((*std::ranges::find(pieces, eTray::TRACK, &GridObject::GridObjectType))->Owner()->Position()));
        Run(20);
        EXPECT_EQ(eye(), near) << id;
        Lift();
    }
}

TEST_F(TrayTest, AfterAWhileTheTrayShowsByItselfWhatCanBeDone)
{
    Open();
    // Also in a row that a finger has pushed.
    Touch("drag 660 95 to 420 185 in 0.5");
    // After 150 frames it is still too early. The hint has to begin within the wait that follows,
    // and then really pull something out.
    Run(150);
    EXPECT_FALSE(Items()->HintIsPlaying());
    EXPECT_TRUE(RunUntil([] { return Items()->HintIsPlaying(); }, 100));
    EXPECT_TRUE(RunUntil([] { return Items()->HintIsDragStarted(); }, 60));
}

TEST_F(TrayTest, TheHandThatTapsATabIsGoneOnceTheChildHasTappedOne)
{
    Open();
    OpenTab(eTray::TOY);
    const auto isTapped = [] { return FindOnScreen("Mark/Rings").has_value(); };
    EXPECT_TRUE(RunUntil(isTapped, 300));
    Run(10);
    Touch("tap Tracks/Panel/Tab");
    EXPECT_FALSE(isTapped());
}

TEST_F(TrayTest, AfterAMinuteAHandPushesItAlongUntilTheChildDoes)
{
    Open();
    const auto isPushed = [] { return FindOnScreen("Swipe/Hand").has_value(); };
    Run(1100);
    EXPECT_FALSE(isPushed());
    EXPECT_TRUE(RunUntil(isPushed));
    // Here false is the good outcome: no drag hint starts while the other hand is pushing the row.
    EXPECT_FALSE(RunUntil([] { return Items()->HintIsPlaying(); }, 50)) << "a second hand";
    // For a tray whose middle is that of the screen, this is 64 above the lower edge. A press and
    // a lift are enough, with no push in between.
    Press(OnScreen(Tray()->Owner()) + Vector2{0, 64 - float(Screen::HEIGHT) / 2});
    Lift();
    Run(10);
    EXPECT_FALSE(isPushed());
}

TEST_F(TrayTest, ComesBackAsTheChildHasLeftIt)
{
    Open();
    OpenTab(eTray::TERRAIN);
    Tap(Find("ShortGreenGrass"));
    Run(20);
    // Closes the tray, lets it go for 40 frames, opens it again and returns what is selected then.
    const auto closeAndOpen = [&]
    {
        Tray()->CloseTray();
        Run(40);
        Tray()->OpenTray();
        WaitForTray();
        return Items()->GetSelectedComponent()->ItemId();
    };
    EXPECT_EQ(closeAndOpen(), "ShortGreenGrass");
    OpenTab(eTray::TRACK);
    // Moves the row away from where it starts, so that a tray that merely began anew would be
    // noticed. The choice is read only once the row is at rest.
    Items()->ScrollTo(2000, 6, true, false);
    EXPECT_TRUE(RunUntil([] { return !Items()->IsScrolling(); }));
    const std::string chosen = Items()->GetSelectedComponent()->ItemId();
    EXPECT_EQ(closeAndOpen(), chosen);
    // Each of these trays keeps its own choice: scrolling and closing the tracks has not touched
    // that of the grounds.
    OpenTab(eTray::TERRAIN);
    EXPECT_EQ(Items()->GetSelectedComponent()->ItemId(), "ShortGreenGrass");
}
}
