/*
 * Checks what is put before parents besides the gates: the request to rate the game, the legal
 * notice with its links, and the settings carried over from older saves. Most tests replace a
 * packaged resource or load a configuration first, then act and compare the view, the saved values
 * or the log. Replacing has to come before the code under test reads the resource. The gate
 * helpers of the base fixture serve here, too, since rating and links can lead through a gate.
 */
#include "audio/AudioManager.h"
#include "core/extensions/StringExtensions.h"
#include "core/singletons/CoreServices.h"
#include "device/PemboInternetReachability.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Http.h"
#include "engine/render/Screen.h"
#include "engine/resources/ResourceFolders.h"
#include "localization/LocalizationService.h"
#include "persistence/saving/UserPreferences.h"
#include "settings/SoundSwitches.h"
#include "settings/notices/AppleAppStoreRating.h"
#include "settings/notices/LegalPromptView.h"
#include "settings/notices/LegalRequirementsInitializer.h"
#include "settings/notices/LegalRequirementsManager.h"
#include "settings/notices/NoticeHelpers.h"
#include "settings/notices/RateThisAppDialogBuilder.h"
#include "settings/notices/RateThisAppManager.h"
#include "tests/engine/render/DrawingTest.h"
#include "tests/settings/GateTest.h"

namespace game
{
// What parents are told and asked, besides the gates.
class NoticesTest : public GateTest
{
protected:
    // Runs once before the first test of the suite, so the window is there before any of them
    // draws.
    static void SetUpTestSuite() { SharedWindow(); }
    // For whoever wants to look at it.
    static void SavePicture(const std::string& name)
    {
        // Draws first, so that the picture shows the present state and not an earlier frame.
        Screen::Draw();
        WriteFile(ResourceFolders().front().parent_path() / "build/check/screens" / (name + ".png"),
                  EncodePng(Screen::Picture()->ToPicture()));
    }
    // Sends what the device would send, to the receiver by its name. The tests therefore call
    // PemboInternetReachability::Instance() before they first use this.
    void SetOnline(bool isOnline) { SendMessage("PemboInternetReachability", "InternetIsReachableCallback", isOnline ? "true" : "false"); }
};

TEST_F(NoticesTest, AFewRidesMustBeOverBeforeParentsAreAskedToRate)
{
    // As an owner switches it on.
    const std::string packaged = ReadText(ResourceFolders().front() / "Configs/RateThisApp.json");
    // The packaged text stays as it is, but for one entry that gives way to the address of a store
    // page, without which nobody is asked.
    ReplaceResource("Configs/RateThisApp.json",
                    ReplaceAll(packaged, R"("ShowToPaid": false)", R"("Url": {"GOOGLEPLAY": "https://store.example/app?x=1"})"));
    PemboInternetReachability::Instance();
    SetOnline(true);
    const Ref<RateThisAppManager> manager = RateThisAppManager::Instance();
    // Each call counts as a ride, whether or not it opens anything: five here, one offline, the
    // one that opens and one after it make the 8 checked below.
    for (int i = 0; i < 5; ++i)
        EXPECT_FALSE(manager->TriggerPopup()) << i;
    SetOnline(false);
    EXPECT_FALSE(manager->TriggerPopup());
    SetOnline(true);
    EXPECT_TRUE(manager->TriggerPopup());
    Settle();
    EXPECT_EQ(ShownView(), "DIALOG_PROMPT") << "no store asks here, so the game does";
    EXPECT_TRUE(FindOnScreen("Stars/Star3"));
    Run(20);
    SavePicture("Rating");
    SetOnline(true);
    EXPECT_FALSE(manager->TriggerPopup()) << "once in a run";
    EXPECT_EQ(manager->GameLoopsCompletedLifetime(), 8);

    Tap("Buttons/Confirm");
    ASSERT_EQ(ShownView(), "AGE_GATE");
    // Tapping the button is not enough; the game counts as rated only after the gate has been
    // passed.
    EXPECT_FALSE(manager->IsAppRated());
    Answer(true);
    WaitForMessage();
    Settle();
    EXPECT_EQ(ShownView(), "CREDITS");
    EXPECT_TRUE(manager->IsAppRated());
}

TEST_F(NoticesTest, WhoHasRatedIsNotAskedAgain)
{
    ReplaceResource("Configs/RateThisApp.json", R"({"Url": {"GOOGLEPLAY": "https://store.example/app?x=1"}})");
    PemboInternetReachability::Instance();
    SetOnline(true);
    // Saved before this test first asks for the manager, as if left by an earlier run.
    SaveManager::Instance()->Save("IsAppRated", true);
    // Ten rides are more than the seven that brought the question up in the test before.
    for (int ride = 0; ride < 10; ++ride)
        EXPECT_FALSE(RateThisAppManager::Instance()->TriggerPopup()) << ride;
}

TEST_F(NoticesTest, WithoutAPageToRateItOnNobodyIsAsked)
{
    // A single ride would do by these limits, so the missing address is what keeps the question
    // away.
    ReplaceResource("Configs/RateThisApp.json", R"({"MinLoopsSession": 1, "MinLoopsLifetime": 1})");
    PemboInternetReachability::Instance();
    SetOnline(true);
    EXPECT_FALSE(RateThisAppManager::Instance()->TriggerPopup());
}

TEST_F(NoticesTest, WhoeverDoesNotPassTheGateHasNotRated)
{
    RateThisAppDialogBuilder prompt;
    // One wrong answer then ends the gate, and the test needs no second try.
    prompt.m_MaxAgeGateAttempts = 1;
    int closed = 0;
    prompt.Closed().Add(m_Flow, [&] { ++closed; });
    PemboInternetReachability::Instance();
    SetOnline(true);
    const Ref<RateThisAppManager> manager = RateThisAppManager::Instance();
    prompt.Show();
    Settle();
    Tap("Buttons/Confirm");
    Answer(false);
    WaitForMessage();
    Settle();
    EXPECT_EQ(ShownView(), "CREDITS");
    // Closed comes exactly once, although the way led from the question through a gate.
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(manager->IsAppRated());
}

TEST_F(NoticesTest, TheNoticeComesOnceForEachVersionAndIsOnTheWay)
{
    // Stays in CoreServices until it is set to null in the last line of this test.
    CoreServices::Set<ILocalizationService>(std::make_shared<LocalizationService>());
    const Ref<LegalRequirementsInitializer> module = Load<LegalRequirementsInitializer>("Initialization/Modules/LegalRequirements");
    module->Initialize();
    // The first Initialize finds no notice; it has to run again after the resource is replaced, or
    // the new one would not be read.
    EXPECT_FALSE(LegalRequirementsManager::ShouldShowPopup()) << "none is packaged";
    // The bare 7 between the links must be skipped, which leaves the two children counted below.
    ReplaceResource("Configs/LegalPopup.json", R"({"Enabled": true, "TitleKey": "LEGAL_PROMPT_TITLE", "MessageKey": "LEGAL_PROMPT_MESSAGE",
        "Links": [
        {"Text": "SETTINGS_PRIVACY_POLICY_BUTTON", "URL": {"DEFAULT": "https://a.example/privacy"}}, 7,
        {"Text": "SETTINGS_USER_AGREEMENT_BUTTON", "URL": {"DEFAULT": "https://a.example/terms"}, "UseAgeGate": false}]})");
    module->Initialize();
    // Asks for the advertisement warning, not for the notice, which has to step in by itself.
    const auto goOn = [&]
    {
        m_Flow->TriggerAction("GO_TO_ADVERTISEMENT_WARNING");
        Run(10);
        Settle();
    };
    goOn();
    ASSERT_EQ(ShownView(), "LEGAL_PROMPT");
    EXPECT_TRUE(FindOnScreen("Card/RatingBoard"));
    ASSERT_EQ(m_World->Find("Links")->ChildCount(), 2u);
    SavePicture("LEGAL_PROMPT");
    // Without net no link leads anywhere.
    Tap("Links/" + m_World->Find("Links")->Child(0)->Name());
    EXPECT_EQ(ShownView(), "DIALOG_PROMPT");
    Touch("key BACK");
    Settle();
    ASSERT_EQ(ShownView(), "LEGAL_PROMPT");
    // With it, the first one asks for a grown-up.
    GoOnline();
    Tap("Card/RatingBoard");
    ASSERT_EQ(ShownView(), "LEGAL_PROMPT") << "the board has no page";
    // This link does not mention UseAgeGate, so a gate is what a link gets unless it says
    // otherwise, as the second one does.
    Tap("Links/" + m_World->Find("Links")->Child(0)->Name());
    EXPECT_EQ(ShownView(), "AGE_GATE");
    Touch("key BACK");
    Settle();
    ASSERT_EQ(ShownView(), "LEGAL_PROMPT");
    Tap("Buttons/Confirm");
    // Waits until both legal views are left, as the way on may pass through LEGAL.
    EXPECT_TRUE(RunUntil([&] { return ShownView() != "LEGAL_PROMPT" && ShownView() != "LEGAL"; })) << ShownView();
    EXPECT_FALSE(LegalRequirementsManager::ShouldShowPopup());
    // Confirming has stored the running version. Any other one in its place makes the notice due
    // again.
    SaveManager::Instance()->Save(LegalRequirementsManager::LAST_SHOWN_APP_VERSION, "0.9");
    EXPECT_TRUE(LegalRequirementsManager::ShouldShowPopup());
    CoreServices::Set<ILocalizationService>(nullptr);
}

TEST_F(NoticesTest, AStoreMayKnowItsPagesByNumbers)
{
    // Declared before the handler that holds a reference to it, and filled with the address of
    // each request.
    std::vector<std::string> asked;
    Http::AnswerWith(
        [&](const sHttpRequest& request)
        {
            asked.push_back(request.m_Url);
            return sHttpAnswer{.m_Status = 200, .m_Body = R"({"results":[{"trackId":123,"trackId":4}]})"};
        });
    RateThisAppManager::Instance();
    const Held<RateThisAppConfiguration> configuration = MakeAsset<RateThisAppConfiguration>();
    AppleAppStoreRating store(configuration);
    store.OpenProductPage("a.b");
    EXPECT_TRUE(asked.empty()) << "without an address";
    configuration->LoadFromJsonString(R"({"Url": {"DEFAULT": "https://s.example/id"}, "LookUpUrl": "https://s.example/lookup"})");
    store.OpenProductPage("a.b");
    // Comes while the first call still waits for its answer: it must only log a line and send no
    // second request.
    store.OpenProductPage("a.b");
    EXPECT_EQ(TakeLogged().size(), 1u) << "it is being opened";
    Run(40);
    EXPECT_EQ(asked, std::vector<std::string>{"https://s.example/lookup?bundleId=a.b"});
    // The first call is done, so this one goes through, and it looks the number up again instead
    // of remembering it.
    store.OpenProductPage("a.b");
    Run(40);
    EXPECT_EQ(asked.size(), 2u);
    // A track id that is no number counts as none.
    EXPECT_EQ(AppleAppStoreRating::FindTrackId("{\"trackId\":\"x\"}"), "");
}

TEST_F(NoticesTest, TheOlderQuestionHasItsWordsInPlaceOfTheStars)
{
    ReplaceResource("Templates/Grownups/Star.template", R"({
        "components": [{ "type": "RateThisAppView", "m_StarsContainer": "./Stars", "m_Message": "./Message", "NewPosition": [1, 2, 3] }],
        "children": [{ "name": "Stars" }, { "name": "Message" }] })");
    // The view hides the stars and moves the message while it is being instantiated; no frame has
    // to run.
    const Ref<SceneObject> question = Instantiate(Load<SceneObject>("Templates/Grownups/Star"));
    EXPECT_FALSE(question->Child("Stars")->IsActive());
    EXPECT_EQ(question->Child("Message")->Position(), (Vector3{1, 2, 3}));
}

// The sizes on other screens

TEST_F(NoticesTest, HelpersFitANoticeToItsScreen)
{
    using enum eScreenShape;
    struct sCase
    {
        Vector2 m_Screen;
        bool m_IsWide;
        Vector2 m_Scaled;
    };
    // A wide screen leaves 300 x 200 alone. On the tall one the height becomes 200 * 1280 / 800 =
    // 320 and the width 0. A square screen counts as landscape.
    for (const sCase& one : {sCase{{1280, 800}, true, {300, 200}}, {{800, 1280}, false, {0, 320}}, {{900, 900}, true, {300, 200}}})
    {
        EXPECT_EQ(AdjustTextBasedOnLocale::DeviceOrientationMatches(LANDSCAPE, one.m_Screen), one.m_IsWide);
        EXPECT_EQ(AdjustTextBasedOnLocale::DeviceOrientationMatches(PORTRAIT, one.m_Screen), !one.m_IsWide);
        EXPECT_EQ(AspectRatioHeightScaler::Scale({300, 200}, one.m_Screen), one.m_Scaled);
    }
}

TEST_F(NoticesTest, PreferencesOfEarlierVersionsAreKept)
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    // Written under the old names before Load runs, which has to move them to the new ones.
    saves->Save("isMusicOn", false);
    saves->Save("isCellDataEnabled", true);
    std::string story;
    UserPreferences::PreferenceSaved().Add(m_Flow, [&](std::string key, Value) { story += key + " "; });
    UserPreferences::PreferenceDeleted().Add(m_Flow, [&](std::string key) { story += "-" + key + " "; });
    SoundSwitches::Load();
    EXPECT_FALSE(UserPreferences::MusicEnabled());
    // The switch says whether music is on and the audio manager whether it is muted, so the value
    // is turned round on the way.
    EXPECT_TRUE(AudioManager::Instance()->IsMusicMuted());
    EXPECT_TRUE(UserPreferences::MobileDataEnabled());
    EXPECT_TRUE(UserPreferences::SoundEffectsEnabled());
    // Each value is saved under its new name before the old one is deleted. Sound effects had no
    // old entry, so nothing is told of them.
    EXPECT_EQ(story, "MobileDataEnabled -isCellDataEnabled MusicEnabled -isMusicOn ");
    story.clear();
    // The old names are gone, so a second Load has nothing to move and must stay silent.
    SoundSwitches::Load();
    EXPECT_EQ(story, "");
    // An empty key is refused with a line in the log.
    UserPreferences::Save("", 3);
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}
