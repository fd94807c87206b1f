#include "platform/PopupCard.h"

#include "app/flow/FlowManager.h"
#include "engine/input/TouchScript.h"
#include "engine/render/Screen.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "window/Sight.h"

namespace game
{
class PopupCardTest : public GameTest
{
protected:
    // Answers as the device does, with nothing else on the screen.
    int Answer(const char* steps)
    {
        int answer = -1;
        PopupCard::Show("Storage", "There is no room.", {"OK", "Retry"}, [&](int button) { answer = button; });
        Run(20);
        TouchScript script(steps);
        script.m_Find = FindOnScreen;
        for (; !script.IsOver(); Run(1))
            script.Play(0.05f);
        Run(2);
        EXPECT_FALSE(m_World->FindFirst<PopupCard>(true));
        return answer;
    }
};

TEST_F(PopupCardTest, IsAnsweredByItsButtonsAndByTheBackKey)
{
    Screen::SetFramesPerPicture(1 << 20);
    EXPECT_EQ(Answer("tap Rows/Buttons/Answer1"), 1);
    EXPECT_EQ(Answer("key BACK"), 0);
}

// The screen below would be left by it.
TEST_F(PopupCardTest, KeepsTheBackKeyForItself)
{
    SaveManager::Instance()->Save("FTUX_COMPLETED", true);
    const Ref<FlowManager> flow = FlowManager::Instance();
    flow->Launch("XML/Flow", "MAIN_MENU");
    Run(40);
    EXPECT_EQ(Answer("key BACK"), 0);
    EXPECT_EQ(flow->CurrentView()->Key(), "MAIN_MENU");
    Touch("key BACK");
    Run(20);
    EXPECT_EQ(flow->CurrentView()->Key(), "DIALOG_PROMPT") << "it is the game's again";
}
}
