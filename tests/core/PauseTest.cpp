/*
 * Checks who hears of a pause, in which order, and what stands still meanwhile. Behaviours and
 * plain listeners write into one shared log, whose letters give the order of the calls. Routines
 * note frame numbers instead, which tell whether a wait was held, begun anew or let through. The
 * expected numbers rest on frames of 0.05 s.
 */
#include "core/time/PausableBehaviour.h"
#include "core/time/PausableComponent.h"
#include "core/time/PauseManager.h"
#include "core/time/StoppableRoutine.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/tween/Motions.h"
#include "tests/support/GameTest.h"

namespace game
{
// Writes a letter for each call, with "!" behind it if the manager counts as paused at that
// moment. The expected logs hold no "!", so OnPaused comes before the state changes to paused, and
// OnResumed after it has changed back.
class TestPausable : public PausableBehaviour
{
    ENGINE_CLASS(TestPausable, PausableBehaviour)

public:
    static inline PerRun<std::string> s_Log;

protected:
    void OnPaused() override { *s_Log += PauseManager::IsPaused() ? "P!" : "P"; }
    void OnResumed() override { *s_Log += PauseManager::IsPaused() ? "R!" : "R"; }
};
ENGINE_FIELDS(TestPausable)

struct PauseListener : Object, IPausable
{
    explicit PauseListener(std::string name) : m_Name(std::move(name)) {}
    void OnPause() override
    {
        *TestPausable::s_Log += m_Name + "p";
        if (m_Do)
            m_Do();
    }
    void OnResume() override { *TestPausable::s_Log += m_Name + "r"; }
    std::string m_Name;
    std::function<void()> m_Do;
    // Has to stay the last member: it is then built when the name and the action exist, and goes
    // before they do, so the manager cannot reach a half-built or half-destroyed listener.
    PausableComponent m_Pausable{this};
};

class PauseTest : public GameTest
{
protected:
    // Pauses and resumes twice each, as the second call must add nothing to the log. The blank
    // parts the two halves: "P R" is one behaviour that heard both.
    static std::string Toggle()
    {
        PauseManager::Instance()->Pause();
        PauseManager::Instance()->Pause();
        *TestPausable::s_Log += " ";
        PauseManager::Instance()->Resume();
        PauseManager::Instance()->Resume();
        return std::exchange(*TestPausable::s_Log, "");
    }
    // Notes the frames in which it went on.
    Routine Count(int steps, float seconds)
    {
        while (steps-- > 0)
        {
            co_yield Seconds(seconds);
            // Noted after the wait, so a step that is still held leaves no number.
            m_Frames.push_back(int(m_World->FrameCount()));
        }
    }
    std::vector<int> m_Frames;
};

TEST_F(PauseTest, EventsComeFirstAndListenersLastAndAtTheEndTheOtherWayRound)
{
    EXPECT_FALSE(PauseManager::IsPaused());
    // Asking whether the game is paused must not create the manager.
    EXPECT_TRUE(PauseManager::IsInstanceNull());
    const auto behaviour = m_World->Create("Sprite")->AddComponent<TestPausable>();
    PauseListener a("a"), b("b");
    // On a pause the behaviour comes first, then a and b; on resuming a and b come first, then the
    // behaviour.
    EXPECT_EQ(Toggle(), "Papbp arbrR");

    // Switched off and on again, the behaviour must still be called once and not twice.
    behaviour->SetEnabled(false);
    behaviour->SetEnabled(true);
    // Here a leaves during its own call. It has written "ap" by then, b is not skipped, and only
    // the resume lacks a.
    a.m_Do = [&] { a.m_Pausable.Unregister(); };
    EXPECT_EQ(Toggle(), "Papbp brR");
    behaviour->SetEnabled(false);
    // Unlike a subject's observers, a listener that is registered twice is called twice.
    PauseManager::Instance()->RegisterListener(&b.m_Pausable);
    EXPECT_EQ(Toggle(), "bpbp brbr");
}

TEST_F(PauseTest, AListenerOfADestroyedOwnerIsLeftOut)
{
    auto gone = std::make_unique<PauseListener>("g");
    PauseListener stays("s");
    PauseManager::Instance()->Pause();
    // Destroyed between pause and resume, so its "gr" must be missing from the log.
    gone.reset();
    // One that comes during a pause hears of its end only.
    PauseListener late("l");
    *TestPausable::s_Log = "";
    PauseManager::Instance()->Resume();
    EXPECT_EQ(*TestPausable::s_Log, "srlr");
}

TEST_F(PauseTest, ANewManagerIsNotPaused)
{
    PauseListener a("a");
    m_World->Create("Sprite")->AddComponent<TestPausable>();
    PauseManager::Instance()->Pause();
    // The listener a was known to the old manager only and is not heard again, while the behaviour
    // still reaches the new one: "P R".
    PauseManager::Instance()->Clear();
    EXPECT_FALSE(PauseManager::IsPaused());
    *TestPausable::s_Log = "";
    EXPECT_EQ(Toggle(), "P R");
}

TEST_F(PauseTest, TweensAndClipsThatItHasStoppedGoOn)
{
    const auto make = [this](const char* name)
    {
        const auto player = m_World->Create(name)->AddComponent<ClipPlayer>();
        // The clip lasts 9 s, so none of the players can reach its end during the test.
        player->AddClip(AnimationClip::Make("Wave", {}, 9));
        return player;
    };
    const auto moving = make("Moving"), still = make("Still"), disabled = make("Disabled");
    moving->Play();
    disabled->Play();
    disabled->SetEnabled(false);
    const auto object = m_World->Create("Bag");
    const Tween slide = MoveTo(object, {9, 0, 0}, 9), held = ScaleTo(object, Vector3{2, 2, 2}, 9);
    // Paused by hand before the game is, so resuming the game must not set it going.
    held.Pause();

    PauseManager::Instance()->Pause();
    EXPECT_FALSE(moving->IsEnabled());
    // A player that plays nothing is left enabled; only those at work are switched off.
    EXPECT_TRUE(still->IsEnabled());
    EXPECT_FALSE(slide.IsPlaying());
    PauseManager::Instance()->Resume();
    EXPECT_TRUE(moving->IsEnabled());
    // Resuming undoes what the pause did and no more: this player was already disabled before it.
    EXPECT_FALSE(disabled->IsEnabled());
    EXPECT_TRUE(slide.IsPlaying());
    EXPECT_FALSE(held.IsPlaying());
}

TEST_F(PauseTest, APausedRoutineBeginsItsWaitAnew)
{
    const auto owner = m_World->Create("Owner")->AddComponent<TestPausable>();
    // 0.2 s are 4 frames, so without a pause the steps would come in frames 4 and 8.
    StartStoppableRoutine(owner, Count(2, 0.2f));
    Run(3);
    PauseManager::Instance()->Pause();
    Run(3);
    PauseManager::Instance()->Resume();
    // The new wait runs from frame 4 to 8, partly during the pause, which covers frames 4 to 6.
    // The second step follows 4 frames later, in 12.
    Run(10);
    // Due in frame 4, when the game is paused: 4 more frames.
    EXPECT_EQ(m_Frames, (std::vector{8, 12}));
}

TEST_F(PauseTest, ARoutineThatIsStartedDuringAPauseBeginsAfterIt)
{
    const auto owner = m_World->Create("Owner")->AddComponent<TestPausable>();
    PauseManager::Instance()->Pause();
    const StoppableRoutine routine = StartStoppableRoutine(owner, Count(1, 0));
    Run(3);
    EXPECT_FALSE(routine.IsOver());
    PauseManager::Instance()->Resume();
    // The routine begins in frame 4, the first after the pause, and its wait of 0 s still takes it
    // to the next frame, 5.
    Run(2);
    EXPECT_EQ(m_Frames, std::vector{5});
}

TEST_F(PauseTest, ARoutineCanBeStoppedDuringAPause)
{
    const auto owner = m_World->Create("Owner")->AddComponent<TestPausable>();
    auto held = StartStoppableRoutine(owner, Count(9, 0.05f));
    // The last argument lets this routine run on through the pause, so the two steps noted in
    // frames 1 and 2 are its own.
    auto free = StartStoppableRoutine(owner, Count(2, 0.05f), false);
    PauseManager::Instance()->Pause();
    Run(4);
    EXPECT_EQ(m_Frames, (std::vector{1, 2}));
    EXPECT_TRUE(free.IsOver());
    EXPECT_FALSE(held.IsOver());
    held.Stop();
    PauseManager::Instance()->Resume();
    Run(4);
    EXPECT_TRUE(held.IsOver());
    // Still the two steps from before: the stopped routine adds none after the pause.
    EXPECT_EQ(m_Frames.size(), 2u);
}

// Writes through a pointer after a wait, so the text has to outlive the routine.
Routine Waiting(std::string* log, bool waitForEndOfFrame)
{
    co_yield WaitIfPaused(waitForEndOfFrame);
    *log += waitForEndOfFrame ? "end " : "next ";
}

TEST_F(PauseTest, AWaitLastsAsLongAsThePause)
{
    const auto owner = m_World->Create("Owner")->AddComponent<TestPausable>();
    std::string log;
    owner->Start(Waiting(&log, false));
    owner->Start(Waiting(&log, true));
    // Even when nothing is paused, the wait is not over within Start but in the next frame, where
    // "next" comes before "end".
    EXPECT_EQ(log, "");
    Run(1);
    EXPECT_EQ(std::exchange(log, ""), "next end ");
    PauseManager::Instance()->Pause();
    owner->Start(Waiting(&log, true));
    Run(3);
    EXPECT_EQ(log, "");
    PauseManager::Instance()->Resume();
    Run(1);
    EXPECT_EQ(log, "end ");
}
}
