#include "core/log/DisplayDebugButtons.h"
#include "engine/canvas/Text.h"
#include "engine/render/Camera.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/SaveManagerTelemetry.h"
#include "persistence/time/ValidatedTime.h"
#include "settings/PNCloudStorageDebugButtons.h"
#include "tests/support/GameTest.h"
#include "ui/flow/CloudSyncListener.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PUIButton.h"

namespace game
{
using DebugViewsTest = GameTest;

TEST_F(DebugViewsTest, TheResetButtonIsThereForTestersOnly)
{
    Make<Camera>("Camera");
    const auto hidden = Instantiate(Load<SceneObject>("Templates/Cloud/ResetCloudAccount"));
    EXPECT_FALSE(hidden->GetBelow<Button>());

    // The override reaches the component on the template's own root (the "." in the path), so the
    // only difference from the first instance is m_ShowOnProdBuild.
    ReplaceResource("Test.template", R"({ "template": "Templates/Cloud/ResetCloudAccount",
                                          "override": { ".:PNCloudStorageDebugButtons": { "m_ShowOnProdBuild": true } } })");
    const auto shown = Instantiate(Load<SceneObject>("Test"));
    Run(1);
    EXPECT_TRUE(shown->GetBelow<Button>());

    const Ref<FlowManager> flow = FlowManager::Instance();
    SaveManager::Instance()->Save("FTUX_COMPLETED", true);
    flow->Launch("XML/Flow", "MAIN_MENU");
    RunUntil([&] { return !flow->IsBusy(); });
    // Raising the event stands for a tap. The dialog is looked up only once the flow is idle
    // again, because CurrentView would otherwise not yet be the dialog.
    shown->GetBelow<Button>()->Clicked.Raise();
    RunUntil([&] { return !flow->IsBusy(); });
    const Ref<SceneObject> dialog = flow->CurrentView()->Owner()->Child("Canvas/Card/Rows");
    ASSERT_TRUE(dialog);
    EXPECT_EQ(dialog->Child("Message")->GetBelow<PUIText>()->GetText(), "Please close the application Immediately");
    dialog->Child("Buttons/Confirm")->Get<PUIButton>()->OnSubmit();
    RunUntil([&] { return !flow->IsBusy(); });
    EXPECT_EQ(flow->CurrentView()->Key(), "MAIN_MENU");

    // The global switch beats m_ShowOnProdBuild: the instance that had its button loses it within
    // the next run.
    DisplayDebugButtons::SetDisplayDebugButton(false);
    Run(1);
    EXPECT_FALSE(shown->GetBelow<Button>());
}

// As on devices that have one.
class RecordedCloudStorage : public CloudStorageService_Android
{
public:
    // The count lives in the test and is held by reference, since the service itself is handed
    // over to CloudStorage.
    explicit RecordedCloudStorage(int& syncs) : m_Syncs(syncs) {}
    void Init() override { m_IsReady = true; }
    bool Sync() override
    {
        // Guards the order of calls: a Sync that comes before Init fails the test.
        EXPECT_TRUE(m_IsReady);
        // The raised count is also the result: from 1 upwards it converts to true, so each sync
        // reports success.
        return ++m_Syncs;
    }

private:
    int& m_Syncs;
    bool m_IsReady = false;
};

TEST_F(DebugViewsTest, EachScreenBringsTheDevicesCloudUpToDate)
{
    int syncs = 0;
    CloudStorage::Use(std::make_unique<RecordedCloudStorage>(syncs));
    SaveManager::Instance()->Save("FTUX_COMPLETED", true);
    Make<Camera>("Camera");
    const Ref<FlowManager> flow = FlowManager::Instance();
    const Ref<CloudSyncListener> listener = CloudSyncListener::RegisterCloudSync();
    // Registering again gives back the same listener, so the counts below come from one listener
    // and not from two.
    EXPECT_EQ(CloudSyncListener::RegisterCloudSync(), listener);
    Run(1);
    flow->Launch("XML/Flow", "MAIN_MENU");
    WaitForView("MAIN_MENU");
    EXPECT_EQ(syncs, 1) << "when the game began";
    SaveManagerTelemetry::LogNewInstall();
    EXPECT_EQ(syncs, 2) << "the next device knows that there was one before";
    // Set before the action, so that the listener may already push when SETTINGS opens. That step
    // accounts for the count going from 2 to 3.
    listener->m_AllowPushCloudValues = true;
    flow->TriggerAction("GO_TO_SETTINGS");
    WaitForView("SETTINGS");
    EXPECT_EQ(syncs, 3);
}

TEST_F(DebugViewsTest, TheClockIsRedUntilItIsTrusted)
{
    Make<Camera>("Camera");
    const auto view = Instantiate(Load<SceneObject>("Templates/Cloud/ValidatedTime"));
    Run(1);
    const auto text = view->GetBelow<Text>();
    EXPECT_EQ(text->GetText(), ValidatedTime::Instance()->ToString());
    EXPECT_EQ(text->GetColour(), (Colour{1, 0, 0, 1}));
}
}
