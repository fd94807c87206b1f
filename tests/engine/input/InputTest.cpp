/*
 * Feeds fingers, mouse, wheel, keys and touch scripts into Input and checks what each frame makes
 * of them. Calls such as PressFinger() only leave something for later: the fixture's Next() runs a
 * frame, after which Input::Touches() holds that frame's touches. A TouchScript does the same from
 * text; its Play() is called before each frame, and for pictures, sizes and objects it uses
 * functions set on it.
 */
#include "engine/input/Input.h"

#include "engine/input/TouchScript.h"
#include "engine/render/Screen.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>

namespace game
{
using testing::ElementsAre;

class InputTest : public GameTest
{
protected:
    // What the fingers do in the next frame, such as "0 BEGAN".
    std::vector<std::string> Next()
    {
        Run(1, 0.02f);
        std::vector<std::string> all;
        // m_Finger is the number that Input gives, not the id passed to PressFinger(): 77 shows up
        // as 0.
        for (const sTouch& touch : Input::Touches())
            all.push_back(std::to_string(touch.m_Finger) + " " + std::string(NameOf(touch.m_Phase)));
        return all;
    }
};

TEST_F(InputTest, EachStepOfAFingerIsSeenHoweverFastItWas)
{
    // All four calls come before the first frame, yet each phase gets a frame of its own. The two
    // moves become one: 10 to 20 to 30 gives a delta of 20.
    Input::PressFinger(77, {10, 10});
    Input::MoveFinger(77, {20, 10});
    Input::MoveFinger(77, {30, 10});
    Input::LiftFinger(77);
    EXPECT_THAT(Next(), ElementsAre("0 BEGAN"));
    EXPECT_EQ(Input::Touches()[0].m_Position, (Vector2{10, 10}));
    EXPECT_THAT(Next(), ElementsAre("0 MOVED"));
    EXPECT_EQ(Input::Touches()[0].m_Delta, (Vector2{20, 0}));
    EXPECT_FLOAT_EQ(Input::Touches()[0].m_DeltaTime, 0.02f);
    EXPECT_THAT(Next(), ElementsAre("0 ENDED"));
    EXPECT_THAT(Next(), ElementsAre());
}

TEST_F(InputTest, AFingerLiftedAndPutDownWithinAFrameIsThereTwice)
{
    Input::PressFinger(1, {10, 10});
    Next();
    EXPECT_THAT(Next(), ElementsAre("0 STATIONARY"));
    // The number 0 is free again at once, so the old and the new finger share it in one frame.
    Input::LiftFinger(1);
    Input::PressFinger(2, {12, 10});
    EXPECT_THAT(Next(), ElementsAre("0 ENDED", "0 BEGAN"));
    // A second tap, since it is 2 away from the first and soon after it; the press at 200 is too
    // far off and counts from 1 again.
    EXPECT_EQ(Input::Touches()[1].m_TapCount, 2);
    Input::PressFinger(1, {200, 10});
    EXPECT_THAT(Next(), ElementsAre("0 STATIONARY", "1 BEGAN"));
    EXPECT_EQ(Input::Touches()[1].m_TapCount, 1);
}

TEST_F(InputTest, WithoutMultiTouchThereIsOneFinger)
{
    Input::PressFinger(1, {10, 10});
    Input::PressFinger(2, {90, 10});
    Next();
    Input::SetMultiTouch(false);
    EXPECT_THAT(Next(), ElementsAre("0 STATIONARY", "1 CANCELED"));
    // Not taken up while another finger is down, nor later: with multi-touch on again, its move
    // and lift still change nothing.
    Input::PressFinger(3, {50, 10});
    EXPECT_THAT(Next(), ElementsAre("0 STATIONARY"));
    Input::SetMultiTouch(true);
    Input::MoveFinger(3, {60, 10});
    Input::LiftFinger(3);
    EXPECT_THAT(Next(), ElementsAre("0 STATIONARY"));
}

TEST_F(InputTest, TheLeftButtonOfTheMouseIsAFinger)
{
    Input::MoveMouse({40, 50});
    EXPECT_THAT(Next(), ElementsAre());
    EXPECT_EQ(Input::MousePosition(), (Vector2{40, 50}));
    Input::PressMouse();
    Input::LiftMouse();
    EXPECT_THAT(Next(), ElementsAre("0 BEGAN"));
    EXPECT_THAT(Next(), ElementsAre("0 ENDED"));
    Input::PressMouse(1);
    EXPECT_THAT(Next(), ElementsAre());
}

TEST_F(InputTest, TheWheelIsAPinchAroundThePointer)
{
    Input::MoveMouse({400, 300});
    Input::TurnWheel(2);
    EXPECT_THAT(Next(), ElementsAre("0 BEGAN", "1 BEGAN"));
    const auto distance = [] { return Vector2::Distance(Input::Touches()[0].m_Position, Input::Touches()[1].m_Position); };
    const float before = distance();
    EXPECT_EQ((Input::Touches()[0].m_Position + Input::Touches()[1].m_Position) / 2, (Vector2{400, 300}));
    EXPECT_THAT(Next(), ElementsAre("0 MOVED", "1 MOVED"));
    EXPECT_GT(distance(), before);
    // The mouse takes over: both fingers of the pinch end, and number 0 begins again in the same
    // frame. While the button is down the wheel does nothing.
    Input::PressMouse();
    EXPECT_THAT(Next(), ElementsAre("0 ENDED", "1 ENDED", "0 BEGAN"));
    Input::TurnWheel(1);
    EXPECT_THAT(Next(), ElementsAre("0 STATIONARY"));
    Input::LiftMouse();
    Next();
    Input::TurnWheel(-1);
    // Time enough for the pinch to run to its end and lift both fingers without another event.
    Run(30, 0.02f);
    EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(InputTest, ThePausedAppLosesItsFingersAndKeys)
{
    Input::PressFinger(1, {10, 10});
    Input::PressKey(eKey::BACK);
    Next();
    EXPECT_TRUE(Input::IsKeyDown(eKey::BACK));
    // No frame has seen this finger when everything is cancelled, so it begins first and is
    // cancelled one frame later.
    Input::PressFinger(2, {90, 10});
    Input::CancelAll();
    EXPECT_THAT(Next(), ElementsAre("0 CANCELED", "1 BEGAN"));
    EXPECT_FALSE(Input::IsKeyUp(eKey::BACK) || Input::IsKeyHeld(eKey::BACK));
    EXPECT_THAT(Next(), ElementsAre("1 CANCELED"));
}

TEST_F(InputTest, AScriptPlaysWithoutHands)
{
    TouchScript script("# Two steps\n  wait 0.1\ndrag 200 80 to 600 80 in 0.2 # fast\n\nkey BACK\npicture Board\n"
                       "pinch 600 300 from 100 to 300 in 0.1\nwindow 960 720");
    std::string picture;
    script.m_TakePicture = [&](const std::string& name) { picture = name; };
    int width = 0;
    script.m_Resize = [&](int newWidth, int) { width = newWidth; };
    std::vector<Vector2> path;
    bool wasBack = false;
    float widest = 0;
    while (!script.IsOver())
    {
        script.Play(0.02);
        Next();
        wasBack |= Input::IsKeyUp(eKey::BACK);
        const auto& touches = Input::Touches();
        // One finger before the picture means the drag; the picture step comes after it in the
        // script.
        if (touches.size() == 1 && picture.empty())
            path.push_back(touches[0].m_Position);
        if (touches.size() == 2)
            widest = std::max(widest, touches[1].m_Position.x - touches[0].m_Position.x);
    }
    ASSERT_GT(path.size(), 8u);
    EXPECT_EQ(path.front(), (Vector2{200, 80}));
    EXPECT_EQ(path.back(), (Vector2{600, 80}));
    EXPECT_TRUE(wasBack);
    EXPECT_EQ(picture, "Board");
    EXPECT_NEAR(widest, 300, 1);
    EXPECT_EQ(width, 960);
}

TEST_F(InputTest, AScriptFindsObjectsByName)
{
    TouchScript script("wait for Slot\ndrag Slot to 600 80 in 0.1\ntap Gone");
    std::optional<Vector2> slot;
    script.m_Find = [&](const std::string& name) { return name == "Slot" ? slot : std::nullopt; };
    const auto play = [&](int frames)
    {
        while (frames-- > 0)
        {
            script.Play(0.02);
            Next();
        }
    };
    play(30);
    EXPECT_TRUE(Input::Touches().empty());
    slot = {300, 80};
    play(1);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].m_Position, (Vector2{300, 80}));
    // The drag took its start when it began, so it goes on without the object. Four frames are
    // 0.08 of its 0.1 seconds, which brings x well past 400 on the way from 300 to 600.
    slot = {};
    play(4);
    EXPECT_GT(Input::Touches()[0].m_Position.x, 400);
    // A tap does not wait without end for what it can't find: Gone makes Play() throw within these
    // 20 frames.
    EXPECT_THROW(play(20), std::runtime_error);
}

TEST_F(InputTest, AScriptMovesSingleFingersAndWaitsAtItsEnd)
{
    TouchScript script("down 3 100 200\nwait 0.1\ndown 4 300 200\nmove 3 110 200\nwait 0.1\nup 3\nup 4\nwait 1");
    std::vector<std::string> seen;
    int frames = 0;
    for (; !script.IsOver(); ++frames)
    {
        script.Play(0.05);
        for (const std::string& touch : Next())
            if (!touch.ends_with("STATIONARY"))
                seen.push_back(touch);
    }
    EXPECT_THAT(seen, ElementsAre("0 BEGAN", "0 MOVED", "1 BEGAN", "0 ENDED", "1 ENDED"));
    // The waits add up to 0.1 + 0.1 + 1 = 1.2 seconds, or 24 frames of 0.05; the last second
    // counts although no finger is down.
    EXPECT_NEAR(frames, 24, 1);
}

TEST_F(InputTest, WildHandsDoTheSameForTheSameSeedAndLeaveNoFingerBehind)
{
    float farthest = 0;
    const auto play = [&](const char* text)
    {
        TouchScript script(text);
        std::string seen;
        while (!script.IsOver())
        {
            script.Play(0.02);
            for (const std::string& touch : Next())
                seen += touch + " ";
            for (const sTouch& touch : Input::Touches())
                farthest = std::max(farthest, touch.m_Position.x);
        }
        // One frame may still show the last fingers ending; the one after it has to be empty.
        Next();
        EXPECT_TRUE(Next().empty());
        return seen;
    };
    const std::string once = play("wild 3 for 5 seed 7");
    EXPECT_GT(once.size(), 1000u);
    EXPECT_EQ(play("wild 3 for 5 seed 7"), once);
    EXPECT_NE(play("wild 3 for 5 seed 8"), once);
    // As far as the keys at the edge of a long phone.
    EXPECT_LT(farthest, 1320);
    // farthest keeps its value over the runs, so the narrow screen has to be checked before the
    // wide one is set.
    Screen::SetShape(1560 / 720.0f);
    play("wild 3 for 5 seed 7");
    EXPECT_GT(farthest, 1500);
}

TEST_F(InputTest, AMistakeInAScriptIsNamedWithItsLine)
{
    const std::pair<const char*, const char*> mistakes[]{
        {"tap 1 2\ntip 1 2", "line 2: there is no step \"tip\""},
        {"drag 1 2 to 3", "line 1: expected a place"},
        {"hold 1 2 in 3", "line 1: expected \"for\""},
        {"wait -1", "line 1: time does not run backwards"},
        {"tap 1 x", "line 1: expected a place instead of \"x\""},
        {"wait long", "line 1: expected seconds instead of \"long\""},
        {"key ESCAPE", "line 1: there is no key \"ESCAPE\""},
        {"wait 1 2", "line 1: did not expect \"2\""},
    };
    for (const auto& [text, message] : mistakes)
        try
        {
            // The constructor reads the whole text, so a mistake is thrown before a step is
            // played; lines count from 1.
            const TouchScript script(text);
            ADD_FAILURE() << text;
        }
        catch (const std::invalid_argument& mistake)
        {
            EXPECT_STREQ(mistake.what(), message);
        }
}
}
