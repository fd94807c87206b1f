/*
 * Decides which screens go and which one comes when an action is triggered. TriggerAction finds
 * the action, asks the current screen for leave and passes on to CloseOrChange, which has the
 * affected screens close or lose focus. When the last has reported, StartDisplay begins the
 * change; once the new screen has opened or regained focus, FinishDisplay ends it. Actions that
 * arrive meanwhile wait in a queue if they are marked for it. A flow has to be read by Initialize
 * before a launch can show anything.
 */
#include "ui/flow/FlowManager.h"

#include "core/touch/TouchManager.h"
#include "engine/base/Milestones.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextAsset.h"

namespace game
{
ENGINE_FIELDS(FlowManager, m_IsIgnoringTouches, &FlowManager::OnAppleTVBackButton, &FlowManager::OnOrientationChange)

namespace
{
PerRun<sFlowSettings> s_Settings;
// Good for one launch: Launch empties it as it reads it.
PerRun<std::string> s_FirstScreen;
}

void FlowManager::OnCreate()
{
    Super::OnCreate();
    // It is passed on as FROM_PARAM, so the first screen hears of no screen before it.
    LastActiveViewKey.clear();
}

sFlowManagerXMLData FlowManager::Load(const std::string& path)
{
    // The namespace is needed, as the plain name would find this class's own Load.
    if (const auto text = engine::Load<TextAsset>(path))
        return ReadFlow(text->Text(), *s_Settings);
    LogError("There is no flow file \"" + path + "\", so the app has no screens");
    return {};
}

const sFlowSettings& FlowManager::Settings() { return *s_Settings; }

// The first value wins, so the order of calls decides: whoever adds earlier overrules those that
// come later.
void FlowManager::AddParameter(Parameters& parameters, const std::string& key, const Value& newValue)
{
    if (!parameters.try_emplace(key, newValue).second)
        LogInfo("Tried to add the parameter " + key + " twice; the first value stays");
}

void FlowManager::Initialize(const std::string& path, const std::string& initialViewKey)
{
    // Either argument may be empty and then keeps what is there: LeaveScene passes no path,
    // LaunchWithAction no key. A path that cannot be read does replace the old screens, with none.
    if (!path.empty())
    {
        sFlowManagerXMLData flow = Load(path);
        m_Views = std::move(flow.views);
        m_FlowActions = std::move(flow.flowActions);
        m_IsTriggeringAction = m_IsLoading = false;
    }
    if (!initialViewKey.empty())
        m_InitialViewKey = initialViewKey;
}

void FlowManager::Launch()
{
    if (m_InitialViewKey.empty())
        return LogError("Cannot launch flow. m_InitialViewKey is null/empty. Was Initialize() called?");
    const std::string wanted = std::exchange(*s_FirstScreen, {});
    // A wish for an unknown screen is logged with the known keys, and the initial screen is shown
    // instead.
    if (!wanted.empty() && !FindView(wanted))
    {
        std::string known;
        for (const auto& [key, view] : m_Views)
            known += " " + key;
        LogError("There is no screen " + wanted + ", but these:" + known);
    }
    ShowFirst(FindView(wanted) ? wanted : m_InitialViewKey);
}

void FlowManager::SetFirstScreen(std::string viewKey) { *s_FirstScreen = std::move(viewKey); }

void FlowManager::Launch(const std::string& path, const std::string& initialViewKey)
{
    Initialize(path, initialViewKey);
    Launch();
}

void FlowManager::ShowFirst(const std::string& viewKey)
{
    if (!FindView(viewKey))
        return LogError("The first screen, \"" + viewKey + "\", is not in the flow file");
    // An action made up on the spot, with no key. TriggerAction could not do this, since it
    // refuses while there is no current screen.
    m_CurrentActionNode = std::make_shared<ActionNode>("", viewKey);
    StartDisplay({});
}

void FlowManager::LaunchFromScene(Ref<Scene> scene)
{
    if (scene->Name() == "Initialization")
        return Launch();
    // Screens are found by the name of their scene here, not by their key. If several share a
    // scene, the first key in sorted order is taken.
    const auto found = std::find_if(m_Views.begin(), m_Views.end(), [&](const auto& entry) { return entry.second->Name == scene->Name(); });
    if (found == m_Views.end())
        return LogWarning("The app was started in the scene \"" + scene->Name() + "\", which belongs to no screen");
    Start(LeaveScene(scene, found->first));
}

// The scene that the app was started in goes first, so that its screen is loaded as any other.
Routine FlowManager::LeaveScene(Ref<Scene> scene, std::string viewKey)
{
    // An empty scene takes over as the active one, so that the old one can be unloaded before the
    // launch.
    const Ref<Scene> between = World::Current().CreateScene("FlowManager");
    World::Current().SetActiveScene(between);
    co_yield World::Current().UnloadScene(scene);
    // The empty path keeps the flow that was read already; only the initial screen changes.
    Launch({}, viewKey);
    World::Current().UnloadScene(between);
    ReleaseUnused();
}

void FlowManager::LaunchWithAction(const std::string& path, const std::string& initialViewKey, bool clearViews,
                                   OnViewDisplayed onViewDisplayed, std::string actionOnLoaded, Parameters actionParameters)
{
    // The initial screen stays as it was. GiveUpDisplay can return to it once the screen launched
    // here has closed.
    Initialize(path, {});
    m_OnFinishLaunching = std::move(onViewDisplayed);
    m_ActionOnLaunch = std::move(actionOnLoaded);
    m_ActionParamOnLaunch = std::move(actionParameters);
    if (clearViews)
    {
        while (m_ViewStack.Count() > 0)
            PopView(true);
        if (m_OverlayInstance)
            m_OverlayInstance->SetActiveOfAll(false);
    }
    // Replaces the calls still due from an earlier change instead of joining them.
    m_DisplayCalls = {Bind(this, &FlowManager::OnFinishLaunching)};
    ShowFirst(initialViewKey);
}

void FlowManager::OnFinishLaunching()
{
    if (const auto finished = std::exchange(m_OnFinishLaunching, {}))
        finished();
    // The action had to wait until now, because TriggerAction needs a screen to start from. The
    // callback has run before it.
    const std::string action = std::exchange(m_ActionOnLaunch, {});
    const Parameters parameters = std::exchange(m_ActionParamOnLaunch, {});
    if (!action.empty())
        TriggerAction(action, parameters);
}

// Actions

std::shared_ptr<const ViewNode> FlowManager::FindView(std::string_view viewKey) const
{
    const auto found = m_Views.find(viewKey);
    return found == m_Views.end() ? nullptr : found->second;
}

std::shared_ptr<const ViewNode> FlowManager::CurrentViewNode() const
{
    const Ref<View> view = CurrentView();
    // Null if nothing is shown, but also if the flow was replaced and no longer knows the key of
    // the screen on top.
    return view ? FindView(view->Key()) : nullptr;
}

// The screen's own come first.
std::shared_ptr<const ActionNode> FlowManager::FindAction(const ViewNode* node, std::string_view actionKey) const
{
    if (node)
        if (const auto own = node->m_Actions.find(actionKey); own != node->m_Actions.end())
            return own->second;
    const auto found = m_FlowActions.find(actionKey);
    return found == m_FlowActions.end() ? nullptr : found->second;
}

bool FlowManager::Refuse(const std::string& actionKey, const std::string& reason)
{
    LogWarning("Can't trigger the action " + actionKey + reason);
    // The refusals in TriggerAction pass through here, so that none leaves the flag up.
    m_IsTriggeringAction = false;
    return false;
}

// True means that the change has begun, not that the screen is there; onViewDisplayed tells that.
// False covers a refused action as well as one that is queued for later.
bool FlowManager::TriggerAction(const std::string& actionKey, const Parameters& parameters, OnViewDisplayed onViewDisplayed,
                                eSceneMode loadingMode)
{
    if (IsBusy())
    {
        KeepForLater({actionKey, parameters, std::move(onViewDisplayed), loadingMode, nullptr});
        return false;
    }
    m_IsTriggeringAction = true;
    const auto node = CurrentViewNode();
    if (!node)
        return Refuse(actionKey, " as the current view is null");
    const auto action = FindAction(node.get(), actionKey);
    if (!action)
        return Refuse(actionKey, " as it isn't defined in the view " + node->Key);
    LastUsedActionKey = action->Key;
    if (!action->View.empty() && !FindView(action->View))
        return Refuse(actionKey, " as the view " + action->View + " isn't defined");

    // What the caller passes goes in first and so overrules the action's own: with a level of 3
    // here and 1 in the flow, the screen gets 3.
    Parameters all = parameters;
    for (const auto& [key, value] : action->m_Parameters)
        AddParameter(all, key, value);
    // One that fails has no veto: nobody may be locked in.
    bool isAllowed = true;
    Guarded(&*CurrentView(), "OnTriggerAction", [&] { isAllowed = CurrentView()->OnTriggerAction(actionKey, all); });
    if (!isAllowed)
        return Refuse(actionKey, " as the current view " + node->Key + " canceled it in the virtual function OnTriggerAction");

    // Nothing refuses the action after this point, so touches can be held; FinishDisplay gives
    // them back.
    if (m_IsIgnoringTouches)
        TouchManager::Hold("change of screens", this);
    // KeepForLater looks here first, so an action triggered during the change is still found on
    // the screen that it came from.
    m_ViewNodeOnActionTriggered = node;
    // While a loading screen goes, the call of an earlier action may still be due. It holds if the screen is the same.
    if (action->View != node->Key)
        m_DisplayCalls.clear();
    if (onViewDisplayed)
        m_DisplayCalls.push_back(std::move(onViewDisplayed));
    m_CurrentActionNode = action;
    m_CurrentLoadSceneMode = loadingMode;
    CloseOrChange(all);
    m_IsTriggeringAction = false;
    return true;
}

// Screens that will go, or be covered, finish that first; the last of them to report starts the change.
void FlowManager::CloseOrChange(const Parameters& parameters)
{
    const auto action = m_CurrentActionNode;
    const int target = m_ViewStack.IndexOf(action->View);
    const bool isPlain = !action->View.empty() && !action->Popup && !action->UnstackAllPopup && !action->UnstackPreviousPopup;
    // A plain change to a new screen from a stack of two or more skips the closing steps.
    // DisplayView takes the old screens off the stack itself.
    if (target < 0 && m_ViewStack.Count() >= 2 && isPlain)
        return StartDisplay(parameters);

    std::vector<Ref<View>> leaving;
    for (std::size_t i = 0; i < m_ViewStack.Count(); ++i)
        if (const Ref<View>& view = m_ViewStack.Views()[i]; IsLeaving(*view, i, *action))
            leaving.push_back(view);
    if (!leaving.empty())
    {
        // Set in full before the first screen leaves. With three leaving, a screen that reports at
        // once brings it to 2, not to 0, and the change waits for the others.
        m_NbClosingViews = int(leaving.size());
        for (const Ref<View>& view : leaving)
            Leave(view, &View::CloseView, parameters);
    }
    else if (!action->View.empty() && CurrentView()->Key() != action->View)
    {
        // A screen that is merely covered stays on the stack and only loses focus. It reports
        // through the same counter.
        m_NbClosingViews = 1;
        Leave(CurrentView(), &View::LoseFocus, parameters);
    }
    else
        StartDisplay(parameters);
}

// A screen that fails in the middle of a step may never report. It counts as ready then, or the app would wait for ever.
void FlowManager::Leave(Ref<View> view, void (View::*step)(const Parameters&), const Parameters& parameters)
{
    const int count = m_NbClosingViews;
    // An unchanged count shows that the screen failed before it reported. If it reported first and
    // failed after, 2 has become 1 already, and a second report would count for a screen that is
    // still closing.
    if (!Guarded(&*view, "leaving the screen", [&] { ((*view).*step)(parameters); }) && m_NbClosingViews == count)
        OnViewClosedOrFocusLost(parameters);
}

void FlowManager::Enter(Ref<View> view, const Parameters& parameters)
{
    // A freshly loaded screen is opened once; from then on it only gains focus.
    const auto step = std::exchange(view->m_IsUnopened, false) ? &View::OpenView : &View::GainFocus;
    const int count = ++m_NbOpeningViews;
    if (!Guarded(&*view, "showing the screen", [&] { ((*view).*step)(parameters); }) && m_NbOpeningViews == count)
        OnViewOpenedOrFocusGained();
}

bool FlowManager::IsLeaving(const View& view, std::size_t index, const ActionNode& action) const
{
    const bool hasTarget = !action.View.empty(), isTop = index + 1 == m_ViewStack.Count(),
               isTarget = hasTarget && view.Key() == action.View;
    // The target stays where it is unless it is to be loaded anew.
    if (isTarget && !action.Reload)
        return false;
    const int target = hasTarget ? m_ViewStack.IndexOf(action.View) : -1;
    // Take a stack of menu, map and card. An action without a view closes the card only. A plain
    // one to the menu closes map and card, and a popup to the map closes just the card above it. A
    // new popup closes none by itself, the card with UnstackPreviousPopup, and map and card with
    // UnstackAllPopup.
    return (!action.Popup && (hasTarget || isTop)) || (isTop && (!hasTarget || action.UnstackPreviousPopup)) ||
           (action.UnstackAllPopup && index > 0) || isTarget || (target >= 0 && target < int(index));
}

void FlowManager::OnViewClosedOrFocusLost(const Parameters& parameters)
{
    m_NbClosingViews = std::max(0, m_NbClosingViews - 1);
    if (m_NbClosingViews == 0)
        StartDisplay(parameters);
}

void FlowManager::OnViewOpenedOrFocusGained()
{
    ReachMilestone("first view");
    // Never below zero, since Enter adds to what is left here and a surplus report would make the
    // next count too low.
    m_NbOpeningViews = std::max(0, m_NbOpeningViews - 1);
    if (m_NbOpeningViews == 0)
        FinishDisplay();
}

// Actions that had to wait

void FlowManager::KeepForLater(sQueuedAction queued)
{
    const auto find = [&](const ViewNode* node) { return node ? node->GetAction(queued.m_Key) : nullptr; };
    const ActionNode* action = find(m_ViewNodeOnActionTriggered.get());
    // Tied to that screen: CheckForQueuedActions triggers it only while the same screen is
    // current. Others are looked up on the current screen and among the flow's actions, and go
    // with whichever screen comes.
    if (action)
        queued.m_ViewNode = m_ViewNodeOnActionTriggered;
    else
        action = FindAction(CurrentViewNode().get(), queued.m_Key).get();
    // An action that is unknown or not marked for the queue is dropped without a log, and its
    // callback with it.
    if (action && action->Queue)
        m_QueuedActions.push_back(std::move(queued));
}

void FlowManager::CheckForQueuedActions()
{
    const auto node = CurrentViewNode();
    if (CurrentView() && CurrentView()->HandlesQueuedActions())
    {
        // Out of the queue before the first is triggered: it may lead here again, or queue more.
        std::vector<sQueuedAction> due;
        // The exchange empties the member before the loop, so actions for another screen can be
        // put back into it while the old list is walked.
        for (sQueuedAction& queued : std::exchange(m_QueuedActions, {}))
            (queued.m_ViewNode && queued.m_ViewNode != node ? m_QueuedActions : due).push_back(std::move(queued));
        for (const sQueuedAction& queued : due)
            TriggerAction(queued.m_Key, queued.m_Parameters, queued.m_OnViewDisplayed, queued.m_LoadingMode);
    }
    // Asked again, since the actions just triggered may have changed the screen.
    const auto shown = CurrentViewNode();
    // The setting is on by default, so whatever still waits now is dropped. Only a flow that turns
    // it off keeps actions for a later screen, unless the shown screen itself clears the queue.
    if (s_Settings->m_ClearActionQueue || (shown && shown->ClearActionQueue))
        m_QueuedActions.clear();
    m_ViewNodeOnActionTriggered = nullptr;
}

void FlowManager::SetActiveScene(Ref<View> view) { World::Current().SetActiveScene(view->Owner()->GetScene()); }

void FlowManager::ResetActiveScene()
{
    if (const Ref<Scene> first = World::Current().FindScene("Initialization"))
        World::Current().SetActiveScene(first);
}
}
