// Whatever a child has done: once it takes its hands off, its engines drive on their rails, and a ride shows them.
#include "game/trains/camera/NavigationCamera.h"
#include "tests/game/builder/PlayingChild.h"

namespace game
{
// Lets a child play at random, then looks for faults in two ways: by riding behind the engines and
// by watching them on the board. Both checks return the first fault as text, which a failing test
// prints together with the story of its round.
class HandsOffTest : public PlayingChild
{
protected:
    // Apart from the ring, where they turn all the time.
    void PutEnginesOnSinglePieces()
    {
        const auto isFree = [](Vector3 place)
        { return !TrackPieceComponent::On(Layout()->GetGridHandler()->GetTileFromWorldPosition(place)); };
        // Taken from the back: CHUFFO_SPOOKY is placed first and ZINNA_CLASSIC second. With three
        // engines on the grid no more are added, so a full board gets none.
        std::vector<std::string> ids{"ZINNA_CLASSIC", "CHUFFO_SPOOKY"};
        // A tile is chosen if it and its neighbours to the east and west bear no track, so that
        // the new piece joins nothing along its own direction.
        for (const Ref<Tile>& tile : Layout()->GetGrid()->TileList())
            if (const Vector3 place = tile->Owner()->Position();
                !ids.empty() && Trains()->NumbreEnginOnGrid() < 3 && isFree(place) && isFree(place + EAST) && isFree(place + WEST))
            {
                Lay("StraightHorizontal", place);
                // A frame lies between the piece and the engine that is put on it.
                Run(1);
                PutEngine(ids.back(), place);
                ids.pop_back();
            }
    }

    void GoHomeAndComeBack()
    {
        Touch("wait for Return/Key\ntap Return/Key");
        WaitForView("MAIN_MENU");
        Run(60);
        ComeBack();
    }

    // Behind one engine after the other. Empty while all is well.
    std::string FindFaultOfRides()
    {
        constexpr float FAR = 4, ASIDE = 40;
        // A key that is not on the screen is passed over, so a board with fewer engines is no
        // fault.
        for (const char* const key : {"Engine1/Whole/Key", "Engine2/Whole/Key", "Engine3/Whole/Key"})
            if (const auto face = FindOnScreen(key))
            {
                Tap(*face);
                RunFor(4);
                const Ref<BasicTrain> engine = DrivingCamera()->SelectedTrain();
                const Ref<SceneObject> camera = DrivingCamera()->GetCamera()->Owner();
                // Without a selected engine there is nothing to measure, and the check below is
                // skipped.
                const Vector3 way = engine ? engine->Owner()->Position() - camera->Position() : Vector3();
                // The engine has to be near and in front: at a distance of 3 and straight ahead it
                // is in sight, at 5 it is not, and neither is one at 3 that lies 50 degrees aside.
                if (engine && (way.Length() > FAR || Vector3::Angle(way, camera->Forward()) > ASIDE))
                    return engine->TrainId() + " is out of sight, " + std::to_string(way.Length()) + " tiles away";
            }
        return "";
    }

    std::string FindFaultOnBoard()
    {
        // Counts for each car the frames in which it stood still although it has engines and
        // nobody holds it.
        std::map<Ref<BasicTrain>, int> rests;
        const auto look = [&]
        {
            for (const Ref<BasicTrain>& car : Trains()->TrainsOnTrack())
                rests[car] += !car->HasTrainPhysicallyMoved() && car->HasEngines() && !car->IsHeld();
        };
        // The look comes after the frame has run, so there are 60 looks at 60 frames. One movement
        // among them leaves a count of 59, which is no fault, and a car that joins later cannot
        // reach 60 either.
        for (int i = 0; i < 60; ++i, look())
            Run(1);
        for (const auto& [car, rest] : rests)
            if (car && rest == 60)
                return car->TrainId() + " stands still";
        return "";
    }
};

// PLAY_ROUNDS=100 lets more children play.
TEST_F(HandsOffTest, EnginesDriveAndCanBeRidden)
{
    const char* const wanted = std::getenv("PLAY_ROUNDS");
    // Two rounds are played unless the variable tells another number. The number of the round goes
    // to StartPlaying and into the message, which tells the failing round from the others.
    for (int round = 0; round < (wanted ? std::atoi(wanted) : 2); ++round)
    {
        StartAnew();
        // Saved again in every round, after StartAnew, since what the constructor saved belongs to
        // the game before.
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        StartPlaying(unsigned(round));
        PutEnginesOnSinglePieces();
        std::string story;
        for (int i = 0; i < 15; ++i)
            story += DoSomething() + "; ";
        ComeBack();
        GoHomeAndComeBack();
        EXPECT_EQ(FindFaultOfRides(), "") << "round " << round << ": " << story;
        ComeBack();
        EXPECT_EQ(FindFaultOnBoard(), "") << "round " << round << ": " << story;
    }
}
}
