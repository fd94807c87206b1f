/*
 * Shows one dialog in each language on a narrow and a wide screen and measures the result. For
 * every round it sets the language, builds the dialog, lets the flow settle, and then checks the
 * corners of the buttons and the layout of the texts. The dialog is closed at the end of a round
 * so that the next one finds its own card as the current view.
 */
#include "app/dialogs/DialogBuilder.h"
#include "app/flow/FlowManager.h"
#include "core/singletons/CoreServices.h"
#include "engine/render/Screen.h"
#include "localization/LocalizationService.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "ui/toolkit/PUIButton.h"

namespace game
{
// The game's own questions, in every language and on every screen.
class DialogLanguagesTest : public GameTest
{
protected:
    // A flow that is no longer busy isn't enough, so ten further frames pass before anything is
    // measured.
    void Settle()
    {
        RunUntil([] { return !FlowManager::Instance()->IsBusy(); });
        Run(10);
    }
};

TEST_F(DialogLanguagesTest, EveryWordFitsAndNoneIsTiny)
{
    SaveManager::Instance()->Save("FTUX_COMPLETED", true);
    const auto service = std::make_shared<LocalizationService>();
    CoreServices::Set<ILocalizationService>(service);
    // Makes sure the loop below has all its languages. With two shapes that is 18 dialogs, and an
    // empty list would let the test pass without a check.
    ASSERT_EQ(service->SupportedLocales().size(), 9u);
    // At a height of 720 these are widths of 960 and about 1555.
    for (const float shape : {4 / 3.0f, 2.16f})
    {
        Screen::SetShape(shape);
        FlowManager::Instance()->Launch("XML/Flow", "MAIN_MENU");
        Settle();
        for (const Locale& locale : service->SupportedLocales())
        {
            service->SetLocale(locale);
            DialogBuilder dialog;
            // With this set, the three texts are keys to be looked up and not words to be shown.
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
                    // All four corners are turned into screen points, so a button that sticks out
                    // on one side only is found too.
                    const Vector3 at = card->GetAbove<Canvas>()->WorldCamera()->WorldToScreen(corner);
                    EXPECT_TRUE(at.x >= 0 && at.x <= float(Screen::Width()) && at.y >= 0 && at.y <= 720)
                        << key->Owner()->Name() << " " << at.x;
                }
            for (const Ref<PUIText>& text : card->GetAllBelow<PUIText>())
            {
                const TextLayout& layout = text->Layout();
                // One unit of leeway on both sides for rounding.
                EXPECT_LE(layout.Size().x, text->GetRect().width + 1) << text->GetText();
                EXPECT_LE(layout.Size().y, text->GetRect().height + 1) << text->GetText();
                // Keeps a long translation from passing just because its letters were made tiny.
                EXPECT_GE(layout.FontSize(), 34) << text->GetText();
                // A key that has no translation would show itself by its ending.
                EXPECT_FALSE(text->GetText().find("_MSG") != std::string::npos) << text->GetText();
            }
            FlowManager::Instance()->TriggerAction("CLOSE");
            Settle();
        }
    }
}
}
