#include "ui/flow/FlowManager.h"

#include "core/touch/TouchManager.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/SoftChange.h"

// The change from one screen to another: the departing ones leave the stack, the scene of the next is loaded, and the
// screen is placed, dimmed behind and opened.

namespace game
{
void FlowManager::StartDisplay(const Parameters& parameters)
{
    if (m_CurrentActionNode)
        Start(DisplayView(m_CurrentActionNode, parameters, m_CurrentLoadSceneMode));
}

Routine FlowManager::DisplayView(std::shared_ptr<const ActionNode> action, Parameters parameters, eSceneMode loadingMode)
{
    if (m_IsLoading)
        co_return;
    m_IsLoading = true;
    const int number = ++m_NbDisplays;
    const auto target = FindView(action->View);
    if (const auto node = CurrentViewNode())
        LastActiveViewKey = node->Key;
    if (action->Loading)
        ShowLoading(parameters);
    while (action->Loading && m_LoadingScreen && m_LoadingScreen->IsBusy())
        co_yield NextFrame();

    const Ref<View> top = CurrentView();
    m_HomeViewKey = top ? m_ViewStack.Views().front()->Key() : "";
    if (!target)
    {
        PopView(false);
        RefreshOverlay(*action, nullptr);
    }
    else if (CurrentView())
    {
        PopDeparting(*action, *target);
        if (action->Loading)
        {
            // Two heavy scenes are never held together.
            RefreshOverlay(*action, target.get());
            co_yield ReleaseUnused();
        }
    }
    const bool isUncovered = CurrentView() != top;

    const bool isLoaded = target && (!CurrentView() || CurrentView()->Key() != target->Key || action->Reload);
    if (isLoaded)
        co_yield LoadView(action, target, parameters, loadingMode);
    if (top && (isLoaded || isUncovered) && !action->Loading)
        SoftChange::Begin();
    DestroyViewToPop();
    if (!action->Loading)
    {
        RefreshOverlay(*action, target.get());
        ReleaseUnused();
    }
    m_IsTriggeringAction = m_IsLoading = false;

    const Ref<View> view = CurrentView();
    const bool isShown = view && (!target || view->Key() == target->Key);
    const Parameters all = isShown ? DisplayParameters(parameters) : Parameters();
    if (isShown)
        MakeReady(view, all, isLoaded);
    if (action->Loading)
        co_yield HideLoadingScreen();
    // While the loading screen went, an action may have led on already, or even there and back.
    if (number != m_NbDisplays || view != CurrentView() || IsBusy())
        co_return;
    if (!isShown)
        GiveUpDisplay(action->View);
    // A change that was overtaken may have left it covered.
    else if (isUncovered || view->m_IsUnopened || view->State() == View::eStateId::FOCUS_LOST)
        Enter(view, all);
    else
        Answer(view, action->Key, all);
    if (isShown)
        Guarded(this, "NotifyObservers", [&] { NotifyObservers(all); });
    CheckForQueuedActions();
}

void FlowManager::MakeReady(Ref<View> view, const Parameters& parameters, bool isLoaded)
{
    if (!CameraManager::IsInstanceNull())
        if (const auto setup = CameraManager::Instance()->CameraSetup())
            Guarded(this, "RefreshCamerasForScene", [&] { setup->RefreshCamerasForScene(view->Key()); });
    if (isLoaded)
        Guarded(&*view, "OnViewLoaded", [&] { view->OnViewLoaded(parameters); });
}

void FlowManager::Answer(Ref<View> view, const std::string& action, const Parameters& parameters)
{
    // The screen may answer with an action that has a call of its own.
    auto calls = std::exchange(m_DisplayCalls, {});
    Guarded(&*view, "HandleAction", [&] { view->HandleAction(action, parameters); });
    FinishDisplay(std::move(calls));
}

Parameters FlowManager::DisplayParameters(const Parameters& parameters) const
{
    Parameters all{{ActionNode::FROM_PARAM, LastActiveViewKey}};
    for (const auto& [key, value] : parameters)
        AddParameter(all, key, value);
    if (const auto node = CurrentViewNode())
        for (const auto& [key, value] : node->m_Parameters)
            AddParameter(all, key, value);
    return all;
}

Routine FlowManager::LoadView(std::shared_ptr<const ActionNode> action, std::shared_ptr<const ViewNode> target, Parameters parameters,
                              eSceneMode loadingMode)
{
    if (!CurrentView())
    {
        Screen::TakeNextShape();
        // The cameras outlive the screens.
        if (!CameraManager::IsInstanceNull())
            CameraManager::Instance()->RecalculateAspect();
    }
    Ref<Scene> scene;
    if (CurrentView() || action->Loading)
    {
        const SceneLoad load = World::Current().LoadSceneInBackground(target->Name, loadingMode);
        co_yield load;
        scene = load.m_Scene;
    }
    else
    {
        // Nothing is on the display yet, so the first screen may as well hold it up.
        scene = World::Current().LoadScene(target->Name, loadingMode);
        co_yield NextFrame();
    }

    // In this very scene: a screen that is loaded anew is there twice for a moment.
    Ref<View> view;
    for (const Ref<View>& found : scene ? scene->GetAll<View>() : std::vector<Ref<View>>())
        if (found->Owner()->Name() == target->Name)
            view = found;
    if (!view)
    {
        LogError("Couldn't find the SceneObject " + target->Name +
                 ", make sure the view name matches the SceneObject name in the Engine scene");
        if (scene)
            World::Current().UnloadScene(scene);
        co_return;
    }

    view->SetKey(target->Key);
    Guarded(&*view, "OnViewLoading", [&] { view->OnViewLoading(parameters); });
    while (view && view->IsLoading())
        co_yield NextFrame();
    if (!view)
        co_return;
    const sFlowSettings& settings = Settings();
    if (action->Reposition)
        view->Owner()->SetLocalPosition(
            {0, 0, action->Popup ? settings.m_PopupDepth + settings.m_PopupDepthOffset * float(m_ViewStack.Count()) : 0});
    m_ViewStack.Push(view);
    view->m_IsUnopened = true;
    view->m_IsDimming = action->Popup && action->Overlay;
}

// A change that has shown nothing leaves the app as it was: the child can still touch and go back.
void FlowManager::GiveUpDisplay(const std::string& missingViewKey)
{
    m_DisplayCalls.clear();
    const Ref<View> view = CurrentView();
    if (view && view->State() == View::eStateId::FOCUS_LOST)
        Enter(view, DisplayParameters({}));
    // The screens that the child came from have gone already, so the one below all others is loaded anew.
    else if (!view && !missingViewKey.empty() && missingViewKey != m_HomeViewKey && FindView(m_HomeViewKey))
        ShowFirst(m_HomeViewKey);
    // The only one has closed, such as a card that somebody tried the game with.
    else if (!view && missingViewKey.empty() && m_HomeViewKey != m_InitialViewKey)
        ShowFirst(m_InitialViewKey);
    else
        FinishDisplay();
}

void FlowManager::FinishDisplay(std::vector<OnViewDisplayed> calls)
{
    m_DisplayedAt = World::Current().FrameCount();
    for (const OnViewDisplayed& call : calls)
        Guarded(this, "the call after a screen is shown", call);
    // Unless the callback has led on: touches rest until that is over.
    if (!IsBusy())
        TouchManager::Release("change of screens");
}

// Screens that go

void FlowManager::PopDeparting(const ActionNode& action, const ViewNode& target)
{
    const int place = m_ViewStack.IndexOf(target.Key);
    while (place >= 0 && int(m_ViewStack.Count()) > place + 1)
        PopView(action.Loading);

    if (CurrentView()->Key() == target.Key)
    {
        // Those below it have closed, too.
        while (action.UnstackAllPopup && m_ViewStack.Count() > 2)
            TakeView(m_ViewStack.Count() - 2, action.Loading);
        if (action.Reload)
            PopView(action.Loading);
        return;
    }
    const std::size_t count = m_ViewStack.Count();
    const std::size_t staying = !action.Popup                              ? 0
                                : action.UnstackAllPopup                   ? 1
                                : action.UnstackPreviousPopup && count > 1 ? count - 1
                                                                           : count;
    while (m_ViewStack.Count() > staying)
        PopView(action.Loading);
    if (action.Popup && staying < count)
        RefreshOverlay(action, &target);
}

void FlowManager::TakeView(std::size_t place, bool destroyNow)
{
    const Ref<View> view = m_ViewStack.Take(place);
    if (!view)
        return;
    // Some go without their closing steps.
    view->EndTelemetry();
    m_ViewToPopStack.Push(view);
    if (destroyNow)
        DestroyViewToPop();
}

void FlowManager::DestroyViewToPop()
{
    while (const Ref<View> view = m_ViewToPopStack.Pop())
    {
        view->Owner()->SetActiveOfAll(false);
        World::Current().UnloadScene(view->Owner()->GetScene());
    }
}

// What lies before and behind them

void FlowManager::SetLoadingScreen(Ref<LoadingScreen> screen)
{
    if (m_LoadingScreen && m_LoadingScreen != screen)
    {
        LogWarning("Tried to set a new loading screen while the previous was not destroyed");
        Destroy(m_LoadingScreen->Owner());
    }
    m_LoadingScreen = screen;
}

void FlowManager::ShowLoading(const Parameters& flowParameters)
{
    if (!m_LoadingScreen && m_LoadingTemplate)
        m_LoadingScreen = Instantiate(m_LoadingTemplate);
    if (!m_LoadingScreen)
        return;
    m_LoadingScreen->Owner()->AttachKeepingWorld(Owner());
    m_LoadingScreen->Owner()->SetLocalPosition({0, 0, Settings().m_LoadingDepth});
    m_LoadingScreen->Show(OnLoadingScreenShown, flowParameters);
}

Routine FlowManager::HideLoadingScreen()
{
    const bool isGoing = m_LoadingScreen && m_LoadingScreen->DestroyOnHidden();
    if (m_LoadingScreen)
        m_LoadingScreen->Hide(OnLoadingScreenHidden);
    while (m_LoadingScreen && m_LoadingScreen->IsBusy())
        co_yield NextFrame();
    if (!isGoing)
        co_return;
    m_LoadingScreen = nullptr;
    co_yield ReleaseUnused();
}

// Between the top screen and what it covers.
void FlowManager::RefreshOverlay(const ActionNode& action, const ViewNode* viewNode)
{
    const sFlowSettings& settings = Settings();
    std::optional<float> offset = viewNode ? viewNode->OverlayOffset : std::nullopt;
    if (!offset && settings.m_HasOverlayOffset)
        offset = settings.m_OverlayOffset;
    float depth = settings.m_OverlayDepth;
    if (offset && CurrentView())
        depth = std::min(depth, CurrentView()->Owner()->LocalPosition().z + *offset);

    const bool isWanted =
        (action.Popup && action.Overlay) || std::ranges::any_of(m_ViewStack.Views(), [](Ref<View> view) { return view->m_IsDimming; });
    if (isWanted && !m_OverlayInstance && m_OverlayTemplate)
        m_OverlayInstance = Instantiate(m_OverlayTemplate, Ref(Owner()));
    if (!m_OverlayInstance)
        return;
    if (isWanted)
        m_OverlayInstance->SetLocalPosition({0, 0, depth});
    m_OverlayInstance->SetActiveOfAll(isWanted);
}
}
