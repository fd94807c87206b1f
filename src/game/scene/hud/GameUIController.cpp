/*
 * Sets up the HUD and passes on what the controls, the screen and the board report. Initialize
 * loads the tray first, because later steps use its controllers, then readies the panels,
 * subscribes to their news and at last raises m_OnInitializationDone. From then on events drive
 * everything: OnNotify sorts the news of observed controls, while delegates bring fingers and
 * pieces. The handlers either answer by themselves or hand over to the methods that switch modes.
 * OnDestroy takes the registrations with ToolProvider and the layouts back.
 */
#include "game/scene/hud/GameUIController.h"

#include "ads/AdvertisementHelper.h"
#include "core/notifications/Notification.h"
#include "core/time/StoppableRoutine.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/blueprints/BluePrintCompletionCheckMark.h"
#include "game/builder/blueprints/BlueprintController.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/builder/set/BuilderModeThemeHandler.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/BuilderTrayData.h"
#include "game/builder/tray/BuilderTrayLayoutHandler.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/tables/EventData.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/scene/hud/GearPanel.h"
#include "game/scene/hud/ReturnPanel.h"
#include "game/scene/hud/ShowcaseUIHandler.h"
#include "game/scene/hud/SkipFtuxPanel.h"
#include "game/scene/hud/TrainButtonsPanelController.h"
#include "game/scene/hud/TrainProjectionController.h"
#include "game/scene/hud/TrainSpeedControlPanel.h"
#include "game/scene/hud/UITouchHandler.h"
#include "game/scene/hud/Whistle.h"
#include "game/scene/hud/WhistlePanel.h"
#include "game/scene/room/ARController.h"
#include "game/scene/room/ARUIController.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/trains/camera/InterCameraTransitionBehaviour.h"
#include "game/trains/camera/NavigationHandler.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
// The tray and its tabs aren't among these fields, as LoadTray fetches both at run time. Nothing
// may use them before it has run.
ENGINE_FIELDS(GameUIController, m_UITouchHandler, m_TrainButtonPanelController, m_NavigationHandler, m_TrainSpeedControllerPanel,
              m_BuilderLayoutHandler, m_ReturnPanel, m_SkipFtuxPanel, m_TrainProjectionController, m_GearPanel, m_WhistlePanel,
              m_TransitionCamera, m_BluePrintCheckMark, m_TransitionAudioSource, m_ShowcaseUIHandler, m_GotoNavigationModeCameraBehaviour,
              m_GotoBuilderModeCameraBehaviour, m_ColorThemedUIElements, m_Fader)

using Global::EventData::TouchEvents;

// With hideTrayOnStart the key to the room stays away too, until something calls ShowARPanel.
void GameUIController::Initialize(eGridObjectType displayedId, bool hideTrayOnStart)
{
    AdvertisementHelper::PreloadAdvertisement("ActivityTab");
    // Done before the parts are initialized, so that one that asks ToolProvider for the HUD gets
    // this one.
    ToolProvider::SetGameUIController(this);
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    builderMode->GetTrainController()->RegisterObserver(this);

    // A scene opened without a wish for a certain tray starts with the tracks: NONE becomes TRACK.
    LoadTray(displayedId == eGridObjectType::NONE ? eGridObjectType::TRACK : displayedId, hideTrayOnStart);
    m_UITouchHandler->Initialize();
    m_TrainButtonPanelController->Initialize();
    m_NavigationHandler->Initialize();
    m_TrainSpeedControllerPanel->Initialize();
    m_ReturnPanel->Initialize();
    m_SkipFtuxPanel->Initialize();
    // Subscribed before the call to Initialize, so portraits that are ready at once aren't missed.
    m_TrainProjectionController->m_OnPortraitsReady.AddOnce(this, &GameUIController::OnTrainRenderTexturesGenerated);
    m_TrainProjectionController->Initialize();
    m_GearPanel->Initialize();
    m_WhistlePanel->Deactivate();
    m_WhistlePanel->GetWhistle()->m_OnBlown.AddOnce(this, &GameUIController::OnWhistleBlown);
    if (!hideTrayOnStart)
        ShowARPanel();
    m_TransitionCamera->SetEnabled(false);

    m_TrayTabsController->RegisterObserver(this);
    m_TrainButtonPanelController->RegisterObserver(this);
    m_ReturnPanel->RegisterObserver(this);
    ListenToScreen();
    ListenToBoard();
    // A blueprint doesn't start the gear timer here, only a free layout does.
    if (!builderMode->IsBlueprint())
        builderMode->GetGearSpawner()->StartTimer();
    // The other way round than above: here the camera observes this controller.
    RegisterObserver(builderMode->GetBuilderCamera());
    m_BluePrintCheckMark->Initialize();
    m_ShowcaseUIHandler->Initialize();
    // A copy, so that the room's controls can be added for the theme without growing the member
    // list itself.
    std::vector<Ref<ColorRampBlendHandler>> themed = m_ColorThemedUIElements;
    if (!ARController::IsInstanceNull() && ARController::Instance()->IsSupported())
        for (const Ref<ColorRampBlendHandler>& control : ARController::Instance()->GetARUIController()->UIColorRampHandlers())
            themed.push_back(control);
    builderMode->ThemeHandler()->SetUIColorRampHandlers(themed);
    // Raised last, so that listeners find tray, panels and subscriptions ready.
    m_OnInitializationDone.Raise();
}

void GameUIController::LoadTray(eGridObjectType displayedId, bool hideTrayOnStart)
{
    const Ref<BuilderTrayData> tray = m_BuilderLayoutHandler->LoadBuilderTray();
    m_TrayController = tray->GetTrayController();
    m_TrayTabsController = tray->GetTrayTabsController();
    // ToolProvider and the garbage bin get the tray before it is initialized, so its items can
    // already rely on both.
    ToolProvider::SetTray(m_TrayController, m_TrayController->ScrollItemController(), m_TrayTabsController);
    m_GarbageBin.Initialize(tray->TrashBinSprite(), tray->TrashBinTopLeftAnchor(), tray->TrashBinBottomRightAnchor(), m_TrayController,
                            m_TrayTabsController);
    m_TrayController->Initialize(displayedId, hideTrayOnStart);
    m_TrayTabsController->Initialize(displayedId);
}

void GameUIController::OnDestroy()
{
    // Another controller may have registered itself in the meantime. Its entry must stay, so only
    // the own one is cleared.
    if (ToolProvider::GetGameUIController() == Ref(this))
        ToolProvider::SetGameUIController({});
    ToolProvider::UnRegisterObserverFromAllBuilderModes(this);
    // Also ends the fader's tween, which would otherwise run on for an object that is gone.
    Tweens::KillOf(this);
    Super::OnDestroy();
}

void GameUIController::OnAppFocus(bool isFocused)
{
    // A drag can end while the app is in the background, without its release being seen here. The
    // bin would then stay on the screen with no piece to throw away.
    if (isFocused && m_GarbageBin.IsActive())
        m_GarbageBin.Hide();
}

eGridObjectType GameUIController::CurrentTrayID() const { return m_TrayController->CurrentTrayID(); }

// Unlike HideAllPanels, it leaves tray and tabs as they are, so the child can still take pieces.
void GameUIController::SetFtuxUI()
{
    m_ReturnPanel->Close();
    HideARPanel();
    m_TrainButtonPanelController->ClosePanel();
}

// Closes panels without asking whether they are open. While building, for example, it also closes
// the speed panel, so each of them has to bear being closed twice. It also serves as the answer to
// a blueprint's celebration.
void GameUIController::HideAllPanels()
{
    m_TrayController->CloseTray();
    m_TrayTabsController->CloseTabsPanel();
    m_TrainSpeedControllerPanel->ClosePanel();
    m_TrainButtonPanelController->ClosePanel();
    m_ReturnPanel->Close();
    m_SkipFtuxPanel->Close();
    HideARPanel();
    m_ShowcaseUIHandler->HideAllPanels();
}

// What the controls report

void GameUIController::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    // News comes in two shapes: the tabs send a bare tray type, the others an sNotification. That
    // is why news is tested before its key is read.
    const auto news = arguments.Get<sNotification>();
    // Any news of the trains but a change of speed renews the list of portraits, and
    // OnTrainRenderTexturesGenerated then brings the buttons up to date. A speed change leaves
    // that list as it is. An engine button whose message carries no engine counts as NONE.
    if (const auto tray = arguments.Get<eGridObjectType>(); tray && Cast<TrayTabsController>(subject))
        OnTabPressed(*tray);
    else if (news && Cast<TrainController>(subject) && news->Key != TrainController::TRAIN_SPEED_CHANGED_KEY)
        m_TrainProjectionController->UpdateTrainList(ToolProvider::GetCurrentBuilderMode()->GetTrainController()->EnginesOnGridIds());
    else if (news && news->Key == TrainButtonsPanelController::BUTTON_PRESSED_KEY)
        OnEngineButtonPressed(news->Get<eEngineId>(0).value_or(eEngineId::NONE));
    else if (news && news->Key == ReturnPanel::RETURN_BUTTON_PRESSED_KEY)
        OnReturnPanelPressed();
}

void GameUIController::OnTabPressed(eGridObjectType tray)
{
    // Closed from an accepted tap until the tray has refreshed. Of two quick taps on different
    // tabs, the second is dropped here.
    if (!IsListeningToTrayTabs())
        return;
    if (tray == CurrentTrayID())
    {
        // A tap on the tab that is already chosen only brings a hidden tray back. It doesn't load
        // the tray again.
        if (m_TrayController->IsHidden())
            m_TrayController->OpenTray();
        return;
    }
    // Pieces still being dragged are cleared before the tray changes under them.
    ToolProvider::GetCurrentBuilderMode()->ClearAllDraggedObjects();
    if (!IsTutorialStepActive())
    {
        // One change after the other. A tray that is just going is back at once.
        SetListeningToTrayTabs(false);
        m_TrayTabsController->SetTabTouchBlockerStatus(true);
        // Has to be hooked up before ChangeTray. If the refresh were missed, the tabs would stay
        // blocked.
        m_TrayController->m_OnTrayRefreshed.AddOnce(this, &GameUIController::OnTrayRefreshed);
    }
    m_TrayController->ChangeTray(tray, false, false);
    AdvertisementHelper::ShowAdvertisement("ActivityTab");
}

// Lifts both locks that OnTabPressed has set. A change of tray during a tutorial step sets none.
void GameUIController::OnTrayRefreshed()
{
    SetListeningToTrayTabs(true);
    m_TrayTabsController->SetTabTouchBlockerStatus(false);
}

void GameUIController::OnTrainRenderTexturesGenerated()
{
    // Portraits are made for the engines on the grid, but buttons only for those on the track. An
    // engine that stands off the track has its picture ready and gets no button.
    m_TrainButtonPanelController->UpdateTrainPanels(ToolProvider::GetCurrentBuilderMode()->GetTrainController()->EnginesOnTrackIds(),
                                                    *m_TrainProjectionController);
    // They may have changed places.
    m_TrainButtonPanelController->SetSelectedButton(CurrentNavigationModeEngineId());
}

// Fingers on the empty screen turn the view while the child drives. While it builds, they keep the camera from showing the layout by
// itself.

void GameUIController::ListenToScreen()
{
    m_UITouchHandler->m_ScreenTouchDownDelegate.Add(this, &GameUIController::OnScreenTouchDown);
    m_UITouchHandler->m_ScreenDraggedDelegate.Add(this, &GameUIController::OnScreenDragged);
    m_UITouchHandler->m_ScreenReleaseDelegate.Add(this, &GameUIController::OnScreenRelease);
}

void GameUIController::ListenToBoard()
{
    // The subscriptions go to the layout that is current at this moment. They don't move along if
    // another one becomes current later.
    const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode();
    layout->m_OnGridObjectAttached.AddOnce(this, &GameUIController::OnGridObjectAttached);
    layout->m_OnGridObjectDragged.AddOnce(this, &GameUIController::OnGridObjectDragged);
    layout->m_OnGridObjectReleased.AddOnce(this, &GameUIController::OnGridObjectReleased);
    layout->m_OnGridObjectClicked.AddOnce(this, &GameUIController::OnGridObjectClicked);
    layout->GetTrainController()->m_OnTrainCrashed.AddOnce(this, &GameUIController::OnTrainCrash);
    layout->GetBuilderCamera()->m_OnShowCase.AddOnce(this, &GameUIController::OnShowCase);
    layout->GetBuilderCamera()->m_OnPinchStarted.AddOnce(this, &GameUIController::OnPinchStarted);
    // BlueprintController is asked only in a blueprint. Its celebration clears the HUD, and the
    // prize then brings the bag.
    if (layout->IsBlueprint())
    {
        BlueprintController::Instance()->m_OnCelebrated.AddOnce(this, &GameUIController::HideAllPanels);
        BlueprintController::Instance()->m_OnPrizeDue.AddOnce(this, &GameUIController::ActivateBag);
    }
}

// The camera decides about both ways: true begins the show and false ends it on the board.
void GameUIController::OnShowCase(bool isShown)
{
    if (!isShown)
        return GotoBuildMode();
    GoToShowCaseMode();
    m_TrayController->ScrollItemController()->StopHint(true);
}

void GameUIController::OnPinchStarted() { m_TrayController->ScrollItemController()->StopHint(false); }

// The child needs no hint any more.
void GameUIController::OnGridObjectAttached(Ref<GridObject>)
{
    // The list of items can be missing, so it is tested first. During the tutorial the hint stays,
    // even when a piece has been attached.
    if (const Ref<BuilderScrollItemController> items = m_TrayController->ScrollItemController();
        items && GenericFunctions::IsTutorialOver())
        items->StopHint(true);
}

void GameUIController::OnGridObjectDragged(Ref<GridObject> gridObject)
{
    // Hovering is checked with the finger's position and not the piece's.
    OnGridObjectHovered(gridObject->Hand().CurrentTouchEvent().m_Position, gridObject);
    const Ref<BuilderScrollItemController> items = m_TrayController->ScrollItemController();
    if (items && gridObject->IsOnHighlightLayer() && !items->HintIsDragStarted())
        items->StopHint(false);
}

// The tray leads the child to the piece that a ghost stands for.
void GameUIController::OnGridObjectClicked(Ref<GridObject> gridObject)
{
    // In a blueprint the ghosts are the plan itself, so a tap on one doesn't lead to the tray.
    if (!gridObject->IsInGhostState() || ToolProvider::GetCurrentBuilderMode()->IsBlueprint())
        return;
    m_TrayTabsController->SwitchToTab(eGridObjectType::TRACK, false, false);
    // Only the id goes along, as the routine runs over several frames and the ghost may be gone by
    // then.
    Start(ShowInTray(gridObject->ObjectID()));
}

// Waits until the tray is visible, scrolls to the item and highlights it once the scrolling has
// stopped. It gives up quietly if there is no list of items.
Routine GameUIController::ShowInTray(std::string itemId)
{
    constexpr float VELOCITY = 2000;
    co_yield WaitIfPaused(true);
    while (m_TrayController->IsHidden())
        co_yield WaitIfPaused(true);
    // Fetched only after the wait, since the switch of tabs may still have been under way.
    const Ref<BuilderScrollItemController> items = m_TrayController->ScrollItemController();
    if (!items)
        co_return;
    items->ScrollTo(VELOCITY, itemId, true, false);
    // The list may vanish while it scrolls, so it is tested in each round and again before the
    // highlight.
    while (items && items->IsScrolling())
        co_yield WaitIfPaused(true);
    if (items)
        items->Highlight(itemId);
}

void GameUIController::OnScreenTouchDown(Vector2)
{
    // A finger on the screen stops the inactivity count, and OnScreenRelease starts it again.
    // While driving, neither touches it.
    if (GameMode() != eGameMode::NAVIGATION_MODE)
        TellInactivity(TouchEvents::STOP_INACTIVITY);
}

void GameUIController::OnScreenDragged(Vector2 delta)
{
    // While building, a drag on the empty screen isn't handled here.
    if (GameMode() == eGameMode::NAVIGATION_MODE)
        m_NavigationHandler->OnScreenDragged(delta);
}

void GameUIController::OnScreenRelease(Vector2)
{
    if (GameMode() == eGameMode::NAVIGATION_MODE)
        m_NavigationHandler->OnScreenRelease();
    else
        TellInactivity(TouchEvents::START_INACTIVITY);
}
}
