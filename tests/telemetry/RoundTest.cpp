/*
 * Plays whole visits to the game scene by touch and compares the telemetry they leave with exact
 * expectations. Enter and GoHome bracket a visit: the first notes the time of arrival, the second
 * waits for the CompleteBuilderMode event, checks its length and returns its other parameters. The
 * recorder is registered before the game is launched and shared by all steps, so its events are
 * cleared where earlier ones would spoil a comparison. The second and third visits reopen the
 * layout that the first one built, and rely on what was left there.
 */
#include "game/catalogue/Global.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainController.h"
#include "tests/support/PlayTest.h"
#include "tests/support/RecordedTelemetry.h"

#include <gmock/gmock.h>

namespace game
{
using testing::ElementsAre;

// A child comes from the menu, builds, drives, rides, wins and goes home.
class RoundTest : public PlayTest
{
protected:
    RoundTest() : m_Telemetry(TelemetryServiceManager::CreateService<RecordedTelemetry>()) {}

    // The game's screen opens; its time counts from here.
    void Enter(const std::string& key)
    {
        Touch("wait for " + key);
        Touch("tap " + key);
        WaitForView("GAME_SCENE");
        // Taken as soon as the scene is shown, so waiting for the tray is part of the visit's
        // length.
        m_EnteredAt = GameTime();
        WaitForTray();
    }
    // What is told of the visit, without its length, which is compared here.
    TelemetryParameters GoHome()
    {
        // Removes the reports of earlier visits, so that the wait below can only be ended by the
        // one this departure sends.
        std::erase_if(m_Telemetry->m_Events, [](const TelemetryEvent& event) { return event.EventName() == "CompleteBuilderMode"; });
        Touch("tap Return/Key");
        EXPECT_TRUE(RunUntil([&] { return Events().contains("CompleteBuilderMode"); }, 400));
        // Kept in a member because the test also needs it to close its own count of the driving
        // time.
        m_LeftAt = GameTime();
        TelemetryParameters visit = Events()["CompleteBuilderMode"];
        // If the event never came, the parameter is empty and std::stod throws here, which ends
        // the test.
        EXPECT_NEAR(std::stod(visit["total_duration"]), m_LeftAt - m_EnteredAt, 2.5);
        visit.erase("total_duration");
        WaitForView("MAIN_MENU");
        return visit;
    }
    // Gives the parameters by event name. When a name occurs more than once the last event wins,
    // so order and number have to be checked with Names() instead. The map is a copy, and asking
    // it for an absent name yields empty parameters without touching the recorder.
    std::map<std::string, TelemetryParameters> Events() const
    {
        std::map<std::string, TelemetryParameters> events;
        for (const TelemetryEvent& event : m_Telemetry->m_Events)
            events[event.EventName()] = event.GetParameters();
        return events;
    }

    std::shared_ptr<RecordedTelemetry> m_Telemetry;
    double m_EnteredAt = 0, m_LeftAt = 0;
};

TEST_F(RoundTest, OneRoundGivesExactlyTheseEvents)
{
    // The saved layout and the blueprint are settled before Launch, so that the game starts from a
    // known state.
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_BUILDER_ID, GameConstants::EMPTY_BUILDER_ID);
    Global::Blueprints::SetAquired("COUNTRYSIDE_Blueprint1", true);
    FlowManager::SetFirstScreen("MAIN_MENU");
    m_World->Launch(m_World->ScenePath(0));
    Touch("wait for NewLayout/Panel/Key");
    Run(60);
    // Whatever the launch and the first 60 steps reported is not part of the round.
    m_Telemetry->m_Events.clear();

    Enter("NewLayout/Panel/Key");
    BuildRing();
    PaintMiddle("ShortGreenGrass", 2, 5);
    // It has snowed on one of them.
    PaintMiddle("WhiteSnow", 4, 4);
    // A house, and another one where there is no ground.
    OpenTab(eTray::TOY);
    Build("Cottage1", 3, 2);
    Build("Cottage1", 0, 0);
    OpenTab(eTray::TRAIN);
    Build("ChuffoClassic", 3, 1);
    // Starts a stopwatch: subtracting the time at each start and adding it at each stop leaves the
    // sum of the stretches. Starting at 100, stopping at 130, starting again at 140 and leaving at
    // 180 gives 30 + 40 = 70.
    double driving = -GameTime();
    OpenTab(eTray::TOY);
    // Placed while the engine is already on the track, so it is also listed in
    // detail_stunts_placed_in_trainplay.
    Build("CedarTree", 5, 2);
    // Ten seconds behind the engine, then three gears, which fill the bag.
    Touch("tap Engine1/Whole/Key\nwait 10\ntap Return/Key\nwait 4");
    for (int gear = 0; gear < 3; ++gear)
        CollectGear();
    driving += GameTime();
    double away = -GameTime();
    WaitForView("COLLECTION");
    // Presses BACK until the collection has closed, but at most ten times, so a screen that stays
    // open can't hold the test here for ever.
    for (int tries = 0; tries < 10 && FlowManager::Instance()->CurrentView()->Key() == "COLLECTION"; ++tries)
        Touch("wait 2\nkey BACK\nwait 2");
    WaitForView("GAME_SCENE");
    away += GameTime();
    driving -= GameTime();
    WaitForTray();

    TelemetryParameters visit = GoHome();
    // GoHome has just set m_LeftAt, so this stop can't move above that call.
    driving += m_LeftAt;
    EXPECT_THAT(m_Telemetry->Names(), ElementsAre("CreateNewSlot", "CloseMainMenu", "GetReward", "CloseCollection", "CompleteBuilderMode"));
    EXPECT_EQ(Events()["CloseMainMenu"]["exit_reason"], "grid");
    EXPECT_EQ(Events()["GetReward"]["entry_point"] + Events()["CloseCollection"]["entry_point"], "gridGAME_SCENE");
    // Measured times differ a little between runs, so they are compared with a margin of 4 and
    // taken out, which lets the remaining parameters be compared exactly.
    for (const auto& [duration, seconds] :
         {std::pair("duration_train_play", driving), {"duration_firstperson_play", 10}, {"reward_duration", away}})
    {
        EXPECT_NEAR(std::stod(visit[duration]), seconds, 4) << duration;
        visit.erase(duration);
    }
    // Nothing may be missing or extra. The ring has 4 turns and 8 + 2 straights, 14 pieces; with 4
    // tiles of grass and 2 toys that makes 20. The snow shows up as one terrain edit and not as a
    // placed piece, and the cottage without ground is not counted.
    EXPECT_EQ(visit, (TelemetryParameters{
                         {"custom", "True"},
                         {"entry_point", "MAIN_MENU"},
                         {"type", "grid"},
                         {"entry_point_detail", "grid"},
                         {"nb_stunts_placed", "20"},
                         {"type_stunts_placed", "TRACK:14;TERRAIN:4;TOY:2;"},
                         {"detail_stunts_placed", "TopRightTurn:1;TopLeftTurn:1;BottomRightTurn:1;BottomLeftTurn:1;StraightHorizontal:8;"
                                                  "StraightVertical:2;ShortGreenGrass:4;Cottage1:1;CedarTree:1;"},
                         {"rotate_stunts", "0"},
                         {"nb_basic_tracks_placed", "14"},
                         {"nb_stunt_tracks_placed", "0"},
                         {"nb_toys_placed", "2"},
                         {"nb_times_edit", "0"},
                         {"nb_tiles_deleted", "1"},
                         {"nb_terrain_edited", "1"},
                         {"nb_tiles_misplaced", "0"},
                         {"nb_trains_placed", "1"},
                         {"detail_trains_placed", "CHUFFO_CLASSIC"},
                         {"spawn_detail", "alive"},
                         {"nb_click_fourth_train", "False"},
                         {"nb_ar_engaged", "0"},
                         {"duration_ar_engaged", "0"},
                         {"nb_firstperson_play", "1"},
                         {"stunts_placed", "true"},
                         {"detail_stunts_placed_in_trainplay", "CedarTree:1;"},
                         {"total_nb_gears_available", "3"},
                         {"detail_gear_available", "TRACK,TRACK,TRACK"},
                         {"total_nb_gears_collected", "3"},
                         {"detail_gear_catch", "TRACK,TRACK,TRACK"},
                         {"exit_reason", "GO_TO_MAIN_MENU"},
                     }));
    // Two texts are joined, "3" gears and "1" ride behind the engine; it is not the number 31.
    EXPECT_EQ(m_Telemetry->m_Properties["TOTAL_NB_GEARS_TRACK"] + m_Telemetry->m_Properties["TOTAL_NB_FIRST_PERSON"], "31");

    // Once more, only to take the engine off.
    m_Telemetry->m_Events.clear();
    Enter("Controls/Play/Key");
    // The engine moves, so its position is asked for at the moment of the press.
    const auto engine = [] { return Layout()->GetTrainController()->TrainsOnTrack().front()->Owner()->Position(); };
    Press(OnScreen(engine()));
    // The drag ends at the corner where the second cottage found no ground, which takes the engine
    // off the layout.
    for (int i = 1; i <= 10; ++i)
        Move(OnScreen(TileAt(0, 0)->Owner()->Position()));
    Lift();
    Run(60);
    visit = GoHome();
    EXPECT_THAT(m_Telemetry->Names(), ElementsAre("CloseMainMenu", "CompleteBuilderMode"));
    EXPECT_EQ(visit["nb_trains_placed"] + visit["detail_trains_placed"], "0CHUFFO_CLASSIC") << "it was there";
    // Three values in a row: "manually", "1" and "1".
    EXPECT_EQ(visit["spawn_detail"] + visit["nb_tiles_deleted"] + visit["nb_times_edit"], "manually11");

    // And to look at it.
    Enter("Controls/Play/Key");
    // The list wasn't cleared this time; GoHome itself removes the report of the visit before.
    visit = GoHome();
    // Three values give only two characters, so one of them is empty now that no engine is left.
    EXPECT_EQ(visit["spawn_detail"] + visit["nb_tiles_deleted"] + visit["nb_times_edit"], "01");
}
}
