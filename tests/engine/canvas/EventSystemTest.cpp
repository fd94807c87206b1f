/*
 * Checks which objects hear of a finger or a selection, and in which order. The listeners append
 * to the one log of the fixture, so a single string shows the order between objects as well as
 * within one. Touches are told when a frame runs, while selecting and switching an event system on
 * or off are told within the call. TakeLog empties the log, so a test that doesn't care about some
 * entries must still take them before its next check.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/ScrollView.h"
#include "tests/engine/canvas/CanvasTest.h"

namespace game
{
// Writes down what it hears, after its name.
class FingerListener : public Component,
                       public IPointerEnterHandler,
                       public IPointerDownHandler,
                       public IPointerClickHandler,
                       public ISelectHandler
{
    ENGINE_CLASS(FingerListener, Component)

public:
    // Belongs to the fixture and must be set before the first event, as Hear writes through it
    // unchecked.
    std::string* m_Log = nullptr;
    // Optional. Lets a test act from inside a handler, given the name of the event.
    std::function<void(const std::string&)> m_Do;

    void OnPointerEnter(sPointer&) override { Hear("enter"); }
    void OnPointerExit(sPointer&) override { Hear("exit"); }
    void OnPointerDown(sPointer&) override { Hear("down"); }
    void OnPointerUp(sPointer&) override { Hear("up"); }
    void OnPointerClick(sPointer&) override { Hear("click"); }
    void OnSelect() override { Hear("select"); }
    void OnDeselect() override { Hear("deselect"); }

private:
    // The entry is written before m_Do runs, so whatever m_Do sets off is logged after it. Nothing
    // of the listener is used after that call, as m_Do may destroy its owner.
    void Hear(const std::string& what)
    {
        *m_Log += Owner()->Name() + "." + what + " ";
        if (m_Do)
            m_Do(what);
    }
};
ENGINE_FIELDS(FingerListener)

class DragListener : public Component, public IDragHandler
{
    ENGINE_CLASS(DragListener, Component)

public:
    std::string* m_Log = nullptr;

    // Entries of drags carry no name, which sets them apart from those of a FingerListener in the
    // same log.
    void OnPrepareDrag(sPointer&) override { *m_Log += "prepare "; }
    void OnBeginDrag(sPointer&) override { *m_Log += "begin "; }
    void OnDrag(sPointer&) override { *m_Log += "drag "; }
    void OnEndDrag(sPointer&) override { *m_Log += "end "; }
};
ENGINE_FIELDS(DragListener)

class EventSystemTest : public CanvasTest
{
protected:
    Ref<FingerListener> MakeListener(std::string name, Rect place, Ref<SceneObject> parent = {})
    {
        // A listener is no Image, so MakeWidget gives it a picture that fingers can hit.
        const auto listener = MakeWidget<FingerListener>(std::move(name), place, parent);
        listener->m_Log = &m_Log;
        return listener;
    }
    std::string TakeLog() { return std::exchange(m_Log, ""); }

    std::string m_Log;
};

TEST_F(EventSystemTest, ATapIsToldInItsOrder)
{
    MakeListener("a", {-50, -50, 100, 100});
    Press(0, 0);
    EXPECT_EQ(TakeLog(), "a.enter a.down ");
    // So small a move is no drag and the finger is still on the object, so the lift makes a click.
    // The exit follows because a lifted finger is over nothing.
    MoveTo(5, 5);
    Lift();
    EXPECT_EQ(TakeLog(), "a.up a.click a.exit ");

    // Lifted beside it, there is no click. It has left already.
    Press(0, 0);
    MoveTo(200, 0);
    EXPECT_EQ(TakeLog(), "a.enter a.down a.exit ");
    // The object that was pressed hears of the lift even though the finger is elsewhere, so each
    // down has its up.
    Lift();
    EXPECT_EQ(TakeLog(), "a.up ");
    // Nor for one that is taken away.
    Press(0, 0);
    // A cancelled finger ends the press with up and exit as a lift does, but gives no click.
    Input::CancelAll();
    Run(1);
    EXPECT_EQ(TakeLog(), "a.enter a.down a.up a.exit ");
    Tap(200, 0);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(EventSystemTest, TheUppermostIsTouchedAndItsParentsFeelIt)
{
    const auto panel = MakeListener("panel", {-100, -100, 200, 200});
    // The button covers 0 to 100 both ways, and the picture made next covers 50 to 150. At 20 the
    // button is uppermost, at 70 the picture is.
    const auto button = MakeListener("button", {0, 0, 100, 100}, panel->Owner());
    const auto above = MakeWidget<Image>("picture", {50, 50, 100, 100});
    Tap(20, 20);
    // Enter and exit reach the parents too, from the inside out. Down, up and click end at the
    // button, which handles them.
    EXPECT_EQ(TakeLog(), "button.enter panel.enter button.down button.up button.click button.exit panel.exit ");
    // A picture without handlers still covers what is below, unless fingers go through.
    Tap(70, 70);
    EXPECT_EQ(TakeLog(), "");
    above->SetTakesTouches(false);
    Press(70, 70);
    // The finger goes from the button to the bare panel. It was within the panel all the time, so
    // only the button hears an exit.
    MoveTo(-50, -50);
    EXPECT_EQ(TakeLog(), "button.enter panel.enter button.down button.exit ");
    Lift();
    TakeLog();

    // The button now lets fingers through, and the panel behind it gets the whole tap for itself.
    button->Owner()->AddComponent<CanvasGroup>()->SetBlocksRaycasts(false);
    Tap(20, 20);
    EXPECT_EQ(TakeLog(), "panel.enter panel.down panel.up panel.click panel.exit ");
    m_Canvas->SetTouchable(false);
    Tap(20, 20);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(EventSystemTest, ADragTakesThePressFromWhatItBeganOn)
{
    const auto list = MakeWidget<DragListener>("list", {-200, -200, 400, 400});
    list->m_Log = &m_Log;
    MakeListener("a", {-50, -50, 100, 100}, list->Owner());
    m_Events->SetPixelDragThreshold(20);
    // The press already prepares the drag on the list behind. 15 is within the threshold of 20 and
    // begins nothing.
    Press(0, 0);
    MoveTo(0, 15);
    EXPECT_EQ(TakeLog(), "a.enter a.down prepare ");
    MoveTo(0, 25);
    MoveTo(0, 30);
    // Passing 20 begins the drag and at once takes the press from the button, whose up comes
    // without a click. The same frame brings the first drag, and the next move the second.
    EXPECT_EQ(TakeLog(), "begin a.up drag drag ");
    // Back at the start, a lift over the button would look like a tap, but the press was lost when
    // the drag began.
    MoveTo(0, 0);
    TakeLog();
    Lift();
    EXPECT_EQ(TakeLog(), "end a.exit ");
}

TEST_F(EventSystemTest, OnlyTheLatestOfSeveralWorks)
{
    MakeListener("a", {-50, -50, 100, 100});
    const auto other = Make<EventSystem>("other");
    EXPECT_EQ(EventSystem::Current(), other);
    // Both event systems are on, yet each event is in the log once, so only the current one works.
    Tap(0, 0);
    EXPECT_EQ(TakeLog(), "a.enter a.down a.up a.click a.exit ");

    // Switched off under a finger, it lets go, and the next one doesn't take over what it has not seen begin.
    Press(0, 0);
    TakeLog();
    // No frame runs between this and the check: the up and the exit come from within the call.
    other->SetEnabled(false);
    EXPECT_EQ(TakeLog(), "a.up a.exit ");
    Lift();
    EXPECT_EQ(TakeLog(), "");
    EXPECT_EQ(EventSystem::Current(), m_Events);

    // Another that comes under a finger takes it away too, and the next tap is a whole one again.
    Press(0, 0);
    TakeLog();
    other->SetEnabled(true);
    EXPECT_EQ(TakeLog(), "a.up a.exit ");
    Lift();
    other->SetEnabled(false);
    // The first system let go of its press when it was displaced, so nothing of it is left to
    // spoil this tap.
    Tap(0, 0);
    EXPECT_EQ(TakeLog(), "a.enter a.down a.up a.click a.exit ");
}

TEST_F(EventSystemTest, HandlersMaySwitchItOffOrDestroyWhatIsTouched)
{
    const auto a = MakeListener("a", {-50, -50, 100, 100});
    a->m_Do = [&](const std::string& what)
    {
        if (what == "down")
            m_Events->SetEnabled(false);
    };
    Tap(0, 0);
    // Switched off during the down, the system still ends what it began, with up and exit but no
    // click. The lift after it adds nothing.
    EXPECT_EQ(TakeLog(), "a.enter a.down a.up a.exit ");
    m_Events->SetEnabled(true);
    a->m_Do = [&](const std::string& what)
    {
        if (what == "click")
            DestroyNow(a->Owner());
    };
    Tap(0, 0);
    // The object is gone after its click, so the exit that ends other taps is missing.
    EXPECT_EQ(TakeLog(), "a.enter a.down a.up a.click ");
}

TEST_F(EventSystemTest, SelectingTellsTheOldAndTheNewOneAtOnce)
{
    const auto a = MakeListener("a", {-50, -50, 100, 100}), b = MakeListener("b", {100, -50, 100, 100});
    m_Events->SetSelected(a->Owner());
    EXPECT_EQ(TakeLog(), "a.select ");
    m_Events->SetSelected(b->Owner());
    // Selecting what is selected already tells nobody, so the log has one pair only.
    m_Events->SetSelected(b->Owner());
    EXPECT_EQ(TakeLog(), "a.deselect b.select ");
    m_Events->SetSelected({});
    EXPECT_EQ(TakeLog(), "b.deselect ");
}

TEST_F(EventSystemTest, MasksHideFromFingersToo)
{
    const auto hole = MakeWidget<RectMask>("hole", {-50, -50, 100, 100});
    // It reaches from -150 to 150, but the mask leaves only -50 to 50. The tap at 100 is on the
    // object and outside the hole.
    MakeListener("a", {-150, -20, 300, 40}, hole->Owner());
    Tap(100, 0);
    EXPECT_EQ(TakeLog(), "");
    Tap(0, 0);
    EXPECT_EQ(TakeLog(), "a.enter a.down a.up a.click a.exit ");
}

TEST_F(EventSystemTest, CanvasesThatAreTurnedInTheWorldAreTouchedWhereTheyAreSeen)
{
    const auto sign = Make<Canvas>("sign");
    sign->SetWorldCamera(m_Canvas->WorldCamera());
    sign->Owner()->SetLocalPosition({2, 0, 20});
    // Turned by 60 degrees, the sign looks half as wide, as cos 60 is 0.5: it reaches 0.25 to
    // either side of x = 2. Its height stays 1. So 2.2 is on it and 2.4 is not, though an unturned
    // sign would reach 2.5.
    sign->Owner()->SetLocalAngles({0, 60, 90});
    sign->Get<RectTransform>()->SetSize({1, 1});
    MakeListener("a", {-0.5f, -0.5f, 1, 1}, sign->Owner());
    const auto tap = [&](Vector3 world)
    {
        const Vector3 at = sign->WorldCamera()->WorldToScreen(world);
        Input::PressFinger(0, {at.x, at.y});
        Run(1);
        Lift();
        // Taking the log also empties it, so each tap answers for itself alone.
        return !TakeLog().empty();
    };
    EXPECT_TRUE(tap({2, 0.4f, 20}));
    EXPECT_TRUE(tap({2.2f, 0, 20}));
    // It is narrow from here.
    EXPECT_FALSE(tap({2.4f, 0, 20}));
}

TEST_F(EventSystemTest, WhatIsLockedUnderARestingFingerIsNotClicked)
{
    MakeListener("a", {-50, -50, 100, 100});
    const auto screen = m_Canvas->Owner()->AddComponent<CanvasGroup>();
    Press(0, 0);
    // The finger doesn't move, but what lies under it is looked up again in the frame of the lift.
    // The exit therefore comes before the up, and there is no click.
    screen->SetBlocksRaycasts(false);
    Lift();
    EXPECT_EQ(TakeLog(), "a.enter a.down a.exit a.up ");
}

TEST_F(EventSystemTest, AButtonThatShrinksUnderTheFingerIsStillTapped)
{
    const auto a = MakeListener("a", {-50, -50, 100, 100});
    a->m_Do = [&](const std::string& what)
    {
        // At 0.9 the upper edge drops from 50 to 45, so the finger at 49 is now outside the shape
        // that it pressed. The press must hold all the same, with no exit before the lift.
        if (what == "down")
            a->Owner()->SetLocalScale({0.9f, 0.9f, 1});
    };
    Press(0, 49);
    MoveTo(1, 49);
    Lift();
    EXPECT_EQ(TakeLog(), "a.enter a.down a.up a.click a.exit ");
}

TEST_F(EventSystemTest, WhatLiesBehindTheCameraIsNotTouched)
{
    const auto sign = Make<Canvas>("sign");
    sign->SetWorldCamera(m_Canvas->WorldCamera());
    sign->WorldCamera()->SetOrthographic(false);
    sign->Get<RectTransform>()->SetSize({1, 1});
    MakeListener("a", {-0.5f, -0.5f, 1, 1}, sign->Owner());
    // Seen by its direction alone, a point straight behind the camera falls on the middle of the
    // screen just as one straight ahead does. The tap there must tell them apart.
    sign->Owner()->SetLocalPosition({0, 0, -20});
    Tap(0, 0);
    EXPECT_EQ(TakeLog(), "");
    sign->Owner()->SetLocalPosition({0, 0, 20});
    Tap(0, 0);
    EXPECT_EQ(TakeLog(), "a.enter a.down a.up a.click a.exit ");
}

TEST_F(EventSystemTest, ACanvasWithinAnotherCanBeLockedToo)
{
    const auto inner = Make<Canvas>("inner", m_Canvas->Owner());
    MakeListener("a", {-50, -50, 100, 100}, inner->Owner());
    // The outer canvas stays touchable, so the lock of the inner one has to count by itself.
    inner->SetTouchable(false);
    Tap(0, 0);
    EXPECT_EQ(TakeLog(), "");
    inner->SetTouchable(true);
    Tap(0, 0);
    EXPECT_EQ(TakeLog(), "a.enter a.down a.up a.click a.exit ");
}
}
