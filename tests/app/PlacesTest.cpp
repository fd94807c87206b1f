/*
 * Opens two gates over the main menu and checks that the flow's own dimming lies behind the older
 * one only.
 */
#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"

namespace game
{
using PlacesTest = GameTest;

// Cards dim it by themselves.
TEST_F(PlacesTest, WhatIsBehindAnOlderGateIsDimmedOnce)
{
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    FlowManager::SetFirstScreen("MAIN_MENU");
    m_World->Launch(m_World->ScenePath(0));
    WaitForView("MAIN_MENU");
    // Goes back to the menu before it returns, so each call starts from the same place.
    const auto open = [&](const char* action)
    {
        FlowManager::Instance()->TriggerAction(action);
        Run(20);
        // It may be missing or just inactive; both count as not dimmed.
        const Ref<SceneObject> dimming = FlowManager::Instance()->Owner()->Child("Dimming(Clone)");
        const bool isDimmed = dimming && dimming->IsActive();
        // A larger z lies further back, so the dimming must not cover the board it belongs to.
        if (isDimmed)
            EXPECT_GT(dimming->Position().z, FlowManager::Instance()->CurrentView()->Owner()->Child("Board")->Position().z);
        FlowManager::Instance()->TriggerAction("CLOSE");
        WaitForView("MAIN_MENU");
        return isDimmed;
    };
    EXPECT_TRUE(open("GO_TO_CHARTBOOST_PARENT_VERIFICATION_POPUP"));
    EXPECT_FALSE(open("GO_TO_AGE_GATE"));
}
}
