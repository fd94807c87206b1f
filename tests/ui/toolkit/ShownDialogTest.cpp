/*
 * Opens dialogs through the game's flow and checks them as a player meets them: texts that fit in
 * each language, keys that reach the buttons, a long text that scrolls, and colours taken from a
 * style. Each test launches the main menu, fills a DialogBuilder, shows it and calls Settle, after
 * which the dialog is the flow's current view. Without Settle the view could still be the one
 * before, or not yet at rest. The flow and the event system are shared, so the order of key
 * presses within a test matters.
 */
#include "core/singletons/CoreServices.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/ScrollView.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "localization/LocalizationService.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PUIButton.h"

namespace game
{
// The game's own questions, in every language and on every screen.
class ShownDialogTest : public GameTest
{
protected:
    // Runs before the body of each test, so the flag is already saved when the flow is launched.
    ShownDialogTest() { SaveManager::Instance()->Save("FTUX_COMPLETED", true); }
    void Settle()
    {
        // The flow may be done before everything on the screen has come to rest; the ten further
        // steps are for that.
        RunUntil([] { return !FlowManager::Instance()->IsBusy(); });
        Run(10);
    }
};

TEST_F(ShownDialogTest, EveryWordFitsAndNoneIsTiny)
{
    const auto service = std::make_shared<LocalizationService>();
    CoreServices::Set<ILocalizationService>(service);
    // A language that is added has to be counted here. The check also stops the test on an empty
    // list, for which the loops below would check nothing at all.
    ASSERT_EQ(service->SupportedLocales().size(), 9u);
    for (const float shape : {4 / 3.0f, 2.16f})
    {
        Screen::SetShape(shape);
        FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
        Settle();
        for (const Locale& locale : service->SupportedLocales())
        {
            // Set before the dialog is built, so that its keys are looked up in this language.
            service->SetLocale(locale);
            DialogBuilder dialog;
            dialog.m_IsLocalized = true;
            dialog.m_MessageText = "RESET_ALL_CONFIRM_MSG";
            dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
            dialog.m_CancelButtonText = "CANCEL_BUTTON_MSG";
            dialog.ShowDialog();
            Settle();
            const Ref<SceneObject> card = FlowManager::Instance()->CurrentView()->Owner()->Child("Canvas/Card");
            SCOPED_TRACE(locale.ID() + " " + std::to_string(Screen::Width()));
            for (const Ref<PUIButton>& key : card->GetAllBelow<PUIButton>())
                for (const Vector3 corner : key->GetRectTransform()->WorldCorners())
                {
                    // The corners are taken from the world to the screen, where the height is 720
                    // for both shapes and only the width has to be asked for.
                    const Vector3 at = card->GetAbove<Canvas>()->WorldCamera()->WorldToScreen(corner);
                    EXPECT_TRUE(at.x >= 0 && at.x <= float(Screen::Width()) && at.y >= 0 && at.y <= 720)
                        << key->Owner()->Name() << " " << at.x;
                }
            for (const Ref<PUIText>& text : card->GetAllBelow<PUIText>())
            {
                const TextLayout& layout = text->Layout();
                // Fitting alone could be had by shrinking the letters, hence the lower bound of 34
                // on the font size. One unit over the edge is allowed in both directions.
                EXPECT_LE(layout.Size().x, text->GetRect().width + 1) << text->GetText();
                EXPECT_LE(layout.Size().y, text->GetRect().height + 1) << text->GetText();
                EXPECT_GE(layout.FontSize(), 34) << text->GetText();
                // The three keys given above all end in _MSG, so a text that still holds it was
                // not translated.
                EXPECT_FALSE(text->GetText().find("_MSG") != std::string::npos) << text->GetText();
            }
            // Closes the dialog before the next language, so that each turn starts from the menu
            // again.
            FlowManager::Instance()->TriggerAction("CLOSE");
            Settle();
        }
    }
}

TEST_F(ShownDialogTest, IsAnsweredWithKeysAlone)
{
    FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
    Settle();
    std::string answers;
    DialogBuilder dialog;
    dialog.m_MessageText = "?";
    dialog.m_CancelButtonText = "-";
    dialog.m_ConfirmButtonText = "+";
    // Both handlers write into answers, which therefore has to live for as long as the dialog can
    // be answered.
    dialog.Cancelled().Add(FlowManager::Instance(), [&] { answers += "no "; });
    dialog.Confirmed().Add(FlowManager::Instance(), [&] { answers += "yes "; });
    dialog.ShowDialog();
    Settle();
    const auto press = [&](eKey key)
    {
        Input::PressKey(key), Run(1), Input::LiftKey(key), Run(3);
        const Ref<SceneObject> chosen = EventSystem::Current() ? EventSystem::Current()->Selected() : nullptr;
        return chosen ? chosen->Name() : "none";
    };
    EXPECT_EQ(press(eKey::DOWN), "Cancel");
    // What is chosen is plain to see.
    const auto ring = EventSystem::Current()->Selected()->Child("Chosen")->Get<Image>();
    EXPECT_EQ(ring->Tint().a, 1);
    press(eKey::CONFIRM);
    EXPECT_EQ(press(eKey::RIGHT), "Confirm");
    // The ring was taken from Cancel, so it has to vanish once Confirm is chosen.
    EXPECT_EQ(ring->Tint().a, 0);
    press(eKey::CONFIRM);
    // Answering does not close the card: after "no" the keys still led to Confirm, and both
    // answers arrive. The Close button below is what takes the view away.
    EXPECT_EQ(answers, "no yes ");
    EXPECT_EQ(press(eKey::UP), "Close");
    EXPECT_EQ(press(eKey::UP), "Close") << "nor do keys lead to the screen behind the card";
    press(eKey::CONFIRM);
    EXPECT_TRUE(RunUntil([] { return FlowManager::Instance()->CurrentView()->Key() != "DIALOG_PROMPT"; }));
}

TEST_F(ShownDialogTest, ALongTextIsReadWithKeysToo)
{
    FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
    Settle();
    DialogBuilder dialog;
    for (int i = 0; i < 60; ++i)
        dialog.m_ScrollMessageText += std::to_string(i) + "\n";
    dialog.m_ConfirmButtonText = "+";
    dialog.ShowDialog();
    Settle();
    const auto list = FlowManager::Instance()->CurrentView()->Owner()->Child("Canvas/Card/Rows/Story")->Get<ScrollView>();
    const auto press = [](eKey key)
    { Input::PressKey(key), World::Current().Step(0.05), Input::LiftKey(key), World::Current().Step(0.05); };
    press(eKey::UP), press(eKey::UP);
    // 1 is the top of the text. UP has nowhere to go from there and must leave the list where it
    // is.
    EXPECT_NEAR(list->VerticalNormalizedPosition(), 1, 0.01f);
    press(eKey::DOWN), press(eKey::DOWN);
    const float twoSteps = 1 - list->VerticalNormalizedPosition();
    EXPECT_TRUE(twoSteps > 0.02f && twoSteps < 0.5f) << twoSteps;
    // While Bar is selected, DOWN scrolls the text; at its end the choice moves on to the button.
    // The limit of 60 presses lets the test fail instead of running on if the end is not reached.
    for (int i = 0; i < 60 && EventSystem::Current()->Selected()->Name() == "Bar"; ++i)
        press(eKey::DOWN);
    EXPECT_NEAR(list->VerticalNormalizedPosition(), 0, 0.01f);
    EXPECT_EQ(EventSystem::Current()->Selected()->Name(), "Confirm");
}

TEST_F(ShownDialogTest, TakesTheStyleOfWhoeverAsks)
{
    ReplaceResource("Night.asset", R"({ "type": "PUIStyleResource", "m_PrimaryColor": "FFC93C", "m_TextColor": "FFFFFF" })");
    FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
    Settle();
    DialogBuilder dialog;
    dialog.m_TitleText = "!";
    dialog.m_MessageText = "?";
    // The style is passed by the name of its resource, without the ending. The title takes its
    // primary colour and the message its text colour.
    dialog.m_FlowParameters["STYLE"] = std::string("Night");
    dialog.ShowDialog();
    Settle();
    const auto rows = FlowManager::Instance()->CurrentView()->Owner()->Child("Canvas/Card/Rows");
    EXPECT_EQ(rows->Child("Title/Text")->Get<PUIText>()->GetColour(), *Colour::Parse("FFC93C"));
    EXPECT_EQ(rows->Child("Message/Text")->Get<PUIText>()->GetColour(), WHITE);
}
}
