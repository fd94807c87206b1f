#pragma once

#include "core/extensions/Holds.h"
#include "core/singletons/SingletonComponent.h"
#include "engine/device/DeviceFacts.h"
#include "ui/flow/FlowFile.h"
#include "ui/flow/ViewStack.h"
#include "ui/loading/LoadingScreen.h"

namespace game
{
// Moves the app from screen to screen. Any part of the game triggers an action by its key; the flow file says where it
// leads. Observers hear of every screen that is shown, with its parameters.
class FlowManager : public SingletonComponent<FlowManager>
{
    ENGINE_CLASS(FlowManager, SingletonComponent<FlowManager>)

public:
    using OnViewDisplayed = std::function<void()>;

    static constexpr const char* FLOW_ACTION_CLOSE = "CLOSE";
    static constexpr const char* DEFAULT_FLOW_RESOURCE_PATH = "XML/Flow";

    // Reads a flow file, and with it the settings of this run.
    static sFlowManagerXMLData Load(const std::string& path);
    static const sFlowSettings& Settings();
    // The first value of a key stays.
    static void AddParameter(Parameters& parameters, const std::string& key, const Value& newValue);

    // For those who try the game: the app begins with this screen in place of its own first one.
    static void SetFirstScreen(std::string viewKey);

    using SingletonComponent<FlowManager>::Initialize;
    // An empty path or key changes nothing.
    void Initialize(const std::string& path, const std::string& initialViewKey);
    // Shows the first screen.
    void Launch();
    void Launch(const std::string& path, const std::string& initialViewKey);
    // Also when the app was started in the scene of a screen.
    void LaunchFromScene(Ref<Scene> scene);
    // Begins again with another flow file, then triggers an action.
    void LaunchWithAction(const std::string& path, const std::string& initialViewKey, bool clearViews, OnViewDisplayed onViewDisplayed,
                          std::string actionOnLoaded = {}, Parameters actionParameters = {});

    // Starts the way to another screen. False when it is refused, or has to wait until the present change is over.
    bool TriggerAction(const std::string& actionKey, const Parameters& parameters = {}, OnViewDisplayed onViewDisplayed = {},
                       eSceneMode loadingMode = eSceneMode::ADDITIVE);
    // Calls a function of an object when the screen is displayed, if that object is still there.
    template <class Target, class Method>
        requires std::is_member_function_pointer_v<Method>
    bool TriggerAction(const std::string& actionKey, const Parameters& parameters, const Target& target, Method onViewDisplayed,
                       eSceneMode loadingMode = eSceneMode::ADDITIVE)
    {
        return TriggerAction(actionKey, parameters, Bind(target, onViewDisplayed), loadingMode);
    }

    Ref<View> CurrentView() const { return m_ViewStack.Peek(); }
    std::shared_ptr<const ViewNode> CurrentViewNode() const;
    bool IsBusy() const { return m_IsTriggeringAction || m_IsLoading || m_NbClosingViews > 0 || m_NbOpeningViews > 0; }
    bool IsViewOnTheStack(std::string_view viewKey) const { return m_ViewStack.IndexOf(viewKey) >= 0; }
    // Whether touches rest during a change of screens.
    bool IsIgnoringTouches() const { return m_IsIgnoringTouches; }
    void SetIgnoringTouches(bool isIgnoring) { m_IsIgnoringTouches = isIgnoring; }

    // Reports of the screens.
    void OnViewClosedOrFocusLost(const Parameters& parameters);
    void OnViewOpenedOrFocusGained();

    // New objects belong to the screen's scene, or again to the first one.
    void SetActiveScene(Ref<View> view);
    void ResetActiveScene();

    Ref<LoadingScreen> GetLoadingScreen() const { return m_LoadingScreen; }
    void SetLoadingScreen(Ref<LoadingScreen> screen);
    void SetLoadingScreenTemplate(Ref<LoadingScreen> original) { m_LoadingTemplate = original; }
    void SetOverlayTemplate(Ref<SceneObject> original) { m_OverlayTemplate = original; }
    std::function<void()> OnLoadingScreenShown, OnLoadingScreenHidden;

    // The back key. Whoever held it last says what it does, until he lets it go or is gone; then the one before him. Without any the
    // screen's entry in the flow file decides, as on each screen that comes above that of the holders: they have it again when it closes.
    static void HoldBackKey(std::string_view reason, Ref<Object> holder, std::function<void()> handler);
    static void ReleaseBackKey(std::string_view reason);
    std::function<void()> OnBackButtonPressed() const;
    // One more hold, for who has no object that could.
    void SetOnBackButtonPressed(std::function<void()> handler)
    {
        handler ? HoldBackKey("handler", this, std::move(handler)) : ReleaseBackKey("handler");
    }
    bool IsAndroidBackButtonEnabled() const { return m_IsAndroidBackButtonEnabled; }
    void SetAndroidBackButtonEnabled(bool isEnabled) { m_IsAndroidBackButtonEnabled = isEnabled; }
    void OnAndroidBackButton();
    // That of a television's remote control. The device calls this and the next by their names.
    void OnAppleTVBackButton();
    void OnOrientationChange(const std::string& message);
    std::function<void(eOrientation)> OnOrientationChanged;

    // Asks whether to stop playing.
    void ShowExitPrompt();
    // Closes the question; the app follows when the child has seen that.
    void SendAppToBackground();
    // Ends the app: a desktop has no place where one rests unseen.
    void ExitToHomeScreen();

    // Where the latest change began, and by which action.
    std::string LastActiveViewKey, LastUsedActionKey;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    static constexpr float EXIT_DELAY = 0.5f;

    struct sBackKey
    {
        std::function<void()> m_Handler;
        // What it leads back from.
        Ref<View> m_Screen;
    };
    struct sQueuedAction
    {
        std::string m_Key;
        Parameters m_Parameters;
        OnViewDisplayed m_OnViewDisplayed;
        eSceneMode m_LoadingMode;
        // It runs only in the screen that it was found in; none for any.
        std::shared_ptr<const ViewNode> m_ViewNode;
    };

    std::shared_ptr<const ViewNode> FindView(std::string_view viewKey) const;
    std::shared_ptr<const ActionNode> FindAction(const ViewNode* node, std::string_view actionKey) const;
    bool Refuse(const std::string& actionKey, const std::string& reason);
    void KeepForLater(sQueuedAction action);
    void CheckForQueuedActions();
    void CloseOrChange(const Parameters& parameters);
    void Leave(Ref<View> view, void (View::*step)(const Parameters&), const Parameters& parameters);
    void Enter(Ref<View> view, const Parameters& parameters);
    bool IsLeaving(const View& view, std::size_t index, const ActionNode& action) const;
    void ShowFirst(const std::string& viewKey);
    Routine LeaveScene(Ref<Scene> scene, std::string viewKey);
    void OnFinishLaunching();

    Routine ExitAfterDelay();

    // The change itself.
    void StartDisplay(const Parameters& parameters);
    Routine DisplayView(std::shared_ptr<const ActionNode> action, Parameters parameters, eSceneMode loadingMode);
    Routine LoadView(std::shared_ptr<const ActionNode> action, std::shared_ptr<const ViewNode> target, Parameters parameters,
                     eSceneMode loadingMode);
    Parameters DisplayParameters(const Parameters& parameters) const;
    void MakeReady(Ref<View> view, const Parameters& parameters, bool isLoaded);
    // The screen that is shown already takes what the action brings.
    void Answer(Ref<View> view, const std::string& action, const Parameters& parameters);
    Routine HideLoadingScreen();
    void ShowLoading(const Parameters& flowParameters);
    void PopDeparting(const ActionNode& action, const ViewNode& target);
    void PopView(bool destroyNow) { TakeView(m_ViewStack.Count() - 1, destroyNow); }
    void TakeView(std::size_t place, bool destroyNow);
    void DestroyViewToPop();
    void GiveUpDisplay(const std::string& missingViewKey);
    void FinishDisplay(std::vector<OnViewDisplayed> calls);
    void FinishDisplay() { FinishDisplay(std::exchange(m_DisplayCalls, {})); }
    void RefreshOverlay(const ActionNode& action, const ViewNode* viewNode);

    std::map<std::string, std::shared_ptr<const ViewNode>, std::less<>> m_Views;
    std::map<std::string, std::shared_ptr<const ActionNode>, std::less<>> m_FlowActions;
    std::string m_InitialViewKey;

    ViewStack m_ViewStack;
    // Taken off the stack, to go when the next screen is there.
    ViewStack m_ViewToPopStack;

    bool m_IsTriggeringAction = false;
    bool m_IsLoading = false;
    // Reports that are still to come.
    int m_NbClosingViews = 0;
    int m_NbOpeningViews = 0;
    bool m_IsIgnoringTouches = true;

    std::shared_ptr<const ActionNode> m_CurrentActionNode;
    // Due when the screen of the latest action is displayed.
    std::vector<OnViewDisplayed> m_DisplayCalls;
    eSceneMode m_CurrentLoadSceneMode = eSceneMode::ADDITIVE;
    std::shared_ptr<const ViewNode> m_ViewNodeOnActionTriggered;
    std::vector<sQueuedAction> m_QueuedActions;
    // Counts the changes, so that one can tell whether another has overtaken it.
    int m_NbDisplays = 0;
    // The lowest screen of the stack that the latest change took away.
    std::string m_HomeViewKey;

    bool m_IsAndroidBackButtonEnabled = true;
    // The frame that the latest change ended in.
    std::uint64_t m_DisplayedAt = 0;
    Holds<sBackKey> m_BackKey;

    OnViewDisplayed m_OnFinishLaunching;
    std::string m_ActionOnLaunch;
    Parameters m_ActionParamOnLaunch;

    Ref<LoadingScreen> m_LoadingTemplate, m_LoadingScreen;
    Ref<SceneObject> m_OverlayTemplate, m_OverlayInstance;
};
}
