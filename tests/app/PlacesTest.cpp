#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/HoppingToy.h"

namespace game
{
using PlacesTest = GameTest;

TEST_F(PlacesTest, ToysHopUnlessACardLiesAboveThem)
{
    Screen::SetFramesPerPicture(1 << 20);
    const Ref<FlowManager> flow = FlowManager::Instance();
    ReplaceResource("XML/Flow.xml", R"(<flow>
        <action key="GO_TO_AGE_GATE" view="AGE_GATE" popup="true"/>
        <view key="PLACE" name="ToyPlace"/>
        <view key="AGE_GATE" name="AgeGate"/>
    </flow>)");
    flow->Launch("XML/Flow", "PLACE");
    Run(5);
    const Ref<HoppingToy> toy = flow->CurrentView()->Owner()->GetBelow<HoppingToy>();
    const Ref<Camera> camera = flow->CurrentView()->Owner()->GetBelow<Camera>();
    const auto hops = [&]
    {
        const float ground = toy->Owner()->LocalPosition().y;
        const Vector3 at = camera->WorldToScreen(toy->Owner()->Position() + Vector3{0, 0.2f, 0});
        Touch("tap " + std::to_string(at.x) + " " + std::to_string(at.y));
        Run(2);
        const bool isUp = toy->Owner()->LocalPosition().y > ground + 0.05f;
        Run(30);
        EXPECT_FLOAT_EQ(toy->Owner()->LocalPosition().y, ground);
        return isUp;
    };
    EXPECT_TRUE(hops());
    flow->TriggerAction("GO_TO_AGE_GATE");
    Run(10);
    EXPECT_FALSE(hops());
}

// Cards dim it by themselves.
TEST_F(PlacesTest, WhatIsBehindAnOlderGateIsDimmedOnce)
{
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    FlowManager::SetFirstScreen("MAIN_MENU");
    m_World->Launch(m_World->ScenePath(0));
    WaitForView("MAIN_MENU");
    const auto open = [&](const char* action)
    {
        FlowManager::Instance()->TriggerAction(action);
        Run(20);
        const Ref<SceneObject> dimming = FlowManager::Instance()->Owner()->Child("Dimming(Clone)");
        const bool isDimmed = dimming && dimming->IsActive();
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
