/*
 * Checks how FlowManager opens, covers, closes and replaces screens, and that it recovers when one
 * of them fails. ScreenProbe writes its steps to a shared log, PartProbe refuses or throws at a
 * chosen step, and SlowCover stretches the hiding of the loading screen. Go triggers an action,
 * waits for the flow to settle, and returns and empties the log, so each expected text covers one
 * action. Many tests also check that touches work again at the end, since the flow turns them off
 * during a change.
 */
#include "ui/flow/FlowManager.h"

#include "core/touch/TouchManager.h"
#include "device/HardwareManager.h"
#include "engine/render/Screen.h"
#include "tests/support/GameTest.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/ViewComponent.h"

namespace game
{
// A screen that writes down its steps.
class ScreenProbe : public View
{
    ENGINE_CLASS(ScreenProbe, View)

public:
    static PerRun<std::string> s_Log;
    // Leaves its closing to the test.
    static PerRun<bool> s_IsSlow;
    static PerRun<std::function<void()>> s_OnHandle;

    // Adds the view's key and the step, as in "MENU.loaded ", so the log shows the order across
    // screens.
    void Note(const char* step) { *s_Log += Key() + "." + step + " "; }
    // Makes the protected step callable, to end by hand a closing that s_IsSlow has held back.
    void FinishClosing() { OnViewClosed(); }

    void OnViewLoaded(const Parameters& parameters) override
    {
        Super::OnViewLoaded(parameters);
        Note("loaded");
    }
    void HandleAction(const std::string& action, const Parameters& parameters) override
    {
        Super::HandleAction(action, parameters);
        Note("handle");
        // Runs while the flow is still delivering an action, so a test can trigger the next one
        // from inside it.
        if (*s_OnHandle)
            (*s_OnHandle)();
    }

protected:
    void OnViewOpened() override
    {
        // Noted before the base class goes on, so that whatever the base sets off appears later in
        // the log.
        Note("opened");
        Super::OnViewOpened();
    }
    void OnViewClosed() override
    {
        Note("closed");
        Super::OnViewClosed();
    }
    void OnFocusGain() override
    {
        Note("focus");
        Super::OnFocusGain();
    }
    void OnFocusLost() override
    {
        Note("covered");
        Super::OnFocusLost();
    }
    void StartClosingSequence() override
    {
        // Without the base call nothing reports the view as closed, and the flow keeps waiting for
        // it.
        if (!*s_IsSlow)
            Super::StartClosingSequence();
    }
};
ENGINE_FIELDS(ScreenProbe)
PerRun<std::string> ScreenProbe::s_Log;
PerRun<bool> ScreenProbe::s_IsSlow;
PerRun<std::function<void()>> ScreenProbe::s_OnHandle;

// Fails on demand: Reach throws in the step named by s_Failing, and OnTriggerAction refuses by
// returning false.
class PartProbe : public ViewComponent
{
    ENGINE_CLASS(PartProbe, ViewComponent)

public:
    static PerRun<bool> s_IsRefusing;
    // The step in which it goes wrong.
    static PerRun<std::string> s_Failing;

    bool OnTriggerAction(const std::string&, const Parameters&) override
    {
        Reach("trigger");
        return !*s_IsRefusing;
    }
    void OnViewLoading(const Parameters&) override { Reach("loading"); }
    void OnViewLoaded(const Parameters&) override { Reach("loaded"); }
    void OpenView(const Parameters&) override { Reach("open"); }
    void OnViewOpened() override { Reach("opened"); }
    void CloseView(const Parameters&) override { Reach("close"); }
    void LoseFocus(const Parameters&) override { Reach("cover"); }
    void GainFocus(const Parameters&) override { Reach("uncover"); }

private:
    void Reach(const char* step)
    {
        if (*s_Failing == step)
            throw std::runtime_error("no steam");
    }
};
ENGINE_FIELDS(PartProbe)
PerRun<bool> PartProbe::s_IsRefusing;
PerRun<std::string> PartProbe::s_Failing;

// It takes its time to go.
class SlowCover : public LoadingScreen
{
    ENGINE_CLASS(SlowCover, LoadingScreen)

protected:
    void StartHideSequence() override { Start(HideLater()); }

private:
    // Holds back the start of hiding for a second. In that time the flow is no longer busy and
    // takes actions, though the new screen has not opened yet.
    Routine HideLater()
    {
        co_yield Seconds(1);
        OnHidingSequenceStarted();
    }
};
ENGINE_FIELDS(SlowCover)

class FlowManagerTest : public GameTest
{
protected:
    FlowManagerTest()
    {
        m_Flow = FlowManager::Instance();
        m_Flow->Launch("Flow/Screens", "MENU");
        Settle();
    }

    void Settle()
    {
        // The flow may be idle before its last effects are through, so a few more frames follow.
        RunUntil([&] { return !m_Flow->IsBusy(); });
        Run(3);
    }
    // Returns everything logged since the log was last emptied, including steps from before this
    // call.
    std::string Go(const char* action)
    {
        m_Flow->TriggerAction(action);
        Settle();
        return std::exchange(*ScreenProbe::s_Log, "");
    }
    std::string Top() { return m_Flow->CurrentView() ? m_Flow->CurrentView()->Key() : "none"; }

    Ref<FlowManager> m_Flow;
};

TEST_F(FlowManagerTest, ScreensOpenCoverAndClose)
{
    EXPECT_EQ(std::exchange(*ScreenProbe::s_Log, ""), "MENU.loaded MENU.opened ");
    EXPECT_EQ(Go("GAME"), "MENU.closed GAME.loaded GAME.opened ");
    EXPECT_FALSE(m_World->Find("FlowMenu"));
    // The screen is already on top, so it receives the action and is not loaded again.
    EXPECT_EQ(Go("GAME"), "GAME.handle ");
    EXPECT_EQ(Go("PROMPT"), "GAME.covered PROMPT.loaded PROMPT.opened ");
    // Each pop-up lies one unit nearer than the one below it: -4, then -5.
    EXPECT_EQ(m_Flow->CurrentView()->Owner()->LocalPosition().z, -4);
    EXPECT_EQ(Go("SECOND_PROMPT"), "PROMPT.covered SECOND.loaded SECOND.opened ");
    EXPECT_EQ(m_Flow->CurrentView()->Owner()->LocalPosition().z, -5);
    // GAME still stands under both pop-ups, so these close from below upwards and GAME regains its
    // focus without being loaded. Its FROM now names the screen it was reached from.
    EXPECT_EQ(Go("GAME"), "PROMPT.closed SECOND.closed GAME.focus ");
    EXPECT_EQ(m_Flow->CurrentView()->GetParameter("FROM")->Get<std::string>(), "SECOND");
    EXPECT_EQ(Go("PROMPT"), "GAME.covered PROMPT.loaded PROMPT.opened ");
    // This action replaces the pop-up on top, so the new one takes over depth -4 and GAME stays
    // covered.
    EXPECT_EQ(Go("INSTEAD"), "PROMPT.closed SECOND.loaded SECOND.opened ");
    EXPECT_EQ(m_Flow->CurrentView()->Owner()->LocalPosition().z, -4);
    EXPECT_EQ(Go("MENU"), "MENU.loaded MENU.opened ") << "a new full screen takes a whole stack away at once";
    EXPECT_FALSE(m_Flow->IsViewOnTheStack("GAME"));
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
    EXPECT_EQ(Go("CLOSE"), "MENU.closed ");
    EXPECT_EQ(Top(), "none");
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
}

TEST_F(FlowManagerTest, AScreenIsLoadedAnewWhileTheOldOneIsStillThere)
{
    Go("GAME");
    const Ref<View> old = m_Flow->CurrentView();
    EXPECT_EQ(Go("GAME_AGAIN"), "GAME.closed GAME.loaded GAME.opened ");
    // The old view is destroyed, although the new one has the same key.
    EXPECT_FALSE(old);
    EXPECT_TRUE(m_Flow->CurrentView());
    EXPECT_EQ(m_World->FindAll<View>().size(), 1u);
}

TEST_F(FlowManagerTest, ParametersAreMergedAndTheCallersComeFirst)
{
    m_Flow->TriggerAction("GAME");
    Settle();
    // The caller's colour arrives, but FROM is set by the flow itself, so "nobody" is overwritten.
    m_Flow->TriggerAction("MENU", {{"colour", "blue"}, {"FROM", "nobody"}});
    Settle();
    const Ref<View> menu = m_Flow->CurrentView();
    EXPECT_EQ(menu->GetParameter("colour")->Get<std::string>(), "blue");
    EXPECT_EQ(menu->GetParameter("FROM")->Get<std::string>(), "GAME");
    EXPECT_EQ(menu->GetParameter("ACTION")->Get<std::string>(), "MENU");
    EXPECT_EQ(menu->GetParameter("missing"), nullptr);
    EXPECT_EQ(menu->FromViewKey(), "GAME");
}

TEST_F(FlowManagerTest, RefusedActionsChangeNothing)
{
    for (const char* action : {"UNKNOWN", "NOWHERE"})
        EXPECT_FALSE(m_Flow->TriggerAction(action));
    *PartProbe::s_IsRefusing = true;
    EXPECT_FALSE(m_Flow->TriggerAction("GAME"));
    *PartProbe::s_IsRefusing = false;
    // One message for each refusal, and the flow must not be left busy by them.
    EXPECT_EQ(TakeLogged().size(), 3u);
    EXPECT_FALSE(m_Flow->IsBusy());
    EXPECT_TRUE(m_Flow->TriggerAction("GAME"));
    // Touches go off within the call, before the first frame of the change.
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    EXPECT_FALSE(m_Flow->TriggerAction("MENU")) << "busy";
    Settle();
    EXPECT_EQ(Top(), "GAME");
}

TEST_F(FlowManagerTest, WhatMayWaitRunsAfterTheChange)
{
    *ScreenProbe::s_IsSlow = true;

    m_Flow->TriggerAction("SECOND_PROMPT");
    Settle();
    // SECOND has to close for this, and its slow closing keeps the flow busy.
    m_Flow->TriggerAction("MENU");
    // False comes back for both, so the result doesn't tell a waiting action from a lost one.
    // LATER is kept and leads to GAME; PROMPT is dropped.
    EXPECT_FALSE(m_Flow->TriggerAction("LATER"));
    EXPECT_FALSE(m_Flow->TriggerAction("PROMPT"));
    Run(20);
    EXPECT_EQ(Top(), "SECOND") << "it waits for the screen to finish";
    *ScreenProbe::s_IsSlow = false;
    Cast<ScreenProbe>(&*m_Flow->CurrentView())->FinishClosing();
    Settle();
    EXPECT_EQ(Top(), "GAME");
}

TEST_F(FlowManagerTest, ABrokenScreenLeavesTheAppAlive)
{
    // Drops the steps of the menu's opening, so that the log below holds those of the failed
    // action alone.
    std::exchange(*ScreenProbe::s_Log, "");
    bool isDisplayed = false;
    m_Flow->TriggerAction("BROKEN", {}, [&] { isDisplayed = true; });
    Settle();
    // The menu was covered before the loading failed, so it must be given its focus back. The
    // callback is not called, as nothing was displayed.
    EXPECT_EQ(*ScreenProbe::s_Log, "MENU.covered MENU.focus ");
    EXPECT_FALSE(isDisplayed);
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_TRUE(m_Flow->TriggerAction("GAME"));
    Settle();
    EXPECT_EQ(Top(), "GAME");
}

TEST_F(FlowManagerTest, AMissingFullScreenLeadsBackToTheLastOne)
{
    Go("GAME");
    // GAME was already closed when the loading failed, so it has to be loaded again.
    EXPECT_EQ(Go("MISSING"), "GAME.closed GAME.loaded GAME.opened ");
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
    Go("MENU");
    EXPECT_EQ(Top(), "MENU");
}

TEST_F(FlowManagerTest, AnErrorInAScreenLocksNobodyIn)
{
    // An error in any step is logged and passed over. Even in "trigger" it does not count as a
    // refusal. Each pass ends on MENU, where the next begins.
    for (const char* step : {"trigger", "loading", "loaded", "open", "opened", "close", "cover", "uncover"})
    {
        SCOPED_TRACE(step);
        *PartProbe::s_Failing = step;
        Go("GAME");
        EXPECT_EQ(Top(), "GAME");
        Go("PROMPT");
        EXPECT_EQ(Top(), "PROMPT");
        Go("CLOSE");
        EXPECT_EQ(Top(), "GAME");
        Go("MENU");
        EXPECT_EQ(Top(), "MENU");
        EXPECT_TRUE(TouchManager::IsHandlingTouches());
        const auto logged = TakeLogged();
        ASSERT_FALSE(logged.empty());
        // Later messages may follow from the first, so the cause is looked for there.
        EXPECT_NE(logged[0].find("no steam"), std::string::npos) << logged[0];
    }
}

TEST_F(FlowManagerTest, ACallbackMayLeadOn)
{
    m_Flow->TriggerAction("GAME", {},
                          [&]
                          {
                              // Called at the end of the change to GAME, where a new action is
                              // already accepted and not turned down as busy.
                              EXPECT_TRUE(m_Flow->TriggerAction("PROMPT")) << "touches stay off until that is over";
                              EXPECT_FALSE(TouchManager::IsHandlingTouches());
                          });
    Settle();
    EXPECT_EQ(Top(), "PROMPT");
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
}

TEST_F(FlowManagerTest, WhoeverTriesTheGameCanBeginWithAnyScreen)
{
    FlowManager::SetFirstScreen("GAME");
    m_Flow->Launch();
    Settle();
    EXPECT_EQ(Top(), "GAME");
    // GAME was opened with no menu below it, so closing it has to bring up the menu.
    Go("CLOSE");
    EXPECT_EQ(Top(), "MENU") << "never without a screen";
    // An unknown name falls back to the screen given at the first Launch and logs the known ones.
    FlowManager::SetFirstScreen("NOWHERE");
    m_Flow->Launch();
    Settle();
    EXPECT_EQ(Top(), "MENU");
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"There is no screen NOWHERE, but these: BROKEN GAME MENU PROMPT SECOND"});
}

TEST_F(FlowManagerTest, AnotherShapeOfTheWindowCountsFromTheNextFullScreenOn)
{
    const Ref<Camera> keys = CameraManager::Instance()->GUICamera();
    // The height stays 720, so shape 2 means a width of 1440. A pop-up and the return from it keep
    // 1280; the change to GAME applies the new width.
    Screen::SetNextShape(2);
    Go("PROMPT");
    EXPECT_EQ(Screen::Width(), 1280);
    Go("CLOSE");
    Go("GAME");
    EXPECT_EQ(Screen::Width(), 1440);
    EXPECT_FLOAT_EQ(keys->Aspect(), 2) << "keys in the world are not squeezed";
    EXPECT_FLOAT_EQ(HardwareManager::Instance()->ScreenRatio(), 2);
}

TEST_F(FlowManagerTest, EachActionCallsItsOwn)
{
    Go("GAME");
    // The inner action arrives while the outer one still has its callback waiting. Neither may
    // take the other's: "first" comes on GAME and "second" once PROMPT is open.
    std::string log;
    *ScreenProbe::s_OnHandle = [&] { m_Flow->TriggerAction("PROMPT", {}, [&] { log += "second in " + Top(); }); };
    m_Flow->TriggerAction("GAME", {}, [&] { log += "first, "; });
    Settle();
    EXPECT_EQ(log, "first, second in PROMPT");
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
}

TEST_F(FlowManagerTest, APopUpThatIsToStandAloneTakesTheOthersAway)
{
    Go("PROMPT");
    Go("SECOND_PROMPT");
    // SECOND is already on top and just handles the action; PROMPT goes from under it, while the
    // menu below stays, as CLOSE shows.
    EXPECT_EQ(Go("SECOND_ALONE"), "PROMPT.closed SECOND.handle ");
    EXPECT_FALSE(m_World->Find("FlowPrompt"));
    EXPECT_EQ(Go("CLOSE"), "SECOND.closed MENU.focus ");
}

TEST_F(FlowManagerTest, AMissingScreenAskedForByAPopUpLeadsBackToTheScreenBelow)
{
    Go("PROMPT");
    // Going to a full screen clears the stack without closing steps, so the menu is loaded anew.
    // It returns to the last full screen and not to the pop-up that asked.
    EXPECT_EQ(Go("MISSING"), "MENU.loaded MENU.opened ");
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(FlowManagerTest, AnUncoveredScreenGetsItsFocusHoweverOftenItIsAskedFor)
{
    Go("GAME");
    Go("PROMPT");
    m_Flow->SetLoadingScreen(Make<SlowCover>("Cover"));
    int calls = 0;
    m_Flow->TriggerAction("GAME_LOADING", {}, [&] { ++calls; });
    // Ends while the cover is still hiding, so the second request meets a GAME that is uncovered
    // but has not regained its focus.
    RunUntil([&] { return Top() == "GAME" && !m_Flow->IsBusy(); });
    m_Flow->TriggerAction("GAME_LOADING", {}, [&] { ++calls; });
    Run(100);
    // One focus for two requests, while both callbacks are called.
    EXPECT_EQ(*ScreenProbe::s_Log, "PROMPT.closed GAME.focus ");
    EXPECT_EQ(m_Flow->CurrentView()->State(), View::eStateId::OPENED);
    EXPECT_EQ(calls, 2);
}

TEST_F(FlowManagerTest, TheLoadingScreenCoversTheChange)
{
    const Ref<LoadingScreen> screen = Make<LoadingScreen>("Cover");
    m_Flow->SetLoadingScreen(screen);
    std::string log;
    m_Flow->OnLoadingScreenShown = [&] { log += "shown "; };
    m_Flow->OnLoadingScreenHidden = [&] { log += "hidden "; };
    m_Flow->TriggerAction("GAME_LOADING", {}, [&] { log += "open "; });
    Settle();
    // The callback of the action comes last, after the cover has gone.
    EXPECT_EQ(log, "shown hidden open ");
    // The flow takes the cover under its own object and leaves it inactive when it isn't needed.
    EXPECT_EQ(screen->Owner()->Parent(), m_Flow->Owner());
    EXPECT_FALSE(screen->Owner()->IsActive());
}

TEST_F(FlowManagerTest, WhoeverWaitsForTheLoadingScreenCantHoldItUp)
{
    m_Flow->SetLoadingScreen(Make<LoadingScreen>("Cover"));
    // Both handlers throw, which gives the two messages below, and the change must still run to
    // its end.
    m_Flow->OnLoadingScreenShown = m_Flow->OnLoadingScreenHidden = [] { throw std::runtime_error("no steam"); };
    Go("GAME_LOADING");
    EXPECT_EQ(TakeLogged().size(), 2u);
    EXPECT_EQ(Top(), "GAME");
    EXPECT_FALSE(m_Flow->GetLoadingScreen()->Owner()->IsActive());
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
}

TEST_F(FlowManagerTest, AScreenOpensOnceWhateverIsAskedForWhileTheLoadingScreenGoes)
{
    // GAME is loaded but not yet opened when the action comes. Whatever covers it in between,
    // "GAME.opened" must appear once, and in place of "focus" when it is uncovered. BROKEN covers
    // it for a moment and fails, which gives "GAME.covered GAME.opened ".
    const std::pair<const char*, const char*> cases[] = {
        {"GAME_LOADING", "GAME.opened "},
        {"PROMPT", "GAME.covered PROMPT.loaded PROMPT.opened PROMPT.closed GAME.opened "},
        {"BROKEN", "GAME.covered GAME.opened "},
    };
    for (const auto& [action, steps] : cases)
    {
        SCOPED_TRACE(action);
        Go("MENU");
        m_Flow->SetLoadingScreen(Make<SlowCover>("Cover"));
        m_Flow->TriggerAction("GAME_LOADING");
        RunUntil([&] { return Top() == "GAME" && !m_Flow->IsBusy(); });
        // Drops the steps of loading GAME, so that the expected texts begin with the second
        // action.
        ScreenProbe::s_Log->clear();
        EXPECT_TRUE(m_Flow->TriggerAction(action));
        Run(100);
        // In this case GAME can open only after the pop-up on top of it has gone.
        if (Top() == "PROMPT")
            m_Flow->TriggerAction("CLOSE");
        Settle();
        EXPECT_EQ(std::exchange(*ScreenProbe::s_Log, ""), steps);
        EXPECT_TRUE(TouchManager::IsHandlingTouches());
        // BROKEN logs its failure; taking it here keeps it out of the next pass.
        TakeLogged();
        // Each pass sets up a cover of its own, so the old one is removed first.
        DestroyNow(m_Flow->GetLoadingScreen()->Owner());
    }
}
}
