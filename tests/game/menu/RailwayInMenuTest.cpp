/*
 * Follows a layout from its table in the menu into the game and back, and compares what is found
 * on either side. The tests write their layouts first, then open the menu, play, and touch the
 * return key. Trains roll and views change on the way, so the tests wait for conditions instead of
 * counting on fixed times, and take their measurements at chosen moments.
 */
#include "game/builder/BuilderMode.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"
#include "tests/game/menu/MenuTest.h"

namespace game
{
class RailwayInMenuTest : public MenuTest
{
protected:
    // Asks the menu's selected table while the menu is the current view, and the game otherwise,
    // so the same call can answer with another controller after a change of view.
    static Ref<TrainController> Trains()
    {
        return (Menu() ? Tables()->SelectedBuilderMode() : ToolProvider::GetCurrentBuilderMode())->GetTrainController();
    }
    // Where its engines stand on the board.
    static std::map<std::string, Vector3> Engines()
    {
        // The places are relative to the parent, so moving a whole table does not count as a moved
        // engine.
        std::map<std::string, Vector3> places;
        for (const Ref<BasicTrain>& car : Trains()->TrainsOnTrack())
            places[car->TrainId()] = car->Owner()->LocalPosition();
        return places;
    }
    // An ASSERT that fails in here leaves only this helper; the calling test goes on.
    void Play()
    {
        Touch("tap Controls/Play/Key");
        ASSERT_TRUE(RunUntil(IsInGame));
        RunFor(3);
    }
};

TEST_F(RailwayInMenuTest, ItStandsAsTheChildLeftIt)
{
    Keep({"A"});
    Open();
    const auto before = Engines();
    RunFor(3);
    EXPECT_EQ(Engines(), before);

    Play();
    const Ref<BasicTrain> engine = Trains()->TrainsOnTrack().front();
    // RunUntil takes this as its condition, so the engine is turned round at each check that finds
    // it driving with some speed, until the menu is the current view.
    const auto turnsUntilTheChildLeaves = [&]
    {
        if (engine->CurrentState() == eTrainState::DRIVING && engine->GetController()->CurrentSpeed() > 0)
            engine->TurnAround("");
        return bool(Menu());
    };
    Touch("tap Return/Key");
    ASSERT_TRUE(RunUntil(turnsUntilTheChildLeaves));
    // They roll out.
    Run(10);
    const auto left = Engines();
    EXPECT_EQ(left.size(), before.size());
    EXPECT_NE(left, before) << "the lever has let them go in the game";
    RunFor(5);
    EXPECT_EQ(Engines(), left);
}

TEST_F(RailwayInMenuTest, WhoHasFallenInTheGameIsNotSeenAgain)
{
    Keep({"A"});
    Open();
    // Counted before the game starts, so that the one engine that loses its track there is the
    // whole difference.
    const std::size_t count = Engines().size();
    Play();
    Trains()->TrainsOnTrack().front()->LoseTrack();
    Touch("tap Return/Key");
    ASSERT_TRUE(RunUntil(IsInMenu));
    EXPECT_EQ(Trains()->EnginesOnGridIds().size(), count - 1);
}

TEST_F(RailwayInMenuTest, TheWayBackIsShort)
{
    Keep({"A"});
    Open();
    Play();
    const double start = GameTime();
    Touch("tap Return/Key");
    // Being in the menu is not enough: the child can play again only once the key is on the
    // screen.
    EXPECT_TRUE(RunUntil([] { return IsInMenu() && FindOnScreen("Controls/Play/Key"); }));
    EXPECT_LT(GameTime() - start, 5);
}

TEST_F(RailwayInMenuTest, TheGameKeepsItsLightUntilTheMenuIsSeen)
{
    Keep({"A"});
    Open();
    Play();
    const auto glow = [] { return Material::GetGlobalNumber("_GlowIntensity"); };
    const Ref<AmbienceController> sky = ToolProvider::GetCurrentBuilderMode()->GetAmbienceController();
    sky->SetToLightInstantly(AmbienceController::eLightType::NIGHT);
    const float night = glow();
    Touch("tap Return/Key");
    // Its last picture fades over the first ones of the menu.
    ASSERT_TRUE(RunUntil([&] { return Menu() || !sky || glow() != night; }));
    // The wait also ends when the controller goes or the glow changes, so this fails if either
    // comes before the menu.
    EXPECT_TRUE(Menu());
    Run(1);
    // The Ref does not keep the controller alive; it turns false once its object is gone.
    EXPECT_FALSE(sky);
    EXPECT_EQ(glow(), 0);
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
            // A directory with something in it takes the place of the file, so the layout cannot
            // be written there on the way back.
            std::filesystem::remove(DataFolder() / "A.json");
            std::filesystem::create_directories(DataFolder() / "A.json/full");
            ToolProvider::GetCurrentBuilderMode()->SetHasBuilderModeChanged(true);
        });
    EXPECT_FALSE(TakeLogged().empty());
    const std::size_t pieces = Tables()->SelectedBuilderMode()->SnapGridObjects().size();
    Tables()->AutoScrollRight();
    Settle();
    ASSERT_EQ(Tables()->SelectedItemId(), "B");
    // While B is played, A.json is still a directory, so the pieces counted afterwards cannot have
    // been read from it.
    play([] {});
    // What was played last stands first.
    Tables()->AutoScrollRight();
    Settle();
    ASSERT_EQ(Tables()->SelectedItemId(), "A");
    EXPECT_EQ(Tables()->SelectedBuilderMode()->SnapGridObjects().size(), pieces);

    std::filesystem::remove_all(DataFolder() / "A.json");
    // The pause sets off another attempt at saving, so the directory has to be gone before it.
    m_World->SetPaused(true);
    EXPECT_TRUE(std::filesystem::is_regular_file(DataFolder() / "A.json")) << "as soon as there is room";
    m_World->SetPaused(false);
}
}
