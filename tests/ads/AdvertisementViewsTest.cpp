/*
 * Takes the flow through the screens that stand before the main menu, and checks the
 * advertisements shown on the way and on the menu. The fixture puts its own flow and scenes in
 * place and launches the playground; tests on top of it trigger actions, run frames and compare
 * the key of the current view. QuickGate answers for the age gate with a static value that a test
 * sets beforehand. What happened underneath is read from saved keys, the list of shown
 * advertisements and the counted events.
 */
#include "ads/AdvertisementWarningView.h"
#include "ads/MainMenuMarketing.h"
#include "ads/debugging/MasterKey.h"
#include "audio/AudioManager.h"
#include "engine/canvas/EventSystem.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "persistence/saving/SaveManager.h"
#include "tests/ads/AdsTest.h"
#include "ui/flow/FlowManager.h"

#include <gmock/gmock.h>

namespace game
{
namespace
{
// Answers the question for grown-ups at once.
class QuickGate : public View
{
    ENGINE_CLASS(QuickGate, View)

public:
    // Read while the gate closes, so a test has to set it before it triggers the action that leads
    // there.
    static PerRun<AgeGate::eResult> s_Answer;

    void OnViewLoaded(const Parameters& parameters) override
    {
        View::OnViewLoaded(parameters);
        // Whoever opens the gate passes what shall happen with the answer. Without it the function
        // stays empty, and calling it in OnViewClosed would throw std::bad_function_call.
        m_Closed = parameters.Get("CLOSED_ACTION", m_Closed);
    }

protected:
    void OnViewOpened() override
    {
        View::OnViewOpened();
        FlowManager::Instance()->TriggerAction("CLOSE");
    }
    void OnViewClosed() override
    {
        // The year is saved before the answer is given, so the receiver finds it already there.
        // FAILED and CANCELLED leave no year.
        if (*s_Answer == AgeGate::eResult::SUCCESS)
            SaveManager::Instance()->Save("BIRTHYEAR", 1990);
        m_Closed(*s_Answer);
        View::OnViewClosed();
    }

private:
    std::function<void(AgeGate::eResult)> m_Closed;
};
ENGINE_FIELDS(QuickGate)
PerRun<AgeGate::eResult> QuickGate::s_Answer;

// A view's name picks its scene: AGE_GATE leads to "Gate", which the fixture fills with QuickGate,
// while OLD_GATE leads to the scene of the older gate.
constexpr const char* FLOW = R"(<flow>
    <action key="CLOSE"/>
    <action key="GO_TO_WARNING" view="WARNING"/>
    <action key="GO_TO_INTRO_VIDEO" view="INTRO_VIDEO"/>
    <action key="GO_TO_MAIN_MENU" view="MAIN_MENU"/>
    <action key="GO_TO_DIALOG_PROMPT" view="DIALOG_PROMPT" popup="true"/>
    <action key="GO_TO_AGE_GATE" view="AGE_GATE" popup="true"/>
    <action key="GO_TO_OLD_GATE" view="OLD_GATE"/>
    <view key="PLAYGROUND" name="Playground"/><view key="WARNING" name="Warning"/><view key="MAIN_MENU" name="Garden"/>
    <view key="INTRO_VIDEO" name="IntroVideo"/>
    <view key="DIALOG_PROMPT" name="DialogPrompt" defaultAction="CLOSE"/><view key="AGE_GATE" name="Gate"/>
    <view key="OLD_GATE" name="AdvertisementAgeGate"/>
</flow>)";
}

class AdvertisementViewsTest : public AdsTest
{
protected:
    AdvertisementViewsTest()
    {
        // Flow and scenes are replaced before the launch asks for them. The five frames let the
        // playground open before a test triggers its first action.
        ReplaceResource("XML/Flow.xml", FLOW);
        ReplaceResource("Scenes/Warning.scene",
                        R"({ "children": [{ "name": "Warning", "components": [{ "type": "AdvertisementWarningView" }] }] })");
        ReplaceResource("Scenes/Gate.scene", R"({ "children": [{ "name": "Gate", "components": [{ "type": "QuickGate" }] }] })");
        FlowManager::Instance()->Launch("XML/Flow", "PLAYGROUND");
        Run(5);
    }
    std::string Screen() const
    {
        // There may be no current view for a moment, so loops that ask after each frame get an
        // empty key instead of following a null.
        const Ref<View> view = FlowManager::Instance()->CurrentView();
        return view ? view->Key() : "";
    }
};

// It lets everybody through, but doesn't forget that a newer gate was failed.
TEST_F(AdvertisementViewsTest, TheOldGateOnlyLeadsOn)
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    for (const bool hasFailed : {false, true})
    {
        saves->Remove(AdvertisementHelper::PASSED_AGEGATE_KEY);
        if (hasFailed)
            saves->Save(AdvertisementHelper::PASSED_AGEGATE_KEY, false);
        FlowManager::Instance()->TriggerAction("GO_TO_OLD_GATE");
        Run(60);
        EXPECT_EQ(Screen(), "MAIN_MENU");
        // The default is false, so the true expected in the first round can only come from the
        // gate having saved it. In the second round the saved false has to survive.
        EXPECT_EQ(saves->Load(AdvertisementHelper::PASSED_AGEGATE_KEY, false), !hasFailed);
    }
}

// What stands before the menu, for each thing that an owner can ask for.
TEST_F(AdvertisementViewsTest, TheWarningAsksWhatTheOwnerWantsAndLeadsOnOnce)
{
    using enum AgeGate::eResult;
    // A passed gate leaves 1, a failed one 0, and a cancelled one saves nothing, hence -1. The
    // order in the action matters: MESSAGE_BOX_AGE_GATE shows its dialog before a gate that is
    // passed, AGE_GATE_MESSAGE_BOX shows none after a success.
    const struct
    {
        const char* m_Action;
        // NONE and MESSAGE_BOX never open the gate, so their SUCCESS only fills the place: had it
        // been asked, they would end with 1 and not -1.
        AgeGate::eResult m_Answer;
        // Dialogs that parents close, and whether they have passed the gate: -1 when nobody asked.
        int m_Dialogs, m_Passed;
    } WAYS[] = {
        {"NONE", SUCCESS, 0, -1},
        {"MESSAGE_BOX", SUCCESS, 1, -1},
        {"AGE_GATE", SUCCESS, 0, 1},
        {"AGE_GATE", FAILED, 0, 0},
        {"AGE_GATE", CANCELLED, 0, -1},
        {"MESSAGE_BOX_AGE_GATE", SUCCESS, 1, 1},
        {"AGE_GATE_MESSAGE_BOX", SUCCESS, 0, 1},
    };
    const Ref<SaveManager> saves = SaveManager::Instance();
    Begin();
    for (const auto& way : WAYS)
    {
        SCOPED_TRACE(way.m_Action + std::string(" ") + std::string(NameOf(way.m_Answer)));
        // Both keys outlive a round. A result left by the way before would be taken for one of
        // this way, and -1 could not be told.
        saves->Remove("BIRTHYEAR");
        saves->Remove(AdvertisementHelper::PASSED_AGEGATE_KEY);
        *QuickGate::s_Answer = way.m_Answer;
        ChangeHelper({{"AdvertisementWarningEnabled", true}, {"WarningViewAction", way.m_Action}});
        int ledOn = 0, dialogs = 0;
        // The listener holds a reference to ledOn, which ends with this round, so it must be
        // removed by its token before the next one.
        const EventToken token = AdvertisementWarningView::OnDidPassAdWarningView().Add(saves, [&] { ++ledOn; });
        FlowManager::Instance()->TriggerAction("GO_TO_WARNING");
        // A way that gets stuck ends after a hundred rounds and fails below instead of hanging. A
        // round with a dialog lasts longer, as Touch has waits of its own.
        for (int i = 0; i < 100 && Screen() != "MAIN_MENU"; ++i)
        {
            Run(1);
            // Only a dialog that has settled is counted and closed. The wait after BACK lets it go
            // before the next look, or it would count twice.
            if (Screen() == "DIALOG_PROMPT" && !FlowManager::Instance()->IsBusy())
            {
                ++dialogs;
                Touch("wait 0.5\nkey BACK\nwait 0.5");
            }
        }
        // These frames give a second call of the event time to arrive, so that ledOn is exactly
        // one and not just one so far.
        Run(20);
        AdvertisementWarningView::OnDidPassAdWarningView().Remove(token);
        EXPECT_EQ(Screen(), "MAIN_MENU");
        EXPECT_EQ(ledOn, 1);
        EXPECT_EQ(dialogs, way.m_Dialogs);
        // The key is looked for first, since a default of 0 would make a missing result look like
        // a failed gate.
        EXPECT_EQ(saves->ContainsKey(AdvertisementHelper::PASSED_AGEGATE_KEY) ? saves->Load(AdvertisementHelper::PASSED_AGEGATE_KEY, 0)
                                                                              : -1,
                  way.m_Passed);
    }
}

TEST_F(AdvertisementViewsTest, AFilmBeforeTheMenuNeverHoldsItUp)
{
    Begin({}, {}, {{"Location", "IntroVideo"}});
    FlowManager::Instance()->TriggerAction("GO_TO_INTRO_VIDEO");
    Run(30);
    EXPECT_EQ(Screen(), "INTRO_VIDEO");
    EXPECT_EQ(TestAds::s_Shown->size(), 1u);
    Run(60);
    EXPECT_EQ(Screen(), "MAIN_MENU");

    *TestAds::s_IsReady = false;
    *TestAds::s_Plan = eAdPlan::SILENCE;
    // Now nothing is ready and no answer comes, so only the view's own patience leads on: it still
    // waits after 90 frames and is gone after 120. The list stays at the one film of the first
    // visit.
    FlowManager::Instance()->TriggerAction("GO_TO_INTRO_VIDEO");
    Run(90);
    EXPECT_EQ(Screen(), "INTRO_VIDEO");
    Run(30);
    EXPECT_EQ(Screen(), "MAIN_MENU") << "five seconds are enough";
    EXPECT_EQ(TestAds::s_Shown->size(), 1u);
}

// Straight from the start the menu has one, once, and the music goes on after it.
TEST_F(AdvertisementViewsTest, TheMenuShowsOneAfterTheStart)
{
    Begin({}, {}, {{"Location", "Launch"}});
    ReplaceResource("Scenes/Garden.scene",
                    R"({ "children": [{ "name": "Garden", "components": [{ "type": "View" }, { "type": "MainMenuMarketing" }] }] })");
    const Ref<AudioManager> audio = AudioManager::Instance();
    FlowManager::Instance()->LastActiveViewKey = "ADVERTISEMENT_WARNING";
    FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
    Run(5);
    // Set once more after the launch and its frames, so that the calls below find it whatever the
    // opening of the menu did to it.
    FlowManager::Instance()->LastActiveViewKey = "ADVERTISEMENT_WARNING";
    audio->PlayMusic("RT_Main_Menu", false);
    const Ref<MainMenuMarketing> marketing = FlowManager::Instance()->CurrentView()->Owner()->Get<MainMenuMarketing>();
    marketing->TryShowInterstitial();
    // Two calls in a row give one result, and the third, after the film is over, adds none.
    marketing->TryShowInterstitial();
    Run(10);
    EXPECT_FALSE(audio->IsPlayingMusic());
    Run(60);
    EXPECT_TRUE(audio->IsPlayingMusic());
    EXPECT_EQ(m_Results, "success result");
    marketing->TryShowInterstitial();
    Run(10);
    EXPECT_EQ(m_Results, "success result");
}

TEST_F(AdvertisementViewsTest, DevelopersSeeWhyNothingComes)
{
    WriteFile(DataRoot() / "shared/.PemboGameFiles/internaldevice.json", "{}");
    // Twenty minutes have not passed in this test, so the question about Swing is refused and the
    // reason lands in the console lines.
    Begin({}, {{"MinutesBeforeFirstAd", 20}});
    AdvertisementHelper::CanShowAdvertisement("Swing");
    EXPECT_THAT(ConsoleLines(), testing::Contains("Swing refused by TESTADS: SHOW_MINUTES_BEFORE_FIRST_AD_FAILED"));
    Make<EventSystem>("Events");
    Touch("tap Canvas/Open");
    EXPECT_TRUE(AdvertisementConsole::ShowGUIConsole());
}

TEST_F(GameTest, ApprovedIdentifiersMatchTheirDigest)
{
    // The ids "a" and "b" are hashed as one text, "ab", in the order of the file. The digest has
    // 128 characters, as 64 bytes have in hexadecimal; a SHA-1 would have 40.
    const std::string digest = AdKeyEncryption::SHA1HashStringForUTF8String("salt", "ab");
    EXPECT_EQ(digest.size(), 128u);
    ReplaceResource("MasterKeys/toys.json", R"({ "ids": ["a", "b"], "hash": ")" + digest + "\" }");
    MasterKey key("MasterKeys/toys");
    // Nothing matches before Load has been given a salt, and each further Load decides anew:
    // "pepper" undoes the match that "salt" made.
    EXPECT_FALSE(key.SecuritySignMatch());
    key.Load("salt");
    EXPECT_TRUE(key.SecuritySignMatch());
    key.Load("pepper");
    EXPECT_FALSE(key.SecuritySignMatch());
    EXPECT_FALSE(MasterKey("MasterKeys/none").IsSupported());
}
}
