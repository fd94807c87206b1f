/*
 * Checks which voice lines VOController starts, and when it keeps silent. The fixture packages a
 * small set of lines and notes the name of each one the voiceover manager starts. Every test makes
 * something happen through Hear, lets time pass and compares the names heard. Time and earlier
 * calls matter: a line still playing, a gear already collected or a recent cheer changes what the
 * next call says.
 */
#include "game/catalogue/VOController.h"

#include "audio/VoiceoverManager.h"
#include "persistence/saving/SaveManager.h"
#include "tests/audio/AudioTest.h"

namespace game
{
namespace
{
using Said = std::vector<std::string>;

class VOControllerTest : public AudioTest
{
protected:
    VOControllerTest()
    {
        for (const char* const line :
             {"CALL_COWBOY", "CALL_COW", "CALL_GRIMBLE", "CALL_CLASSIC", "PROGRESSION_WIN_GEAR_1", "PROGRESSION_WIN_GEAR_2",
              "PROGRESSION_WIN_GEAR_3", "PROGRESSION_COMPLETE", "GOOD_ACTION_CHEER_RANDOM", "FTUX_GREENTAB_OPEN_A", "FTUX_ORANGETAB_OPEN",
              "ED_STANDARD_LOOP", "ED_SEA_SERPENT_TAIL", "AR_CALL_TO_ACTION_1", "AR_CALL_TO_ACTION_2", "STORY"})
        {
            // The lines are marked as not localized and packaged directly under Audio/VO, without
            // a folder for a language.
            ReplaceResource("Voiceovers/" + std::string(line) + ".asset", R"({ "type": "Voiceover", "m_IsLocalized": false })");
            Package("Audio/VO/" + std::string(line), 0.1f, 1);
        }
        // A line is noted when it starts, not when it ends, so one that is cut short still counts
        // as said.
        VoiceoverManager::VoiceoverStarted().Add(m_Manager,
                                                 [this](const ManagedVoiceover& line) { m_Said.push_back(line.Resource()->Name()); });
    }
    // What is said within a while after something has happened.
    Said Hear(const std::function<void()>& happen, float seconds = 3)
    {
        happen();
        RunSeconds(seconds);
        // Handing over the list also empties it, so each call returns just what started during its
        // own time. A line still playing carries on into the next call.
        return std::exchange(m_Said, {});
    }
    void FinishTutorial() { SaveManager::Instance()->Save("FTUX_COMPLETED", true); }

    Said m_Said;
};
}

TEST_F(VOControllerTest, AnEngineIsCalledByItsSkinAndItsName)
{
    // The skin is called first, then the name. COWBOY must not be taken for COW, an unknown name
    // leaves the skin alone, and a name without a skin says nothing.
    const std::pair<const char*, Said> CASES[] = {{"GRIMBLE_COW", {"CALL_COW", "CALL_GRIMBLE"}},
                                                  {"GRIMBLE_COWBOY", {"CALL_COWBOY", "CALL_GRIMBLE"}},
                                                  {"SOMEBODY_CLASSIC", {"CALL_CLASSIC"}},
                                                  {"GRIMBLE", {}}};
    for (const auto& [engine, calls] : CASES)
        EXPECT_EQ(Hear([&] { VOController::PlayTrainOnGridVO(engine); }), calls) << engine;
}

TEST_F(VOControllerTest, WhatIsSaidInPlaceOfHalfAnEnginesNameIsHeard)
{
    const auto interrupt = []
    {
        VOController::StopCurrentVoiceOver();
        VOController::PlayVoiceOver("STORY");
    };
    // Half a second is enough for the skin to start but not for the name to follow. The story then
    // takes its place, and CALL_GRIMBLE must not come after it.
    EXPECT_EQ(Hear([] { VOController::PlayTrainOnGridVO("GRIMBLE_COW"); }, 0.5f), Said{"CALL_COW"});
    EXPECT_EQ(Hear(interrupt), Said{"STORY"});
}

TEST_F(VOControllerTest, EachThirdGearFillsTheBag)
{
    const auto collect = [this] { return Hear(VOController::PlayGearCollectedVO); };
    EXPECT_EQ(collect(), Said{"PROGRESSION_WIN_GEAR_1"});
    EXPECT_EQ(collect(), Said());
    EXPECT_EQ(collect(), Said{"PROGRESSION_COMPLETE"});
    // The fourth gear begins a new bag. Which line it gets is left open, except that it can't be
    // the one that began the last bag.
    const Said fourth = collect();
    ASSERT_EQ(fourth.size(), 1u);
    EXPECT_NE(fourth[0], "PROGRESSION_WIN_GEAR_1") << "not the same again";
}

TEST_F(VOControllerTest, CheersAreRareAndLeaveTheTutorialAlone)
{
    const Said cheer{"GOOD_ACTION_CHEER_RANDOM"};
    const auto doWell = [] { VOController::PlayCheerVo(); };
    EXPECT_EQ(Hear(doWell), Said());
    // The cheer before this was held back by the unfinished tutorial, and that silent attempt must
    // not delay the first real one.
    FinishTutorial();
    EXPECT_EQ(Hear(doWell), cheer);
    // Asked again three seconds after a cheer, it stays silent. The minute that then passes is
    // what lets the next one through.
    EXPECT_EQ(Hear(doWell, 60), Said());
    EXPECT_EQ(Hear(doWell), cheer);
    // Just as soon after a cheer, but true overrides the waiting time.
    EXPECT_EQ(Hear([] { VOController::PlayCheerVo(true); }), cheer);
}

TEST_F(VOControllerTest, ATrayIntroducesItselfOnceAndLetsOthersFinish)
{
    // The tray is captured by value because the inner function runs in Hear, after this one has
    // returned.
    const auto open = [](eGridObjectType tray) { return [tray] { VOController::PlayTrayVO(tray); }; };
    Hear([] { VOController::PlayVoiceOver("STORY"); }, 0.2f);
    // Being silenced by the story doesn't use up the introduction: the same tray still speaks on
    // the next opening, once the story has ended.
    EXPECT_EQ(Hear(open(eGridObjectType::TRACK)), Said()) << "a story is being told";
    EXPECT_EQ(Hear(open(eGridObjectType::TRACK), 0.2f), Said{"FTUX_GREENTAB_OPEN_A"});
    EXPECT_EQ(Hear(open(eGridObjectType::TOY)), Said{"FTUX_ORANGETAB_OPEN"}) << "another tray gives way";
    EXPECT_EQ(Hear(open(eGridObjectType::TRACK)), Said());
}

TEST_F(VOControllerTest, ThingsAreCalledByTheirNames)
{
    // The direction is dropped for StandardLoopHorizontal, while the back of the serpent is called
    // by the line of its tail. A thing without a line, known or not, is passed over in silence.
    const std::pair<const char*, Said> CASES[] = {{"StandardLoopHorizontal", {"ED_STANDARD_LOOP"}},
                                                  {"SeaSerpentBack", {"ED_SEA_SERPENT_TAIL"}},
                                                  {"StandardBoost", {}},
                                                  {"NobodyKnowsIt", {}}};
    for (const auto& [item, name] : CASES)
        EXPECT_EQ(Hear([&] { VOController::PlayGridObjectName(item); }), name) << item;
}

TEST_F(VOControllerTest, TheHuntIsCalledInTurn)
{
    // Besides starting a line, each call must return 1.
    const auto call = [] { EXPECT_FLOAT_EQ(VOController::PlayTreasureHuntCallToActionVO(), 1); };
    EXPECT_EQ(Hear(call), Said{"AR_CALL_TO_ACTION_1"});
    EXPECT_EQ(Hear(call), Said{"AR_CALL_TO_ACTION_2"});
    // After the second line the turn goes back to the first.
    EXPECT_EQ(Hear(call), Said{"AR_CALL_TO_ACTION_1"});
}

TEST_F(VOControllerTest, AQueuedLineWaitsItsTurn)
{
    // The story has barely begun, so the queued line has to wait for it and still be said within
    // the next three seconds.
    Hear([] { VOController::PlayVoiceOver("STORY"); }, 0.2f);
    EXPECT_EQ(Hear([] { VOController::PlayVoiceOverQueuedOnce("CALL_COW"); }), Said{"CALL_COW"});
    // Queueing a line once must not leave its resource marked as queueable, as later requests get
    // the same mark to read.
    EXPECT_FALSE(VOController::GetVOResource("CALL_COW")->m_IsQueueable);
}
}
