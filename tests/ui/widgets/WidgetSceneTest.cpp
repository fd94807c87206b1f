/*
 * Lets fingers loose on one scene that holds a list, buttons, tabs, a slider, panels and texts, to
 * see that they work side by side. The fixture loads the scene, fills the list with 200 entries
 * and gathers two records: m_Fired for the buttons and the listener for the list. Tests press,
 * move and lift numbered fingers, wait until the list rests and then compare the records with the
 * places of the entries. Both records go on growing, so a test empties them before a part that
 * counts from nothing.
 */
#include "engine/data/Files.h"
#include "engine/data/Locale.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/text/TextMesh.h"
#include "localization/LocalizationService.h"
#include "persistence/saving/SaveManager.h"
#include "tests/engine/render/DrawingTest.h"
#include "tests/ui/widgets/ListTest.h"
#include "ui/widgets/buttons/ToggleButtonGroup.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIButtonPanel.h"
#include "ui/widgets/buttons/UISlider.h"
#include "ui/widgets/buttons/UIToggleButton.h"
#include "ui/widgets/sprites/PemboSprite.h"
#include "ui/widgets/text/BoundedText.h"

#include <random>
#include <sstream>

namespace game
{
// All widgets beside each other, and the fingers of a child who tries them.
class WidgetSceneTest : public ListTest
{
protected:
    // Googletest calls this once, before it builds the first fixture of the suite.
    static void SetUpTestSuite() { SharedWindow(); }

    WidgetSceneTest()
    {
        m_FrameTime = 1 / 60.f;
        // One picture in 1048576 frames is more than the longest test runs, which spares the
        // drawing. A test that wants a picture calls Draw itself.
        Screen::SetFramesPerPicture(1 << 20);
        LoadScene("Widgets");
        m_List = Find<ScrollItemController>("List");
        const Ref<ScrollData> data = m_List->Owner()->GetBelow<ScrollData>();
        const auto atlas = Load<PemboSpriteAtlasData>("SpriteAtlases/Menu/MenuAtlas/MenuAtlasData");
        for (int i = 0; i < 200; ++i)
        {
            const Ref<ScrollDataItem> entry = AddEntry(data, std::to_string(i));
            entry->m_ToBeDisplayed->SetLayer(LayerNumber("GUI"));
            const auto picture = entry->m_ToBeDisplayed->AddComponent<PemboSprite>();
            picture->SetAtlasData(atlas);
            // Goes through the ids 6 to 20 and begins again: entry 15 has the same picture as
            // entry 0.
            picture->SetSpriteId(6 + i % 15);
            data->ComponentList().push_back(entry);
        }
        m_Listener = Make<ListListener>("Listener");
        m_List->RegisterObserver(m_Listener);
        // The list gets its data when all entries are in it and the listener is already
        // registered. What is told while it fills is thrown away below, after the first frame.
        m_List->SetScrollData(data);
        // The name is copied into the function, so m_Fired lists the buttons in the order in which
        // they fired: "Back Photo ".
        for (const Ref<UIButton>& button : m_World->FindAll<UIButton>())
            button->ButtonFiredResponse.Add(button, [this, name = button->Owner()->Name()] { m_Fired += name + " "; });
        Run(1);
        Heard();
    }

    // Gives null when nothing has that name. The test of the languages counts on this.
    template <class T>
    Ref<T> Find(std::string_view name) const
    {
        const Ref<SceneObject> object = m_World->Find(name);
        return object ? object->Get<T>() : Ref<T>();
    }
    bool Rests()
    {
        // Gives up after 600 frames, which are ten seconds at 60 a second, so a list that never
        // stops fails the test and doesn't hang it.
        return RunUntil([&] { return !m_List->IsScrolling(); }, 600, m_FrameTime);
    }

    std::string m_Fired;
};

TEST_F(WidgetSceneTest, TheListIsFlungAndGivesItsEntries)
{
    const float start = Place(3);
    // While the finger is down the entries follow it exactly, 300 to the left. Lifting it in
    // motion starts the momentum.
    Drag({250, -290}, {-50, -290}, 6);
    EXPECT_NEAR(Place(3), start - 300, 0.01f);
    Lift();
    EXPECT_TRUE(m_List->IsScrollingMomentum());
    EXPECT_TRUE(Rests());
    const std::string heard = Heard();
    // The last snap counts. "snapped " has 8 letters with its space, so the number begins there,
    // and stoi stops at the comma behind it.
    const std::size_t snapped = heard.rfind("snapped ");
    ASSERT_NE(snapped, heard.npos) << heard;
    const int first = std::stoi(heard.substr(snapped + 8));
    EXPECT_GT(first, 3);
    EXPECT_NEAR(Place(first), 0, 0.1f) << "in the middle";

    // Pulled out, and let go above.
    const std::string name = std::to_string(first + 2), shown = Shown();
    // With entries 100 wide and 20 apart, the second to the right of the middle is at 240 and
    // still in sight. The finger moves sideways as well as up, and the entry must be pulled out
    // nonetheless.
    Drag({Place(first + 2), -290}, {0, 0}, 8);
    Lift();
    const std::string pulled = Heard();
    EXPECT_TRUE(pulled.starts_with("touched " + name + ", pulled " + name)) << pulled;
    EXPECT_NE(pulled.find("dropped " + name), pulled.npos) << pulled;
    // Neither the pull nor the drop may scroll the list or take the entry out of it.
    EXPECT_EQ(Shown(), shown);
}

TEST_F(WidgetSceneTest, EveryButtonAnswersAndCanBeLeft)
{
    for (const char* const name : {"Back", "Show", "Photo", "Skip"})
    {
        const Ref<UIButton> button = Find<UIButton>(name);
        const Vector3 place = button->Owner()->Position();
        Press(place.x, place.y);
        EXPECT_EQ(button->Get<PemboSprite>()->CurrentSprite(), std::string("Button_") + name + "_Down");
        // A finger that slides off lets the button up again, and lifting it out there fires
        // nothing. The tap that follows shows that the button still works.
        Move(place.x + 300, place.y);
        EXPECT_EQ(button->Get<PemboSprite>()->CurrentSprite(), std::string("Button_") + name + "_Up");
        Lift();
        EXPECT_EQ(m_Fired, "");
        Tap(place.x, place.y);
        EXPECT_EQ(std::exchange(m_Fired, {}), name + std::string(" "));
    }

    const auto tabs = Find<ToggleButtonGroup>("Tabs")->Owner()->GetAllBelow<UIToggleButton>();
    for (const Ref<UIToggleButton>& tab : tabs)
    {
        const Vector3 place = tab->Owner()->Position();
        Tap(place.x, place.y);
        // After each tap the touched tab is on and all others are off, also the one from the round
        // before.
        for (const Ref<UIToggleButton>& other : tabs)
            EXPECT_EQ(other->IsButtonOn(), other == tab) << other->Owner()->Name();
    }
}

TEST_F(WidgetSceneTest, TwoFingersDoTwoThings)
{
    // One moves the slider to its end while the other scrolls.
    const Ref<UISlider> slider = Find<UISlider>("Slider");
    const float start = Place(5);
    Press(0, 310, 0);
    Press(200, -290, 1);
    for (int i = 1; i <= 10; ++i)
    {
        // The moves take turns within each step, so neither finger has the screen to itself. In
        // ten steps the first goes 250 to the right and the second 200 to the left, and each must
        // have its full effect.
        Move(25 * float(i), 310, 0);
        Move(200 - 20 * float(i), -290, 1);
    }
    EXPECT_EQ(slider->CurrentValue(), 10);
    EXPECT_NEAR(Place(5), start - 200, 0.01f);
    Lift(0);
    Lift(1);
    EXPECT_TRUE(Rests());

    // Two buttons at once, and one that is lifted first.
    const Vector3 back = Find<UIButton>("Back")->Owner()->Position(), photo = Find<UIButton>("Photo")->Owner()->Position();
    Press(back.x, back.y, 0);
    Press(photo.x, photo.y, 1);
    // The first button fires while the second is still held. The record follows the order of
    // lifting.
    Lift(0);
    EXPECT_EQ(m_Fired, "Back ");
    Lift(1);
    EXPECT_EQ(m_Fired, "Back Photo ");

    // An entry is pulled out while another finger presses a button; what is out of reach can't be pressed.
    const Ref<UIPanel> panel = Find<UIPanel>("ButtonPanel");
    // The place is taken before the panel hides, as it moves away.
    const Vector3 skip = panel->Owner()->Position();
    m_Fired.clear();
    Heard();
    // The text begins with the first entry in sight, so this is the one beside it. Finger 0 pulls
    // it straight up by 140 and holds it until the end of the test.
    const int entry = std::stoi(Shown()) + 1;
    Drag({Place(entry), -290}, {Place(entry), -150}, 4);
    panel->Hide();
    Press(skip.x, skip.y, 1);
    Lift(1);
    EXPECT_EQ(m_Fired, "");
    panel->Show();
    // The panel takes time to return; a press before it is back in its place could miss the
    // button.
    EXPECT_TRUE(RunUntil([&] { return panel->Owner()->Position() == skip; }));
    Press(skip.x, skip.y, 1);
    Lift(1);
    EXPECT_EQ(m_Fired, "Skip ");
    Lift(0);
    // The entry was held through all the presses of the other finger and is dropped only when its
    // own is lifted.
    EXPECT_NE(Heard().find("dropped"), std::string::npos);
}

TEST_F(WidgetSceneTest, ItsTextsFitInEveryLanguage)
{
    SaveManager::PrewarmInstance();
    SetSystemLocale("en");
    const auto languages = std::make_shared<LocalizationService>(std::vector<LocalizedFont>{});
    for (const Locale& language : languages->SupportedLocales())
    {
        // One that is new in the game has no place of its own there.
        const Ref<BoundedText> own = Find<BoundedText>(language.ID()), caption = own ? own : Find<BoundedText>("en");
        const std::string text = languages->GetText("AR_SECURITY_WARNING_MESSAGE", language, "");
        caption->UpdateText(text);
        // The collider is the room the text may fill, with 0.1 to spare for rounding.
        const Vector3 size = caption->Get<TextMesh>()->WorldBounds().Size(), box = caption->Get<BoxCollider>()->Size();
        EXPECT_LE(size.x, box.x + 0.1f) << text;
        EXPECT_LE(size.y, box.y + 0.1f) << text;
        // Asks for at least one line break. An empty text would fit into any box, and fails here.
        EXPECT_GT(std::ranges::count(caption->CurrentText(), '\n'), 0) << text;
    }

    // For the eye.
    const std::string lid = Find<PemboSprite>("Bin")->CurrentSprite();
    // Nothing touches the bin; its picture has to change by itself.
    EXPECT_TRUE(RunUntil([&] { return Find<PemboSprite>("Bin")->CurrentSprite() != lid; }));
    CameraManager::Instance()->MainCamera()->SetBackground(Colour32{255, 238, 208, 255});
    Screen::Draw();
    WriteFile(ResourceFolders().front().parent_path() / "build/check/widgets.png", EncodePng(Screen::Picture()->ToPicture()));
}

// Four fingers anywhere, while the panels come and go.
TEST_F(WidgetSceneTest, ARestlessChildBreaksNothing)
{
    // A fixed seed gives the same row of random numbers in each run.
    std::mt19937 random(6);
    // A whole number from 0 to end - 1: upTo(4) picks one of the fingers 0 to 3.
    const auto upTo = [&](int end) { return float(random() % unsigned(end)); };
    std::map<int, Vector2> fingers;
    for (int frame = 0; frame < 3000; ++frame)
    {
        const int finger = int(upTo(4));
        // A finger that is up comes down, half of the time in the row of the list at -290, else
        // anywhere. One that is down is lifted one time in eight and otherwise moves by up to 50
        // sideways and 30 up or down.
        if (!fingers.contains(finger))
            Press(upTo(1366) - 683, upTo(2) == 0 ? -290 : upTo(768) - 384, finger);
        else if (upTo(8) == 0)
            Lift(finger);
        else
            Move(fingers[finger].x + upTo(101) - 50, fingers[finger].y + upTo(61) - 30, finger);
        // Built anew from the touches the input still has, so that a finger that has ended is
        // pressed again and not moved. Places go back from the screen to the world, where Press
        // and Move expect them.
        fingers.clear();
        for (const sTouch& touch : Input::Touches())
            if (touch.m_Phase < eTouchPhase::ENDED)
            {
                const Vector3 place = m_Camera->ScreenToWorld({touch.m_Position.x, touch.m_Position.y, 0});
                fingers[touch.m_Finger] = {place.x, place.y};
            }
        // Once in 200 frames on average, so about 15 times in the whole run.
        if (upTo(200) == 0)
            Find<UIPanel>(upTo(2) == 0 ? "Panel" : "ButtonPanel")->Toggle(upTo(2) == 0);

        // The entries in sight go on one after the other.
        std::istringstream shown(Shown());
        int last = -1;
        // Begins at -1, so any first entry will do: "4 5 6" passes and "4 6" doesn't.
        for (int entry; shown >> entry; last = entry)
            ASSERT_TRUE(last < 0 || entry == last + 1) << Shown();
    }
    // Fingers still down would hold the list or a button, so they are lifted before anything is
    // expected to rest.
    for (const auto& [finger, place] : fingers)
        Lift(finger);
    for (const char* const panel : {"Panel", "ButtonPanel"})
        Find<UIPanel>(panel)->Show();
    EXPECT_TRUE(Rests());
    Run(30);

    // The random taps have fired buttons too. From here each button must answer once, in this
    // order, with none stuck or out of reach.
    m_Fired.clear();
    for (const char* const name : {"Back", "Show", "Photo", "Skip"})
    {
        const Vector3 place = Find<UIButton>(name)->Owner()->Position();
        Tap(place.x, place.y);
    }
    EXPECT_EQ(m_Fired, "Back Show Photo Skip ");
    // Ten slots serve all 200 entries, and the scrolling and pulling has neither added nor lost
    // one.
    EXPECT_EQ(m_World->FindAll<ItemContainer>(true).size(), 10u);
}
}
