/*
 * Checks who may speak, who waits, who is refused and what a request hears back. The fixture
 * writes line files with the wanted fields, packages sounds for them and plays them through the
 * one manager. The callbacks of a request write into a journal, which the tests take and compare,
 * order included. A request is decided some frames after it is made, so tests call Decide before
 * they look and then run time until lines end. Loudness is read with Level(), where a clip of 0.1
 * counts as 100.
 */
#include "audio/VoiceoverManager.h"

#include "audio/RandomVoiceover.h"
#include "audio/Voiceover.h"
#include "audio/VoiceoverSequence.h"
#include "persistence/saving/UserPreferences.h"
#include "tests/audio/AudioTest.h"

namespace game
{
namespace
{
using ePriority = VoiceoverResource::ePriority;
using Journal = std::vector<std::string>;

class VoiceoverManagerTest : public AudioTest
{
protected:
    // A packaged line of a second, unless it has been packaged before.
    Ref<VoiceoverResource> Line(const std::string& name, const std::string& fields = {}, float seconds = 1)
    {
        // The fields are pasted behind the last one of the object, so they have to begin with a
        // comma.
        ReplaceResource("Voiceovers/" + name + ".asset", R"({ "type": "Voiceover", "m_IsLocalized": false)" + fields + " }");
        Package("Audio/VO/" + name, 0.1f, seconds);
        return Load<VoiceoverResource>("Voiceovers/" + name);
    }
    Ref<VoiceoverResource> Collection(const std::string& name, const std::string& fields)
    {
        ReplaceResource("Voiceovers/" + name + ".asset", "{ " + fields + " }");
        return Load<VoiceoverResource>("Voiceovers/" + name);
    }

    void Play(Ref<VoiceoverResource> resource)
    {
        const std::string name = resource->Name();
        // The name is copied into each callback, because they can run after this method has
        // returned. It is the name of the resource asked for, even when a collection says one of
        // its lines.
        const auto note = [this, name](const char* what)
        { return [this, name, what](Ref<VoiceoverResource>) { m_Journal.push_back(name + " " + what); }; };
        m_Voices->Play(resource, {.m_OnStart = note("starts"),
                                  .m_OnEnd = note("ends"),
                                  .m_OnPause = note("pauses"),
                                  .m_OnResume = note("resumes"),
                                  .m_OnInterrupt = note("is cut off"),
                                  .m_OnIgnore = note("is ignored")});
    }
    // Until it is decided about what was asked for.
    void Decide() { RunSeconds(0.04f); }
    Journal Take() { return std::exchange(m_Journal, {}); }

    Ref<VoiceoverManager> m_Voices = VoiceoverManager::Instance();
    Journal m_Journal;
};
}

TEST_F(VoiceoverManagerTest, ALineIsHeardAndReportsItsStartAndEnd)
{
    Play(Line("HELLO"));
    EXPECT_EQ(Take(), Journal());
    Decide();
    EXPECT_EQ(Take(), Journal({"HELLO starts"}));
    EXPECT_TRUE(m_Voices->IsPlaying());
    EXPECT_EQ(Level(), 100);
    RunSeconds(1.1f);
    EXPECT_EQ(Take(), Journal({"HELLO ends"}));
    EXPECT_EQ(Level(), 0);
}

TEST_F(VoiceoverManagerTest, WhoMaySpeakWhileAnotherLineDoes)
{
    // A refused request still reports a start and an end, so whoever waits for its end isn't left
    // waiting. An interrupted line reports its end after the new one has started.
    const Journal interrupts{"OLD is cut off", "NEW starts", "OLD ends"}, isIgnored{"NEW is ignored", "NEW starts", "NEW ends"};
    // In the order of the cases: equals don't interrupt each other, a higher priority does, a
    // lower one doesn't unless it is forced, and a queueable line waits even if it is forced and
    // more important. The last journal is empty because the waiting line has nothing to report
    // yet.
    const struct
    {
        const char* m_Old;
        const char* m_New;
        Journal m_Outcome;
    } CASES[] = {
        {"", "", isIgnored},
        {"", R"(, "m_Priority": "HIGH")", interrupts},
        {R"(, "m_Priority": "HIGH")", R"(, "m_Priority": "LOW")", isIgnored},
        {R"(, "m_Priority": "HIGH")", R"(, "m_Priority": "LOW", "m_IsForced": true)", interrupts},
        {R"(, "m_Priority": "VERY_LOW")", R"(, "m_Priority": "VERY_HIGH", "m_IsForced": true, "m_IsQueueable": true)", {}},
    };
    for (const auto& [old, fresh, outcome] : CASES)
    {
        SCOPED_TRACE(std::string(old) + " against " + fresh);
        Play(Line("OLD", old));
        Decide();
        Take();
        Play(Line("NEW", fresh));
        Decide();
        EXPECT_EQ(Take(), outcome);
        // Clears the line that is still speaking, since a leftover one could turn away the OLD of
        // the next case.
        m_Voices->UnloadAllVoiceovers(false);
    }
}

// Whoever waits for the first one must still hear of its end.
TEST_F(VoiceoverManagerTest, AskingAgainForWhatIsBeingSaidLeavesItAlone)
{
    const std::string kinds[] = {"HELLO", "ANY_HELLO", "HELLO_TWICE"};
    Line("HELLO", R"(, "m_IsForced": true, "m_IsQueueable": true)");
    Collection("ANY_HELLO", R"("type": "RandomVoiceover", "m_Voiceovers": ["Voiceovers/HELLO"])");
    Collection("HELLO_TWICE", R"("type": "VoiceoverSequence", "m_Voiceovers": ["Voiceovers/HELLO"])");
    for (const std::string& name : kinds)
    {
        const auto resource = Load<VoiceoverResource>("Voiceovers/" + name);
        Play(resource);
        RunSeconds(0.5f);
        Play(resource);
        Decide();
        // The start and end after the refusal belong to the second request. The first goes on and
        // reports its own end once its second is over.
        EXPECT_EQ(Take(), Journal({name + " starts", name + " is ignored", name + " starts", name + " ends"}));
        EXPECT_TRUE(m_Voices->IsPlaying());
        RunSeconds(0.6f);
        EXPECT_EQ(Take(), Journal({name + " ends"}));
    }
}

TEST_F(VoiceoverManagerTest, LinesWaitInAQueueThatOthersCannotShorten)
{
    m_Voices->OnQueueEmpty.Add(m_Voices, [this] { m_Journal.push_back("nobody waits"); });
    Play(Line("FIRST"));
    Decide();
    Play(Line("SECOND", R"(, "m_IsQueueable": true)"));
    Play(Line("THIRD", R"(, "m_IsQueueable": true)"));
    Decide();
    Play(Line("URGENT", R"(, "m_Priority": "HIGH")"));
    Decide();
    EXPECT_EQ(Take(), Journal({"FIRST starts", "FIRST is cut off", "URGENT starts", "FIRST ends"}));
    RunSeconds(3.2f);
    // After URGENT the queue goes on in its order. It reports that it is empty when its last line
    // has ended, not when that line leaves it to speak.
    EXPECT_EQ(Take(), Journal({"URGENT ends", "SECOND starts", "SECOND ends", "THIRD starts", "THIRD ends", "nobody waits"}));
}

TEST_F(VoiceoverManagerTest, ALineWithoutASoundCutsNobodyOff)
{
    Play(Line("STORY"));
    Decide();
    // Forced, so it would cut STORY off if it had a sound. None is packaged for it, and the
    // request is refused instead.
    ReplaceResource("Voiceovers/MUTE.asset", R"({ "type": "Voiceover", "m_IsForced": true })");
    Play(Load<VoiceoverResource>("Voiceovers/MUTE"));
    Decide();
    EXPECT_EQ(Take(), Journal({"STORY starts", "MUTE is ignored", "MUTE starts", "MUTE ends"}));
    EXPECT_EQ(Level(), 100);
}

// However the line before it came to its end.
TEST_F(VoiceoverManagerTest, WhoeverWaitsHasATurn)
{
    Line("STORY");
    const auto next = Line("NEXT", R"(, "m_IsQueueable": true)"), story = Load<VoiceoverResource>("Voiceovers/STORY");
    const std::pair<const char*, std::function<void()>> ends[]{
        {"forgotten", [&] { m_Voices->Stop(story); }},
        {"stopped", [&] { m_Voices->StopCurrent(); }},
        {"stopped in a pause",
         [&]
         {
             m_Voices->Pause();
             m_Voices->StopCurrent();
             // Stopping doesn't lift the pause: NEXT stays silent until Resume.
             EXPECT_EQ(Level(), 0);
             EXPECT_FALSE(m_Voices->IsPlaying());
             m_Voices->Resume();
         }},
        {"failing",
         [&]
         {
             // The exception is logged once and must not keep the queue from moving on.
             m_Voices->AddCallback("STORY", {.m_OnEnd = [](Ref<VoiceoverResource>) { throw std::runtime_error("gone"); }});
             RunSeconds(1);
             EXPECT_EQ(TakeLogged().size(), 1u);
         }},
    };
    for (const auto& [name, end] : ends)
    {
        SCOPED_TRACE(name);
        Play(story);
        Decide();
        Play(next);
        Decide();
        Take();
        end();
        Decide();
        // The ways differ in what STORY reports, so just the start of NEXT is looked for.
        EXPECT_TRUE(std::ranges::count(Take(), "NEXT starts"));
        RunSeconds(1.1f);
        EXPECT_EQ(Take(), Journal({"NEXT ends"}));
    }
}

TEST_F(VoiceoverManagerTest, DelaysSilencesAndCoolDownsCountOnTheSoundsClock)
{
    const auto hint = Line("HINT", R"(, "m_DelayDuration": 1, "m_DisableDuration": 3, "m_PostPlaybackDelayDuration": 1)");
    Play(hint);
    RunSeconds(0.9f);
    // Still waiting, so this isn't a second request.
    Play(hint);
    EXPECT_EQ(Take(), Journal());
    RunSeconds(0.2f);
    EXPECT_EQ(Take(), Journal({"HINT starts"}));
    RunSeconds(1);
    EXPECT_EQ(Take(), Journal({"HINT ends"}));

    // The silence after it, and then a delay of its own.
    Play(hint);
    // Asked for at about 2.1 seconds: the silence after the line lasts until 3 and the new delay
    // until 4, so at 3.8 nothing is decided.
    RunSeconds(1.7f);
    EXPECT_EQ(Take(), Journal());
    RunSeconds(0.3f);
    // Decided at about 4, while the cool-down still runs, so it is refused.
    EXPECT_EQ(Take(), Journal({"HINT is ignored", "HINT starts", "HINT ends"}));
    RunSeconds(1);
    Play(hint);
    RunSeconds(1.2f);
    EXPECT_EQ(Take(), Journal({"HINT starts"}));
}

TEST_F(VoiceoverManagerTest, ASequenceIsHeardToItsEndWhateverItsCoolDown)
{
    Line("ONE");
    Line("TWO", {}, 2);
    // The cool-down would refuse TWO after the first second if it counted between the parts.
    const auto counting = Collection("COUNTING", R"("type": "VoiceoverSequence", "m_DisableDuration": 3,
                                                    "m_Voiceovers": ["Voiceovers/ONE", "Voiceovers/MISSING", "Voiceovers/TWO", "Voiceovers/ONE"])");
    TakeLogged();
    Play(counting);
    RunSeconds(4.3f);
    // Each part reports under the name of the sequence. The missing one is refused but still gives
    // a start and an end, and the sequence goes on to TWO.
    const Journal part{"COUNTING starts", "COUNTING ends"};
    Journal whole = part;
    whole.insert(whole.end(), {"COUNTING is ignored", "COUNTING starts", "COUNTING ends"});
    whole.insert(whole.end(), part.begin(), part.end());
    whole.insert(whole.end(), part.begin(), part.end());
    EXPECT_EQ(Take(), whole);
    // Now that the sequence is over, the cool-down holds for it as a whole.
    Play(counting);
    Decide();
    EXPECT_FALSE(m_Voices->IsPlaying());
}

TEST_F(VoiceoverManagerTest, ARandomLineEndsWithWhatItSays)
{
    Line("SHORT");
    Line("LONG", {}, 3);
    const auto cheer = Collection("CHEER", R"("type": "RandomVoiceover", "m_Voiceovers": ["Voiceovers/SHORT", "Voiceovers/LONG"])");
    std::multiset<long> seconds;
    for (int i = 0; i < 4; ++i)
    {
        Play(cheer);
        Decide();
        // Taken up to 0.04 seconds after the start, which the rounding to whole seconds absorbs.
        const double start = AudioTime();
        EXPECT_TRUE(RunUntil([&] { return !m_Journal.empty() && m_Journal.back() == "CHEER ends"; }));
        seconds.insert(std::lround(AudioTime() - start));
        Take();
    }
    // One after the other, since all are heard before one is repeated.
    EXPECT_EQ(seconds, std::multiset<long>({1, 1, 3, 3}));
}

TEST_F(VoiceoverManagerTest, SwitchedOffLinesReportAsUsualButAreSilent)
{
    m_Voices->SetEnabled(false);
    Play(Line("HINT", R"(, "m_DelayDuration": 5, "m_DisableDuration": 5)", 10));
    Run(1);
    EXPECT_EQ(Take(), Journal({"HINT starts"}));
    // Level() is the one call between the two looks at the journal, and the end is reported during
    // it, so it lets time pass. Moving this line changes what the next check finds.
    EXPECT_EQ(Level(), 0);
    EXPECT_EQ(Take(), Journal({"HINT ends"}));
}

TEST_F(VoiceoverManagerTest, SwitchingVoicesOffEndsWhatIsBeingSaid)
{
    Play(Line("STORY", {}, 10));
    Decide();
    m_Voices->SetEnabled(false);
    Decide();
    EXPECT_EQ(Take(), Journal({"STORY starts", "STORY ends"}));
    EXPECT_EQ(Level(), 0);
}

TEST_F(VoiceoverManagerTest, ALineWaitsWhileThePlayerIsAway)
{
    Play(Line("STORY", {}, 2));
    RunSeconds(1);
    m_World->SetFocused(false);
    // A screen that closes behind the other window.
    m_Voices->Resume();
    // The line has 1 second left, so it would be over by now had it not been held.
    RunSeconds(5);
    EXPECT_EQ(Level(), 0);
    m_World->SetFocused(true);
    RunSeconds(0.5f);
    EXPECT_EQ(Level(), 100);
    RunSeconds(0.6f);
    EXPECT_EQ(Take(), Journal({"STORY starts", "STORY pauses", "STORY resumes", "STORY ends"}));

    // Somebody else's pause outlasts it.
    m_Voices->Pause();
    m_World->SetFocused(false);
    m_World->SetFocused(true);
    EXPECT_TRUE(m_Voices->IsPaused());
}

TEST_F(VoiceoverManagerTest, StoppingEverything)
{
    std::string ended;
    VoiceoverManager::VoiceoverEnded().Add(m_Voices, [&](const ManagedVoiceover& line) { ended = line.Resource()->Name(); });
    Play(Line("STORY"));
    Decide();
    Play(Line("HINT", R"(, "m_IsQueueable": true)"));
    Decide();
    Play(Line("LATER", R"(, "m_DelayDuration": 1)"));
    // One line speaks, one waits in the queue and one is still delayed; all three are dropped. The
    // callbacks of their requests hear nothing more, but VoiceoverEnded still tells of STORY.
    m_Voices->Stop();
    RunSeconds(3);
    EXPECT_EQ(Take(), Journal({"STORY starts"}));
    EXPECT_EQ(ended, "STORY");
    EXPECT_FALSE(m_Voices->IsPlaying());

    Play(Line("STORY"));
    Decide();
    m_Voices->StopCurrent();
    // No frame has run since StopCurrent: the end is reported during the call.
    EXPECT_EQ(Take(), Journal({"STORY starts", "STORY ends"}));
}

TEST_F(VoiceoverManagerTest, OthersCanListenToALineByItsClip)
{
    Play(Line("STORY"));
    Decide();
    int ends = 0;
    const sVoiceoverCallbacks listener{.m_OnEnd = [&](Ref<VoiceoverResource>) { ++ends; }};
    const int id = m_Voices->AddCallback("STORY", listener);
    // The same listener is registered twice under separate ids, so removing one leaves the other.
    m_Voices->AddCallback("STORY", listener);
    m_Voices->RemoveCallback("STORY", id);
    RunSeconds(1.1f);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Take(), Journal({"STORY starts", "STORY ends"}));

    // STORY is no longer being said, so there is nothing to wait for: the id is 0, the end is
    // reported at once and the attempt is logged.
    EXPECT_EQ(m_Voices->AddCallback("STORY", listener), 0);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(TakeLogged().size(), 1u);
}

// Music, effects and loops; and all of it is back however the line ends.
TEST_F(VoiceoverManagerTest, WhileSomebodySpeaksAllElseIsHalfAsLoud)
{
    m_Manager->PlayMusic(Clip("tune", 0.4f), false);
    m_Manager->PlaySFX(Clip("bell", 0.04f));
    m_Manager->PlayLoopingSFX("wheels", Clip("wheels", 0.004f), 1, false);
    // Each sound has a digit of its own: 0.4 gives 400, 0.04 gives 40 and 0.004 gives 4. Halved
    // they make 222, to which the line adds its 100.
    EXPECT_EQ(Level(), 444);
    const auto story = Line("STORY", {}, 1.5f);
    // Pausing stays last, because nothing in the loop resumes the voices for a line after it.
    const std::pair<const char*, std::function<void()>> ends[]{
        {"said to its end", [&] { RunSeconds(1); }},
        {"cut off", [&] { m_Voices->Stop(); }},
        {"left behind with its screen", [&] { m_Voices->UnloadAllVoiceovers(true); }},
        {"muted", [&] { m_Manager->NarratorAudioSource()->SetVolume(0); }},
        {"paused", [&] { m_Voices->Pause(); }},
    };
    for (const auto& [name, end] : ends)
    {
        SCOPED_TRACE(name);
        Play(story);
        Decide();
        // Counted from after Decide, so that the line's own beginning isn't taken for a jump.
        const std::size_t start = m_Heard.size();
        RunSeconds(0.5f);
        EXPECT_EQ(Level(), 100 + 222);
        // It glides: a jump would click.
        for (std::size_t i = start + 1; i < m_Heard.size(); ++i)
            ASSERT_NEAR(m_Heard[i], m_Heard[i - 1], 0.0001f) << i - start;
        end();
        RunSeconds(1);
        EXPECT_EQ(Level(), 444);
    }
}
}
