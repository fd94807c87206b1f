/*
 * Loads the free drive's scene and steers its one engine by touches, by the player's speed and by
 * routes, then looks at the path, speed and camera that come of it. The player holds the speed,
 * the vehicle knows its current path, and the navigation manager searches routes from where the
 * vehicle stands. Much of this takes time, so the tests step the game until a condition holds
 * before they check the rest. Paths are compared by their ids, which belong to this scene's
 * layout, so a change to its track changes the expected values.
 */
#include "core/touch/TouchManager.h"
#include "game/freedrive/AutoPilotZone.h"
#include "game/freedrive/Camera3DManager.h"
#include "game/freedrive/CameraContext.h"
#include "game/freedrive/NavigationManager.h"
#include "game/freedrive/Player.h"
#include "game/freedrive/PlayerManager.h"
#include "game/freedrive/PointOfInterest.h"
#include "game/track/TrackPath.h"
#include "game/track/VehicleBase.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"

#include <algorithm>

namespace game
{
// The railway of the free drive, with its engine and its camera.
class FreeDriveTest : public GameTest
{
protected:
    // The order matters: the player can be asked for only when the scene is there, and the vehicle
    // comes from the player.
    FreeDriveTest()
    {
        TouchManager::Instance();
        LoadScene("FreeDrive");
        m_Player = PlayerManager::Instance()->FirstPlayer();
        m_Vehicle = m_Player->Vehicle();
    }
    // A vehicle without a path gives a text that equals no id, so the conditions can call this at
    // any moment.
    std::string Path() const { return m_Vehicle->CurrentTrackPath() ? m_Vehicle->CurrentTrackPath()->Id() : "none"; }

    Ref<Player> m_Player;
    Ref<VehicleBase> m_Vehicle;
};

// Built on GameTest itself, because FreeDriveTest would already have loaded the scene. Here the
// flow has to bring both the view and the player.
TEST_F(GameTest, TheFreeDriveIsAScreenOfTheGame)
{
    FlowManager::Instance()->Launch("XML/Flow", "FREE_DRIVE");
    EXPECT_TRUE(RunUntil([] { return FlowManager::Instance()->CurrentView() && PlayerManager::Instance()->FirstPlayer(); }));
    EXPECT_EQ(FlowManager::Instance()->CurrentView()->Key(), "FREE_DRIVE");
}

TEST_F(FreeDriveTest, TheButtonDrivesIt)
{
    Run(2);
    Touch("tap 110 110");
    EXPECT_TRUE(RunUntil([&] { return Path() == "4,1:Track" || Path() == "2,1:Track"; }));
    const Ref<Camera3DManager> camera = Camera3DManager::Instance();
    EXPECT_TRUE(RunUntil([&] { return camera->SnapToPosition(); }));
    EXPECT_NEAR(Vector3::Distance(camera->CameraLookAtTarget(), m_Vehicle->Owner()->Position()), 0, 3) << "it is in sight";
}

TEST_F(FreeDriveTest, TheEngineGathersSpeedAndGoesRound)
{
    m_Player->SetTargetVelocityRatio(1);
    Run(10, 0.1f);
    // Ten steps of 0.1 make one second, so the engine gains about 2.5 in speed per second.
    EXPECT_NEAR(m_Player->CurrentVelocity(), 2.5f, 0.3f);
    EXPECT_TRUE(RunUntil([&] { return Path() == "0,1:Track" || Path() == "4,1:Track"; }));
    m_Player->SetTargetVelocityRatio(0);
    // The comparison is exact: braking must end at 0 itself and not just come close to it or swing
    // past it.
    EXPECT_TRUE(RunUntil([&] { return m_Player->CurrentVelocity() == 0; }));
    // And back.
    m_Player->SetTargetVelocityRatio(-1);
    Run(10, 0.1f);
    EXPECT_LT(m_Player->CurrentVelocity(), -1.5f);
    EXPECT_TRUE(m_Vehicle->IsGoingBackwards());
}

TEST_F(FreeDriveTest, ItTakesTheShortestWayToAPlace)
{
    const Ref<NavigationManager> routes = NavigationManager::Instance();
    routes->SearchBestPath("Bridge", m_Vehicle);
    // The whole route is compared, so a longer way to the same place would fail.
    EXPECT_EQ(routes->DestinationPathIds(), (std::vector<std::string>{"2,0:TopLeftTurn", "2,1:Track"}));
    m_Player->SetTargetVelocityRatio(1);
    EXPECT_TRUE(RunUntil([&] { return Path() == "2,1:Track"; }));

    // By way of another place it takes longer.
    routes->SearchBestPath("Bridge", "Meadow", m_Vehicle);
    // The direct way has two paths. The detour must have more than five and pass the path
    // 0,1:Track just once, so it may not run in circles.
    EXPECT_GT(routes->DestinationPathIds().size(), 5u);
    EXPECT_EQ(std::ranges::count(routes->DestinationPathIds(), "0,1:Track"), 1);
}

// The way there is broken.
TEST_F(FreeDriveTest, ASearchForAPlaceThatCannotBeReachedEnds)
{
    const Ref<NavigationManager> routes = NavigationManager::Instance();
    // Takes all connections from the paths in these two places, so that no route leads through
    // them to the harbour.
    for (const char* const end : {"2,-1", "2,0"})
        for (const Ref<TrackPath>& path : FindAll<TrackPath>())
            if (path->Id().starts_with(end))
                path->SetConnectingPaths({});
    // That this call returns at all is half of the test; the other half is that it leaves no route
    // behind.
    routes->SearchBestPath("Harbour", m_Vehicle);
    EXPECT_TRUE(routes->DestinationPathIds().empty());
}

TEST_F(FreeDriveTest, ThePointAheadLiesOnTheWay)
{
    std::optional<Vector3> found;
    const Ref<NavigationManager> routes = NavigationManager::Instance();
    // The place is handed over through this event and not as a result, so the listener must be
    // there before the search. If it isn't called, found stays empty and the test stops before it
    // is read.
    routes->m_OnPointOnTrackFound.Add(m_Player, [&](Vector3 place) { found = place; });
    routes->FindPositionFromVehicle(m_Vehicle, 0.9f);
    ASSERT_TRUE(found);
    EXPECT_NEAR(Vector3::Distance(*found, m_Vehicle->Owner()->Position()), 20, 4);
}

TEST_F(FreeDriveTest, TheHarbourBringsItToAStop)
{
    const auto zone = FindFirst<AutoPilotZone>();
    // Counts the calls, so that the end of the drive can be awaited and is seen to be reported.
    int arrivals = 0;
    zone->m_OnPlayerArrived.Add(zone, [&](Ref<Player>) { ++arrivals; });
    NavigationManager::Instance()->SearchBestPath("Harbour", m_Vehicle);
    m_Player->SetTargetVelocityRatio(1);
    EXPECT_TRUE(RunUntil([&] { return m_Player->IsAutoPilotOn(); }, 400, 0.02f));
    EXPECT_TRUE(RunUntil([&] { return arrivals == 1; }, 400, 0.02f));
    EXPECT_EQ(m_Player->CurrentVelocity(), 0);
    EXPECT_EQ(Path(), "2,-2:Track");
    EXPECT_EQ(zone->EnterFromGate(), AutoPilotZone::eGateName::GATE1);
    EXPECT_EQ(NavigationManager::Instance()->FindPointOfInterest("Harbour")->GetAutoPilotZone(), zone);

    // The zone is off now, but the siding has an end.
    m_Player->SetTargetVelocityRatio(1);
    RunFor(3);
    // Full speed is still asked for, but the engine has to stand at the end of the track.
    EXPECT_EQ(m_Player->CurrentVelocity(), 0);
    EXPECT_EQ(Path(), "2,-2:Track");
    Touch("tap 110 110\nwait 2");
    EXPECT_EQ(Path(), "2,2:BottomLeftTurn") << "the button leads out of it, backwards";
}

TEST_F(FreeDriveTest, WhoeverTakesOverFromTheAutopilotKeepsHisSpeed)
{
    const auto zone = FindFirst<AutoPilotZone>();
    NavigationManager::Instance()->SearchBestPath("Harbour", m_Vehicle);
    m_Player->SetTargetVelocityRatio(1);
    ASSERT_TRUE(RunUntil([&] { return m_Player->IsAutoPilotOn(); }, 400, 0.02f));
    // The wanted speed is still 1 from before, so the engine must drive on. After 0.2 seconds it
    // has to be faster than 1, which it would not be if the handover had stopped it.
    zone->StopAutomaticMouvement(m_Player);
    Run(10, 0.02f);
    EXPECT_FALSE(m_Player->IsAutoPilotOn());
    EXPECT_GT(m_Player->CurrentVelocity(), 1);
}

TEST_F(FreeDriveTest, ItCanBeDrivenByTaps)
{
    m_Player->SetAcceleration(90);
    // Has to undo the 90 set just before. At the usual gain of 2.5 a second, 0.4 seconds give a
    // speed of 1; with 90 it would be far from that.
    m_Player->ResetToInitialMaxVelocity();
    Run(4, 0.1f);
    EXPECT_NEAR(m_Player->CurrentVelocity(), 1, 0.1f) << "as the scene has it again";

    m_Player->SetPlayerDriveType(Player::ePlayerDriveType::TAP);
    // Takes away the speed from the first part, so that what follows comes from the tap alone.
    m_Player->SetCurrentVelocity(0);
    m_Player->OnTap();
    // A tap gives full speed at once. It still holds after 0.4 seconds and has run out completely
    // by 1 second.
    EXPECT_EQ(m_Player->CurrentVelocity(), m_Player->MaxForwardVelocity());
    Run(4, 0.1f);
    EXPECT_EQ(m_Player->CurrentVelocity(), m_Player->MaxForwardVelocity());
    Run(6, 0.1f);
    EXPECT_EQ(m_Player->CurrentVelocity(), 0);
}

TEST_F(FreeDriveTest, AnyOtherPlaceCanBeAskedFor)
{
    std::set<std::string> names;
    // Two places are left besides the harbour. If both are equally likely, the chance that 40
    // draws miss one of them is 2 in 2^40, so the test doesn't depend on luck.
    for (int i = 0; i < 40; ++i)
        names.insert(NavigationManager::Instance()->GetRandomPointOfInterest("Harbour", ePointOfInterestType::Default)->Owner()->Name());
    EXPECT_EQ(names, (std::set<std::string>{"Bridge", "Meadow"}));
}

TEST_F(FreeDriveTest, APlaneCirclesOverTheLandscape)
{
    const Ref<SceneObject> plane = m_World->Find("Plane");
    Run(1);
    const Vector3 start = plane->Position();
    RunFor(4);
    EXPECT_GT(Vector3::Distance(plane->Position(), start), 60);
    // With the 4 seconds before, this makes 7.95: the plane is far away halfway round and near its
    // start again after about 8.
    RunFor(3.95f);
    EXPECT_LT(Vector3::Distance(plane->Position(), start), 15);
}

TEST_F(FreeDriveTest, TheCameraCatchesUpAndCanBePulledAway)
{
    const Ref<Camera3DManager> camera = Camera3DManager::Instance();
    // Looks the state up anew at each call, so it gives the one that holds after the latest touch.
    const auto state = [] { return FindFirst<CameraContext>()->CurrentState()->StateId(); };
    EXPECT_TRUE(RunUntil([&] { return camera->SnapToPosition(); }));
    // The distance of 90 holds only once the camera has caught up, hence the wait before it.
    EXPECT_NEAR(Vector3::Distance(camera->GetCamera()->Owner()->Position(), m_Vehicle->Owner()->Position()), 90, 0.1f);

    const Vector3 before = camera->GetCamera()->Owner()->Position();
    Touch("drag 640 360 to 500 360 in 0.3");
    EXPECT_EQ(state(), "DRAG_STATE");
    // The finger goes 140 to the left and the camera to the right, as if the landscape were pulled
    // along.
    EXPECT_GT(camera->GetCamera()->Owner()->Position().x, before.x + 5);
    // Two fingers lead to the overview and back.
    Touch("pinch 640 360 from 300 to 60 in 0.3");
    EXPECT_EQ(state(), "ZOOM_OUT_STATE");
    Touch("pinch 640 360 from 60 to 300 in 0.3");
    EXPECT_EQ(state(), "FOLLOW_STATE");
}
}
