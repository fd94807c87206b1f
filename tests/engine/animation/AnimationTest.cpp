/*
 * Drives curves, clips, the clip player and the animator with frames of a tenth of a second and
 * checks what they do to a small object. A clip writes to the lantern's fields and position
 * through its curves and calls the lantern's methods through its events, which note themselves in
 * m_Calls. Calls runs frames and takes those notes, while X tells how far the movement has come.
 * Several tests act from within an event or a switch-off, so that the player or animator is
 * changed in the middle of its own update.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

namespace game
{
using testing::ElementsAre;

// Stored fields of all kinds that a clip can change, and functions that it can call.
class Lantern : public Component
{
    ENGINE_CLASS(Lantern, Component)

public:
    float m_Strength = 0;
    int m_Count = 0;
    bool m_IsLit = false;
    Colour m_Color = WHITE;
    std::vector<std::string> m_Calls;
    // Runs inside the "End" event, while the animation that called it is still being updated.
    std::function<void()> m_AtEnd;

private:
    void Begin() { m_Calls.push_back("begin"); }
    void Flash(const std::string& text) { m_Calls.push_back("flash " + text); }
    // Cut to a whole number, so that the note reads "clean 3" and not "clean 3.000000".
    void Clean(float delay) { m_Calls.push_back("clean " + std::to_string(int(delay))); }
    void End()
    {
        // Noted before m_AtEnd runs, because that function may destroy this lantern; nothing here
        // touches a member afterwards.
        m_Calls.push_back("end");
        if (m_AtEnd)
            m_AtEnd();
    }
};
// Clips find fields and methods by the names listed here, the private methods included.
ENGINE_FIELDS(Lantern, m_Strength, m_Count, m_IsLit, m_Color, &Lantern::Begin, &Lantern::Flash, &Lantern::Clean, &Lantern::End)

// Starts a clip when it is switched off.
class Snuffer : public Component
{
    ENGINE_CLASS(Snuffer, Component)

public:
    Ref<ClipPlayer> m_Player;

protected:
    void OnDisable() override
    {
        if (m_Player)
            m_Player->Play("Next");
    }
};
ENGINE_FIELDS(Snuffer)

class AnimationTest : public GameTest
{
protected:
    // Moves x from 0 to 1 in its length.
    static Held<AnimationClip> Slide(std::string name, float length = 1, bool isLooping = false, float to = 1)
    {
        // The empty path means the object that plays the clip. The curve is straight, so x tells
        // the time: with length 1, x is 0.3 after three frames.
        const auto clip =
            AnimationClip::Make(std::move(name), {{"", "position.x", Curve({{0, 0}, {length, to}}, eCurve::LINEAR)}}, length, isLooping);
        // The later event is added first, so the tests also show that events come by their time
        // and not in the order of adding.
        clip->AddEvent({length, "End", ""});
        clip->AddEvent({0, "Begin", ""});
        return clip;
    }
    float X() const { return m_Lantern->Owner()->LocalPosition().x; }
    std::vector<std::string> Calls(int frames)
    {
        Run(frames, 0.1f);
        // Takes the notes and leaves an empty list, so that the next call tells of its own frames
        // alone.
        return std::exchange(m_Lantern->m_Calls, {});
    }

    Ref<Lantern> m_Lantern = Make<Lantern>("Lantern");
};

TEST_F(AnimationTest, ACurveRunsThroughItsKeysWithoutSwingingPastThem)
{
    // The level stretch from 1 to 2 before the steep rise to 5 is where a smooth curve would
    // easily swing below or above its keys. The loop checks that it never falls.
    const Curve smooth({{0, 0}, {1, 1}, {2, 1}, {3, 5}});
    float before = 0;
    for (float t = 0; t <= 3; t += 0.01f)
    {
        EXPECT_GE(smooth.At(t), before - 1e-5f) << t;
        before = smooth.At(t);
    }
    EXPECT_FLOAT_EQ(smooth.At(1), 1);
    EXPECT_FLOAT_EQ(smooth.At(0.5f), 0.5f);
    // Outside its keys the curve holds the value of the nearest one, 0 before the first and 5
    // after the last.
    EXPECT_FLOAT_EQ(smooth.At(-1), 0);
    EXPECT_FLOAT_EQ(smooth.At(9), 5);
    // With steps, a key's value holds until the next key's time, so it is still 2 just before 1.
    EXPECT_FLOAT_EQ(Curve({{0, 2}, {1, 4}}, eCurve::STEPS).At(0.99f), 2);
    EXPECT_FLOAT_EQ(Curve({{0, 0, 1, 1}, {1, 1, 1, 1}}).At(0.25f), 0.25f);
    EXPECT_EQ(Curve().At(1), 0);
    // Two keys at the same time make a jump: just before 1 the value nears the first of them, 1,
    // and not 5.
    EXPECT_NEAR(Curve({{0, 0}, {1, 1}, {1, 5}, {2, 6}}).At(0.999f), 1, 0.01f) << "it may jump";
}

TEST_F(AnimationTest, AClipFileMovesFieldsObjectsAndPictures)
{
    // The clip reaches this child by its name, so it must be called as the file says.
    const auto bulb = m_World->Create("Bulb", m_Lantern->Owner());
    const auto picture = bulb->AddComponent<SpriteRenderer>();
    const auto player = m_Lantern->Owner()->AddComponent<ClipPlayer>();
    player->AddClip(Load<AnimationClip>("Animation/Glow"));
    EXPECT_EQ(player->Length("Glow"), 1);
    EXPECT_EQ(player->Length("Glimmer"), 0);
    // Without a name it plays the clip that was added.
    ASSERT_TRUE(player->Play());
    Run(1, 0.1f);
    EXPECT_EQ(picture->Sprite().m_PixelsPerUnit, 10);
    Run(4, 0.1f);
    EXPECT_FLOAT_EQ(m_Lantern->m_Strength, 5);
    EXPECT_EQ(m_Lantern->m_Count, 3);
    EXPECT_TRUE(m_Lantern->m_IsLit);
    EXPECT_FLOAT_EQ(m_Lantern->m_Color.g, 0.5f);
    EXPECT_EQ(m_Lantern->m_Color.r, 1);
    EXPECT_EQ(bulb->LocalAngles(), (Vector3{0, 45, 0}));
    EXPECT_TRUE(bulb->IsActive());
    EXPECT_EQ(picture->Sprite().m_PixelsPerUnit, 20);
    // The tenth frame brings the time to 1, the clip's length, so the bulb is switched off and the
    // player stops.
    Run(5, 0.1f);
    EXPECT_FALSE(bulb->IsActive());
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_THAT(m_Lantern->m_Calls, ElementsAre("flash twice", "clean 3"));
}

TEST_F(AnimationTest, EventsAtBothEndsComeOnceInEachPass)
{
    const auto player = m_Lantern->Owner()->AddComponent<ClipPlayer>();
    player->AddClip(Slide("Once", 0.3f));
    player->AddClip(Slide("Loop", 0.3f, true));
    player->Play("Once");
    EXPECT_THAT(Calls(1), ElementsAre("begin"));
    EXPECT_THAT(Calls(5), ElementsAre("end"));
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_FLOAT_EQ(X(), 1);
    player->Play("Loop");
    EXPECT_THAT(Calls(2), ElementsAre("begin"));
    // The loop is at 0.2 before these two frames. At 0.3 one pass ends and the next begins, so
    // both events come, in that order.
    EXPECT_THAT(Calls(2), ElementsAre("end", "begin"));
    // From 0.4 to 1.0 the loop passes its end twice, at 0.6 and 0.9.
    EXPECT_THAT(Calls(6), ElementsAre("end", "begin", "end", "begin"));
    // Backwards, playing starts at the end: "End" comes first, and after one frame the time is 0.2
    // of 0.3, so x is 2/3.
    player->SetSpeed("Once", -1);
    player->Play("Once");
    EXPECT_THAT(Calls(1), ElementsAre("end"));
    EXPECT_FLOAT_EQ(X(), 2 / 3.0f);
    EXPECT_THAT(Calls(5), ElementsAre("begin"));
}

TEST_F(AnimationTest, SwitchedOffItHoldsStillAndGoesOnWhereItWas)
{
    const auto player = m_Lantern->Owner()->AddComponent<ClipPlayer>();
    player->AddClip(Slide("Move"));
    player->Play("Move");
    Run(2, 0.1f);
    player->SetEnabled(false);
    Run(3, 0.1f);
    EXPECT_FLOAT_EQ(X(), 0.2f);
    player->SetEnabled(true);
    Run(1, 0.1f);
    EXPECT_FLOAT_EQ(X(), 0.3f);
    // Stopping leaves the object where the clip had put it; it doesn't go back to the start.
    player->Stop();
    Run(1, 0.1f);
    EXPECT_FLOAT_EQ(X(), 0.3f);
    EXPECT_FALSE(player->Play("Missing"));
    EXPECT_THAT(TakeLogged(), ElementsAre(testing::HasSubstr("no clip \"Missing\"")));
}

TEST_F(AnimationTest, TriggersAndEndsLeadFromStateToState)
{
    const auto animator = m_Lantern->Owner()->AddComponent<Animator>();
    // A state without a name takes that of its clip. The way from "Opening" to "Open" has no
    // trigger and is taken when the clip has ended; the one from "Closed" waits for "Knock".
    animator->SetController(
        AnimationController::Make("Door", {{{{"Closed", {}}, {"", Slide("Opening", 0.2f)}, {"Open", {}}, {"", Slide("Wave")}},
                                            {{"Opening", "Open", "", 0}, {"Closed", "Opening", "Knock", 0}}}}));
    EXPECT_EQ(animator->State(), "Closed");
    animator->SetTrigger("Knock");
    animator->SetTrigger("Wave");
    // A trigger that is taken back before the next frame has no effect.
    animator->ResetTrigger("Wave");
    Run(1, 0.1f);
    EXPECT_EQ(animator->State(), "Opening");
    // "Opening" lasts 0.2, and the frame that entered it has already played 0.1 of it, so this one
    // ends it.
    Run(1, 0.1f);
    EXPECT_EQ(animator->State(), "Open");
    animator->SetTrigger("Knock");
    Run(1, 0.1f);
    EXPECT_TRUE(animator->IsInState("Open")) << "that way begins elsewhere";
    // No way in the controller names "Wave". The trigger leads to the state of that name all the
    // same.
    animator->SetTrigger("Wave");
    Run(1, 0.1f);
    EXPECT_TRUE(animator->IsInState("Wave"));
    // "Closed" and "Open" have no clips and aren't counted.
    EXPECT_EQ(animator->Controller()->Clips().size(), 2u);
}

TEST_F(AnimationTest, AnEventMayTurnTheDirection)
{
    const auto animator = m_Lantern->Owner()->AddComponent<Animator>();
    animator->SetController(AnimationController::Make("Swing", {{{{"", Slide("Swing", 0.3f, true)}}, {}}}));
    m_Lantern->m_AtEnd = [&] { animator->SetNumber(Animator::SPEED, -1); };
    // The turn takes hold at once: without it the fourth frame would be 0.1 into the next pass,
    // with x at 1/3 and a second "begin".
    EXPECT_THAT(Calls(4), ElementsAre("begin", "end"));
    EXPECT_FLOAT_EQ(X(), 1);
    EXPECT_THAT(Calls(1), ElementsAre());
    EXPECT_NEAR(X(), 2 / 3.0f, 1e-3f);
    // Now the event destroys the object whose animator is calling it, and the remaining frames
    // must go on without it.
    m_Lantern->m_AtEnd = [&] { DestroyNow(animator->Owner()); };
    Run(9, 0.1f);
    EXPECT_FALSE(m_Lantern);
}

TEST_F(AnimationTest, StatesBlendAndClipsAreReplaced)
{
    const auto animator = m_Lantern->Owner()->AddComponent<Animator>();
    const auto base = AnimationController::Make(
        "Base", {{{{"", Slide("Near", 0.1f)}, {"", Slide("Far", 0.1f, false, 9)}, {"", Slide("Custom000")}}, {}}});
    animator->SetController(base);
    Run(2, 0.1f);
    EXPECT_FLOAT_EQ(X(), 1);
    EXPECT_TRUE(animator->CrossFade("Far", 0.4f));
    EXPECT_FALSE(animator->CrossFade("Missing", 0.4f));
    // "Far" has reached 9 by now, and half of the 0.4 has passed, so x is midway between 1 and 9.
    Run(2, 0.1f);
    EXPECT_FLOAT_EQ(X(), 5);
    Run(2, 0.1f);
    EXPECT_FLOAT_EQ(X(), 9);

    const auto own = OverrideController::Make(base);
    // The clip is replaced by its name. The state keeps the name "Custom000", by which it is
    // played below, though the clip is now "Jump".
    own->SetClip("Custom000", Slide("Jump", 0.1f, false, 50));
    animator->SetController(own);
    EXPECT_EQ(own->Clips()[2]->Name(), "Jump");
    EXPECT_TRUE(animator->Play("Custom000", 1));
    Run(1, 0.1f);
    EXPECT_FLOAT_EQ(X(), 50);
    animator->Stop();
    // An empty clip takes the replacement back, and the base's own clip shows again.
    own->SetClip("Custom000", {});
    animator->Rebind();
    EXPECT_EQ(animator->State(), "Near");
    EXPECT_EQ(own->Clips()[2]->Name(), "Custom000");
}

TEST_F(AnimationTest, WhatAClipSwitchesOffMayPlayAnother)
{
    const auto player = m_Lantern->Owner()->AddComponent<ClipPlayer>();
    const auto below = m_World->Create("Below", m_Lantern->Owner())->AddComponent<Snuffer>();
    below->m_Player = player;
    // Writing 0 to "active" switches the child off, and its OnDisable starts "Next" on this same
    // player before the second curve is written. x must still become 3.
    player->AddClip(AnimationClip::Make("Off", {{"Below", "active", Curve({{0, 0}})}, {"", "position.x", Curve({{0, 3}})}}, 1));
    player->AddClip(Slide("Next"));
    player->Play("Off");
    Run(1, 0.1f);
    EXPECT_TRUE(player->IsPlaying("Next"));
    EXPECT_EQ(X(), 3);
}

TEST_F(AnimationTest, AnEventMayBringAnotherController)
{
    const auto animator = m_Lantern->Owner()->AddComponent<Animator>();
    // The second, empty braces are a layer without states, so the event also changes the number of
    // layers from one to two.
    const auto make = [](const char* clip) { return AnimationController::Make("Any", {{{{"", Slide(clip)}}, {}}, {}}); };
    m_Lantern->m_AtEnd = [&]
    {
        animator->SetController({});
        animator->SetController(make("New"));
    };
    animator->SetController(AnimationController::Make("Short", {{{{"", Slide("Old", 0.1f)}}, {}}}));
    Run(1, 0.1f);
    EXPECT_EQ(animator->State(), "New");
    // "New" didn't advance in the frame that brought it, so this frame takes it to 0.1.
    Run(1, 0.1f);
    EXPECT_FLOAT_EQ(X(), 0.1f);
}
}
