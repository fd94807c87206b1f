/*
 * Checks what the game's trackers report by calling their static functions directly and reading
 * back what a recording service has kept. The fixture creates that service, readies the managers
 * for saves and prizes, and empties the record before a test begins. Time passes only where a test
 * runs frames, and the reported durations come from there. Reported hands out the recorded events
 * as one text and forgets them, while GoHome ends a visit and hands out the parameters of the
 * newest event without forgetting it. Some results land in the service's properties or in the save
 * and are read there.
 */
#include "core/json/JsonValue.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/menu/MainMenuTelemetry.h"
#include "game/reports/CollectionTelemetry.h"
#include "game/reports/FTUXTelemetry.h"
#include "game/reports/InGameTelemetry.h"
#include "game/reports/PlayLoop.h"
#include "game/reports/RTKTelemetry.h"
#include "game/reports/RTKTelemetryHandler.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "tests/support/RecordedTelemetry.h"
#include "ui/flow/FlowManager.h"

#include <gmock/gmock.h>

namespace game
{
using testing::ElementsAre;

// What the game's screens tell, without the screens. A whole round of play stands in RoundTest.
class TrackersTest : public GameTest
{
protected:
    // The service is created before the managers are readied, and the call to Reported at the end
    // throws away whatever they may have told meanwhile.
    TrackersTest() : m_Telemetry(TelemetryServiceManager::CreateService<RecordedTelemetry>())
    {
        SaveManager::PrewarmInstance();
        WinnableObjectManager::PrewarmInstance();
        Reported();
    }
    std::string Reported()
    {
        std::string text = m_Telemetry->Text();
        m_Telemetry->m_Events.clear();
        return text;
    }
    // What the next return to the main menu tells.
    TelemetryParameters GoHome()
    {
        InGameTelemetry::OnExitGameScene(GameConstants::GO_TO_MAIN_MENU);
        // Empty means that nothing at all is on record. Earlier events stay there, so after an
        // exit that sends nothing this would hand out the last one of those; empty the record
        // first when that matters.
        return m_Telemetry->m_Events.empty() ? TelemetryParameters() : m_Telemetry->m_Events.back().GetParameters();
    }

    std::shared_ptr<RecordedTelemetry> m_Telemetry;
};

TEST_F(TrackersTest, HalvesGoToTheEvenSideAndListsAreEmptiedOnce)
{
    // 1.5 and 2.5 lie halfway and both go to 2, while 0.5 goes down to 0. 59.49 is no tie and
    // simply goes to the nearer number.
    for (const auto& [seconds, text] : {std::pair(0.5, "0"), {1.5, "2"}, {2.5, "2"}, {59.49, "59"}})
        EXPECT_EQ(RTKTelemetryHandler::RoundFloatToInt(seconds), text);
    std::vector<std::string> queue{"A", "B"};
    // Whichever call runs first empties the queue and the other one adds an empty text, so the sum
    // is the same in either order.
    EXPECT_EQ(RTKTelemetryHandler::FormatQueue(queue) + RTKTelemetryHandler::FormatQueue(queue), "A,B");
    // TRACK comes before TOY, as given and against the alphabet, and the last pair has its
    // semicolon too.
    EXPECT_EQ(RTKTelemetryHandler::FormatDictionary({{"TRACK", 3}, {"TOY", 1}}), "TRACK:3;TOY:1;");
    // The arguments are type, provider, duration and place. The recorded text goes by parameter
    // name instead, which puts the provider last.
    RTKTelemetry::ADCOMPLETED("Video", "Hub", "5", "Launch");
    EXPECT_EQ(Reported(), "ADCOMPLETED: ad_type=Video custom=True duration=5 location_name=Launch provider=Hub ");
}

TEST_F(TrackersTest, TimeAwayBelongsToTheVisitAndOnlyWhatHasBegunCanEnd)
{
    // These ten seconds lie before the visit. Neither they nor the exits without a beginning may
    // show up in the sums below.
    Run(10, 1);
    InGameTelemetry::OnExitAR();
    InGameTelemetry::OnExitFirstPersonMode();
    InGameTelemetry::OnEnteredGameScene("MAIN_MENU");
    InGameTelemetry::OnExitFirstPersonMode();
    Run(3, 1);
    // A second engine's key during a ride.
    InGameTelemetry::OnEnteredFirstPersonMode();
    Run(30, 0.1f);
    // No exit came in between. The 3 seconds so far and the 2 that follow make the 5 expected
    // below, and both entries are counted.
    InGameTelemetry::OnEnteredFirstPersonMode();
    Run(20, 0.1f);
    // Leaving the scene has to end the ride as well, or the 7 seconds on the way to the collection
    // would be added to it.
    InGameTelemetry::OnExitGameScene(GameConstants::GO_TO_COLLECTION);
    Run(70, 0.1f);
    InGameTelemetry::OnEnteredGameScene("COLLECTION");
    InGameTelemetry::OnEnteredAR();
    InGameTelemetry::OnPictureTaken();
    InGameTelemetry::OnGearSpawned("CHEST", false);
    InGameTelemetry::OnChestCollected();
    Run(40, 0.1f);
    InGameTelemetry::OnExitAR();
    // The trip to the collection doesn't close the visit: the rides before it and the 4 seconds of
    // AR after it stand in the same report.
    TelemetryParameters loop = GoHome();
    EXPECT_EQ(loop["duration_firstperson_play"] + " " + loop["nb_firstperson_play"], "5 2");
    EXPECT_EQ(loop["reward_duration"] + " " + loop["duration_ar_engaged"] + " " + loop["nb_ar_engaged"], "7 4 1");
    EXPECT_EQ(loop["detail_gear_available"] + loop["detail_gear_catch"], "CHESTCHEST");
    EXPECT_EQ(loop["spawn_detail"] + loop["duration_train_play"], "0") << "there is no layout";
    // Two texts side by side, a 1 and another 1, not eleven.
    EXPECT_EQ(m_Telemetry->m_Properties["TOTAL_NB_AR_USED"] + m_Telemetry->m_Properties["TOTAL_NB_PICTURE_TAKEN"], "11");
    EXPECT_EQ(GoHome()["nb_firstperson_play"], "0") << "each visit begins anew";
}

TEST_F(TrackersTest, TheTutorialIsNotReportedAsPlay)
{
    FTUXTelemetry::SendOnboardingStartEvent();
    FTUXTelemetry::SendOnboardingCompleted();
    EXPECT_EQ(Reported(), "OnboardingStart: custom=True OnboardingCompleted: custom=True ");
    // The record was emptied just above, so an empty answer proves that this exit sent nothing. It
    // still belongs to the tutorial; the next one is reported like any other.
    EXPECT_TRUE(GoHome().empty());
    EXPECT_FALSE(GoHome().empty());
}

TEST_F(TrackersTest, BlueprintsAreDoneFromThreeQuartersOn)
{
    // Returns the whole saved text and not just the entry for this id, so each expectation also
    // holds the entries made before it.
    const auto check = [](const char* id, float ratio)
    {
        InGameTelemetry::CheckForBlueprintCompletion(id, ratio);
        return SaveManager::Instance()->Load("BLUEPRINT_COMPLETION_SAVE_KEY", "");
    };
    EXPECT_EQ(check("A_Blueprint1", 0.74f), "A_Blueprint1=False;");
    EXPECT_EQ(check("B_Blueprint1", 0.75f), "A_Blueprint1=False;B_Blueprint1=True;");
    EXPECT_EQ(InGameTelemetry::GetNumberOfCompletedBlueprints(), 1);
    // A later ratio replaces the entry where it stands. A blueprint that drops to 0.7 is no longer
    // done, and it isn't listed twice.
    EXPECT_EQ(check("B_Blueprint1", 0.7f), "A_Blueprint1=False;B_Blueprint1=False;");
    // A save with an empty part, a repeated name, a value that is neither true nor false and a
    // part without a value must still be counted, and gives 1.
    SaveManager::Instance()->Save("BLUEPRINT_COMPLETION_SAVE_KEY", "A=true;;A=false;B=perhaps;C");
    EXPECT_EQ(InGameTelemetry::GetNumberOfCompletedBlueprints(), 1);
}

TEST_F(TrackersTest, TheMenuTellsWhereTheChildGoes)
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    // The reason for leaving is worked out from the selected layout and the last action key, so
    // both are set before the event is sent.
    const auto leaveBy = [&](const char* action, const std::string& layout)
    {
        ToolProvider::SetSelectedBuilderModeId(layout);
        flow->LastUsedActionKey = action;
        MainMenuTelemetry::SendMainMenuCloseEvent(false);
        return Reported();
    };
    MainMenuTelemetry::OnMainMenuEntered();
    MainMenuTelemetry::OnUserScrolled();
    // 2.6 seconds, reported as 3.
    Run(26, 0.1f);
    EXPECT_EQ(leaveBy("GO_TO_GAME_SCENE", "COUNTRYSIDE_Blueprint1"),
              "CloseMainMenu: custom=True duration=3 exit_reason=blueprint exit_reason_detail=COUNTRYSIDE_Blueprint1 nb_scroll=1 ");
    // Entering again sets the clock and the number of scrolls back. The four exits below follow
    // without any time passing, hence their zeros.
    MainMenuTelemetry::OnMainMenuEntered();
    // In these four cases the detail repeats the reason; only a blueprint gives its own id there.
    // CLOSE leads to an empty reason and not to its key.
    const auto short_ = [](const char* reason)
    {
        return std::string("CloseMainMenu: custom=True duration=0 exit_reason=") + reason + " exit_reason_detail=" + reason +
               " nb_scroll=0 ";
    };
    EXPECT_EQ(leaveBy("GO_TO_GAME_SCENE_LOADING", "4711"), short_("grid"));
    EXPECT_EQ(leaveBy("GO_TO_SETTINGS", ""), short_("settings"));
    EXPECT_EQ(leaveBy("GO_TO_COLLECTION", ""), short_("collection"));
    EXPECT_EQ(leaveBy("CLOSE", ""), short_(""));
}

TEST_F(TrackersTest, LayoutsComeAndGo)
{
    using Global::Blueprints;
    GridLoader::SaveBuilderModeIds({"Showcase1", "4711"});
    for (const char* const id : {"COUNTRYSIDE_Blueprint1", "COUNTRYSIDE_Blueprint3", "MINI_PACK_1_Blueprint1"})
        Blueprints::SetAquired(id, true);
    // Whatever the preparation has reported is thrown away, so that the next text holds the slot
    // event alone.
    Reported();
    MainMenuTelemetry::SendCreateNewSlotEvent();
    EXPECT_EQ(Reported(), "CreateNewSlot: custom=True nb_available_grids=1 nb_available_maps=1 nb_completed_maps=0 nb_free_slots=4 ");

    SaveManager::Instance()->Save("NUMBER_OF_EDITS_FOR_MAP_4711", 3);
    MainMenuTelemetry::SendDeleteSlotEvent(false, "4711", 40);
    // The total runs on over both kinds: 1 after the grid, 2 after the blueprint.
    MainMenuTelemetry::SendDeleteSlotEvent(true, "COUNTRYSIDE_Blueprint1", 100);
    EXPECT_EQ(Reported(),
              "DeleteSlot: custom=True detail_type_deleted=grid nb_total_deleted=1 percentage_of_completion=40 type_deleted=grid "
              "DeleteSlot: custom=True detail_type_deleted=COUNTRYSIDE_Blueprint1 nb_total_deleted=2 percentage_of_completion=100 "
              "type_deleted=blueprint ");
    EXPECT_EQ(SaveManager::Instance()->Load("NUMBER_OF_EDITS_FOR_MAP_4711", 0), 0) << "a later layout must not inherit it";
}

TEST_F(TrackersTest, TheCollectionTellsWhatWasTouched)
{
    CollectionTelemetry::Init();
    CollectionTelemetry::SetCollectionEntry("blueprint", "COUNTRYSIDE_Blueprint1");
    CollectionTelemetry::OnEnterCollection();
    Run(24, 0.1f);
    // Tapped with false, the cottage counts among the 3 taps but not among the 2 selected items,
    // and its name is missing from the list.
    CollectionTelemetry::OnPieceTapped(false, "Cottage1");
    CollectionTelemetry::OnPieceTapped(true, "ChuffoClassic");
    CollectionTelemetry::OnPieceTapped(true, "COUNTRYSIDE_Blueprint2");
    // One call sends two events, the reward and then the closing of the collection. The reward
    // tells the entry that was set at the start, the closing tells the one given here as the last
    // argument.
    CollectionTelemetry::SendGetRewardEvent("IceMountain", "GO_TO_GAME_SCENE", "GAME_SCENE");
    // Asked for and not written down, so that the test holds however many items a fresh save has
    // unlocked.
    const std::string earned = std::to_string(WinnableObjectManager::Instance()->NumberOfUnlockedItems());
    EXPECT_EQ(Reported(), "GetReward: custom=True detail_entry_point=COUNTRYSIDE_Blueprint1 entry_point=blueprint "
                          "exit_reason=GO_TO_GAME_SCENE reward_name=IceMountain total_nb_reward_earned=" +
                              earned +
                              " CloseCollection: custom=True detail_tap=ChuffoClassic,COUNTRYSIDE_Blueprint2 duration=2 "
                              "entry_point=GAME_SCENE nb_items_selected=2 nb_tapped=3 ");
}
}
