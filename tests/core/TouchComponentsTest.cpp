/*
 * Tests the button, drag and tap components, which turn the manager's touches into calls on their
 * owner. A single Widget implements the interfaces of all three and writes each call down as a
 * word. Press, Move and Lift return the words heard since the log was last read, so a test
 * compares them step by step. A component hears nothing before it is registered, and a test
 * registers just those it is about.
 */
#include "core/touch/BaseTouchable.h"
#include "core/touch/ButtonComponent.h"
#include "core/touch/DraggableComponent.h"
#include "core/touch/TappableComponent.h"
#include "tests/support/TouchTest.h"

namespace game
{
class Widget : public BaseTouchable, public IButton, public ITouchable, public ITappable
{
    ENGINE_CLASS(Widget, BaseTouchable)

public:
    std::string m_Log;
    // The answer of the calls that return a bool; false turns the finger down.
    bool m_IsWilling = true;
    ButtonComponent m_Button{this};
    DraggableComponent m_Drag{this};
    TappableComponent m_Tap{this};

    bool OnButtonDown() override { return Note("down "); }
    void OnButtonUp() override { Note("up "); }
    void OnButtonFire() override { Note("fire "); }
    void OnButtonCancel() override { Note("cancel "); }
    bool OnTouchBegan(const TouchEvent&) override { return Note("began "); }
    void OnTouchMoved(const TouchEvent&) override { Note("moved "); }
    void OnTouchEnded(const TouchEvent&) override { Note("ended "); }
    bool OnTapped(const TouchEvent&) override { return Note("tap "); }

private:
    bool Note(const char* what)
    {
        m_Log += what;
        return m_IsWilling;
    }
};
ENGINE_FIELDS(Widget)

class TouchComponentsTest : public TouchTest
{
protected:
    // The box reaches from -50 to 50 around the widget, which the positions in the tests are
    // measured against.
    TouchComponentsTest() { m_Widget->Owner()->AddComponent<BoxCollider>()->SetSize({100, 100, 1}); }
    std::string Heard() override { return std::exchange(m_Widget->m_Log, ""); }

    Ref<Widget> m_Widget = m_World->Create("Widget")->AddComponent<Widget>();
};

TEST_F(TouchComponentsTest, AButtonFiresWhereItIsLifted)
{
    m_Widget->m_Button.RegisterTouchComponent();
    EXPECT_EQ(Press(0), "down ");
    // 90 is well off the button, so it goes up without firing. Coming back presses it again, and
    // only the place of the lift decides between fire and cancel.
    EXPECT_EQ(Move(90), "up ");
    EXPECT_EQ(Move(40), "down ");
    EXPECT_EQ(Lift(), "fire ");
    Press(0);
    Move(90);
    EXPECT_EQ(Lift(), "cancel ");

    m_Widget->m_Button.m_CancelThreshold = 20;
    Press(0);
    // A move on the button repeats the down call.
    EXPECT_EQ(Move(15), "down ");
    // The threshold is measured from where the finger came: 25 is over 20, though the last move
    // was only 10. The button then lets go of the finger, so the lift is silent.
    EXPECT_EQ(Move(25), "cancel up ");
    EXPECT_EQ(Lift(), "");
}

// The first of them had seemed to come from where the second lies.
TEST_F(TouchComponentsTest, AButtonFiresForATapWithTwoFingers)
{
    m_Widget->m_Button.RegisterTouchComponent();
    m_Widget->m_Button.m_CancelThreshold = 20;
    Press(-40);
    // It lands 80 from the first finger, four times the threshold, which must not pass for a
    // movement.
    Press(40, 0, 1);
    EXPECT_EQ(Move(-35), "down ");
    std::string heard = Lift();
    // Whichever lift brings the call, both together must bring exactly one.
    heard += Lift(1);
    EXPECT_EQ(heard, "fire ");
}

// A small child's finger does that near the edge.
TEST_F(TouchComponentsTest, AButtonFiresForATapThatSlipsOffIt)
{
    m_Widget->m_Button.RegisterTouchComponent();
    Press(40);
    // The edge lies at 50. A finger 15 beyond it still holds the button, one 25 beyond it does
    // not.
    EXPECT_EQ(Move(65), "down ");
    EXPECT_EQ(Lift(), "fire ");
    Press(40);
    EXPECT_EQ(Move(75), "up ");
    EXPECT_EQ(Lift(), "cancel ");

    Press(40);
    m_Widget->Owner()->SetPosition({-200, 0, 0});
    // The right edge now lies at -150, so the finger that slipped by the same 25 as before is far
    // outside.
    EXPECT_EQ(Move(65), "up ") << "it has left by itself";
    EXPECT_EQ(Lift(), "cancel ");
}

// Small children tap twice where once is meant.
TEST_F(TouchComponentsTest, TheSecondTapOnAButtonThatGoesAwayReachesNothingInItsPlace)
{
    const Ref<Widget> first = m_World->Create("First")->AddComponent<Widget>();
    first->Owner()->AddComponent<BoxCollider>()->SetSize({100, 100, 1});
    first->m_Button.RegisterTouchComponent();
    m_Widget->m_Button.RegisterTouchComponent();
    // It now covers 50 to 150, right beside the first one, so 60 belongs to it alone.
    m_Widget->Owner()->SetPosition({100, 0, 0});
    Press(40), Lift();
    Press(40), Lift();
    EXPECT_EQ(first->m_Log, "down fire down fire ") << "one that stays is pressed by each";
    EXPECT_EQ(Press(60), "down ") << "and so is its neighbour";
    Lift();

    Press(0), Lift();
    first->Owner()->SetActive(false);
    // The widget moves to where the first button was, under the finger that keeps tapping.
    m_Widget->Owner()->SetPosition({});
    // Three taps a quarter of a second apart go unheard. Half a second after the last of them a
    // press counts again.
    for (int tap = 0; tap < 3; ++tap)
    {
        EXPECT_EQ(Press(10), "");
        Lift();
        RunFor(0.25f);
    }
    RunFor(0.25f);
    EXPECT_EQ(Press(10), "down ");
}

TEST_F(TouchComponentsTest, TheLastOfSeveralFingersFires)
{
    m_Widget->m_Button.GetTouchHandler().m_HandleMultipleTouch = true;
    m_Widget->m_Button.RegisterTouchComponent();
    Press(0, 0, 0);
    EXPECT_EQ(Press(10, 0, 1), "down ");
    // Another finger is still down, so this lift neither fires nor cancels.
    EXPECT_EQ(Lift(0), "");
    EXPECT_EQ(Lift(1), "fire ");
}

// On a phone that a small hand holds it started a ride or changed the tray every other minute.
TEST_F(TouchComponentsTest, AThumbThatHasHeldTheDevicePressesNothingAsItLeaves)
{
    m_Widget->m_Button.RegisterTouchComponent();
    // Held for 3.5 s the button still fires, for 4.5 s it cancels. The short press at the end
    // shows that the long one leaves nothing behind.
    for (const auto& [seconds, heard] : {std::pair(3.5f, "fire "), {4.5f, "cancel "}, {0.5f, "fire "}})
    {
        Press(0);
        RunFor(seconds);
        // Drops what was heard during the hold, so that the lift is compared alone.
        Heard();
        EXPECT_EQ(Lift(), heard) << seconds;
    }
}

TEST_F(TouchComponentsTest, TheWheelPressesNothing)
{
    Input::MoveMouse(OnScreen(100));
    for (BaseTouchComponent* const touch :
         {static_cast<BaseTouchComponent*>(&m_Widget->m_Button), static_cast<BaseTouchComponent*>(&m_Widget->m_Tap)})
    {
        touch->GetTouchHandler().m_HandleMultipleTouch = true;
        touch->RegisterTouchComponent();
        Input::TurnWheel(1);
        Run(5);
        EXPECT_EQ(Heard(), "");
        // Only one of the two listens at a time, so a wrong word can be traced to its component.
        touch->UnregisterTouchComponent();
    }
}

TEST_F(TouchComponentsTest, AClickCountsRightAfterTheWheel)
{
    m_Widget->m_Button.RegisterTouchComponent();
    Input::MoveMouse(OnScreen(0));
    Input::TurnWheel(1);
    Run(3);
    Input::PressMouse();
    EXPECT_EQ(Next(), "down ");
}

TEST_F(TouchComponentsTest, ADraggedObjectFollowsAlongItsAxes)
{
    // The camera is the scene's main one when the finger comes.
    m_Camera->Owner()->SetTag("MainCamera");
    m_Widget->m_Drag.RegisterTouchComponent();
    m_Widget->m_Drag.m_Axis = eDragAxis::X_AXIS;
    EXPECT_EQ(Press(10, 10), "began ");
    EXPECT_EQ(Move(40, 40), "moved ");
    // The finger went 30 along both axes, but only x is followed.
    EXPECT_LT(Vector3::Distance(m_Widget->Owner()->Position(), {30, 0, 0}), 0.01f);
    m_Widget->m_Drag.GetTouchHandler().m_HandleMultipleTouch = true;
    // The widget lies under this finger and its handler allows several, yet a drag follows just
    // the one it began with.
    EXPECT_EQ(Press(30, 0, 1), "");
    EXPECT_EQ(Lift(), "ended ");
}

TEST_F(TouchComponentsTest, ATapCountsWhenTheFingerComes)
{
    m_Widget->m_Tap.RegisterTouchComponent();
    EXPECT_EQ(Press(0), "tap ");
    // The call comes with the press, but the finger stays claimed until it is lifted. An unwilling
    // owner hears the tap too and claims nothing.
    EXPECT_FALSE(m_Widget->m_Tap.GetTouchHandler().m_claimedTouches.empty());
    EXPECT_EQ(Lift(), "");
    m_Widget->m_IsWilling = false;
    EXPECT_EQ(Press(0), "tap ");
    EXPECT_TRUE(m_Widget->m_Tap.GetTouchHandler().m_claimedTouches.empty());
}

TEST_F(TouchComponentsTest, TheOverrideHoldsTheActiveState)
{
    m_Widget->SetActive(false);
    m_Widget->m_IsActiveStateOverride = true;
    m_Widget->SetActive(true);
    // With the override set, the state stays as it was and later calls do not change it.
    EXPECT_FALSE(m_Widget->IsActive());
}
}
