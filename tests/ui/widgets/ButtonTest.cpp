/*
 * Plays presses, moves and lifts on buttons, toggles, sliders and panels and compares what they
 * tell their observers. Many tests register one shared listener, act, and read its log through
 * Heard, which also empties it, so the order of these reads matters. Sliders and panels are judged
 * mostly by value and position instead. A box 100 wide answers from -50 to 50 around its object,
 * and the numbers given to Press and Move are chosen around such edges.
 */
#include "tests/support/RecordedTelemetry.h"
#include "tests/ui/widgets/WidgetTest.h"
#include "ui/widgets/buttons/IconedActionButton.h"
#include "ui/widgets/buttons/ToggleButtonGroup.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIButtonEffect.h"
#include "ui/widgets/buttons/UIButtonPanel.h"
#include "ui/widgets/buttons/UIDirectionalButton.h"
#include "ui/widgets/buttons/UISlider.h"
#include "ui/widgets/buttons/UIToggleButton.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
// Writes down the steps of presses, and any number.
class PressListener : public Component, public IObserver
{
    ENGINE_CLASS(PressListener, Component)

public:
    // Tries the argument as a button state, then as a direction, then as a number. Cutting seven
    // characters drops the prefix, so BUTTON_DOWN is noted as DOWN; the states must keep a prefix
    // of that length. Anything else becomes a question mark, so an unexpected message spoils the
    // comparison instead of going unseen.
    void OnNotify(Ref<ISubject>, const Value& arguments) override
    {
        std::string heard = "?";
        if (const auto state = arguments.Get<eButtonState>())
            heard = std::string(NameOf(*state)).substr(7);
        else if (const auto direction = arguments.Get<UIDirectionalButton::eDirection>())
            heard = NameOf(*direction);
        else if (const auto id = arguments.Get<int>())
            heard = std::to_string(*id);
        m_Heard += (m_Heard.empty() ? "" : " ") + heard;
    }
    // Empties the log as it is read, so a check sees only what came since the last one.
    std::string Take() { return std::exchange(m_Heard, {}); }

private:
    std::string m_Heard;
};
ENGINE_FIELDS(PressListener)

class ButtonTest : public WidgetTest
{
protected:
    // Of a template with these fields, 100 wide and high.
    template <class T>
    Ref<T> MakeWidget(const std::string& fields = {}, Vector3 place = {})
    {
        // T has its own counter, so two widgets of one type get different resource names.
        static int s_Number = 0;
        const std::string name = "Widgets/Pressed" + std::to_string(++s_Number);
        ReplaceResource(name + ".template",
                        R"({ "layer": "GUI", "components": [{ "type": "BoxCollider", "m_Size": [100, 100, 1] }, { "type": ")" +
                            std::string(T::StaticClass().m_Name) + "\"" + (fields.empty() ? "" : ", " + fields) +
                            R"( }], "children": [{ "name": "Icon", "position": [0, 5, 0] }] })");
        const Ref<T> widget = Instantiate(Load<T>(name));
        widget->Owner()->SetPosition(place);
        // Types that are no Subject cannot be observed, so the call is left out for them at
        // compile time.
        if constexpr (std::is_base_of_v<Subject, T>)
            widget->RegisterObserver(m_Listener);
        // One frame lets the widget start. What it says meanwhile is thrown away, so tests begin
        // with an empty log.
        Run(1);
        m_Listener->Take();
        return widget;
    }
    std::string Heard() { return m_Listener->Take(); }

    Ref<PressListener> m_Listener = Make<PressListener>("Listener");
};

TEST_F(ButtonTest, GivesWayAtOnceAndFiresWhereItIsLifted)
{
    const Ref<UIButton> button = MakeWidget<UIButton>(R"("m_IconObject": "./Icon", "m_IconObjectDownOffset": [0, -7, 0])");
    int fired = 0;
    button->ButtonFiredResponse.Add(button, [&] { ++fired; });
    const Ref<SceneObject> icon = button->Owner()->Child("Icon");
    // The icon rests at 5 and the offset is -7, so it stands at -2 while held. At 90 the finger is
    // beyond the edge at 50, and the icon goes back although nothing is lifted yet.
    Press(0);
    EXPECT_EQ(icon->LocalPosition().y, -2);
    Move(90);
    EXPECT_EQ(icon->LocalPosition().y, 5);
    Move(10);
    Lift();
    EXPECT_EQ(Heard(), "DOWN UP DOWN FIRE");
    EXPECT_EQ(button->State(), eButtonState::BUTTON_IDLE);
    Press(0);
    Move(90);
    // Lifted outside, the press ends in CANCEL without FIRE, so the count stays at 1.
    Lift();
    EXPECT_EQ(Heard(), "DOWN UP CANCEL");
    EXPECT_EQ(fired, 1);
}

TEST_F(ButtonTest, ItsSignCanGiveWayToo)
{
    ReplaceResource("Widgets/Signed.template", R"({ "layer": "GUI",
        "components": [{ "type": "BoxCollider", "m_Size": [100, 100, 1] }, { "type": "IconedActionButton", "m_IconSprite": "./Sign",
                         "m_IconUpSpriteName": "Hand", "m_IconDownSpriteName": "Tap" }],
        "children": [{ "name": "Sign", "components": [{ "type": "PemboSprite", "m_CurrentSprite": "Hand",
                       "m_AtlasData": "SpriteAtlases/Controls/ControlsAtlas/ControlsAtlasData" }] }] })");
    const Ref<SceneObject> button = Instantiate(Load<SceneObject>("Widgets/Signed"));
    const Ref<PemboSprite> sign = button->GetBelow<PemboSprite>();
    // Lifts once inside the box and once outside: the sign must change back either way.
    for (const float end : {10, 90})
    {
        Press(0);
        EXPECT_EQ(sign->CurrentSprite(), "Tap");
        Move(end);
        Lift();
        EXPECT_EQ(sign->CurrentSprite(), "Hand");
    }
}

TEST_F(ButtonTest, CanRefuse)
{
    const Ref<UIButton> button = MakeWidget<UIButton>(R"("m_CancelThreshold": 20)");
    Press(0);
    // 40 is still inside the box but more than 20 away from the press, so the press is cancelled
    // at once. The empty log further down shows that the lift adds nothing.
    Move(40);
    EXPECT_EQ(Heard(), "DOWN CANCEL UP");
    Lift();
    button->SetEnabled(false);
    Tap(0);
    EXPECT_EQ(Heard(), "");
    button->SetEnabled(true);
    button->SetActive(false);
    Tap(0);
    EXPECT_EQ(Heard(), "");
    button->SetActive(true);
    Press(0);
    // The finger is still down after a cancel from code, and its lift must not fire.
    button->CancelButton();
    Lift();
    EXPECT_EQ(Heard(), "DOWN CANCEL");
}

TEST_F(ButtonTest, ReportsItsTapsByName)
{
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    // The name is set after the widget's first frame, so the report has to read it later than
    // that. The press that is dragged off reports nothing.
    MakeWidget<UIButton>(R"("m_TelemetryEnabled": true)")->Owner()->SetName("Home");
    Press(0);
    Move(90);
    Lift();
    Tap(0);
    EXPECT_EQ(telemetry->Names(), (std::vector<std::string>{"Home_Tapped"}));
}

TEST_F(ButtonTest, EffectsLastAsLongAsThePress)
{
    ReplaceResource("Widgets/Growing.template", R"({ "scale": [2, 2, 2], "components": [{ "type": "UIButton" },
        { "type": "UIButtonScaleAndOffsetEffect", "m_UseScaleByFactor": true, "m_ScaleByFactor": 1.5, "m_Offset": [0, 3, 0], "m_SetupTiming": "LATE_START" }] })");
    const Ref<SceneObject> growing = Instantiate(Load<SceneObject>("Widgets/Growing"));
    // Moved before any frame is run: the effect notes its resting place at LATE_START, so it adds
    // 3 to this 10. The scale goes from 2 to 2 * 1.5 = 3.
    growing->SetLocalPosition({0, 10, 0});
    Run(2);
    const Ref<UIButton> pressed = growing->Get<UIButton>();
    pressed->OnButtonDown();
    EXPECT_EQ(growing->LocalScale(), (Vector3{3, 3, 3}));
    EXPECT_EQ(growing->LocalPosition().y, 13);
    pressed->OnButtonUp();
    EXPECT_EQ(growing->LocalScale(), (Vector3{2, 2, 2}));
    EXPECT_EQ(growing->LocalPosition().y, 10);
}

TEST_F(ButtonTest, OneAreaPressesTwoButtons)
{
    ReplaceResource("Widgets/Directions.template", R"({ "layer": "GUI", "components": [{ "type": "BoxCollider", "m_Size": [200, 100, 1] },
        { "type": "UIDirectionalButton", "m_ButtonLeft": "./Left", "m_ButtonRight": "./Right" }],
        "children": [{ "name": "Left", "components": [{ "type": "UIButton" }] }, { "name": "Right", "components": [{ "type": "UIButton" }] }] })");
    const Ref<UIDirectionalButton> area = Instantiate(Load<UIDirectionalButton>("Widgets/Directions"));
    area->RegisterObserver(m_Listener);
    // One listener hears the area and both buttons, so the log also fixes the order between them:
    // button states first, the direction last.
    for (const char* const name : {"Left", "Right"})
        area->Owner()->Child(name)->Get<UIButton>()->RegisterObserver(m_Listener);
    Run(1);
    Press(-50);
    EXPECT_EQ(Heard(), "DOWN CANCEL LEFT");
    // Still in the left half, so nothing is told again.
    Move(-40);
    EXPECT_EQ(Heard(), "");
    Move(50);
    EXPECT_EQ(Heard(), "CANCEL DOWN RIGHT");
    // Lifting cancels and does not fire, and the direction returns to NONE.
    Lift();
    EXPECT_EQ(Heard(), "CANCEL NONE");
}

TEST_F(ButtonTest, OneToggleOfAGroupIsOn)
{
    const Ref<ToggleButtonGroup> group = [&]
    {
        std::string children;
        // The toggles stand at 0, 150 and 300, each 100 wide, so a tap at 300 hits toggle 2.
        for (int i = 0; i < 3; ++i)
            children += std::string(i ? "," : "") + R"({ "name": ")" + std::to_string(i) + R"(", "layer": "GUI", "position": [)" +
                        std::to_string(i * 150) + R"(, 0, 0], "components": [{ "type": "BoxCollider", "m_Size": [100, 100, 1] },
                        { "type": "UIToggleButton", "m_UIButtonID": )" +
                        std::to_string(i) + "}] }";
        ReplaceResource(
            "Widgets/Group.template", R"({ "components": [{ "type": "ToggleButtonGroup", "m_ToggleBtnList": ["./0", "./1", "./2"] }],
            "children": [)" + children + "] }");
        return Instantiate(Load<ToggleButtonGroup>("Widgets/Group"));
    }();
    group->RegisterObserver(m_Listener);
    // Joins the ids of the toggles that are on, so two at once would show as two digits.
    const auto on = [&]
    {
        std::string ids;
        for (const auto& toggle : group->Owner()->GetAllBelow<UIToggleButton>())
            ids += toggle->IsButtonOn() ? std::to_string(toggle->m_UIButtonID) : "";
        return ids;
    };
    Run(1);
    group->SetActiveButton(0);
    EXPECT_EQ(on(), "0");
    Tap(300);
    EXPECT_EQ(on(), "2");
    Tap(300);
    EXPECT_EQ(on(), "2") << "the one that is on stays on";
    // SetActiveButton has told the observers nothing, while tapping the toggle that is already on
    // tells them again.
    EXPECT_EQ(Heard(), "2 2");
    // Pressed on toggle 1, which reaches from 100 to 200, and lifted outside it: the choice stays.
    Press(150);
    Move(0, 200);
    Lift();
    EXPECT_EQ(on(), "2");
}

TEST_F(ButtonTest, ASliderFollowsTheFingerBetweenItsEnds)
{
    ReplaceResource("Widgets/Slider.template", R"({ "layer": "GUI", "components": [{ "type": "BoxCollider", "m_Size": [500, 100, 1] },
        { "type": "UISlider", "m_MinBound": "./Low", "m_MaxBound": "./High", "m_Slider": "./Knob", "m_MaxValue": 10, "m_MinButton": "./Less", "m_MaxButton": "./More" }],
        "children": [{ "name": "Low", "position": [-200, 0, 0] }, { "name": "High", "position": [200, 0, 0] }, { "name": "Knob", "position": [0, 0, -3] },
                     { "name": "Less", "components": [{ "type": "UIButton" }] }, { "name": "More", "components": [{ "type": "UIButton" }] }] })");
    const Ref<UISlider> slider = Instantiate(Load<UISlider>("Widgets/Slider"));
    const Ref<UIButton> more = slider->Owner()->Child("More")->Get<UIButton>();
    Run(1);
    // The knob starts halfway between the ends, which gives half of 10.
    EXPECT_EQ(slider->CurrentValue(), 5);
    Press(100);
    // (100 + 200) / 400 = 0.75. The knob moves along the line between the ends and keeps its own
    // depth of -3.
    EXPECT_NEAR(slider->Ratio(), 0.75f, 1e-4f);
    EXPECT_EQ(slider->Owner()->Child("Knob")->LocalPosition(), (Vector3{100, 0, -3}));
    // Past the end at 200 but inside the box, which reaches 250: the value stops at its maximum.
    Move(240);
    EXPECT_EQ(slider->CurrentValue(), 10);
    Lift();
    slider->SetCurrentValue(2);
    more->OnButtonDown();
    // 2 of 10 is a ratio of 0.2, and one call on the button adds 0.4 * 0.05 = 0.02.
    EXPECT_NEAR(slider->Ratio(), 0.2f + 0.4f * 0.05f, 1e-4f);
    // The button is still held after its slider is destroyed, and pressing it must not reach the
    // slider. No check follows: the call only has to return.
    DestroyNow(slider);
    more->OnButtonDown();

    // Ends on one spot, or a single value, divide nothing.
    ReplaceResource(
        "Widgets/Spot.template",
        R"({ "components": [{ "type": "UISlider", "m_MinBound": ".", "m_MaxBound": ".", "m_Slider": "./Knob", "m_MaxValue": 0 }],
        "children": [{ "name": "Knob" }] })");
    const Ref<UISlider> spot = Instantiate(Load<UISlider>("Widgets/Spot"));
    spot->SetCurrentValue(3);
    // Zero divided by zero would give NaN, which equals nothing and would fail here.
    EXPECT_EQ(spot->Ratio(), 0);
}

TEST_F(ButtonTest, APanelSlidesBetweenItsPlaces)
{
    const auto make = [&](const std::string& fields)
    {
        // The extra fields must begin with a comma, as they are appended to the first one.
        const Ref<UIPanel> panel = MakeWidget<UIPanel>(R"("m_HiddenPositionDiff": [0, -200, 0])" + fields);
        return panel;
    };
    const Ref<UIPanel> panel = make("");
    std::string told;
    panel->PanelAnimationComplete.Add(panel, [&](bool isHidden) { told += isHidden ? "hidden " : "shown "; });
    const auto height = [&] { return panel->Owner()->LocalPosition().y; };
    panel->Hide();
    // The state changes at once, long before the movement ends.
    EXPECT_TRUE(panel->IsHidden());
    Run(4);
    EXPECT_LT(height(), -50);
    EXPECT_GT(height(), -200);
    // Show breaks off the hiding, which reports its end right away. The state has changed by then,
    // so the report says shown; the second one comes when the panel arrives.
    panel->Show();
    EXPECT_EQ(told, "shown ") << "the other way is broken off";
    Run(10);
    EXPECT_EQ(height(), 0);
    EXPECT_EQ(told, "shown shown ");
    // With these arguments the panel is at its hidden place at once, and no end is reported.
    panel->Hide(0, false, true, false);
    EXPECT_EQ(height(), -200);
    EXPECT_EQ(told, "shown shown ");

    const Ref<UIPanel> hiding = make(R"(, "m_HideOnStart": true)");
    EXPECT_TRUE(hiding->IsHidden());
    EXPECT_EQ(hiding->Owner()->LocalPosition().y, -200);
    // Here the template's place is the hidden one, so the shown place is 0 - (-200) = 200. With
    // m_HideOnStart the template's place is the shown one, and the panel starts at -200.
    const Ref<UIPanel> away = make(R"(, "m_HiddenAtStart": true)");
    EXPECT_TRUE(away->IsHidden());
    away->Show();
    Run(10);
    EXPECT_EQ(away->Owner()->LocalPosition().y, 200);
}

// Whoever hears of the end of a movement that another one breaks off may want it back.
TEST_F(ButtonTest, APanelThatIsMovedFromItsOwnEndStandsWhereItSays)
{
    const Ref<UIPanel> panel = MakeWidget<UIPanel>(R"("m_HiddenPositionDiff": [0, -200, 0])");
    panel->PanelAnimationComplete.Add(panel,
                                      [&](bool isHidden)
                                      {
                                          // The second Hide breaks off the first, so Show is
                                          // called from inside a Hide that has not returned yet.
                                          // State and place must still agree in the end.
                                          if (isHidden)
                                              panel->Show();
                                      });
    panel->Hide();
    Run(4);
    panel->Hide();
    Run(20);
    EXPECT_FALSE(panel->IsHidden());
    EXPECT_EQ(panel->Owner()->LocalPosition().y, 0);
}

TEST_F(ButtonTest, APanelTakesItsButtonAway)
{
    ReplaceResource("Widgets/Panel.template",
                    R"({ "components": [{ "type": "UIButtonPanel", "m_HiddenPositionDiff": [0, 900, 0], "m_UIButton": "./Key" }],
        "children": [{ "name": "Key", "layer": "GUI", "components": [{ "type": "BoxCollider", "m_Size": [100, 100, 1] }, { "type": "UIButton" }] }] })");
    const Ref<UIButtonPanel> panel = Instantiate(Load<UIButtonPanel>("Widgets/Panel"));
    panel->GetUIButton()->RegisterObserver(m_Listener);
    Run(1);
    Press(0);
    // Hidden while the finger is down: the button is cancelled and disabled at once, so the lift
    // cannot fire it.
    panel->Toggle(false);
    Lift();
    EXPECT_EQ(Heard(), "DOWN CANCEL");
    EXPECT_FALSE(panel->GetUIButton()->IsEnabled());
    // The button can be used as soon as Show is called, with no frame in between.
    panel->Show();
    EXPECT_TRUE(panel->GetUIButton()->IsEnabled());
}
}
