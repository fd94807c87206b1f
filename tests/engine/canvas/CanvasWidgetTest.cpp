/*
 * Drives buttons, toggles, sliders, lists and bars with fingers, keys and the wheel, and checks
 * what they do and report. Each test builds its widgets on the canvas of the fixture, changes
 * Input or calls the widget, and then reads its state, a count of clicks or the log that the event
 * handlers write to. TakeLog empties that log, so each expected text holds only what came since
 * the last look.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Toggle.h"
#include "tests/engine/canvas/CanvasTest.h"

namespace game
{
class CanvasWidgetTest : public CanvasTest
{
protected:
    // One frame sees the key down and the next sees it up, so two presses in a row are told apart.
    void PressKey(eKey key) { Input::PressKey(key), Run(1), Input::LiftKey(key), Run(1); }
    // Everything that an event hands out, as text.
    template <class T>
    void Note(Event<T>& event, Ref<Object> owner, std::string name)
    {
        // Values are written as rounded hundredths, so 0.75 becomes "75 " and small errors of
        // floats don't show.
        event.Add(owner, [this, name](T value) { m_Log += name + std::to_string(int(std::round(float(value) * 100))) + " "; });
    }
    std::string TakeLog() { return std::exchange(m_Log, ""); }

    std::string m_Log;
};

// The tap comes before the key, and nothing else in the test selects the button for CONFIRM to
// reach it. Later taps count only while both the button's own switch and that of the group above
// it are on.
TEST_F(CanvasWidgetTest, AButtonIsClickedByFingersAndKeysWhileItMay)
{
    const auto button = MakeWidget<Button>("button", {-50, -50, 100, 100});
    int clicks = 0;
    button->Clicked.Add(button, [&] { ++clicks; });
    Tap(0, 0);
    PressKey(eKey::CONFIRM);
    EXPECT_EQ(clicks, 2);
    button->SetInteractable(false);
    Tap(0, 0);
    button->SetInteractable(true);
    const auto group = m_Canvas->Owner()->AddComponent<CanvasGroup>();
    group->SetInteractable(false);
    // The button's own switch is on again here, so it is the group alone that disables it.
    EXPECT_EQ(button->State(), eSelectionState::DISABLED);
    Tap(0, 0);
    EXPECT_EQ(clicks, 2);
    group->SetInteractable(true);
    Tap(0, 0);
    EXPECT_EQ(clicks, 3);
}

TEST_F(CanvasWidgetTest, StatesFadeIntoEachOther)
{
    const auto button = MakeWidget<Button>("button", {-50, -50, 100, 100});
    // The fade lasts several frames, so the checks below can catch the tint on its way.
    button->SetColours({.m_Pressed = {0, 0, 0}, .m_Disabled = {0, 0, 1, 0.5f}, .m_FadeDuration = 0.1f});
    const auto picture = button->Get<Image>();
    picture->SetColour({1, 0.5f, 0});
    Press(0, 0);
    EXPECT_EQ(button->State(), eSelectionState::PRESSED);
    // Press has run one frame already. After this second one the red is about half way down, and
    // the third brings it to 0.
    Run(1);
    EXPECT_NEAR(picture->Tint().r, 0.48f, 0.03f);
    Run(1);
    EXPECT_EQ(picture->Tint(), BLACK);
    // Its own colour stays.
    EXPECT_EQ(picture->GetColour(), Colour(1, 0.5f, 0));
    // The finger is still down, but away from the button, which is enough to end the pressed look.
    MoveTo(200, 0);
    EXPECT_EQ(button->State(), eSelectionState::NORMAL);
    Lift();
    // A duration of 0 sets the tint at once, with no frame run in between.
    picture->FadeTo(WHITE, 0);
    EXPECT_EQ(picture->Tint(), WHITE);
    // With the last argument false the alpha of the target is left out, so the tint ends as solid
    // black although the target's alpha is 0.
    picture->FadeTo({0, 0, 0, 0}, 0, false);
    EXPECT_EQ(picture->Tint(), BLACK);
}

TEST_F(CanvasWidgetTest, TogglesOfAGroupTakeTurns)
{
    const auto group = Make<ToggleGroup>("group");
    const auto a = MakeWidget<Toggle>("a", {-100, 0, 50, 50}), b = MakeWidget<Toggle>("b", {100, 0, 50, 50});
    for (const auto& toggle : {a, b})
    {
        toggle->SetGroup(group);
        // Each report holds the toggle's name, + or - for its new state, and "(b)" if b is on at
        // that very moment. This makes the order of changing and reporting visible.
        toggle->ValueChanged.Add(toggle, [&, toggle](bool isOn)
                                 { m_Log += toggle->Owner()->Name() + (isOn ? "+" : "-") + (b->IsOn() ? "(b) " : " "); });
    }
    Tap(-75, 25);
    // It is on since the tap, so setting it again reports nothing and the log holds a single
    // entry.
    a->SetOn(true);
    EXPECT_EQ(TakeLog(), "a+ ");
    // The new one is already on when the old one reports.
    Tap(125, 25);
    EXPECT_EQ(TakeLog(), "a-(b) b+(b) ");
    EXPECT_EQ(group->ActiveToggle(), b);
    // A tap on the one that is on would leave the group with none, so it stays on and reports
    // nothing. Once the group allows none, the same tap turns it off.
    Tap(125, 25);
    EXPECT_TRUE(b->IsOn());
    EXPECT_EQ(TakeLog(), "");
    group->SetAllowsNone(true);
    Tap(125, 25);
    EXPECT_EQ(TakeLog(), "b- ");
    EXPECT_FALSE(group->ActiveToggle());
}

TEST_F(CanvasWidgetTest, ASliderFollowsTheFingerAndReportsCodeToo)
{
    // The slider reaches from -100 to 100, and its value from 0 to 1 until other limits are set. A
    // press at 0 therefore gives 0.5, logged as 50.
    const auto slider = MakeWidget<Slider>("slider", {-100, -10, 200, 20});
    const auto handle = Make<Image>("handle", slider->Owner());
    RectOf(handle->Owner())->SetSizeDelta({20, 0});
    slider->SetHandle(RectOf(handle->Owner()));
    Note(slider->ValueChanged, slider, "");
    Press(0, 0);
    EXPECT_EQ(TakeLog(), "50 ");
    // It follows beyond its own edges, and ends at its limits.
    MoveTo(50, 200);
    // 50 lies at 150 of 200, which gives 0.75, though the finger is far above the slider. 500 is
    // past the end and is held at 1.
    MoveTo(500, 0);
    Lift();
    EXPECT_EQ(TakeLog(), "75 100 ");
    EXPECT_NEAR(handle->Owner()->LocalPosition().x, 100, 1e-3);
    // Held beside its middle, the handle stays.
    Press(95, 0);
    EXPECT_EQ(TakeLog(), "");
    // The handle is 20 wide and stands at 100, so the press at 95 took it 5 left of its middle.
    // That distance is kept: 45 + 5 = 50, which is 0.75 and not the 0.725 of the finger itself.
    MoveTo(45, 0);
    Lift();
    EXPECT_EQ(TakeLog(), "75 ");

    slider->SetValue(0.2f);
    // Neither the same value again nor the silent one is reported, so only the first call leaves
    // an entry.
    slider->SetValue(0.2f);
    slider->SetValueSilently(0.3f);
    EXPECT_EQ(TakeLog(), "20 ");
    slider->SetDirection(eBarDirection::RIGHT_TO_LEFT);
    // The silent value moved the handle as well: 0.3 from the right end is 100 - 0.3 * 200 = 40.
    EXPECT_NEAR(handle->Owner()->LocalPosition().x, 40, 1e-3);
    slider->SetLimits(1, 5);
    slider->SetWholeNumbers(true);
    // Whole numbers round to the nearest, within limits of 1 and 5.
    slider->SetValue(3.4f);
    EXPECT_EQ(slider->Value(), 3);
}

TEST_F(CanvasWidgetTest, AListScrollsAndItsButtonsCanStillBeTapped)
{
    const auto view = MakeWidget<ScrollView>("view", {-100, -100, 200, 200});
    view->SetDirections(false, true);
    const auto content = Make<RectTransform>("content", view->Owner());
    content->SetAnchors({0, 1}, {1, 1});
    content->SetPivot({0.5f, 1});
    // The content hangs from the upper edge of the view and is 600 high. The view shows 200, which
    // leaves 400 to scroll: 1 is the top and 0 the bottom.
    content->SetOffsets({0, -600}, {0, 0});
    view->SetContent(content);
    const auto button = MakeWidget<Button>("button", {-50, -100, 100, 100}, content->Owner());
    // Its middle is now 50 below the top of the content, which is at y = 50 on the screen while
    // the list stands at its top.
    RectOf(button->Owner())->SetAnchors({0.5f, 1}, {0.5f, 1});
    int clicks = 0;
    button->Clicked.Add(button, [&] { ++clicks; });
    EXPECT_NEAR(view->VerticalNormalizedPosition(), 1, 1e-4);
    Tap(0, 50);
    EXPECT_EQ(clicks, 1);

    // A drag moves the list with the finger, and is no tap.
    Press(0, 50);
    MoveTo(0, 70);
    // The first 20 only begin the drag. The 40 from 70 to 110 move the list by 40 / 400, from 1 to
    // 0.9. The 30 sideways do nothing, as only the vertical direction is on.
    MoveTo(30, 110);
    EXPECT_NEAR(view->VerticalNormalizedPosition(), 0.9f, 0.03f);
    EXPECT_NEAR(content->AnchoredPosition().x, 0, 1e-4);
    Lift();
    EXPECT_EQ(clicks, 1);
    // The wheel scrolls too, and presses nothing.
    view->StopMovement();
    view->SetVerticalNormalizedPosition(1);
    Input::MoveMouse(At(0, 50));
    Input::TurnWheel(-1);
    Run(20);
    EXPECT_NEAR(view->VerticalNormalizedPosition(), 0.8f, 0.1f);
    EXPECT_EQ(clicks, 1);
    view->StopMovement();
    view->SetVerticalNormalizedPosition(1);
    // The same drag again from the top, this time left to glide after the lift.
    Press(0, 50);
    MoveTo(0, 70);
    MoveTo(30, 110);
    Lift();

    // Let go, it glides on and comes to rest.
    const float thrown = view->VerticalNormalizedPosition();
    EXPECT_TRUE(RunUntil([&] { return view->Velocity() == Vector2(); }));
    EXPECT_LT(view->VerticalNormalizedPosition(), thrown);

    // Pulled over its end, it springs back.
    view->SetVerticalNormalizedPosition(1);
    EXPECT_NEAR(content->AnchoredPosition().y, 0, 1e-3);
    Press(0, 50);
    MoveTo(0, 0);
    // Dragging down at the top pulls the content past its end, so the position goes beyond 1 while
    // the finger holds it.
    MoveTo(0, -90);
    EXPECT_GT(view->VerticalNormalizedPosition(), 1.05f);
    Lift();
    EXPECT_TRUE(RunUntil([&] { return std::abs(view->VerticalNormalizedPosition() - 1) < 1e-3f; }));
    view->SetVerticalNormalizedPosition(0);
    // At the bottom the content has moved up by all that it can, 600 - 200 = 400.
    EXPECT_NEAR(content->AnchoredPosition().y, 400, 1e-3);
}

TEST_F(CanvasWidgetTest, ABarShowsAndMovesTheList)
{
    const auto view = MakeWidget<ScrollView>("view", {-100, -100, 200, 200});
    const auto content = Make<RectTransform>("content", view->Owner());
    content->SetSize({200, 800});
    view->SetContent(content);
    const auto bar = MakeWidget<ScrollBar>("bar", {110, -100, 20, 200});
    bar->SetDirection(eBarDirection::BOTTOM_TO_TOP);
    const auto handle = Make<RectTransform>("handle", bar->Owner());
    bar->SetHandle(handle);
    // With no size of its own, the handle gets its length from the bar alone: the view shows 200
    // of 800, so it is a quarter of the bar's 200, which is 50.
    handle->SetSizeDelta({});
    view->SetScrollBars({}, bar);
    view->SetVerticalNormalizedPosition(1);
    Run(1);
    EXPECT_NEAR(bar->Value(), 1, 1e-4);
    EXPECT_NEAR(handle->Size().y, 50, 1e-3);
    // The handle is at the upper end, so this tap falls beside it. The middle of the bar means
    // 0.5, and the view follows.
    Tap(120, 0);
    EXPECT_NEAR(view->VerticalNormalizedPosition(), 0.5f, 1e-3);
}

TEST_F(CanvasWidgetTest, ArrowsLeadToTheNearest)
{
    const auto middle = MakeWidget<Button>("middle", {-10, -10, 20, 20}), right = MakeWidget<Button>("right", {90, -10, 20, 20});
    const auto far = MakeWidget<Button>("far", {290, -10, 20, 20}), up = MakeWidget<Button>("up", {0, 90, 20, 20});
    m_Events->SetFirstSelected(middle->Owner());
    const auto press = [&](eKey key)
    {
        PressKey(key);
        return m_Events->Selected()->Name();
    };
    // Nothing is selected yet, so the first arrow only selects the first one and doesn't move on
    // from it.
    EXPECT_EQ(press(eKey::RIGHT), "middle");
    EXPECT_EQ(press(eKey::RIGHT), "right");
    EXPECT_EQ(press(eKey::RIGHT), "far");
    // Nothing lies further right, so the selection stays where it is.
    EXPECT_EQ(press(eKey::RIGHT), "far");
    middle->SetNavigation({.m_Mode = eNavigation::EXPLICIT, .m_Right = up});
    m_Events->SetSelected(middle->Owner());
    EXPECT_EQ(press(eKey::RIGHT), "up");
    // In the explicit mode only the given neighbours count. None is given upwards, so nothing is
    // found although a button lies there.
    EXPECT_FALSE(middle->FindNext(eMove::UP));
    // A widget without navigation is not found by others either: it lies to the right, but is
    // passed over.
    far->SetNavigation({.m_Mode = eNavigation::NONE});
    EXPECT_FALSE(right->FindNext(eMove::RIGHT));
}

TEST_F(CanvasWidgetTest, ASliderKeepsItsPlaceWhenItIsToldNoNumber)
{
    const auto slider = MakeWidget<Slider>("slider", {-100, -10, 200, 20});
    const auto handle = MakeWidget<Image>("handle", {0, 0, 10, 10}, slider->Owner());
    slider->SetHandle(handle->Get<RectTransform>());
    slider->SetValue(0.5f);
    // As the part that has been seen of a film whose length is not known.
    slider->SetValue(NAN);
    EXPECT_EQ(slider->Value(), 0.5f);
    slider->SetValue(0.25f);
    // A handle that had been placed by NAN once must not stay there when a proper value follows.
    EXPECT_FALSE(std::isnan(handle->Owner()->LocalPosition().x));
}

TEST_F(CanvasWidgetTest, AHiddenWidgetIsNoLongerSelected)
{
    const auto button = MakeWidget<Button>("button", {-50, -50, 100, 100}), other = MakeWidget<Button>("other", {100, -50, 100, 100});
    m_Events->SetFirstSelected(other->Owner());
    button->Select();
    button->Owner()->SetActive(false);
    // Keys would have nowhere to go from there.
    PressKey(eKey::RIGHT);
    EXPECT_EQ(other->State(), eSelectionState::HIGHLIGHTED);
    // Coming back, it can be selected again, which would fail if it still took itself for the
    // selected one.
    button->Owner()->SetActive(true);
    button->Select();
    EXPECT_EQ(button->State(), eSelectionState::HIGHLIGHTED);
}

TEST_F(CanvasWidgetTest, AListFollowsTheFingerThatBeganToDragIt)
{
    const auto view = MakeWidget<ScrollView>("view", {-100, -100, 200, 200});
    // The content is 400 higher than the view and starts in the middle, so it can move 200 either
    // way and no spring disturbs the sums below.
    const auto content = MakeWidget<Image>("content", {-100, -300, 200, 600}, view->Owner());
    view->SetContent(content->Get<RectTransform>());
    const auto height = [&] { return content->Owner()->LocalPosition().y; };
    Press(0, 0);
    MoveTo(0, 50);
    const float before = height();
    Input::PressFinger(1, At(50, 0)), Run(1);
    Input::MoveFinger(1, At(50, -60)), Run(1);
    // The second finger moves on the list too, but the drag belongs to the first. When that one
    // goes on from 50 to 70, the list moves by just these 20.
    EXPECT_NEAR(height(), before, 0.01f);
    Input::LiftFinger(1), Run(1);
    MoveTo(0, 70);
    EXPECT_NEAR(height(), before + 20, 0.01f);
}
}
