/*
 * Runs the start of the app with probe modules that write their name and frame number into a
 * shared log, and compares that log with the expected order. A template under Start lists the
 * modules, and a replaced GameInitializer asset writes "end" where the game would begin. Start
 * instantiates a template, runs some frames and hands over the log, so frame numbers go on
 * counting from one Start to the next within a test.
 */
#include "modules/AppInitializer.h"

#include "modules/GameInitializer.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"

namespace game
{
// A module that does as its file says.
class ModuleProbe : public ModuleInitializer
{
    ENGINE_CLASS(ModuleProbe, ModuleInitializer)

public:
    static PerRun<std::string> s_Log;
    // A disabled probe never gets as far as the log; it shows only in the logged messages.
    bool IsEnabled() const override { return m_Answer != "disabled"; }

    void InitializeModule() override
    {
        *s_Log += Name() + "@" + std::to_string(World::Current().FrameCount()) + " ";
        if (m_Answer == "fails")
            Fail("no power");
        // Only "later" holds the success back, until a test calls Report.
        if (m_Answer != "later")
            OnSuccess();
    }
    bool IsModuleInitialized() const override { return true; }
    void Report() { OnSuccess(); }

private:
    // Set by the asset: "disabled", "fails" and "later" have a meaning here, and other values
    // succeed at once.
    std::string m_Answer;
};
ENGINE_FIELDS(ModuleProbe, m_Answer)
PerRun<std::string> ModuleProbe::s_Log;

class EndProbe : public ScriptableAction
{
    ENGINE_CLASS(EndProbe, ScriptableAction)

public:
    void Invoke() override { *ModuleProbe::s_Log += "end@" + std::to_string(World::Current().FrameCount()) + " "; }
};
ENGINE_FIELDS(EndProbe)

class AppInitializerTest : public GameTest
{
protected:
    // The start by itself, without the game that it starts.
    AppInitializerTest() { ReplaceResource("Initialization/GameInitializer.asset", R"({ "type": "EndProbe" })"); }

    // With the modules of tests/resources/Start that a template lists.
    std::string Start(const char* list, int frames = 8)
    {
        Instantiate(Load<SceneObject>(std::string("Start/") + list));
        Run(frames);
        // Empties the log as well, so each call returns only what was added since the last one.
        return std::exchange(*ModuleProbe::s_Log, "");
    }
};

TEST_F(AppInitializerTest, OneModuleAFrameThenTheGameThenTheActions)
{
    EXPECT_EQ(Start("Three"), "First@1 Second@2 Third@3 end@4 ");
    const auto logged = TakeLogged();
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_EQ(logged[0], "Missing GameInitializer (\"Resources/Initialization/GameInitializer\").");
}

TEST_F(AppInitializerTest, OnlyTheLastModuleIsWaitedFor)
{
    // Late never reports, yet First follows in the next frame, because Late isn't the last of its
    // list.
    EXPECT_EQ(Start("LateInTheMiddle"), "Late@1 First@2 end@3 ");
    TakeLogged();
}

TEST_F(AppInitializerTest, TheLastModulesOwnReportEndsTheWait)
{
    EXPECT_EQ(Start("TwoLate"), "Late@1 Later@2 ");
    // Late isn't the last of its list, so its report must not end the first app's wait. If it did,
    // a second "end@9" would stand in the log below.
    Load<ModuleProbe>("Start/Late")->Report();
    EXPECT_EQ(Start("Empty", 1), "end@9 ") << "an app of its own";
    Load<ModuleProbe>("Start/Later")->Report();
    Run(1);
    EXPECT_EQ(*ModuleProbe::s_Log, "end@10 ");
    TakeLogged();
}

TEST_F(AppInitializerTest, FailuresAndDisabledModulesDoNotHoldTheStart)
{
    // Only Failing reaches its own initialization. The others leave messages, and the end still
    // comes.
    EXPECT_EQ(Start("Troubled"), "Failing@2 end@5 ");
    const auto logged = TakeLogged();
    ASSERT_EQ(logged.size(), 4u);
    EXPECT_EQ(logged[0], "ModuleProbe: Uninitialized dependencies (ModuleProbe, ModuleProbe).");
    EXPECT_EQ(logged[1], "ModuleProbe: no power");
    EXPECT_EQ(logged[2], "ModuleProbe: Module is disabled.");
}

TEST_F(AppInitializerTest, AFailingModuleLeavesAnAppThatCanBePlayed)
{
    m_World->SetActiveScene(m_World->CreateScene("Initialization"));
    Start("RealButTroubled");
    EXPECT_EQ(TakeLogged()[0], "ModuleProbe: no power");
    const Ref<FlowManager> flow = FlowManager::Instance();
    ASSERT_TRUE(flow->CurrentView());
    EXPECT_EQ(flow->CurrentView()->Key(), "VIDEO_PLAYER") << "the film of the start";
    Touch("wait 0.5\nkey BACK\nwait 1");
    ASSERT_TRUE(flow->CurrentView());
    EXPECT_EQ(flow->CurrentView()->Key(), "LANDING_PAGE") << "the game goes on";
    TakeLogged();
}

TEST_F(AppInitializerTest, AHaltingFailureAtTheEndStopsTheStart)
{
    // No "end" follows in eight frames, and the failure is the only message.
    EXPECT_EQ(Start("Halting"), "Halting@1 ");
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}
