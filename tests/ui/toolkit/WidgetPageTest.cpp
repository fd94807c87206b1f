/*
 * Uses one page of widgets with a finger, with keys and from code, and compares states, events,
 * positions or the whole picture. The fixture makes the page anew for each test and runs it, so
 * that the layout stands before places are asked for. Tap turns the path of a widget into a point
 * on the screen and sends a finger there; PressKey works through the event system, and Chosen
 * tells where the selection went. Movements take steps of their own, so a test runs on before it
 * reads final values, or reads early to catch them halfway.
 */
#include "audio/AudioManager.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/input/Input.h"
#include "tests/engine/render/DrawingTest.h"
#include "tests/engine/render/Look.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/PUIExpandableSection.h"
#include "ui/toolkit/PUISlider.h"
#include "ui/toolkit/PUITextContent.h"
#include "ui/toolkit/PUIToggleGroup.h"
#include "ui/toolkit/PUIToggleSwitch.h"

namespace game
{
// One page with the widgets of the screens for grown-ups, used by fingers and keys.
class WidgetPageTest : public DrawingTest
{
protected:
    WidgetPageTest()
    {
        // Paths in the tests start below the Canvas child, not at the root of the template.
        m_Page = Instantiate(Load<SceneObject>("Canvas/Toolkit"))->Child("Canvas");
        Run(3);
    }
    template <class T>
    Ref<T> Get(const char* path)
    {
        return m_Page->Child(path)->Get<T>();
    }
    Vector2 PlaceOf(Ref<SceneObject> widget) const
    {
        // Corners 0 and 2 lie opposite each other, so half their sum is the middle. It is worked
        // out anew for each tap, as opening the section moves what lies below it.
        const auto corners = RectOf(widget)->WorldCorners();
        const Vector3 at = m_Page->Get<Canvas>()->WorldCamera()->WorldToScreen((corners[0] + corners[2]) * 0.5f);
        return {at.x, at.y};
    }
    void Tap(const char* path) { Tap(PlaceOf(m_Page->Child(path))); }
    void Tap(Vector2 place)
    {
        Input::PressFinger(0, place), Run(1);
        Input::LiftFinger(0), Run(1);
    }
    void PressKey(eKey key, int times = 1)
    {
        while (times-- > 0)
            Input::PressKey(key), Run(1), Input::LiftKey(key), Run(1);
    }
    std::string Chosen() const
    {
        // The parent's name goes in front, because names such as Digit or Switch appear under
        // several states.
        const Ref<SceneObject> chosen = EventSystem::Current()->Selected();
        return chosen ? chosen->Parent()->Name() + "/" + chosen->Name() : "none";
    }

    Ref<SceneObject> m_Page;
};

TEST_F(WidgetPageTest, TheirStatesLookAsTheyWereDrawn)
{
    Screen::SetPictureSize(1920, 1080);
    constexpr const char* KEYS[]{"Digit", "Choice", "Blue", "Switch"};
    for (const std::string key : KEYS)
    {
        // The pointer handlers are called directly and nothing is released, so that all four
        // widgets stay pressed in the same picture.
        sPointer finger;
        const auto pressed = m_Page->Child("States/Pressed/" + key)->Get<Selectable>();
        pressed->OnPointerEnter(finger);
        pressed->OnPointerDown(finger);
    }
    Get<Toggle>("States/Pressed/Switch")->SetOn(false);
    // A key is pressed so that choices are shown at all. It selects a single widget, and the event
    // system holds no more than one, so the loop below calls the select handlers of all four by
    // hand.
    EventSystem::Current()->SetSelected({});
    EventSystem::Current()->SetFirstSelected(m_Page->Child("States/Chosen/Digit"));
    PressKey(eKey::DOWN);
    for (const std::string key : KEYS)
        for (const auto& handler : m_Page->Child("States/Chosen/" + key)->GetAll<ISelectHandler>())
            handler->OnSelect();
    Get<PUITextContent>("List/Hole/Content/Section/Block/Content")
        ->SetContent("<b>How is a railway built?</b>\nPull a piece out of the tray and let it go on the board.\n\n"
                     "<img src=\"Canvas/Pictures/Barrier.png\"/>");
    Get<Toggle>("List/Hole/Content/Section/Head")->SetOn(true);
    // Lets the section open to its end, so that the picture does not depend on a moment halfway.
    Run(20);
    ExpectLook(*Screen::Picture(), "toolkit", "content/canvas/toolkit.png");
}

TEST_F(WidgetPageTest, FingersUseAllOfIt)
{
    Tap("States/Normal/Switch");
    EXPECT_FALSE(Get<Toggle>("States/Normal/Switch")->IsOn());
    // The switch under NotNow can't be used, so the tap must leave it on.
    Tap("States/NotNow/Switch");
    EXPECT_TRUE(Get<Toggle>("States/NotNow/Switch")->IsOn());

    const auto languages = Get<PUIToggleGroup>("List/Hole/Content/Languages");
    std::string log;
    // Raised when another toggle becomes active, so the second tap on Second adds nothing to the
    // log.
    languages->ActiveToggleChanged.Add(languages, [&](Ref<Toggle> active) { log += active->Owner()->Name() + " "; });
    Tap("List/Hole/Content/Languages/Second");
    Tap("List/Hole/Content/Languages/Second");
    Tap("List/Hole/Content/Languages/Third");
    EXPECT_EQ(log, "Second Third ");

    const auto volume = Get<PUISlider>("List/Hole/Content/Volume");
    log.clear();
    volume->DragStarted.Add(volume, [&](const sPointer&) { log += "taken "; });
    volume->DragEnded.Add(volume, [&](const sPointer&) { log += "left "; });
    const Vector2 middle = PlaceOf(volume->Owner());
    Input::PressFinger(0, middle), Run(1);
    EXPECT_NEAR(volume->Value(), 0.5f, 0.01f);
    // Far enough to reach the end of the slider, where the value is held at exactly 1.
    Input::MoveFinger(0, middle + Vector2{400, 0}), Run(1);
    Input::LiftFinger(0), Run(1);
    EXPECT_EQ(volume->Value(), 1);
    EXPECT_EQ(log, "taken left ");
}

TEST_F(WidgetPageTest, KeysUseAllOfIt)
{
    EXPECT_EQ(Chosen(), "none");
    // The first key moves nothing yet; it only selects the widget the page starts with.
    PressKey(eKey::RIGHT);
    EXPECT_EQ(Chosen(), "Normal/Digit");
    PressKey(eKey::DOWN, 3);
    EXPECT_EQ(Chosen(), "Normal/Switch");
    PressKey(eKey::CONFIRM);
    EXPECT_FALSE(Get<Toggle>("States/Normal/Switch")->IsOn());
    // The last column can't be used, so the way leads over it to the list.
    PressKey(eKey::UP, 3);
    PressKey(eKey::RIGHT, 3);
    EXPECT_EQ(Chosen(), "Languages/First");
    PressKey(eKey::UP);
    EXPECT_EQ(Chosen(), "Content/Volume");
    // On the slider these keys change the value instead of leading the choice away.
    PressKey(eKey::RIGHT, 3);
    EXPECT_NEAR(Get<Slider>("List/Hole/Content/Volume")->Value(), 0.3f, 1e-3f);
    PressKey(eKey::UP);
    EXPECT_EQ(Chosen(), "Section/Head");
    // Opens the section and gives it time to get there; the next CONFIRM closes it again.
    PressKey(eKey::CONFIRM), Run(10);
    EXPECT_TRUE(Get<PUIExpandableLayoutElement>("List/Hole/Content/Section/Block")->IsOpen());
    PressKey(eKey::CONFIRM), Run(10);
    EXPECT_EQ(Chosen(), "Section/Head") << "it stays where the player is";
    PressKey(eKey::DOWN, 3);
    EXPECT_EQ(Chosen(), "Languages/Third");
    PressKey(eKey::CONFIRM);
    EXPECT_EQ(Get<PUIToggleGroup>("List/Hole/Content/Languages")->ActiveToggle()->Owner()->Name(), "Third");
}

TEST_F(WidgetPageTest, ASectionOpensAsHighAsWhatIsInItAndClosesAgain)
{
    const auto block = Get<PUIExpandableLayoutElement>("List/Hole/Content/Section/Block");
    const auto content = Get<PUITextContent>("List/Hole/Content/Section/Block/Content");
    const auto height = [&] { return block->GetRectTransform()->Size().y; };
    const auto below = [&] { return m_Page->Child("List/Hole/Content/Volume")->LocalPosition().y; };
    const float before = below();
    std::string log;
    // name is copied into the handler, because it ends with its turn of the loop. log is only
    // referred to and collects the words of all three events in order.
    for (const auto& [event, name] : {std::pair(&block->OpenStarted, "opens "), {&block->Opened, "open "}, {&block->Closed, "closed "}})
        event->Add(block, [&log, name] { log += name; });
    EXPECT_FALSE(content->Owner()->IsActive()) << "so that keys don't lead there";
    content->SetContent("A\nB\nC");

    Tap("List/Hole/Content/Section/Head");
    // Read straight after the tap, while the section is still opening; the height after ten more
    // steps is the full one.
    const float half = height();
    Run(10);
    const float three = height();
    EXPECT_TRUE(half > 20 && half < three - 20) << half << " of " << three;
    // What lies below goes down by just the height that was gained, and y falls on the way down.
    EXPECT_NEAR(below(), before - three, 1);
    // It follows what is put in while it is open.
    content->SetContent("A\nB\nC\nD\nE\nF");
    block->UpdateConstraints();
    Run(2);
    // 36 is the part of the height that does not grow with the lines. If a line is L high, three
    // lines make 36 + 3L and six make 36 + 6L, so without the 36 the second is twice the first.
    EXPECT_NEAR(height() - 36, (three - 36) * 2, 2);

    Tap("List/Hole/Content/Section/Head");
    Run(10);
    EXPECT_EQ(height(), 0);
    EXPECT_EQ(below(), before);
    EXPECT_FALSE(content->Owner()->IsActive());
    EXPECT_TRUE(log.starts_with("opens open closed ")) << log;
}

TEST_F(WidgetPageTest, APictureWithoutItsSecondQuoteIsText)
{
    const auto content = Get<PUITextContent>("List/Hole/Content/Section/Block/Content");
    // The quote is never closed, so the search for it passes all 100000 letters and finds nothing.
    // It still has to come to an end, and the whole line is then shown as it stands.
    const std::string line = "<img src=\"" + std::string(100000, 'a');
    content->SetContent(line);
    EXPECT_EQ(content->Owner()->Child(0)->Get<PUIText>()->GetText(), line);
}

TEST_F(WidgetPageTest, APicturesNameMayHavePoints)
{
    // The ending is what follows the last point; cutting the name at the first one would lose the
    // 2.
    ReplaceResource("Logo.2.png", EncodePng({1, 1, {{255, 0, 0, 255}}}));
    EXPECT_TRUE(PUITextContent::LoadTexture("Logo.2.png"));
}

TEST_F(WidgetPageTest, ASwitchSlidesOnlyWhereItIsSeen)
{
    const auto toggle = Get<PUIToggleSwitch>("States/Normal/Switch");
    const auto knob = [&] { return m_Page->Child("States/Normal/Switch/Groove/Knob")->LocalPosition().x; };
    EXPECT_NEAR(knob(), 30, 0.01f);
    toggle->SetOn(false);
    Run(1);
    // After one step the knob is on its way from 30 to -30; five more bring it to the end.
    EXPECT_TRUE(knob() < 29 && knob() > -29) << knob();
    Run(5);
    EXPECT_NEAR(knob(), -30, 0.01f);
    m_Page->Child("States")->SetActive(false);
    // The switch is changed while its parent is inactive. Once shown again, the knob has to be at
    // its end at once, which is why no step is run before the check.
    toggle->SetOn(true);
    m_Page->Child("States")->SetActive(true);
    EXPECT_NEAR(knob(), 30, 0.01f);
}
}
