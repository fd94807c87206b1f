/*
 * Drives dialogs and the back key through the real flow, from the main menu on. DialogBuilder
 * collects texts and handlers, ShowDialog puts up the DIALOG_PROMPT view, and the helpers read or
 * press the parts of whichever view is current. Since that view changes with the flow, a step has
 * to settle before the next part is looked up. The later tests follow the back key through its
 * handlers, its holders, the exit prompt and quitting.
 */
#include "core/singletons/CoreServices.h"
#include "core/touch/TouchManager.h"
#include "engine/device/Desktop.h"
#include "engine/input/Input.h"
#include "engine/net/Network.h"
#include "engine/render/Screen.h"
#include "localization/ILocalizationService.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/dialogs/NetworkReachabilityDialog.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PUIButton.h"
#include "window/Sight.h"

namespace game
{
// The app's own screens, from the main menu on.
class DialogTest : public GameTest
{
protected:
    // The value is saved before Launch, so the flow finds it when it starts. Settling here means
    // that each test begins with the main menu open.
    DialogTest()
    {
        SaveManager::Instance()->Save("FTUX_COMPLETED", true);
        m_Flow->Launch("XML/Flow", "MAIN_MENU");
        Settle();
    }
    void PressBack()
    {
        Touch("key BACK");
        Settle();
    }

    // Looks in the current view, so the same path finds another object once a dialog has opened or
    // closed. Paths may climb, as "../Overlay" does.
    Ref<SceneObject> Part(const char* path) { return m_Flow->CurrentView()->Owner()->Child(std::string("Canvas/Card/") + path); }
    // None for a part that is hidden.
    std::string Text(const char* path)
    {
        // A part that is shown with an empty label gives "" and not "none"; the check of the
        // unnamed Confirm button depends on that difference.
        const Ref<SceneObject> part = Part(path);
        return part && part->IsActive() ? part->GetBelow<PUIText>()->GetText() : "none";
    }
    // Calls the button directly and not through touches, so it tells nothing about where the
    // button lies or whether a finger would reach it.
    void Tap(const char* path)
    {
        Part(path)->Get<PUIButton>()->OnSubmit();
        Settle();
    }

    // Set before the constructor's body runs, which already launches through it.
    Ref<FlowManager> m_Flow = FlowManager::Instance();
};

TEST_F(DialogTest, ShowsWhatItIsGivenAndTellsTheAnswers)
{
    std::string answers;
    DialogBuilder dialog;
    // A backslash and an n, not a line break; the dialog turns the pair into one.
    dialog.m_MessageText = "Two\\nlines";
    dialog.m_CancelButtonText = "Later";
    // The flow parameter wins over m_TitleText, whichever is set last.
    dialog.m_FlowParameters["TITLE"] = "Mine";
    dialog.m_TitleText = "Not mine";
    dialog.AddButton("More", [&] { answers += "more "; });
    // A label that is already there keeps its first handler, so "wrong" must not turn up in the
    // answers.
    dialog.AddButton("More", [&] { answers += "wrong "; });
    dialog.Opened().Add(m_Flow, [&] { answers += "opened "; });
    dialog.Confirmed().Add(m_Flow, [&] { answers += "confirmed "; });
    dialog.ShowDialog();
    // Added after ShowDialog and still heard, so the open dialog must go on using the builder's
    // events.
    dialog.Closed().Add(m_Flow, [&] { answers += "closed "; });
    Settle();

    EXPECT_EQ(Text("Rows/Title"), "Mine");
    EXPECT_EQ(Text("Rows/Message"), "Two\nlines");
    EXPECT_EQ(Text("Rows/Story"), "none");
    EXPECT_EQ(Text("Rows/Buttons/Cancel"), "Later");
    // No text was given for Confirm, but a handler was added to Confirmed(), and that is enough to
    // show the button.
    EXPECT_EQ(Text("Rows/Buttons/Confirm"), "") << "somebody waits for it";
    EXPECT_EQ(Text("Rows/Buttons/MoreButton"), "More");
    EXPECT_EQ(Part("Rows/Buttons/Confirm")->Get<PUIButton>()->FindNext(eMove::UP)->Owner(), Part("Close"));
    EXPECT_EQ(Part("Rows/Buttons/Cancel")->Get<PUIButton>()->FindNext(eMove::RIGHT)->Owner(), Part("Rows/Buttons/Confirm"));
    // Cancel has no handler here and leaves no word in the answers.
    Tap("Rows/Buttons/Cancel");
    Tap("Rows/Buttons/Confirm");
    Tap("Rows/Buttons/MoreButton");
    EXPECT_EQ(ShownView(), "DIALOG_PROMPT") << "answers don't close it by themselves";
    Tap("Close");
    EXPECT_EQ(ShownView(), "MAIN_MENU");
    EXPECT_EQ(answers, "opened confirmed more closed ");
}

TEST_F(DialogTest, AnAnswerMayLeadToAnotherQuestion)
{
    std::string closed;
    const auto ask = [&](const char* question, std::function<void()> answer)
    {
        DialogBuilder dialog;
        dialog.m_MessageText = question;
        dialog.Confirmed().Add(m_Flow, std::move(answer));
        // The handler runs after ask has returned, so the question is captured by value; a
        // reference to the parameter would dangle by then.
        dialog.Closed().Add(m_Flow, [&closed, question] { closed += question; });
        dialog.ShowDialog();
        Settle();
    };
    // The second dialog is asked for from within the first one's answer. An answer alone leaves a
    // dialog open, but showing another one closes it, so "Sure?" is noted before "Really?" is
    // answered.
    ask("Sure?", [&] { ask("Really?", [] {}); });
    Tap("Rows/Buttons/Confirm");
    EXPECT_EQ(Text("Rows/Message"), "Really?");
    EXPECT_EQ(closed, "Sure?");
    PressBack();
    EXPECT_EQ(ShownView(), "MAIN_MENU");
    EXPECT_EQ(closed, "Sure?Really?");
}

TEST_F(DialogTest, ItsAnswersHaveOneSizeAndOneLineAndTheCardGrowsWithItsTexts)
{
    // Shows a dialog, checks its buttons and message, closes it and returns the size of the card
    // for comparison.
    const auto show = [&](const char* message, const char* no, const char* yes)
    {
        DialogBuilder dialog;
        dialog.m_MessageText = message;
        dialog.m_CancelButtonText = no;
        dialog.m_ConfirmButtonText = yes;
        dialog.ShowDialog();
        Settle();
        const auto cancel = Part("Rows/Buttons/Cancel")->Get<PUIButton>(), confirm = Part("Rows/Buttons/Confirm")->Get<PUIButton>();
        EXPECT_EQ(cancel->GetRectTransform()->Size(), confirm->GetRectTransform()->Size());
        EXPECT_EQ(cancel->GetText()->Layout().FontSize(), confirm->GetText()->Layout().FontSize());
        for (const auto& button : {cancel, confirm})
        {
            EXPECT_EQ(button->GetText()->Layout().Lines().size(), 1u) << button->GetText()->GetText();
            EXPECT_LE(button->GetText()->Layout().Size().x, button->GetText()->GetRect().width);
        }
        // Measured before the cross is tapped, because afterwards Part would search the main menu.
        const Vector2 size = Part("Rows")->Parent()->Get<RectTransform>()->Size();
        const auto words = Part("Rows/Message")->GetBelow<PUIText>();
        EXPECT_LE(words->Layout().Size().y, words->GetRect().height + 1);
        // The message keeps its largest font size, so a longer text has to make the card higher
        // and not the letters smaller.
        EXPECT_EQ(words->Layout().FontSize(), words->FontData().m_MaxSize);
        Tap("Close");
        return size;
    };
    const Vector2 small = show("Aufhören?", "Nein", "Ja");
    const Vector2 wide = show("Aufhören?", "Abbrechen", "Weiterspielen");
    EXPECT_GT(wide.x, small.x);
    show("やめますか?", "キャンセル", "はい");
    const Vector2 high = show(
        "Möchtest du wirklich aufhören? Alles, was du gebaut hast, bleibt da, bis du wiederkommst. Deine Züge warten so lange im Schuppen.",
        "Nein", "Ja");
    EXPECT_GT(high.y, small.y);
    // The card may grow, but not beyond the height of the screen.
    EXPECT_LE(high.y, 720);
}

// A small child's finger does that near the edge of a key.
TEST_F(DialogTest, ATapMaySlipOffItsCross)
{
    DialogBuilder dialog;
    dialog.ShowDialog();
    Settle();
    const Vector2 cross = *FindOnScreen("Card/Close");
    // The finger goes down 10 beside the middle of the cross and lifts at 70 or 38. The long slip
    // comes first because it leaves the dialog open for the short one, which closes it.
    for (const auto& [slip, view] : {std::pair(60, "DIALOG_PROMPT"), std::pair(28, "MAIN_MENU")})
    {
        const std::string height = " " + std::to_string(cross.y);
        Touch("drag " + std::to_string(cross.x + 10) + height + " to " + std::to_string(cross.x + 10 + float(slip)) + height + " in 0.2");
        Settle();
        EXPECT_EQ(ShownView(), view) << slip;
    }
}

TEST_F(DialogTest, WithoutAnswersItHasNoButtonsButTheCross)
{
    DialogBuilder dialog;
    dialog.m_ScrollMessageText = "A story\n\nof three lines";
    dialog.m_IsOverlayEnabled = false;
    dialog.ShowDialog();
    Settle();
    EXPECT_FALSE(Part("Rows/Buttons")->IsActive());
    EXPECT_FALSE(Part("Rows/Message")->IsActive());
    EXPECT_FALSE(Part("../Overlay") && Part("../Overlay")->IsActive());
    // One text for each line, the empty one in the middle included.
    EXPECT_EQ(Part("Rows/Story")->GetAllBelow<PUIText>().size(), 3u);
    const Ref<SceneObject> cross = Part("Close"), canvas = cross->Parent()->Parent();
    EXPECT_TRUE(cross->IsActive());
    // The canvas has its origin in the middle, so its upper edge lies at half the height.
    for (const Vector3 corner : cross->Get<RectTransform>()->WorldCorners())
        EXPECT_LE(canvas->ToLocal(corner).y, Screen::HEIGHT / 2.0f) << "it is cut off";
}

TEST_F(DialogTest, SaysWhenTheInternetIsGone)
{
    // The dialog has to open while connected, so that the loss below is a change it must notice.
    GoOnline();
    DialogBuilder dialog;
    dialog.m_MessageText = "Download?";
    dialog.m_ConfirmButtonText = "Yes";
    dialog.m_IsInternetEnabled = true;
    dialog.ShowDialog();
    Settle();
    const Ref<PUIButton> confirm = Part("Rows/Buttons/Confirm")->Get<PUIButton>();

    Network::SetConnection(eNetwork::NONE);
    EXPECT_TRUE(RunUntil([&] { return !confirm->IsInteractable(); }));
    EXPECT_EQ(Text("Rows/Message"), "There is no internet connection.\n\nDownload?");
    // Looks the cross up anew on each call, as its scale is compared before and after the
    // connection returns.
    const auto sizeOfCross = [&] { return Part("Close")->Get<PUIButton>()->TargetGraphic()->Owner()->LocalScale().x; };
    EXPECT_EQ(sizeOfCross(), 1.25f) << "the way out";
    // A local network is connection enough to enable the button and restore the message.
    Network::SetConnection(eNetwork::LOCAL);
    EXPECT_TRUE(RunUntil([&] { return confirm->IsInteractable(); }));
    EXPECT_EQ(Text("Rows/Message"), "Download?");
    EXPECT_EQ(sizeOfCross(), 1);

    // It goes without its closing steps, and must not hear of the next change.
    m_Flow->TriggerAction("GO_TO_COLLECTION");
    Settle();
    Network::SetConnection(eNetwork::NONE);
    // Gives a listener that was left behind the frames it would need to react to the loss.
    Run(30);

    std::string log;
    // Without a connection it returns false at once and puts up its own dialog. Neither callback
    // runs until that is answered, and Confirm then calls the second one.
    EXPECT_FALSE(NetworkReachabilityDialog::EvaluateConnectivity([&] { log += "online "; }, [&] { log += "closed "; }));
    Settle();
    EXPECT_EQ(log, "");
    Tap("Rows/Buttons/Confirm");
    EXPECT_EQ(log, "closed ");
}

// Answers one key with a text that the test can change and gives back the default for every other
// key.
class Polyglot : public ILocalizationService
{
public:
    std::string GetText(const std::string& key, const std::string& defaultValue) const override
    {
        return key == "QUIT_CONFIRMATION_MESSAGE" ? m_Question : defaultValue;
    }

    std::string m_Question = "Aufhören?";
};

TEST_F(DialogTest, TheBackKeyOfTheFirstScreenAsksBeforeItLeaves)
{
    // Kept by the test as well as by CoreServices, so that the question can be changed while the
    // dialog is open.
    const auto language = std::make_shared<Polyglot>();
    CoreServices::Set<ILocalizationService>(language);
    PressBack();
    EXPECT_EQ(ShownView(), "DIALOG_PROMPT");
    EXPECT_EQ(Text("Rows/Message"), "Aufhören?");
    language->m_Question = "Arrêter ?";
    // The new text is fetched on this event; changing m_Question alone tells nobody.
    language->LocaleUpdated.Raise(*Locale::Parse("fr"));
    EXPECT_EQ(Text("Rows/Message"), "Arrêter ?") << "it follows the language while it is open";
    Tap("Rows/Buttons/Cancel");
    // Longer than the 10 frames in which a confirmed exit happens below, so a quit begun by Cancel
    // would have shown.
    Run(20);
    EXPECT_EQ(ShownView(), "MAIN_MENU");

    PressBack();
    Tap("Rows/Buttons/Confirm");
    EXPECT_EQ(ShownView(), "MAIN_MENU") << "the child sees that the question was heard";
    EXPECT_FALSE(m_World->IsQuitting());
    // Quitting is put off: it has not begun once the flow has settled, but does within these
    // frames.
    Run(10);
    EXPECT_TRUE(m_World->IsQuitting());
}

TEST_F(DialogTest, TheBackKeyCanBeTakenOver)
{
    int presses = 0;
    m_Flow->SetOnBackButtonPressed([&] { ++presses; });
    PressBack();
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(ShownView(), "MAIN_MENU");
    // Switching the key off also silences the handler that is still set.
    m_Flow->SetAndroidBackButtonEnabled(false);
    PressBack();
    EXPECT_EQ(presses, 1);
    m_Flow->SetAndroidBackButtonEnabled(true);
    // An empty handler gives the key back to the flow, which asks before leaving; a second press
    // closes that question.
    m_Flow->SetOnBackButtonPressed({});
    PressBack();
    EXPECT_EQ(ShownView(), "DIALOG_PROMPT");
    PressBack();
    EXPECT_EQ(ShownView(), "MAIN_MENU");

    m_Flow->TriggerAction("GO_TO_COLLECTION");
    // Called with no frame in between, while the change is still under way. The press is dropped
    // and not saved for later, or a dialog would cover COLLECTION.
    m_Flow->OnAndroidBackButton();
    Settle();
    EXPECT_EQ(ShownView(), "COLLECTION") << "it rests while screens change";
}

TEST_F(DialogTest, TheBackKeyIsTheLastHoldersWhoIsStillThere)
{
    std::string pressed;
    // Returns who was called and clears it, so "" means that no holder heard the press.
    const auto press = [&]
    {
        PressBack();
        return std::exchange(pressed, {});
    };
    const Ref<SceneObject> film = m_World->Create("film");
    FlowManager::HoldBackKey("room", m_Flow, [&] { pressed += "room"; });
    FlowManager::HoldBackKey("film", film, [&] { pressed += "film"; });
    // The room has changed below it.
    FlowManager::HoldBackKey("room", m_Flow, [&] { pressed += "other room"; });
    EXPECT_EQ(press(), "film");
    // The hold ends with its owner, without a call to ReleaseBackKey.
    DestroyNow(film);
    EXPECT_EQ(press(), "other room");

    // A card has its own, whatever the screen below waits for.
    TouchManager::Hold("gear", m_Flow);
    EXPECT_EQ(press(), "");
    // Asked for directly, since the held touches keep the back key from doing anything on the
    // screen below. The open prompt still closes on the key, and "room" is not called.
    m_Flow->ShowExitPrompt();
    Settle();
    EXPECT_EQ(ShownView(), "DIALOG_PROMPT");
    EXPECT_EQ(press(), "");
    EXPECT_EQ(ShownView(), "MAIN_MENU");
    TouchManager::Release("gear");
    EXPECT_EQ(press(), "other room");
    // With no holder left the key asks the exit question again.
    FlowManager::ReleaseBackKey("room");
    EXPECT_EQ(press(), "");
    EXPECT_EQ(ShownView(), "DIALOG_PROMPT");
}

TEST_F(DialogTest, AFingerAndTheBackKeyTogetherAreOneStepBack)
{
    // Opens the prompt. Closing it and pressing back in the same frame must not count twice: the
    // second step would reach the main menu and open the prompt again.
    PressBack();
    Input::PressKey(eKey::BACK);
    Run(2);
    bool isTapped = false;
    m_World->At(ePhase::TOUCHES,
                [&]
                {
                    // Lets the action go out once, however often the phase comes round.
                    if (!std::exchange(isTapped, true))
                        m_Flow->TriggerAction("CLOSE");
                });
    Input::LiftKey(eKey::BACK);
    Settle();
    EXPECT_TRUE(isTapped);
    EXPECT_EQ(ShownView(), "MAIN_MENU");
}

TEST_F(DialogTest, WithoutAFlowFileTheBackKeyStillLeaves)
{
    // The missing file leaves no screens to ask with, so the key quits without a question.
    m_Flow->Launch("Flow/Nothing", "MAIN_MENU");
    EXPECT_EQ(TakeLogged().size(), 2u);
    Touch("key BACK");
    Run(2);
    EXPECT_TRUE(m_World->IsQuitting());
}

TEST_F(DialogTest, TheDeviceTellsHowItIsTurned)
{
    std::vector<eOrientation> turns;
    m_Flow->OnOrientationChanged = [&](eOrientation orientation) { turns.push_back(orientation); };
    SendMessage("FlowManager", "OnOrientationChange", "PORTRAIT");
    // The name must match exactly; one that doesn't is taken as LANDSCAPE_LEFT.
    SendMessage("FlowManager", "OnOrientationChange", "portrait");
    EXPECT_EQ(turns, (std::vector{eOrientation::PORTRAIT, eOrientation::LANDSCAPE_LEFT}));
}
}
