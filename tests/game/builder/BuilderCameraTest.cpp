/*
 * Checks how the camera over the building board moves: by itself to show the pieces, under one
 * finger that pans, and under two that pinch. Touches are fed in frame by frame or as small
 * scripts, and the eye's place is compared before and after. Since the same glass also moves
 * pieces, many tests mix the two and check that neither disturbs the other. Screen places depend
 * on the camera, so they are worked out after it has settled, just before they are touched.
 */
#include "engine/render/Screen.h"
#include "game/builder/camera/BuilderCameraTouchHandler.h"
#include "tests/support/BoardTest.h"

namespace game
{
namespace
{
// It hides what lies lower on the screen.
constexpr float TRAY = 150;

class BuilderCameraTest : public BoardTest
{
protected:
    BuilderCameraTest() { Layout()->SetIsCameraAutoZooming(true); }

    Ref<BuilderCamera> Camera() { return Layout()->GetBuilderCamera(); }
    Vector3 Eye() { return Camera()->GetCamera()->Owner()->Position(); }
    // Done when two looks in a row give the very same place. A camera that hasn't begun its move
    // yet counts as settled too, so the move must be under way before this is called.
    void Settle()
    {
        Vector3 before;
        EXPECT_TRUE(RunUntil([&] { return std::exchange(before, Eye()) == before; }));
    }
    bool IsInSight(int column, int row)
    {
        // A tile is one unit wide with its middle at whole numbers, so its corners lie half a unit
        // to each side.
        for (const Vector3 corner : {Vector3{-0.5f, 0, -0.5f}, {0.5f, 0, -0.5f}, {-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}})
        {
            // Clamping leaves a point on the screen as it is, so a difference means that this
            // corner is outside. A point right on the border still counts as seen.
            const Vector2 point = OnScreen(Above(column, row) + corner);
            if (point != Vector2{std::clamp(point.x, 0.0f, float(Screen::Width())), std::clamp(point.y, 0.0f, float(Screen::HEIGHT))})
                return false;
        }
        return true;
    }
    // Where the eye was after each frame of a finger's way on the empty board, and after it was lifted.
    std::vector<Vector3> Pan(Vector2 from, Vector2 step, float frame = 1 / 60.0f)
    {
        // Gives 41 places: seen[0] is from before the touch, and seen[i + 1] from after frame i.
        std::vector<Vector3> seen{Eye()};
        Input::PressFinger(0, from);
        for (int i = 0; i < 40; ++i)
        {
            Run(1, frame);
            seen.push_back(Eye());
            // What is set here is first seen by the next frame. So the 20 moves can show from
            // seen[2] to seen[21], and the lift from seen[22] on.
            if (i < 20)
                Input::MoveFinger(0, from += step);
            if (i == 20)
                Input::LiftFinger(0);
        }
        return seen;
    }
    // Fingers 1 and 2, which lie there already.
    void Spread(Vector2 first, Vector2 firstStep, Vector2 second, Vector2 secondStep)
    {
        // Both fingers are moved before the frame runs, so the camera never sees one a step ahead
        // of the other.
        for (int step = 1; step <= 12; ++step)
        {
            Input::MoveFinger(1, first + firstStep * float(step));
            Input::MoveFinger(2, second + secondStep * float(step));
            Run(1, FRAME);
        }
        Input::LiftFinger(1);
        Input::LiftFinger(2);
    }
};
}

TEST_F(BuilderCameraTest, KeepsAllPiecesInSightAndComesNearForFew)
{
    // Taken while the board is empty, so this is the height from which the whole of it is seen.
    const float far = Eye().y;
    Drop("StraightHorizontal", 3, 2);
    Settle();
    const float near = Eye().y;
    EXPECT_LT(near, far - 2);
    EXPECT_TRUE(IsInSight(3, 2));

    Drop("StraightHorizontal", 5, 3);
    Settle();
    EXPECT_GT(Eye().y, near);
    EXPECT_LT(Eye().y, far);
    EXPECT_TRUE(IsInSight(3, 2) && IsInSight(5, 3));

    // Pieces in opposite corners need the whole board, so the eye must be back at its first
    // height, and the two corners without pieces are in sight as well.
    Drop("StraightHorizontal", 0, 0);
    Drop("StraightHorizontal", 7, 4);
    Settle();
    EXPECT_NEAR(Eye().y, far, 0.01f);
    EXPECT_TRUE(IsInSight(0, 0) && IsInSight(7, 0) && IsInSight(0, 4) && IsInSight(7, 4));
}

TEST_F(BuilderCameraTest, ShowsWhereTheTrackGoesOnBeforeADeepPiece)
{
    Drop("StandardLoopVertical", 3, 2);
    Settle();
    // Row 0 is two rows in front of the piece, so lower on the screen, where the tray could cover
    // it.
    EXPECT_GT(OnScreen(Above(3, 0)).y, TRAY);
}

// It has hardly begun to go back. Else it would go all the way, and come near again with the next pan.
TEST_F(BuilderCameraTest, StaysNearTheOnlyPieceWhenThatIsQuicklyMoved)
{
    Drop("StraightHorizontal", 3, 2);
    Settle();
    const float near = Eye().y;
    Touch("drag " + Text(OnScreen(Above(3, 2))) + " to " + Text(OnScreen(Above(4, 2))) + " in 0.1", FRAME);
    Settle();
    EXPECT_EQ(IdAt(4, 2), "StraightHorizontal");
    // One column further changes where the eye is, not how high, so any other height means that
    // the view changed on the way.
    EXPECT_NEAR(Eye().y, near, 0.01f);
}

// Else it would go on as soon as a piece is touched, and that would come down elsewhere.
TEST_F(BuilderCameraTest, GoesBackToItsEndAlsoWhenATabIsTappedMeanwhile)
{
    const Vector3 whole = Eye();
    Drop("StraightHorizontal", 0, 0);
    Settle();
    // Makes sure that the camera really came near. Otherwise it would have no way back that could
    // be interrupted.
    ASSERT_LT(Eye().y, whole.y - 2);
    // The second corner sends the camera back to the whole view. After three frames it is still on
    // its way when the dragged objects are cleared.
    Drop("StraightHorizontal", 7, 4);
    Run(3);
    Layout()->ClearAllDraggedObjects();
    Settle();
    EXPECT_NEAR(Vector3::Distance(Eye(), whole), 0, 0.01f);
}

TEST_F(BuilderCameraTest, FollowsAFingerGlidesOnAndStopsSoftlyAtTheEdge)
{
    Drop("StraightHorizontal", 3, 2);
    Settle();
    // The finger goes 20 times 12 pixels to the left and takes the board with it, so the eye moves
    // to the right.
    const std::vector<Vector3> way = Pan({1000, 150}, {-12, 0});
    EXPECT_GT(way[20].x, way[0].x + 0.2f);
    // way[22] is the first place after the finger was lifted, so whatever is added later is
    // gliding.
    EXPECT_GT(way.back().x, way[22].x) << "it glides on";
    EXPECT_NEAR(way.back().z, way[0].z, 0.01f);
    Settle();
    const float there = Eye().x;
    // 24 pixels in 1/30 second are as fast as 12 in 1/60, 720 pixels a second, but 20 such steps
    // go twice as far, 480 pixels instead of 240. So the eye ends about as far to the left of its
    // start as it was to the right.
    Pan({300, 150}, {24, 0}, 1 / 30.0f);
    Settle();
    EXPECT_NEAR(there - Eye().x, 2 * (there - way[0].x), 0.3f) << "twice the way, and slow devices glide as far as fast ones";

    // However often a child pans, it neither leaves the board nor ever goes back.
    for (int i = 0; i < 12; ++i)
    {
        // Each pan pushes 600 pixels towards the right edge, far more than the board has left
        // after the first few. The tiny margin below is for rounding. A view that springs back
        // from the edge would fail.
        const std::vector<Vector3> more = Pan({1000, 150}, {-30, 0});
        for (std::size_t j = 1; j < more.size(); ++j)
            EXPECT_GE(more[j].x, more[j - 1].x - 0.0001f);
    }
    EXPECT_GT(Eye().x, 5);
    EXPECT_LE(Eye().x, 7);
    const float edge = Eye().x;
    // If pans beyond the edge were added up, this one would first have to use up that surplus and
    // the eye would stand still.
    EXPECT_LT(Pan({300, 150}, {12, 0}).back().x, edge - 0.2f) << "and it comes back at once";
}

TEST_F(BuilderCameraTest, APieceThatIsCarriedToTheEdgeTakesTheViewAlong)
{
    Drop("StraightHorizontal", 2, 2);
    const Ref<GridObject> piece = Drop("StraightHorizontal", 3, 2);
    Settle();
    const float before = Eye().x;
    Vector2 finger = OnScreen(piece->Owner()->Position());
    Input::PressFinger(0, finger);
    // The finger goes 20 pixels a frame and stops within 40 pixels of the right edge, where it
    // then rests for 20 frames. The view has to move under it by itself.
    for (; finger.x < float(Screen::Width()) - 40; finger.x += 20)
    {
        Input::MoveFinger(0, finger);
        Run(1);
    }
    Run(20);
    EXPECT_GT(Eye().x, before + 0.5f);
    Input::LiftFinger(0);
    Run(2);
}

TEST_F(BuilderCameraTest, APieceThatIsHeldStillAtTheEdgeIsCarriedOn)
{
    Drop("StraightHorizontal", 4, 2);
    Drop("StraightHorizontal", 5, 2);
    Settle();
    // Each short pan moves the board up to 100 pixels to the right, until column 5 is less than 60
    // pixels from the edge. It gives up after 20 pans instead of running forever.
    for (int i = 0; i < 20 && OnScreen(Above(5, 2)).x < float(Screen::Width()) - 60; ++i)
        Pan({300, 150}, {5, 0});
    Settle();
    const Vector2 finger = OnScreen(Above(5, 2));
    // The finger goes 32 pixels towards the edge and waits there, then comes back by 14 before it
    // is lifted.
    Touch("down 1 " + Text(finger) + "\nmove 1 " + Text(finger + Vector2{32, 0}) + "\nwait 0.4");
    // No hand is quite still.
    Touch("move 1 " + Text(finger + Vector2{18, 0}) + "\nup 1");
    Run(2);
    // The tile is empty but both pieces are still on the board, so the piece was carried to
    // another tile and not lost.
    EXPECT_EQ(IdAt(5, 2), "None");
    EXPECT_EQ(Layout()->SnapGridObjects().size(), 2U);
}

// Else the next pan would begin somewhere else.
TEST_F(BuilderCameraTest, FingersThatRestOnTheBoardOnItsWayLetItArrive)
{
    for (const bool isPinch : {true, false})
    {
        const Ref<GridObject> track = Drop("StraightHorizontal", 3, 2);
        // Four frames are too few to arrive, so the fingers below come down while the camera is
        // moving.
        Run(4);
        // The two fingers stay 200 pixels apart and so ask for no other height. The single one
        // moves just 8 pixels, little enough for a tap.
        if (isPinch)
            Touch("down 1 500 150\ndown 2 700 150\nwait 0.1\nup 1\nup 2");
        else
            Touch("down 1 " + Text(OnScreen(Above(3, 2))) + "\nmove 1 " + Text(OnScreen(Above(3, 2)) + Vector2{8, 0}) + "\nup 1");
        Settle();
        const Vector3 there = Eye();
        // The only piece is in column 3, so that is where the camera has to arrive in spite of the
        // touch.
        EXPECT_NEAR(there.x, 3, 0.01f);
        const std::vector<Vector3> way = Pan({640, 150}, {-6, 0});
        for (const Vector3& eye : way)
            EXPECT_NEAR(eye.y, there.y, 0.1f) << isPinch;
        EXPECT_GT(way.back().x - there.x, 0.3f) << "the board can be moved after " << (isPinch ? "a pinch" : "a tap");
        // Without the track the view goes back to the empty board, so the second round starts like
        // the first.
        track->StartDeletionProcess(false, false);
        Settle();
    }
}

TEST_F(BuilderCameraTest, TwoFingersBringNearerWhatLiesBetweenThem)
{
    const float far = Eye().y;
    const Vector2 middle = OnScreen(Above(5, 2));
    Touch("pinch " + Text(middle) + " from 100 to 400 in 0.5");
    Settle();
    EXPECT_LT(Eye().y, far - 1);
    EXPECT_TRUE(IsInSight(5, 2));
    // The middle of the columns 0 to 7 is 3.5, so the eye has moved well towards the fingers at
    // column 5.
    EXPECT_GT(Eye().x, 4.2f);

    Touch("pinch 640 360 from 500 to 60 in 0.5");
    Settle();
    EXPECT_NEAR(Eye().y, far, 0.01f);
    EXPECT_NEAR(Eye().x, 3.5f, 0.01f);

    // Fingers that were down when touches ended don't pinch with later ones.
    Input::PressFinger(0, middle);
    Run(1);
    Camera()->BuilderCameraTouchHander()->DeactivateTouch();
    Input::LiftFinger(0);
    Run(1);
    Camera()->BuilderCameraTouchHander()->ActivateTouch();
    Input::PressFinger(1, middle + Vector2{50, 0});
    Run(1);
    EXPECT_FALSE(Camera()->IsPinchZooming());
    Input::LiftFinger(1);
    Run(1);
}

// Else the next pan would lead there first.
TEST_F(BuilderCameraTest, ATouchedPieceEndsAQuickPinchWhereTheBoardIs)
{
    // The two corner pieces keep the view whole, so only the pinch can bring the board nearer. The
    // third piece is there to be tapped.
    Drop("StraightHorizontal", 0, 0);
    Drop("StraightHorizontal", 7, 4);
    Drop("StraightHorizontal", 5, 3);
    Settle();
    Touch("pinch " + Text(OnScreen(Above(5, 2))) + " from 100 to 300 in 0.1", 1 / 60.0f);
    // The fingers are gone after 0.1 seconds, but the zoom has to be still running, or the tap
    // would have nothing to end.
    ASSERT_TRUE(Camera()->IsPinchZooming());
    Touch("tap " + Text(OnScreen(Above(5, 3))), 1 / 60.0f);
    // There is no Settle before this on purpose: it would let a zoom that hasn't ended arrive
    // unnoticed.
    const float there = Eye().y;
    for (const Vector3& eye : Pan({640, 30}, {-20, 0}))
        EXPECT_NEAR(eye.y, there, 0.1f);
}

TEST_F(BuilderCameraTest, APinchThatBeginsBesideAPieceLeavesItThere)
{
    Drop("StraightHorizontal", 3, 2);
    Drop("StraightHorizontal", 4, 2);
    const Ref<GridObject> toy = Lay("Cottage1", Above(4, 2) + Vector3{0.3f, 0, 0.3f});
    Settle();
    // The toy stands to the back right of the tile's middle and this finger comes down to the
    // front left, so it is on the track. The other finger starts 130 pixels lower.
    const Vector2 piece = OnScreen(Above(4, 2) - Vector3{0.3f, 0, 0.3f}), beside = piece + Vector2{30, -130};
    Input::PressFinger(1, beside);
    Run(2, FRAME);
    Input::PressFinger(2, piece);
    // A small child's fingers rest first.
    RunFor(2);
    // One finger goes 60 pixels down and the other 180 up, so their heights differ by 370 pixels
    // in the end instead of 130. The second leaves the tile that it came down on.
    Spread(beside, {0, -5}, piece, {0, 15});
    RunFor(2);
    EXPECT_EQ(IdAt(4, 2), "StraightHorizontal");
    // A Ref turns false once its object is gone, so this says that the toy is still there.
    EXPECT_TRUE(toy);
}

TEST_F(BuilderCameraTest, APinchThatEndsWithinALongFrameLeavesThePieceBelowItThere)
{
    Drop("StraightHorizontal", 3, 2);
    Drop("StraightHorizontal", 4, 2);
    Settle();
    const Vector2 piece = OnScreen(Above(4, 2)), beside = piece + Vector2{0, 100};
    Input::PressFinger(1, piece);
    Run(1);
    // The second finger's touch, both moves and the first lift all come before the next frame,
    // which lasts half a second. The pinch has to be recognised although no frame shows both
    // fingers at rest.
    Input::PressFinger(2, beside);
    Input::MoveFinger(1, piece - Vector2{0, 130});
    Input::MoveFinger(2, beside + Vector2{0, 130});
    Input::LiftFinger(1);
    Run(2, 0.5f);
    Input::LiftFinger(2);
    RunFor(2);
    EXPECT_EQ(IdAt(4, 2), "StraightHorizontal");
}

// It would leave its train.
TEST_F(BuilderCameraTest, APinchThatBeginsOnACarDoesNotLiftIt)
{
    LayStraight(2);
    // The second of the train's vehicles, so there is one that it could be parted from.
    const Ref<BasicTrain> car = PutTrain(Above(5, 2), EAST)[1];
    bool isLifted = false;
    car->m_OnTakenOffTrack.Add(car, [&](Ref<BasicTrain>) { isLifted = true; });
    Settle();
    // A little above the car's foot, so that the finger meets the car and not the rail below.
    const Vector2 on = OnScreen(car->Owner()->Position() + Vector3{0, 0.2f, 0}), beside = on + Vector2{0, 120};
    Touch("down 1 " + Text(on) + "\ndown 2 " + Text(beside) + "\nwait 0.4");
    // The car must be in the finger's hold before the pinch begins. Otherwise the test would pass
    // without showing anything.
    ASSERT_EQ(Layout()->TouchedGridObject(), std::vector{car->Owner()->Get<GridObject>()});
    Spread(on, {0, -6}, beside, {0, 6});
    Run(1);
    EXPECT_FALSE(isLifted);
}

TEST_F(BuilderCameraTest, AThirdFingerHasNoPartInAPinch)
{
    struct sCase
    {
        const char* m_What;
        Vector2 m_Place;
        bool m_IsFirst, m_IsShort;
    };
    const Vector2 middle = OnScreen(Above(2, 2));
    for (const auto& [what, place, isFirst, isShort] : {sCase{"a thumb that holds the tablet", {30, middle.y}, true, false},
                                                        sCase{"a palm that comes down at the other side", {1250, middle.y}, false, false},
                                                        sCase{"a palm below the fingers", middle + Vector2{150, -150}, false, false},
                                                        sCase{"a palm that brushes the glass", {1250, middle.y}, false, true}})
    {
        SCOPED_TRACE(what);
        const float far = Eye().y;
        // Finger 0 is the one that doesn't belong to the pinch. Depending on the case it comes
        // before or after the other two.
        const auto rest = [&, place = place]
        {
            Input::PressFinger(0, place);
            Run(2);
        };
        if (isFirst)
            rest();
        // The left one comes last.
        Input::PressFinger(1, middle + Vector2{40, 0});
        Run(2);
        Input::PressFinger(2, middle - Vector2{40, 0});
        Run(2);
        if (!isFirst)
            rest();
        // Here the extra finger is gone before the pinch moves, and must not have spoilt it for
        // the two that stay.
        if (isShort)
        {
            Input::LiftFinger(0);
            Run(2);
        }
        // The two fingers go from 80 pixels apart to 380, each by 10 pixels a frame.
        for (int step = 1; step <= 15; ++step)
        {
            Input::MoveFinger(1, middle + Vector2{40 + 10.0f * float(step), 0});
            Input::MoveFinger(2, middle - Vector2{40 + 10.0f * float(step), 0});
            Run(1);
        }
        for (const int finger : {1, 2, 0})
            Input::LiftFinger(finger);
        Settle();
        EXPECT_LT(Eye().y, far - 1);
        EXPECT_FALSE(Camera()->IsPinchZooming());
        // Pinching together brings back the whole view, so each case starts from the same height.
        Touch("pinch 640 360 from 500 to 60 in 0.5");
        Settle();
        EXPECT_NEAR(Eye().y, far, 0.01f);
    }
}

TEST_F(BuilderCameraTest, QuickFingersBringTheBoardAsNearAsSlowOnes)
{
    const std::string middle = Text(OnScreen(Above(5, 2)));
    std::vector<float> heights;
    for (const char* const seconds : {"0.1", "1"})
    {
        // Both pinches double the distance from 100 to 200 pixels, so just the time differs: a
        // tenth of a second against a whole one.
        Touch("pinch " + middle + " from 100 to 200 in " + seconds, 1 / 60.0f);
        // Before it has arrived, two fingers only touch the glass.
        Touch("down 1 600 360\ndown 2 700 360\nup 1\nup 2", 1 / 60.0f);
        Settle();
        EXPECT_FALSE(Camera()->IsPinchZooming()) << "and the board can be moved";
        heights.push_back(Eye().y);
        Touch("pinch 640 360 from 500 to 60 in 0.5");
        Settle();
    }
    EXPECT_NEAR(heights[0], heights[1], 0.1f);
    // By now the eye is back at its full height. This rules out that the two heights are alike
    // because neither pinch did anything.
    EXPECT_LT(heights[0], Eye().y - 0.5f);
}

TEST_F(BuilderCameraTest, ABoardFromAnotherScreenStandsOnItsTableAndIsSeenWhole)
{
    std::map<int, std::set<float>> tables;
    for (const float shape : {4 / 3.0f, 16 / 10.0f, 16 / 9.0f, 21 / 9.0f})
        for (const GridSize size : {GridSize{8, 5}, GridSize{9, 6}})
        {
            SCOPED_TRACE(std::to_string(shape) + " " + std::to_string(size.m_GridWidth));
            // The shape is set before the board is opened, so that the board is laid out for that
            // screen.
            Screen::SetShape(shape);
            OpenEmpty(size);
            const int right = size.m_GridWidth - 1, back = size.m_GridDepth - 1;
            EXPECT_TRUE(IsInSight(0, 0) && IsInSight(right, 0) && IsInSight(0, back) && IsInSight(right, back));
            const Bounds surface = Layout()->GetGrid()->GridVisual()->WorldBounds();
            EXPECT_GT(OnScreen(surface.m_Min).y, TRAY);
            // A set keeps equal scales once. One entry after four screen shapes means that the
            // scale depends on the board's size and not on the screen.
            tables[size.m_GridWidth].insert(Layout()->TableScale());
            // Tiles have their middles at whole numbers, so the surface begins half a unit before
            // column 0 and ends half a unit after the last, at 7.5 for a board of 8.
            EXPECT_NEAR(surface.m_Min.x, -0.5f, 0.1f);
            EXPECT_NEAR(surface.m_Min.z, -0.5f, 0.1f);
            EXPECT_NEAR(surface.m_Max.x, float(right) + 0.5f, 0.1f);
            EXPECT_NEAR(surface.m_Max.z, float(back) + 0.5f, 0.1f);
        }
    EXPECT_TRUE(tables[8].size() == 1 && tables[9].size() == 1 && *tables[8].begin() < *tables[9].begin()) << "each has its table";
}

TEST_F(BuilderCameraTest, WhoeverWaitsForTheWholeViewHearsOfItOnce)
{
    int calls = 0;
    const auto count = [&] { ++calls; };
    const Vector3 whole = Eye();
    // With false the call comes at once if the view is there already. With true it comes later
    // even then, which is why the count stays at 1 until frames have run.
    Camera()->ResetCameraToMaxZoomOut(1, count, false);
    EXPECT_EQ(calls, 1) << "it is there already";
    Camera()->ResetCameraToMaxZoomOut(1, count, true);
    EXPECT_EQ(calls, 1);
    Run(25);
    EXPECT_EQ(calls, 2);

    Drop("StraightHorizontal", 3, 2);
    Settle();
    Camera()->ResetCameraToMaxZoomOut(1, count, false);
    // A child goes on playing meanwhile.
    Pan({1000, 150}, {-12, 0});
    // The pan and its end both fall into the time of the reset. It still has to arrive at the
    // whole view and call once.
    Camera()->StopCameraDrag();
    Run(25);
    EXPECT_EQ(calls, 3);
    EXPECT_NEAR(Vector3::Distance(Eye(), whole), 0, 0.001f);

    // Also when somebody else asks for it meanwhile.
    for (const bool isThere : {false, true})
    {
        if (!isThere)
        {
            Drop("StraightHorizontal", 4, 2);
            Settle();
        }
        calls = 0;
        Camera()->ResetCameraToMaxZoomOut(1, count, true);
        Run(5);
        // The second request brings no callback of its own. It must neither swallow the first
        // one's nor make it come twice.
        Camera()->ResetCameraToMaxZoomOut(0.5f, nullptr, false);
        Run(25);
        EXPECT_EQ(calls, 1) << isThere;
    }
}
}
