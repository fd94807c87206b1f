/*
 * Plays a parent who goes through the settings screen of the running app, by finger or by keys
 * alone. The fixture sets language, screen shape, saves and replaced files first, then starts the
 * app and opens the settings. The tests name a widget by the end of its path and hand it to Use(),
 * which waits until the flow is idle, so that the next line can check views, preferences or opened
 * addresses at once. Within a test the steps build on each other: what one has switched, opened or
 * closed is how the next finds the screen.
 */
#include "ads/AdvertisementHelper.h"
#include "audio/AudioManager.h"
#include "engine/ar/Surroundings.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Selectable.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Locale.h"
#include "engine/device/Desktop.h"
#include "engine/input/Input.h"
#include "engine/net/Network.h"
#include "engine/render/Screen.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/VOController.h"
#include "localization/LocalePreferences.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"
#include "settings/gates/AgeGateInitializer.h"
#include "settings/screen/SettingsInitializer.h"
#include "tests/support/GameTest.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PUIText.h"
#include "window/Sight.h"

namespace game
{
// One run of every test: the language and screen shape to start with, whether keys take the place
// of the finger, and the heading that the settings must show in that language.
struct sParent
{
    const char* m_Language;
    float m_Shape;
    bool m_UsesKeys;
    const char* m_Title;
};

// A parent who tries every row, with the whole app around.
class SettingsTest : public GameTest, public testing::WithParamInterface<sParent>
{
protected:
    SettingsTest()
    {
        // All of this has to stand before StartApp(), so that the app comes up with it.
        SetSystemLocale(GetParam().m_Language);
        Screen::SetShape(GetParam().m_Shape);
        SaveManager::Instance()->Save("FirstInstall", false);
        ShowOtherGames();
        // The gate test expects the Rate row to open this address with an id behind it.
        ReplaceResource("Configs/RateThisApp.json", R"({"ShowToPaid": false, "Url": {"DEFAULT": "https://store.example/game"}})");
        StartApp();
        Surroundings::SetCamera(true);
        Open();
    }
    ~SettingsTest() override
    {
        // This runs before the destructor of GameTest, so the world still exists here.
        SetSystemLocale("en");
        Screen::SetShape(16 / 9.0f);
    }

    void Open()
    {
        m_Flow->TriggerAction("GO_TO_SETTINGS");
        Settle();
        // The assertion needs a function without a result, which is why it isn't in the
        // constructor. When it fails there, googletest skips the body of the test.
        ASSERT_EQ(ShownView(), "SETTINGS");
    }
    // Takes the full path from the view's object, not just its end as Use() does.
    std::string TextAt(const char* path) { return m_Flow->CurrentView()->Owner()->Child(path)->GetBelow<PUIText>()->GetText(); }

    // By finger or by keys alone.
    void Use(const std::string& path) { GetParam().m_UsesKeys ? Choose(path) : Tap(path); }

    // Looks for the path up to 24 times and scrolls the list between the tries. A try that finds
    // the place moving is used up as well.
    void Tap(const std::string& path)
    {
        constexpr int DOWN_AND_UP = 24;
        for (int i = 0; i < DOWN_AND_UP; ++i)
        {
            // The place is compared with the one ten frames later. Two misses are equal too, so a
            // path that isn't on the screen goes on to the scrolling below.
            const auto place = FindOnScreen(path);
            Run(10);
            // Still on its way, since a row has opened or closed.
            if (FindOnScreen(path) != place)
                continue;
            // A path that isn't found counts as height 0 for the first twelve tries and as 720 for
            // the rest, so the list is searched one way and then the other. A head found at 620
            // gets the drag from 420 to 200, which pulls it back towards the middle.
            const float height = place ? place->y : i < DOWN_AND_UP / 2 ? 0 : 720;
            // Only a path that ends with "/Head" has to lie between 40 and 590. Anything else,
            // such as "Music/Head/Switch", is tapped wherever it is found.
            if (place && ((height > 40 && height < 590) || !path.ends_with("/Head")))
            {
                Touch("tap " + std::to_string(place->x) + " " + std::to_string(place->y));
                return Settle();
            }
            Touch(height > 590 ? "drag 640 420 to 640 200 in 0.5" : "drag 640 200 to 640 420 in 0.5");
            Run(20);
        }
        // This leaves only Tap(): the test goes on with its next line, so later failures may just
        // follow from this one.
        FAIL() << path << " can't be reached";
    }

    // Starts with a slash and goes from the root down, as in "/A/B". Choose() compares only the
    // end, so a path must be long enough to mean one widget: "Head/Switch" would fit several rows.
    static std::string PathOf(Ref<SceneObject> object) { return object ? PathOf(object->Parent()) + "/" + object->Name() : ""; }
    // The shortest way there.
    void Choose(const std::string& path)
    {
        // The search starts from the selected widget, so there has to be one.
        if (!EventSystem::Current()->Selected())
            Touch("key DOWN");
        Run(2);
        const Ref<Selectable> first = EventSystem::Current()->Selected()->Get<Selectable>();
        // Breadth first: the list is both the queue and the record of widgets already reached,
        // each with the keys that lead to it. The first match therefore needs the fewest presses,
        // and circles between neighbours come to an end.
        std::vector<std::pair<Ref<Selectable>, std::string>> ways{{first, ""}};
        for (std::size_t i = 0; i < ways.size(); ++i)
        {
            // A copy, not a reference: emplace_back() below may move the whole list while both are
            // still in use.
            const auto [widget, keys] = ways[i];
            if (PathOf(widget->Owner()).ends_with(path))
            {
                // No arrow is pressed before the whole way is known. A widget two below and one to
                // the right gets DOWN, DOWN, RIGHT and CONFIRM in one script.
                Touch(keys + "key CONFIRM");
                return Settle();
            }
            for (const auto& [direction, key] : {std::pair(eMove::DOWN, "key DOWN\n"),
                                                 {eMove::UP, "key UP\n"},
                                                 {eMove::LEFT, "key LEFT\n"},
                                                 {eMove::RIGHT, "key RIGHT\n"}})
                if (const Ref<Selectable> next = widget->FindNext(direction);
                    next && std::ranges::find(ways, next, &std::pair<Ref<Selectable>, std::string>::first) == ways.end())
                    ways.emplace_back(next, keys + key);
        }
        FAIL() << path << " can't be chosen from " << PathOf(first->Owner());
    }

    // Set before the constructor's body runs, since Open() already uses it there.
    Ref<FlowManager> m_Flow = FlowManager::Instance();
};
// Four runs instead of eight, yet every pair occurs: each language with both shapes and both ways
// of input, and each shape with both ways of input.
INSTANTIATE_TEST_SUITE_P(Parents, SettingsTest,
                         testing::Values(sParent{"de", 1.6f, false, "Einstellungen"}, sParent{"de", 4 / 3.0f, true, "Einstellungen"},
                                         sParent{"ja", 1.6f, true, "設定"}, sParent{"ja", 4 / 3.0f, false, "設定"}),
                         [](const auto& info)
                         {
                             // Gives names such as "dePhoneFinger" and "deTabletKeys": 1.6 is
                             // above the limit of 1.5, and 4 / 3 is below it. The names must
                             // differ and may hold only letters, digits and underscores.
                             return std::string(info.param.m_Language) + (info.param.m_Shape > 1.5f ? "Phone" : "Tablet") +
                                    (info.param.m_UsesKeys ? "Keys" : "Finger");
                         });

TEST_P(SettingsTest, EveryRowDoesWhatItSays)
{
    EXPECT_EQ(TextAt("Canvas/Header/Title"), GetParam().m_Title);
    EXPECT_FALSE(FindOnScreen("Header/InternalDevice"));
    // Music stays off from here on, and the end of the test relies on it. Sounds are switched
    // back.
    Use("Music/Head/Switch");
    EXPECT_FALSE(UserPreferences::MusicEnabled());
    Use("Sounds/Head/Switch");
    EXPECT_FALSE(UserPreferences::SoundEffectsEnabled());
    Use("Sounds/Head/Switch");
    EXPECT_TRUE(UserPreferences::SoundEffectsEnabled());
    // A voice has to be playing, or the check that the switch cuts it short would prove nothing.
    VOController::PlayVoiceOver("DRIVER_NO_MORE_ENGINE_SEQUENCE");
    Run(2);
    EXPECT_TRUE(VOController::IsPlaying());
    Use("Voices/Head/Switch");
    EXPECT_FALSE(UserPreferences::VoiceoversEnabled());
    EXPECT_FALSE(VOController::IsPlaying()) << "nobody wants to hear the rest";
    EXPECT_FALSE(AdvertisementHelper::AreSwitchedOffByParents());
    for (const bool isAllowed : {true, false})
    {
        Use("WithCamera/Head/Switch");
        EXPECT_EQ(Surroundings::IsCameraAllowed(), isAllowed);
    }
    Use("Advertisements/Head/Switch");
    EXPECT_TRUE(AdvertisementHelper::AreSwitchedOffByParents());

    // The first use of a head opens its row and the next closes it, so the rows used here are
    // closed again before the test moves on.
    Use("HowToPlay/Head");
    EXPECT_GE(m_Flow->CurrentView()->Owner()->Child("Canvas/List/Hole/Content/HowToPlay/Block/Content/Text")->ChildCount(), 10u);
    Use("HowToPlay/Block/Content/Film/Key");
    EXPECT_EQ(ShownView(), "VIDEO_PLAYER");
    EXPECT_TRUE(AudioManager::Instance()->MusicPaused());
    Touch("key BACK");
    Settle();
    EXPECT_EQ(ShownView(), "SETTINGS");
    EXPECT_FALSE(AudioManager::Instance()->MusicPaused());
    Use("HowToPlay/Head");

    // Without any net.
    ASSERT_FALSE(Network::IsReachable());
    for (const char* const row : {"Help/Head", "PrivacyPolicy/Head", "UserAgreement/Head"})
    {
        Use(row);
        EXPECT_EQ(ShownView(), "DIALOG_PROMPT") << row;
        // Arrows scroll the text.
        GetParam().m_UsesKeys ? Touch("key BACK") : Tap("Card/Close");
        Settle();
        EXPECT_EQ(ShownView(), "SETTINGS") << row;
    }

    Use("Credits/Head");
    Use("Roll/Key");
    EXPECT_EQ(ShownView(), "CREDITS");
    Use("Canvas/Close");
    EXPECT_EQ(ShownView(), "SETTINGS");
    Use("Credits/Head");

    const char* const help = "Canvas/List/Hole/Content/HowToPlay/Block/Content/Text";
    // Stays open while the language changes, so that the same text can be read before and after.
    Use("HowToPlay/Head");
    const std::string before = TextAt(help);
    Use("Language/Head");
    Use("Languages/fr");
    EXPECT_EQ(TextAt("Canvas/Header/Title"), "Réglages");
    EXPECT_NE(TextAt(help), before);
    Use("Language/Head");

    Use("Header/Home");
    EXPECT_EQ(ShownView(), "MAIN_MENU");
    // The file is written while the settings are closed, and the screen is opened anew to show the
    // mark that was absent at the start.
    WriteFile(DataRoot() / "shared/.PemboGameFiles/internaldevice.json", "{}");
    Open();
    EXPECT_TRUE(FindOnScreen("Header/InternalDevice")) << "one of the maker's own";
    EXPECT_EQ(TextAt("Canvas/Header/Title"), "Réglages");
    EXPECT_FALSE(UserPreferences::MusicEnabled());
    EXPECT_EQ(LocalePreferences::PreferredLocale().value().GetLanguage().GetTag(), "fr") << "also after the next start";
}

// The maker has got a website, a shop and all the rest while the screen was open.
TEST_P(SettingsTest, RowsWithAnAddressLeadOutBehindAGate)
{
    AgeGateInitializer::Configuration()->LoadFromJsonString(R"({"DefaultAgeGateChallengeType": "ACCESS_CODE"})");
    // The row is there but inactive until its address arrives below.
    EXPECT_FALSE(m_Flow->CurrentView()->Owner()->Child("Canvas/List/Hole/Content/Videos")->IsActive());
    EXPECT_FALSE(FindOnScreen("Rating/Board"));
    SettingsInitializer::Configuration()->LoadFromJsonString(R"({"PemboUrl": {"DEFAULT": "https://maker.example/"},
        "MoreAppsUrl": {"GOOGLEPLAY": "https://store.example/games"}, "FacebookUrl": "https://maker.example/parents",
        "YoutubeUrl": "https://maker.example/videos"})");
    // The screen stays open, so these frames are all it gets to take up the new addresses.
    Run(10);
    EXPECT_TRUE(FindOnScreen("Rating/Board")) << "and a board has rated the game";
    std::vector<std::string> opened;
    Desktop().m_Open = [&](const std::string& address) { opened.push_back(address); };

    Use("Website/Head");
    EXPECT_EQ(ShownView(), "DIALOG_PROMPT") << "there is no net";
    Touch("key BACK");
    Settle();
    GoOnline();
    Use("Website/Head");
    ASSERT_EQ(ShownView(), "AGE_GATE");
    Touch("key BACK");
    Settle();
    // The message is built only on failure, so front() is never asked of an empty list.
    EXPECT_TRUE(opened.empty()) << opened.front();

    for (const char* const row : {"Rate/Head", "MoreGames/Head", "Website/Head", "ParentsPage/Head", "Videos/Head"})
    {
        Use(row);
        ASSERT_EQ(ShownView(), "AGE_GATE") << row;
        // Nothing confirms the digits: the gate has to close by itself after the fifth. The
        // std::string makes the plus append the digit, as in "Keys/Digit6".
        for (const char digit : std::string("61957"))
            Use(std::string("Keys/Digit") + digit);
        EXPECT_TRUE(RunUntil([&] { return ShownView() == "SETTINGS"; })) << row;
        Settle();
    }
    // Fatal, because opened[0] is read next.
    ASSERT_EQ(opened.size(), 5u);
    EXPECT_TRUE(opened[0].starts_with("https://store.example/game?id=")) << opened[0];
    // The order is that of the rows above. The first address is left out here, as only its
    // beginning is fixed.
    EXPECT_EQ(std::vector(opened.begin() + 1, opened.end()),
              (std::vector<std::string>{"https://store.example/games", "https://maker.example/", "https://maker.example/parents",
                                        "https://maker.example/videos"}));
    // With a net the game asks what time it is.
    TakeLogged();
}

TEST_P(SettingsTest, AllOverNeedsAYes)
{
    // One saved value and one built layout, to see that both kinds go.
    SaveManager::Instance()->Save("IceMountain", true);
    WriteFile(GridLoader::GetCustomFilePath("7"), "{}");
    GridLoader::SaveBuilderModeIds({"7"});
    // The assertion in here leaves only the lambda, not the test.
    const auto answer = [&](const char* key)
    {
        ASSERT_EQ(ShownView(), "DIALOG_PROMPT");
        Use(std::string("Buttons/") + key);
    };
    Use("Reset/Head");
    answer("Cancel");
    EXPECT_EQ(ShownView(), "SETTINGS");
    EXPECT_TRUE(SaveManager::Instance()->Load("IceMountain", false));
    Use("Reset/Head");
    answer("Confirm");
    EXPECT_FALSE(SaveManager::Instance()->Load("IceMountain", false));
    EXPECT_FALSE(GridLoader::DoesBuilderModeIdExist("7", true));
    // Everything is deleted by the first yes, as just checked. A second prompt follows, and its
    // yes leads out of the settings.
    answer("Confirm");
    EXPECT_TRUE(RunUntil([&] { return ShownView().starts_with("INTRO") || ShownView() == "MAIN_MENU"; })) << ShownView();
    EXPECT_TRUE(CameraManager::Instance()->MainCamera()->IsEnabled()) << "the next screens can be seen";
}
}
