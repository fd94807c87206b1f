/*
 * Drives popup cards and the flow of screens with simulated keys and touches, and checks which of
 * them gets each press. A card reports the index of its pressed button through a callback, and the
 * back key counts as button 0. The last test sends a message of the device to a listener instead,
 * and follows it until a dialog of the flow has opened and closed.
 */
#include "platform/PopupCard.h"

#include "persistence/saving/SaveManager.h"
#include "platform/NativeListener.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"

namespace game
{
class PopupCardTest : public GameTest
{
protected:
    Ref<FlowManager> OpenMenu()
    {
        SaveManager::Instance()->Save("FTUX_COMPLETED", true);
        const Ref<FlowManager> flow = FlowManager::Instance();
        flow->Launch("XML/Flow", "MAIN_MENU");
        // Waits for a view and for the flow to be idle, so that the next key meets a settled
        // screen.
        EXPECT_TRUE(RunUntil([&] { return flow->CurrentView() && !flow->IsBusy(); }));
        Run(3);
        return flow;
    }
    // Answers as the device does, with nothing else on the screen.
    int Answer(const char* steps)
    {
        // No button has the index -1, so a card that never calls back can't pass for one that was
        // answered.
        int answer = -1;
        PopupCard::Show("Storage", "There is no room.", {"OK", "Retry"}, [&](int button) { answer = button; });
        Run(20);
        Touch(steps);
        Run(2);
        EXPECT_FALSE(m_World->FindFirst<PopupCard>(true));
        return answer;
    }
};

TEST_F(PopupCardTest, IsAnsweredByItsButtonsAndByTheBackKey)
{
    EXPECT_EQ(Answer("tap Rows/Buttons/Answer1"), 1);
    EXPECT_EQ(Answer("key BACK"), 0);
}

TEST_F(PopupCardTest, TheBackKeyAnswersOnlyTheUppermost)
{
    const Ref<FlowManager> flow = OpenMenu();
    std::string answers;
    for (const char* const name : {"first ", "second "})
        PopupCard::Show("Storage", "There is no room.", {"OK"}, [&, name](int) { answers += name; });
    // The card shown last is answered first: one press gives "second ", and the next one adds to
    // it.
    for (const char* const answered : {"second ", "second first "})
    {
        Touch("key BACK");
        Run(20);
        EXPECT_EQ(answers, answered);
        EXPECT_EQ(flow->CurrentView()->Key(), "MAIN_MENU");
    }
}

// The screen below would be left by it.
TEST_F(PopupCardTest, KeepsTheBackKeyForItself)
{
    const Ref<FlowManager> flow = OpenMenu();
    EXPECT_EQ(Answer("key BACK"), 0);
    EXPECT_EQ(flow->CurrentView()->Key(), "MAIN_MENU");
    Touch("key BACK");
    Run(20);
    EXPECT_EQ(flow->CurrentView()->Key(), "DIALOG_PROMPT") << "it is the game's again";
}

// Hears from a service of the device that this game has none of.
class StoreListener : public NativeListener
{
    ENGINE_CLASS(StoreListener, NativeListener)

private:
    void OnClosed() { BuildDialogBox("CONFIRM_BUTTON_MSG", "NO_INTERNET_POPUP_MSG"); }
};
ENGINE_FIELDS(StoreListener, &StoreListener::OnClosed)

TEST_F(PopupCardTest, WhatAServiceReportsBecomesADialog)
{
    const Ref<FlowManager> flow = OpenMenu();
    NativeListener::RegisterListener<StoreListener>();
    // OnClosed is private and nothing here calls it directly; the message names it by text.
    SendMessage("StoreListener", "OnClosed");
    Run(20);
    ASSERT_EQ(flow->CurrentView()->Key(), "DIALOG_PROMPT");
    flow->CurrentView()->Owner()->Child("Canvas/Card/Rows/Buttons/Confirm")->Get<PUIButton>()->OnSubmit();
    Run(20);
    EXPECT_EQ(flow->CurrentView()->Key(), "MAIN_MENU");
}
}
