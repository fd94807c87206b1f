#include "game/builder/BuilderMode.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "tests/game/menu/MenuTest.h"

namespace game
{
class RailwayInMenuTest : public MenuTest
{
protected:
    static Ref<TrainController> Trains(const std::string& table)
    {
        return Tables()->GetBuildmodeTrayDataItem(table)->GetBuilderMode()->GetTrainController();
    }
    // One straight line of track, and what else the file tells.
    void OpenLine(const std::string& entries)
    {
        std::string layout = R"({"GridWidth": 8, "GridDepth": 5, )" + entries;
        for (int tile = 1; tile <= 8; ++tile)
            layout += ", \"TileIndex" + std::to_string(tile) +
                      R"(": {"SnapObject": "StraightHorizontal", "ObjectType": 2, "TerrainType": 1, "IsTerrainActive": true})";
        Keep({"A"});
        Write("A", layout + "}");
        Open();
    }
    const std::string ONE_ENGINE = R"("TrainCount": 1, "TrainIndex0": {"TrainObjectType": "BaseTrain", "ObjectType": 1,
        "TrainId": "CHUFFO_CLASSIC", "TrainPosX": 1, "TrainPosY": 0.1, "TrainPosZ": 0, "TrainRotationY": 90})";
    // Whether its engines get on within a second.
    bool Drives(const std::string& table)
    {
        const Ref<BasicTrain> engine = Trains(table)->TrainsOnTrack().front();
        const Vector3 before = engine->Owner()->LocalPosition();
        RunFor(1);
        return Vector3::Distance(engine->Owner()->LocalPosition(), before) > 0.1f;
    }
};

TEST_F(RailwayInMenuTest, TheTrainsInTheMiddleDriveWhereverTheChildComesFrom)
{
    Keep({"A", "B"});
    Open();
    EXPECT_TRUE(Drives("A"));
    EXPECT_FALSE(Drives("B"));
    Tables()->AutoScrollRight();
    Settle();
    EXPECT_TRUE(Drives("B"));
    EXPECT_TRUE(RunUntil([&] { return !Drives("A"); }, 5)) << "a stunt comes to its end first";

    Touch("tap Controls/Collection/Key\nwait 3\ntap Edge/Back");
    ASSERT_TRUE(RunUntil(IsInMenu));
    EXPECT_TRUE(Drives("B")) << "after the collection";
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame));
    RunFor(3);
    Touch("tap Return/Key");
    ASSERT_TRUE(RunUntil([] { return bool(Menu()); }));
    Run(3);
    EXPECT_TRUE(Drives("B")) << "while the camera flies back";
}

TEST_F(RailwayInMenuTest, NoEngineIsLostThere)
{
    Keep({"A"});
    Open();
    const Ref<TrainController> trains = Trains("A");
    const std::size_t count = trains->EnginesOnTrackIds().size();
    for (const Ref<BasicTrain>& car : std::vector(trains->TrainsOnTrack()))
        car->CrashTrain();
    Run(1);
    EXPECT_NE(VOController::CurrentVoiceOver().substr(0, 6), "DRIVER") << "there is no tray to take another one from";
    EXPECT_FALSE(RunUntil([&] { return !trains || trains->EnginesOnGridIds().size() != count; }, 120)) << "what the layout would keep";
    ASSERT_TRUE(trains) << "all else stays as it is";
    EXPECT_EQ(trains->EnginesOnTrackIds().size(), count);
    EXPECT_TRUE(Drives("A"));
}

TEST_F(RailwayInMenuTest, NorIsOneLostWhenTheChildGoesElsewhere)
{
    Keep({"A", "B"});
    Open();
    const std::size_t count = Trains("A")->EnginesOnTrackIds().size();
    Trains("A")->TrainsOnTrack().front()->CrashTrain();
    Tables()->AutoScrollRight();
    Settle();
    Tables()->AutoScrollLeft();
    Settle();
    EXPECT_TRUE(RunUntil([&] { return Trains("A")->EnginesOnTrackIds().size() == count; })) << "to another table and back";

    Touch("tap Controls/Play/Key");
    Trains("A")->TrainsOnTrack().front()->CrashTrain();
    ASSERT_TRUE(RunUntil(IsInGame));
    EXPECT_EQ(ToolProvider::GetCurrentBuilderMode()->GetTrainController()->EnginesOnTrackIds().size(), count) << "into the layout";
}

// Such as on a ramp to nowhere.
TEST_F(RailwayInMenuTest, WhereAllRidesEndInACrashTheEnginesRestUntilTheChildComesBack)
{
    OpenLine(ONE_ENGINE);
    const Ref<BasicTrain> engine = Trains("A")->TrainsOnTrack().front();
    const Vector3 before = engine->LastSavablePosition();
    for (int crashes = 0; crashes < 7; ++crashes)
    {
        ASSERT_TRUE(Drives("A")) << "after " << crashes;
        engine->CrashTrain();
        ASSERT_TRUE(RunUntil([&] { return !engine->IsWreck(); }, 140));
        if (crashes == 0)
            EXPECT_GT(Vector3::Distance(engine->LastSavablePosition(), before), 3) << "there it would meet the same train again";
    }
    EXPECT_FALSE(Drives("A"));
    Tables()->AutoScrollRight();
    Settle();
    Tables()->AutoScrollLeft();
    Settle();
    EXPECT_TRUE(Drives("A"));
}

TEST_F(RailwayInMenuTest, WhoCrashesInALeapFallsOntoTheBoard)
{
    OpenLine(ONE_ENGINE);
    const Ref<BasicTrain> engine = Trains("A")->TrainsOnTrack().front();
    const Ref<SceneObject> place = engine->Owner();
    place->SetLocalPosition(place->LocalPosition() + Vector3{0, 1, 0});
    engine->CrashTrain();
    RunFor(3);
    EXPECT_LT(place->LocalPosition().y, 0.7f);
}

TEST_F(RailwayInMenuTest, WhoHasFallenInTheGameIsNotSeenAgain)
{
    OpenLine(ONE_ENGINE);
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame));
    RunFor(3);
    ToolProvider::GetCurrentBuilderMode()->GetTrainController()->TrainsOnTrack().front()->LoseTrack();
    Touch("tap Return/Key");
    ASSERT_TRUE(RunUntil(IsInMenu));
    EXPECT_EQ(Trains("A")->NumbreEnginOnGrid(), 0);
}

// The child had left them one behind the other, close to the end of their line.
TEST_F(RailwayInMenuTest, EnginesThatStandCloseDontRunIntoEachOther)
{
    std::string layout = R"("TrainCount": 3)";
    int count = 0;
    for (const char* const engine : {"CHUFFO_CLASSIC", "CHUFFO_SPOOKY", "OBRAK_CLASSIC"})
    {
        const std::string place = std::to_string(1.9 - 0.64 * count);
        layout += ", \"TrainIndex" + std::to_string(count++) +
                  R"(": {"TrainObjectType": "BaseTrain", "ObjectType": 1, "TrainRotationY": 270, )" +
                  R"("TrainPosY": 0.1, "TrainPosZ": 0, "TrainPosX": )" + place + R"(, "TrainId": ")" + engine + "\"}";
    }
    OpenLine(layout);
    EXPECT_FALSE(RunUntil([] { return Trains("A")->EnginesOnTrackIds().size() < 3; }));
}

TEST_F(RailwayInMenuTest, WhoIsJustTurningIsSavedWhereItStandsInTheGame)
{
    Keep({"A"});
    Open();
    const Ref<BasicTrain> engine = Trains("A")->TrainsOnTrack().front();
    engine->SetState(eTrainState::TURN, false);
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame));
    EXPECT_LT(Vector3::Distance(engine->LastSavablePosition(), engine->Owner()->Position()), 1);
}

// Also when the layouts beside it came later.
TEST_F(RailwayInMenuTest, AWagonFromAStationIsSeenAndStaysWithItsTrain)
{
    Keep({"A", "B", "C"});
    Open();
    const auto findWagon = []
    {
        const std::vector<Ref<BasicTrain>>& cars = Trains("A")->TrainsOnTrack();
        const auto leader =
            std::ranges::find_if(cars, [](const Ref<BasicTrain>& car) { return car->RearTrainCoupler()->HasAttachedTrain(); });
        return leader == cars.end() ? Ref<BasicTrain>() : (*leader)->RearTrainCoupler()->GetAttachedTrain();
    };
    ASSERT_TRUE(RunUntil([&] { return bool(findWagon()); }, 1000));
    EXPECT_NEAR(findWagon()->Owner()->LocalScale().x, 1, 0.01f);
    EXPECT_FALSE(RunUntil([&] { return !findWagon(); }));

    findWagon()->CrashTrain();
    RunFor(7);
    ASSERT_TRUE(RunUntil([&] { return bool(findWagon()); }, 2000)) << "another one";
    EXPECT_EQ(findWagon()->GetController(), Trains("A"));
}

// The board leans there, and whatever is pushed would slide away. The child would find it where it came to lie.
TEST_F(RailwayInMenuTest, ToysStayWhereTheChildHasPutThem)
{
    OpenLine(ONE_ENGINE + R"(, "RoamingIndexCount": 1, "RoamingIndex0": {"RoamingObject": "RoundTree", "ObjectType": 4,
                "RoamingObjectPosX": 5, "RoamingObjectPosY": 0, "RoamingObjectPosZ": 0.3})");
    RunFor(8);
    const Ref<SceneObject> toy = Tables()->GetBuildmodeTrayDataItem("A")->GetBuilderMode()->FreeGridObjects().front()->Owner();
    EXPECT_NEAR(Vector3::Distance(toy->LocalPosition(), {5, 0, 0.3f}), 0, 0.01f);
}

TEST_F(RailwayInMenuTest, ATapOnWhatStandsInTheMiddlePlaysIt)
{
    WinnableObjectManager::Instance()->LoadWinnableItems();
    Keep({"A"});
    Open();
    for (const char* const table : {"A", "EmptyBuilder", "COUNTRYSIDE_Blueprint1"})
    {
        SCOPED_TRACE(table);
        Tables()->StartAutoScrollingSequence(table, true);
        RunFor(3);
        Touch("tap 640 330");
        EXPECT_TRUE(RunUntil(IsInGame));
        RunFor(2);
        Touch("tap Return/Key");
        EXPECT_TRUE(RunUntil(IsInMenu));
    }
}

TEST_F(RailwayInMenuTest, TheWheelOfTheMouseIsNoTap)
{
    Keep({"A"});
    Open();
    Tables()->StartAutoScrollingSequence("A", true);
    RunFor(3);
    Input::MoveMouse({640, 390});
    Input::TurnWheel(-1);
    EXPECT_FALSE(RunUntil(IsInGame, 120));
}

TEST_F(RailwayInMenuTest, TheWayBackIsShort)
{
    Keep({"A"});
    Open();
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame));
    RunFor(3);
    const double start = GameTime();
    Touch("tap Return/Key");
    EXPECT_TRUE(RunUntil([] { return IsInMenu() && FindOnScreen("Controls/Play/Key"); }));
    EXPECT_LT(GameTime() - start, 4);
}

// On a full disk it is nowhere else.
TEST_F(RailwayInMenuTest, ALayoutThatCouldNotBeSavedOutlivesAnAccident)
{
    Keep({"A"});
    Open();
    Touch("tap Controls/Play/Key");
    ASSERT_TRUE(RunUntil(IsInGame, 400));
    std::filesystem::remove(DataFolder() / "A.json");
    std::filesystem::create_directories(DataFolder() / "A.json/full");
    ToolProvider::GetCurrentBuilderMode()->SetHasBuilderModeChanged(true);
    Touch("wait 3\ntap Return/Key");
    ASSERT_TRUE(RunUntil(IsInMenu, 600));
    EXPECT_EQ(TakeLogged().size(), 1u);
    Run(40);
    Tables()->SelectedBuilderMode()->GetTrainController()->TrainsOnTrack().front()->CrashTrain();
    Run(40);
    EXPECT_GT(Tables()->SelectedBuilderMode()->SnapGridObjects().size(), 20u);
}

TEST_F(RailwayInMenuTest, ALayoutThatCouldNotBeSavedIsThereAfterAnotherWasPlayed)
{
    const auto play = [&](const std::function<void()>& build)
    {
        Touch("tap Controls/Play/Key");
        ASSERT_TRUE(RunUntil(IsInGame, 400));
        build();
        Touch("wait 3\ntap Return/Key");
        ASSERT_TRUE(RunUntil(IsInMenu, 600));
        Settle();
    };
    Keep({"A", "B"});
    Open();
    play(
        [&]
        {
            std::filesystem::remove(DataFolder() / "A.json");
            std::filesystem::create_directories(DataFolder() / "A.json/full");
            ToolProvider::GetCurrentBuilderMode()->SetHasBuilderModeChanged(true);
        });
    EXPECT_FALSE(TakeLogged().empty());
    const std::size_t pieces = Tables()->SelectedBuilderMode()->SnapGridObjects().size();
    Tables()->AutoScrollRight();
    Settle();
    ASSERT_EQ(Tables()->SelectedItemId(), "B");
    play([] {});
    // What was played last stands first.
    Tables()->AutoScrollRight();
    Settle();
    ASSERT_EQ(Tables()->SelectedItemId(), "A");
    EXPECT_EQ(Tables()->SelectedBuilderMode()->SnapGridObjects().size(), pieces);

    std::filesystem::remove_all(DataFolder() / "A.json");
    m_World->SetPaused(true);
    EXPECT_TRUE(std::filesystem::is_regular_file(DataFolder() / "A.json")) << "as soon as there is room";
    m_World->SetPaused(false);
}
}
