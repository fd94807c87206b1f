/*
 * Checks the animator through what it tells its listener and through where its object stands. Each
 * test adds an animator to an object whose state machine has an idle state, three named clips and
 * two places for clips that come later. The clips move the object along x, so its final place
 * shows which clip has run and in which direction. Frames last 0.05 s, so a clip of 0.2 s takes 4
 * of them.
 */
#include "core/animation/PemboAnimator.h"

#include "core/notifications/IObserver.h"
#include "core/notifications/Notification.h"
#include "tests/support/GameTest.h"

namespace game
{
// Writes down what the animator tells, such as "+Wave -Wave".
struct AnimatorListener : Object, IObserver
{
    // Value 1 of a notification is the name of the animation. A key other than the two known ones
    // becomes "x", so an unexpected notification spoils the expected text instead of passing
    // unseen.
    void OnNotify(Ref<ISubject>, const Value& arguments) override
    {
        const auto news = arguments.Get<sNotification>();
        const char* const sign = news->Key == PemboAnimator::ON_PLAY_ANIMATION    ? "+"
                                 : news->Key == PemboAnimator::ON_ANIMATION_ENDED ? "-"
                                                                                  : "x";
        m_Heard += sign + news->Get<std::string>(1).value() + " ";
    }
    std::string m_Heard;
};

class PemboAnimatorTest : public GameTest
{
protected:
    PemboAnimatorTest()
    {
        // The idle state has no clip. Custom000 and Custom001 are the places that later clips can
        // take over.
        std::vector<sAnimationState> states{{"__Idle__", {}}};
        for (const char* name : {"Wave", "Jump", "Sleep", "Custom000", "Custom001"})
            states.push_back({"", Clip(name)});
        m_Object->AddComponent<Animator>()->SetController(AnimationController::Make("Flag", {{std::move(states), {}}}));
    }
    // Moves its object to x = 2 in 0.2 s.
    static Held<AnimationClip> Clip(const char* name, float length = 0.2f)
    {
        // The way grows with the length, at 10 units a second: 0.1 s ends at x = 1, 0.2 s at 2 and
        // 0.3 s at 3.
        return AnimationClip::Make(name, {{"", "position.x", Curve({{0, 0}, {length, length * 10}})}}, length);
    }
    Ref<PemboAnimator> Add(std::vector<std::string> defaults = {})
    {
        // The object is inactive until the defaults and the listener are set. Otherwise the
        // animator could begin without them, and the first "+" would be missed.
        m_Object->SetActive(false);
        const auto animator = m_Object->AddComponent<PemboAnimator>();
        animator->SetIdleAnimations(std::move(defaults));
        animator->RegisterObserver(&m_Listener);
        m_Object->SetActive(true);
        return animator;
    }
    // With 0 frames it returns what was told at once, inside the calls before it.
    std::string Hear(int frames)
    {
        Run(frames);
        return std::exchange(m_Listener.m_Heard, "");
    }

    Ref<SceneObject> m_Object = m_World->Create("Flag");
    AnimatorListener m_Listener;
};

TEST_F(PemboAnimatorTest, PlaysOnceAndTells)
{
    const auto animator = Add();
    EXPECT_EQ(animator->GetAnimationClipLength("Wave"), 0.2f);
    EXPECT_EQ(animator->GetAnimationClipLength("Wink"), 0);
    std::string ended;
    animator->Play("Wave", {.m_OnClipEnded = [&](const std::string& name) { ended += name; }});
    EXPECT_EQ(Hear(2), "+Wave ");
    EXPECT_TRUE(animator->IsPlaying());
    EXPECT_TRUE(animator->IsPlaying("Wave"));
    // Together with the 2 frames before, these 6 are more than the 4 that the clip needs.
    EXPECT_EQ(Hear(6), "-Wave ");
    EXPECT_EQ(ended, "Wave");
    EXPECT_FALSE(animator->IsPlaying());
    EXPECT_EQ(animator->CurrentAnimation(), "");

    // No state has this name, so nothing is told and nothing starts.
    animator->Play("Wink");
    EXPECT_EQ(Hear(1), "");
    EXPECT_FALSE(animator->IsPlaying());
}

TEST_F(PemboAnimatorTest, TheSameAnimationBeginsAnew)
{
    const auto animator = Add();
    animator->Play("Wave");
    Hear(2);
    animator->Play(animator->CurrentAnimation());
    // The old run ends and the new one begins within Play itself, before another frame.
    EXPECT_EQ(Hear(0), "-Wave +Wave ");
    // These are 5 frames since the first start, more than the clip's 4. The silence shows that the
    // end is counted from the second start.
    EXPECT_EQ(Hear(3), "");
    EXPECT_EQ(Hear(3), "-Wave ");
}

TEST_F(PemboAnimatorTest, WhatIsQueuedFollows)
{
    // With default animations, something else would make room at once.
    const auto animator = Add();
    animator->Play("Wave", {.m_WrapMode = eAnimationWrap::LOOP});
    // Five rounds of the loop are told as a single beginning, without an end.
    EXPECT_EQ(Hear(20), "+Wave ");
    EXPECT_TRUE(animator->IsPlaying());
    animator->SetAutomatic(false);
    // A queued animation waits for the running one, so nothing is told yet. The 12 frames below
    // leave time for the rest of the round and the whole of Jump.
    animator->Play("Jump", {.m_IsQueued = true});
    EXPECT_EQ(Hear(0), "");
    EXPECT_EQ(Hear(12), "-Wave +Jump -Jump ");
}

TEST_F(PemboAnimatorTest, WhatBeginsAtTheEndOfAnotherHasAnEndOfItsOwn)
{
    // Play is called from inside the callback of the ending animation, once directly and once
    // queued; both must give the same result.
    for (const bool isQueued : {false, true})
    {
        const auto animator = Add();
        std::string ended;
        const auto note = [&](const std::string& name) { ended += name + " "; };
        const auto goOn = [&](const std::string& name)
        {
            note(name);
            // Passes note and not goOn, as Jump would otherwise start itself again without end.
            animator->Play("Jump", {.m_IsQueued = isQueued, .m_OnClipEnded = note});
        };
        animator->Play("Wave", {.m_OnClipEnded = goOn});
        EXPECT_EQ(Hear(6), "+Wave -Wave +Jump ");
        EXPECT_TRUE(animator->IsPlaying());
        EXPECT_EQ(Hear(6), "-Jump ");
        // Both callbacks ran once: the end of Wave did not wipe out the one that was set during
        // it.
        EXPECT_EQ(ended, "Wave Jump ");
        // The object is shared by both rounds, and a second animator beside this one would report
        // to the same listener.
        DestroyNow(animator);
    }
}

TEST_F(PemboAnimatorTest, DefaultsArePlayedInTurn)
{
    Add({"Sleep", "Wave"});
    // Two clips of 4 frames fit into 10, and after the last default the first one comes again.
    EXPECT_EQ(Hear(10), "+Sleep -Sleep +Wave -Wave +Sleep ");
    // Switching the object off ends the running animation, and the listener is still told.
    m_Object->SetActive(false);
    EXPECT_EQ(Hear(1), "-Sleep ");
}

TEST_F(PemboAnimatorTest, GoesBackAndForth)
{
    const auto animator = Add();
    animator->Play("Wave", {.m_WrapMode = eAnimationWrap::PING_PONG});
    std::vector<float> places;
    for (int frame = 0; frame < 40; ++frame)
    {
        Run(1);
        places.push_back(m_Object->LocalPosition().x);
    }
    int turns = 0;
    // A turn is a step against the one before: places 1.5, 2, 1.5 give steps of 0.5 and -0.5,
    // whose product is negative. Two equal places in a row give 0 and are not counted.
    for (std::size_t i = 2; i < places.size(); ++i)
        turns += (places[i] - places[i - 1]) * (places[i - 1] - places[i - 2]) < 0;
    // 40 frames hold 10 passes of 4. Fewer turns are asked for, since one with a standstill is not
    // counted.
    EXPECT_GE(turns, 6);
    EXPECT_EQ(std::exchange(m_Listener.m_Heard, ""), "+Wave ");

    // What follows runs forwards, wherever this one stood.
    for (int frame = 0; frame < 3; ++frame)
        Run(1);
    animator->Play("Jump", {.m_WrapMode = eAnimationWrap::CLAMP_FOREVER});
    Run(8);
    // Run backwards, Jump would end at x = 0. It holds its last place, yet its end is told.
    EXPECT_NEAR(m_Object->LocalPosition().x, 2, 1e-3f);
    EXPECT_EQ(m_Listener.m_Heard, "-Wave +Jump -Jump ");
}

TEST_F(PemboAnimatorTest, ClipsAreAddedWhileThereAreFreePlaces)
{
    const auto animator = Add();
    animator->AddAnimationClip(Clip("First", 0.1f));
    animator->AddAnimationClip(Clip("Second", 0.3f));
    animator->AddAnimationClip(Clip("Third"));
    // First and Second have taken both places, so Third is refused with one message.
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_FALSE(animator->AnimationExists("Third"));
    // The free place is the first one, not the one after all others.
    animator->RemoveAnimationClip("First");
    animator->AddAnimationClip(Clip("Third"));
    // Ends at x = 3 only if Third has not overwritten the clip of Second.
    animator->Play("Second", {.m_WrapMode = eAnimationWrap::CLAMP_FOREVER});
    Run(12);
    EXPECT_NEAR(m_Object->LocalPosition().x, 3, 1e-3f);
    animator->Play("Third", {.m_WrapMode = eAnimationWrap::CLAMP_FOREVER});
    Run(12);
    EXPECT_NEAR(m_Object->LocalPosition().x, 2, 1e-3f);

    animator->Play("Third", {.m_WrapMode = eAnimationWrap::LOOP});
    Run(12);
    // Three times the length of the clip has passed, so it has taken on the loop in place of the
    // earlier clamping.
    EXPECT_TRUE(animator->IsPlaying());
}

TEST_F(PemboAnimatorTest, ClipsOfThoseBelowAreFoundWhenAskedFor)
{
    const auto animator = Add();
    const Ref<SceneObject> hand = m_World->Create("Hand", m_Object);
    // Clap belongs to the state machine of the child alone, so the parent finds it only when told
    // to look below.
    hand->AddComponent<Animator>()->SetController(AnimationController::Make("Hand", {{{{"", Clip("Clap")}}, {}}}));
    hand->AddComponent<PemboAnimator>();
    EXPECT_FALSE(animator->GetAnimationClip("Clap"));
    EXPECT_TRUE(animator->GetAnimationClip("Clap", true));
    EXPECT_FALSE(animator->GetAnimationClip("Wink", true));
}

TEST_F(PemboAnimatorTest, WithoutAStateMachineItWarnsAndDoesNothing)
{
    const auto bare = m_World->Create("Bare")->AddComponent<PemboAnimator>();
    // The one warning comes when the component is added; the calls after it do nothing.
    EXPECT_EQ(TakeLogged().size(), 1u);
    bare->Play("Wave");
    EXPECT_FALSE(bare->IsPlaying());
    EXPECT_EQ(bare->GetAnimationClipLength("Wave"), 0);
}
}
