/*
 * Walks the flow from the legal prompt to the permissions guide and back, with a device that
 * records the question but doesn't answer it. While the question is open, the guide's four texts
 * must leave its place on the screen free.
 */
#include "engine/device/DeviceCalls.h"
#include "engine/physics/Collider.h"
#include "platform/Permissions.h"
#include "tests/support/GameTest.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
using PermissionsGuideTest = GameTest;

TEST_F(PermissionsGuideTest, TheGuideStandsAroundTheQuestionUntilItIsAnswered)
{
    std::string asked;
    DeviceCalls::Set("com.Permissions.Permissions", "CheckPermission", [](const DeviceArguments&) { return Value(false); });
    DeviceCalls::Set("com.Permissions.Permissions", "RequestPermission",
                     [&](const DeviceArguments& in)
                     {
                         // Keeps the receiver and method named for the reply; the message at the
                         // end of the test goes to the same two.
                         asked = std::to_string(in.Get<int>(0)) + " " + in.Text(1) + " " + in.Text(2);
                         return Value();
                     });
    CameraManager::Instance();
    const Ref<FlowManager> flow = FlowManager::Instance();
    flow->Launch("XML/Flow", "LEGAL_PROMPT");
    Run(10);
    flow->TriggerAction("GO_TO_PERMISSIONS_GUIDE");
    Run(10);
    EXPECT_EQ(asked, "0 PermissionsGuide OnPermissionsComplete");
    for (const char* text : {"Top", "Left", "Right", "Bottom"})
    {
        const Bounds box = flow->CurrentView()->Owner()->Child(text)->Get<BoxCollider>()->WorldBounds();
        Bounds question = Permissions::NativePopupBounds();
        // Shrunk by 1 at each side, so a text may touch the pop-up's edge, and stretched by 1000
        // in depth, so a different z can't hide an overlap.
        question.m_Min = question.m_Min + Vector3{1, 1, -1000}, question.m_Max = question.m_Max + Vector3{-1, -1, 1000};
        EXPECT_FALSE(box.Meets(question)) << text;
        // A collapsed box would meet nothing and pass the check above.
        EXPECT_GT(box.Size().x * box.Size().y, 10000) << text;
    }
    SendMessage("PermissionsGuide", "OnPermissionsComplete", "DENIED");
    Run(20);
    EXPECT_EQ(flow->CurrentView()->Key(), "LEGAL_PROMPT");
}
}
