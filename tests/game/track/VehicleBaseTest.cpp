/*
 * Drives a bare vehicle over three joined pieces that reach from x -1.5 to 1.5, with borders at
 * -0.5 and 0.5. It starts at 0.2 and looks to the right, so the expected places can be worked out
 * by adding distances. The tests look ahead without moving, hold the vehicle back, send it along a
 * route and switch it to a side path.
 */
#include "tests/support/TrackTest.h"

namespace game
{
// Three plain pieces in a row, and a vehicle that looks to the right on the middle one.
class VehicleBaseTest : public TrackTest
{
protected:
    VehicleBaseTest()
    {
        const Ref<TrackPiece> left = Place("StraightHorizontal", {-1, 0, 0}), right = Place("StraightHorizontal", {1, 0, 0});
        m_Middle = Instantiate(Load<SceneObject>("Railway/Siding"))->Get<TrackPiece>();
        // Has to come after all three pieces are placed, as it links only the ends that exist by
        // then.
        JoinAll();
        m_Left = PathOf(left);
        m_Right = PathOf(right);
        m_Vehicle = Make<VehicleBase>("Vehicle");
        m_Vehicle->Owner()->SetForward({1, 0, 0});
        m_Vehicle->InitPosition(PathOf(m_Middle), {0.2f, 0, 0});
    }

    Ref<TrackPiece> m_Middle;
    Ref<TrackPath> m_Left, m_Right;
    Ref<VehicleBase> m_Vehicle;
};

TEST_F(VehicleBaseTest, LooksAheadAlongTheTrack)
{
    struct sCase
    {
        // The distance to look, and the x where that should end. From 0.2, 0.5 gives 0.7 on the
        // right piece. 5 is cut off at the last end, 1.5, and marked as the end. Negative
        // distances look behind.
        float m_Distance, m_X;
        Ref<TrackPath> m_Path;
        bool m_IsEnd;
    };
    for (const sCase& each : {sCase{0.1f, 0.3f, PathOf(m_Middle), false},
                              {0.5f, 0.7f, m_Right, false},
                              {5, 1.5f, m_Right, true},
                              {-0.1f, 0.1f, PathOf(m_Middle), false},
                              {-1, -0.8f, m_Left, false},
                              {-5, -1.5f, m_Left, true}})
    {
        SCOPED_TRACE(each.m_Distance);
        const auto ahead = m_Vehicle->GetAheadPosition(each.m_Distance);
        ASSERT_TRUE(ahead);
        EXPECT_EQ(ahead->m_Path, each.m_Path);
        EXPECT_NEAR(ahead->m_Position.x, each.m_X, 0.02f);
        EXPECT_EQ(ahead->m_IsEnd, each.m_IsEnd);
    }
    EXPECT_NEAR(m_Vehicle->Owner()->Position().x, 0.2f, 0.02f) << "it has only looked";

    // Three steps reach 1.4. The fourth goes past the end at 1.5, and the vehicle then has no
    // path.
    while (m_Vehicle->CurrentTrackPath())
        m_Vehicle->MoveBy(0.4f);
    EXPECT_FALSE(m_Vehicle->GetAheadPosition(1)) << "off the track there is no way on";
}

TEST_F(VehicleBaseTest, HeldBackItStaysOnItsPathUntilItIsSentSomewhere)
{
    m_Vehicle->SetGoingBackwards(true);
    m_Vehicle->ForceStopBackwards();
    EXPECT_TRUE(m_Vehicle->MoveBy(-1));
    EXPECT_EQ(m_Vehicle->CurrentTrackPath(), PathOf(m_Middle));
    // A free vehicle would have come to -0.8 on the left piece. Held back, it stops where its own
    // piece ends.
    EXPECT_NEAR(m_Vehicle->Owner()->Position().x, -0.5f, 0.01f);

    m_Vehicle->SetGoingBackwards(false);
    m_Vehicle->SetDestinationPathIds({m_Right->Id()});
    m_Vehicle->MoveBy(2);
    EXPECT_EQ(m_Vehicle->CurrentTrackPath(), m_Right);
    m_Vehicle->SetGoingBackwards(true);
    // The same move as before now crosses to the next piece, as the hold ended when the vehicle
    // was sent on its way.
    m_Vehicle->MoveBy(-1);
    EXPECT_EQ(m_Vehicle->CurrentTrackPath(), PathOf(m_Middle));
}

TEST_F(VehicleBaseTest, WhoTurnsBackComesToItsRouteAgain)
{
    m_Vehicle->SetDestinationPathIds({m_Right->Id()});
    m_Vehicle->SetGoingBackwards(true);
    m_Vehicle->MoveBy(-1);
    EXPECT_EQ(m_Vehicle->CurrentTrackPath(), m_Left);
    // It stands at -0.8, so one unit ahead is 0.2, on the middle piece.
    EXPECT_EQ(m_Vehicle->GetAheadPosition(1)->m_Path, PathOf(m_Middle)) << "it looks where it will go";
    m_Vehicle->SetGoingBackwards(false);
    m_Vehicle->MoveBy(1);
    m_Vehicle->MoveBy(1);
    EXPECT_EQ(m_Vehicle->CurrentTrackPath(), m_Right);
    // The first move brings it back to 0.2 and the second to 1.2. The id leaves the route once its
    // path is reached.
    EXPECT_TRUE(m_Vehicle->DestinationPathIds().empty());
}

TEST_F(VehicleBaseTest, TakesAnotherWayThroughItsPiece)
{
    const Ref<TrackPath> track = PathOf(m_Middle), beside = PathOf(m_Middle, "Beside");
    m_Vehicle->UseAlternatePath("above");
    // A name that matches no path of the piece must leave the vehicle where it is.
    EXPECT_EQ(m_Vehicle->CurrentTrackPath(), track) << "there is none";
    m_Vehicle->UseAlternatePath("beside");
    EXPECT_EQ(m_Vehicle->CurrentTrackPath(), beside);
    m_Vehicle->MoveBy(0.05f);
    // The plain track runs along z 0, so this shows that the vehicle itself has moved over and not
    // just changed its path.
    EXPECT_GT(m_Vehicle->Owner()->Position().z, 0.1f);
    m_Vehicle->MoveBy(0.5f);
    EXPECT_EQ(m_Vehicle->CurrentTrackPath(), m_Right) << "it leads on like the first";
}
}
