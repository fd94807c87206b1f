/*
 * Moves the game between building, the show, the room and the main menu, and keeps panels,
 * cameras, lights and sound in step with the mode. A switch to building, show or room sets the
 * mode before it touches the panels and raises m_OnModeSwitch after them. The show and the room
 * both come back through GotoBuildMode. The way home is a chain: OnReturnButtonFired hides the
 * panels, ZoomOut pulls the camera back, and its callback starts TransitionToMainMenu, which takes
 * the layout along and triggers the change of screen.
 */
#include "game/scene/hud/GameUIController.h"

#include "ads/AdvertisementHelper.h"
#include "audio/AudioManager.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "core/notifications/Notification.h"
#include "core/time/StoppableRoutine.h"
#include "core/touch/TouchManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/builder/blueprints/BlueprintController.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/guide/TrackHelper.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/hud/ReturnPanel.h"
#include "game/scene/hud/ShowcaseUIHandler.h"
#include "game/scene/hud/SkipFtuxPanel.h"
#include "game/scene/hud/SpeedLever.h"
#include "game/scene/hud/TrainButtonsPanelController.h"
#include "game/scene/hud/TrainSpeedControlPanel.h"
#include "game/scene/hud/WhistlePanel.h"
#include "game/scene/room/ARController.h"
#include "game/scene/room/ARToolsController.h"
#include "game/scene/room/ARUIController.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/trains/camera/NavigationHandler.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/saving/UserPreferences.h"
#include "ui/flow/FlowManager.h"
#include "ui/flow/HeldPicture.h"
#include "ui/loading/AutoLoader.h"

// The ways from one mode to another: to the board, behind an engine, around the finished layout, into the room, and home.

namespace game
{
using Global::EventData::TouchEvents;

namespace
{
// Asked for anew at each use and not stored, so a step works on whichever layout is current at
// that moment.
Ref<BuilderMode> Layout() { return ToolProvider::GetCurrentBuilderMode(); }
}

void GameUIController::OnModeSwitched()
{
    TouchManager::Release("flight to the board");
    Layout()->GetTrainController()->ManageTrainsMovingSFX();
}

// The driven engine is noted in three places: here, in the play state and on the lit button. They
// are cleared together, or one of them would still name an engine that nobody drives.
void GameUIController::ForgetDrivenEngine()
{
    m_SelectedBasicTrain = nullptr;
    PlayState::Now().m_DrivenEngine = eEngineId::NONE;
    m_TrainButtonPanelController->SetSelectedButton(eEngineId::NONE);
}

// Building

void GameUIController::OpenBuildPanels()
{
    m_TrayController->OpenTray();
    m_TrayTabsController->OpenTabsPanel();
    m_TrainButtonPanelController->OpenPanel();
    m_ReturnPanel->Open();
    ShowARPanel();
}

// The shared arrival on the board, used by the end of the show and by the way back from the room.
// The mode is set first, so whatever asks GameMode() during the later steps already gets
// BUILD_MODE.
void GameUIController::GotoBuildMode()
{
    SetGameMode(eGameMode::BUILD_MODE);
    ForgetDrivenEngine();
    m_NavigationHandler->DeactivateNavigationMode();
    Layout()->ActivateBuildMode(true);
    Layout()->SetBuilderCameraStatus(true);
    OpenBuildPanels();
    m_ReturnPanel->UpdateSprite();
    m_WhistlePanel->Deactivate();
    ToolProvider::SetAudioListener(eAudioListenerType::BUILDER_CAMERA);
    Layout()->GetGearSpawner()->ShowGearVisualOnGrid();
    // Takes back the STOP_INACTIVITY that GoToShowCaseMode and GoToARMode send when they leave the
    // board.
    TellInactivity(TouchEvents::START_INACTIVITY);
    m_OnModeSwitch.Raise(eGameMode::BUILD_MODE);
    OnModeSwitched();
}

// The show

void GameUIController::GoToShowCaseMode()
{
    // The panels are closed one by one because HideAllPanels would also hide those of
    // m_ShowcaseUIHandler.
    TellInactivity(TouchEvents::STOP_INACTIVITY);
    SetGameMode(eGameMode::SHOW_CASE_MODE);
    m_TrayController->CloseTray();
    m_TrayTabsController->CloseTabsPanel();
    m_TrainSpeedControllerPanel->ClosePanel();
    m_TrainButtonPanelController->ClosePanel();
    m_ReturnPanel->Close();
    HideARPanel();
    Layout()->GetGearSpawner()->HideGearOnGrid();
    m_OnModeSwitch.Raise(eGameMode::SHOW_CASE_MODE);
}

// In the child's own room

// The room keeps its key back by itself while it can't be entered, as from behind an engine.
void GameUIController::ShowARPanel()
{
    // The null test has to stand first: Instance() is asked about support only if there is one.
    if (ARController::IsInstanceNull() || !ARController::Instance()->IsSupported())
        return;
    const Ref<ARController> room = ARController::Instance();
    room->ShowARActivationUIPanel();
    if (const Ref<ARToolsController> tools = room->GetARToolsController())
        tools->GetTreasureHuntController()->CheckIfHuntPossible();
}

void GameUIController::HideARPanel()
{
    // Support isn't asked here as it is in ShowARPanel. Hiding needs no more than an existing
    // controller.
    if (!ARController::IsInstanceNull())
        ARController::Instance()->HideAllARUI();
}

// Needs an existing ARController, since it asks the instance without a test. If the room can't be
// entered, it returns before anything but the play state has changed, so the child simply stays
// where it is.
void GameUIController::GoToARMode()
{
    const Ref<ARController> room = ARController::Instance();
    const bool isPossible = room->IsARActivationPossible();
    // Written for a refusal too, so that no true from an earlier try is left behind.
    PlayState::Now().m_IsGoingToRoom = isPossible;
    if (!isPossible)
        return;
    // A finger that rests on a piece would carry it off there.
    TouchManager::CancelAllTouches();
    const Ref<BuilderMode> layout = Layout();
    // There, pieces have other places than on the board, and nothing is saved.
    layout->SaveGrid(true, false);
    // Kept in the layout for GoToBuilderModeFromARMode, which puts the anchor back at this very
    // place.
    layout->SetInitialBuilderModeAnchorLocalPosition(layout->Owner()->Parent()->LocalPosition());
    VOController::StopAllVoiceOvers();
    TellInactivity(TouchEvents::STOP_INACTIVITY);
    SetGameMode(eGameMode::AR_MODE);
    m_TrayController->CloseTray();
    m_TrayTabsController->CloseTabsPanel();
    m_TrainSpeedControllerPanel->ClosePanel();
    m_TrainButtonPanelController->ClosePanel();
    m_ReturnPanel->Close();

    // From here the board makes way for the room. GoToBuilderModeFromARMode turns light, shadow
    // receiver, board and terrain shadows back, and GotoBuildMode does so for the builder camera
    // and the audio listener. A step added here needs its opposite in one of the two.
    layout->SetBuilderCameraStatus(false);
    layout->GetAmbienceController()->HideOceanAndSkyBox();
    layout->GetAmbienceController()->DisableLight();
    layout->ARShadowReceiver()->SetActive(true);
    layout->ShowBoard(false);
    layout->EnableTerrainCastShadow();
    layout->GetGearSpawner()->HideGearOnGrid();
    ToolProvider::SetAudioListener(eAudioListenerType::AR_CAMERA);
    m_OnModeSwitch.Raise(eGameMode::AR_MODE);
    // While the room is open, the back key leads to the board and not out of the scene. The way
    // back releases it under the same name, so both strings must stay equal.
    FlowManager::HoldBackKey("room", this, Bind(this, &GameUIController::GoToBuilderModeFromARMode));
    // Comes last, when the layout is prepared and the listeners know the new mode.
    room->Activate();
}

// Undoes GoToARMode and then lets GotoBuildMode do the rest. It is reached by the back key and
// also by TriggerPayoffUI, when a payoff begins in the room.
void GameUIController::GoToBuilderModeFromARMode()
{
    FlowManager::ReleaseBackKey("room");
    ARController::Instance()->Deactivate();
    const Ref<BuilderMode> layout = Layout();
    const Ref<SceneObject> anchor = layout->Owner()->Parent();
    ResetLocalValues(anchor);
    // The stored position goes in after the reset. The other way round, the reset could wipe it
    // out.
    anchor->SetLocalPosition(layout->InitialBuilderModeAnchorLocalPosition());
    layout->GetAmbienceController()->EnableLight();
    layout->ARShadowReceiver()->SetActive(false);
    layout->ShowBoard(true);
    layout->DisableTerrainCastShadow();
    layout->GetGearSpawner()->ShowGearVisualOnGrid();
    // Balloons and birds have gone if it was never put down there.
    layout->StartAerialController();
    GotoBuildMode();
    // Has to follow GotoBuildMode, which turns the builder camera on again. With 0.01 the move is
    // as good as a jump, and the empty callback means that nothing waits for its end.
    layout->GetBuilderCamera()->ResetCameraToMaxZoomOut(0.01f, {}, false);
    StartStoppableRoutine(this, WaitForReturnKey());
}

// It comes in where the room's own was: who taps that one twice would go on to the main menu.
Routine GameUIController::WaitForReturnKey()
{
    // The hold lives as long as this routine's frame, so touches come back once the panel's
    // animation time is over.
    const TouchHold hold("back from the room");
    co_yield Seconds(m_ReturnPanel->AnimationDuration());
}

// Home

void GameUIController::OnReturnPanelPressed()
{
    // From behind an engine the key leads to the board, and from the board it leads home. In other
    // modes a tap does nothing.
    if (GameMode() == eGameMode::BUILD_MODE)
    {
        AdvertisementHelper::PreloadAdvertisement("HomeButton");
        OnReturnButtonFired();
    }
    else if (GameMode() == eGameMode::NAVIGATION_MODE)
    {
        AdvertisementHelper::PreloadAdvertisement("ActivityMode");
        GoFromNavigationModeToBuilderMode();
    }
}

void GameUIController::StartTransitionToMainMenu(const Parameters& parameters)
{
    // Kept in a member because they are needed only at the end of TransitionToMainMenu, many
    // frames and one camera callback later.
    m_MainMenuParameters = parameters;
    OnReturnButtonFired();
}

// Gives the zoom the time of the slowest panel, so that the camera doesn't arrive before the HUD
// is gone. The default is the lower limit. If it were 0.5 and the panels took 0.3, 0.4 and 0.8,
// the result would be 0.8. Without a room controller its share is 0.
float GameUIController::LongestPanelAnimation() const
{
    const Ref<ARUIController> room = ARController::IsInstanceNull() ? nullptr : ARController::Instance()->GetARUIController();
    return std::max({DEFAULT_MAIN_MENU_TRANSITION_DURATION, m_TrayController->AnimationDuration(),
                     m_TrayTabsController->GetLongestAnimationDuration(), m_TrainSpeedControllerPanel->AnimationDuration(),
                     m_ReturnPanel->AnimationDuration(), m_ShowcaseUIHandler->AnimationDuration(),
                     m_TrainButtonPanelController->AnimationDuration(), room ? room->ARActivationAnimationDuration() : 0});
}

void GameUIController::OnReturnButtonFired()
{
    if (FlowManager::IsInstanceNull())
        return;
    TouchManager::Hold("way home", this);
    // OUTRO_MODE also makes OnReturnPanelPressed deaf, so a second tap on the key can't start the
    // way home again.
    SetGameMode(eGameMode::OUTRO_MODE);
    if (Layout()->IsBlueprint())
        BlueprintController::Instance()->ResetHintTimers();
    Layout()->GetGearSpawner()->OnReturnButtonFired();
    const float duration = LongestPanelAnimation();
    HideAllPanels();
    const Ref<TrackHelper> helper = ToolProvider::GetTrackHelper();
    if (helper && (helper->IsGhostPathActive() || helper->InDeletingProcess()))
    {
        // The helper clears up first and the zoom starts a frame later. With no ghost path and
        // nothing being deleted, it starts at once.
        helper->OnReturnButtonFired();
        Start(LeaveWithoutGhostPath(duration));
    }
    else
        ZoomOut(duration);
}

// The pieces that it has hidden are there again in the next frame.
Routine GameUIController::LeaveWithoutGhostPath(float duration)
{
    co_yield EndOfFrame();
    AutoLoader::SetCanAutoLoadAsync(true);
    ZoomOut(duration);
}

void GameUIController::ZoomOut(float duration)
{
    // The camera may finish when this controller is already gone, so the callback tests its
    // reference before it starts the routine.
    const auto leave = [self = Ref(this)]
    {
        if (self)
            StartStoppableRoutine(self, self->TransitionToMainMenu());
    };
    Layout()->GetBuilderCamera()->ResetCameraToMaxZoomOut(duration, leave, true);
}

// The layout goes along: the menu shows it on its table.
Routine GameUIController::TransitionToMainMenu()
{
    // Used before and after the ghosts appear, so an unfinished blueprint stays 0.5 + 0.5 = 1
    // second longer.
    constexpr float GHOST_DELAY = 0.5f;
    const Ref<BuilderMode> layout = Layout();
    // Reports once for each engine that is still under way. Cars that are no engines don't count:
    // with two driving engines, one in another state and four wagons, there are two reports.
    for (const Ref<BasicTrain>& car : layout->GetTrainController()->TrainsOnGrid())
        if (const eTrainState state = car->CurrentState();
            Cast<Engine>(car) && (state == eTrainState::DRIVING || state == eTrainState::ACTION || state == eTrainState::TURN))
            InGameTelemetry::OnTrainLeftDriving();
    InGameTelemetry::OnExitGameScene(GameConstants::GO_TO_MAIN_MENU);
    layout->PrepareForTransitionToMainMenu();
    ToolProvider::SetSelectedBuilderModeId(layout->ID());
    // Keeping the world placement, the layout doesn't jump on the screen when it changes its
    // parent.
    layout->Owner()->AttachKeepingWorld(FlowManager::Instance()->Owner());

    const bool isUnfinishedBlueprint = layout->IsBlueprint() && !BlueprintController::Instance()->AreAllObjectsPlaced();
    if (isUnfinishedBlueprint)
    {
        co_yield Seconds(GHOST_DELAY);
        layout->ShowAllGhostObjects();
        co_yield Seconds(GHOST_DELAY);
    }
    // The loading variant is taken only if the layout is no unfinished blueprint and the quality
    // key is 0 or was never saved, as 0 is the default.
    const bool isFast = isUnfinishedBlueprint || UserPreferences::Load(GameConstants::ANDROID_QUALITY_KEY, 0) != 0;
    // Another screen may be on its way.
    co_yield Until([] { return !FlowManager::Instance()->IsBusy(); });
    // Taken after the wait and right before the change, so it isn't a picture of the other
    // screen's transition.
    HoldPictureWhileLoading();
    FlowManager::Instance()->TriggerAction(isFast ? GameConstants::GO_TO_MAIN_MENU : GameConstants::GO_TO_MAIN_MENU_LOADING,
                                           m_MainMenuParameters);
}
}
