/*
 * Takes the child from the board into an engine and back. Pressing an engine's button checks that
 * it can be driven and leads to GotoNavigationMode; GoFromNavigationModeToBuilderMode is the way
 * back. Both close the panels and let Fly move a separate transition camera between the two views
 * while trains stand still. On arrival OnArrivedAtEngine or OnArrivedAtBoard calls EndFlight and
 * opens what the new mode needs. The mode itself changes at departure, so code that runs during a
 * flight already sees the new one.
 */
#include "game/scene/hud/GameUIController.h"

#include "ads/AdvertisementHelper.h"
#include "audio/AudioManager.h"
#include "core/touch/TouchManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/hud/ReturnPanel.h"
#include "game/scene/hud/SkipFtuxPanel.h"
#include "game/scene/hud/SpeedLever.h"
#include "game/scene/hud/TrainButtonsPanelController.h"
#include "game/scene/hud/TrainSpeedControlPanel.h"
#include "game/scene/hud/WhistlePanel.h"
#include "game/trains/camera/InterCameraTransitionBehaviour.h"
#include "game/trains/camera/NavigationHandler.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"

// Driving

namespace game
{
using Global::EventData::TouchEvents;

namespace
{
Ref<BuilderMode> Layout() { return ToolProvider::GetCurrentBuilderMode(); }
}

void GameUIController::OnEngineButtonPressed(eEngineId id)
{
    // The engine already driven needs no flight. If it has crashed, the press does nothing.
    if (id == CurrentNavigationModeEngineId())
    {
        if (m_SelectedBasicTrain && m_SelectedBasicTrain->CurrentState() != eTrainState::CRASHED)
            m_NavigationHandler->OnSameTrainReselected();
        return;
    }
    const Ref<Engine> engine = Layout()->GetTrainController()->GetTrainOnTrack(id);
    // An engine in the TURN state counts as on the track even when it has no current path.
    const bool isOnTrack = engine && (engine->CurrentTrackPath() || engine->CurrentState() == eTrainState::TURN);
    const bool isInRoom = bool(PlayState::Now().m_RoomCamera);
    const bool canDrive = GameMode() == eGameMode::BUILD_MODE || GameMode() == eGameMode::NAVIGATION_MODE;
    // Each of these would make the flight start from or lead to a view that isn't ready: no track,
    // another mode, a crash, the room's camera, a flight under way, or a piece in the child's
    // hand.
    if (!isOnTrack || !canDrive || engine->CurrentState() == eTrainState::CRASHED || isInRoom || IsCameraTransitioning() ||
        ToolProvider::IsCurrentBuilderModeDraggingGridObject())
        return;
    InGameTelemetry::OnEnteredFirstPersonMode();
    // Set before the mode changes, because gears are collected in driving mode only by the engine
    // named here.
    PlayState::Now().m_DrivenEngine = id;
    m_SelectedBasicTrain = engine;
    m_TrainButtonPanelController->SetSelectedButton(id);
    GotoNavigationMode();
}

void GameUIController::GotoNavigationMode()
{
    TellInactivity(TouchEvents::STOP_INACTIVITY);
    // Comes before both ways on: the handler must know the train before its camera is activated,
    // or serves as the goal of the flight.
    m_NavigationHandler->SetReady(m_SelectedBasicTrain);
    ToolProvider::SetAudioListener(eAudioListenerType::NAVIGATION_CAMERA);
    m_SkipFtuxPanel->Close();
    // From one engine to another.
    if (GameMode() == eGameMode::NAVIGATION_MODE)
        return m_NavigationHandler->ActivateNavigationCamera();
    SetGameMode(eGameMode::NAVIGATION_MODE);
    // Listeners hear of driving at departure, but of building only on arrival, in
    // OnArrivedAtBoard.
    m_OnModeSwitch.Raise(eGameMode::NAVIGATION_MODE);
    PlayDrivingMusic();

    m_TrayController->CloseTray();
    m_TrayTabsController->CloseTabsPanel();
    m_ReturnPanel->Close();
    HideARPanel();
    m_TrainButtonPanelController->ClosePanel();
    m_TrainSpeedControllerPanel->ClosePanel();
    m_ReturnPanel->UpdateSprite();
    const Ref<BuilderMode> layout = Layout();
    // Building stops before the flight, so no piece can be moved on a board that is being left.
    layout->ActivateBuildMode(false);
    layout->SetBuilderCameraStatus(false);
    Fly(m_GotoNavigationModeCameraBehaviour, layout->GetBuilderCamera()->GetCamera(),
        m_NavigationHandler->GetNavigationCamera()->GetCamera(), "QVBX_Nav_1stPersonIN", &GameUIController::OnArrivedAtEngine);
}

void GameUIController::PlayDrivingMusic()
{
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
    {
        sounds->SetMusicAsLooping(true);
        sounds->PlayMusic(Global::MusicData::GetNextDriverModeMusic(), true);
    }
}

void GameUIController::OnArrivedAtEngine()
{
    // Ends the flight first, so the panels open with the transition camera off and trains moving
    // again.
    EndFlight();
    m_TrainButtonPanelController->ReadyPanelForDriverMode();
    m_WhistlePanel->Activate();
    // The tutorial opens them when their time has come.
    if (GenericFunctions::IsTutorialOver())
    {
        m_ReturnPanel->Open();
        m_TrainSpeedControllerPanel->OpenPanel();
    }
    m_TrainButtonPanelController->OpenPanel();
    // Not before arrival: until then the transition camera shows the picture.
    m_NavigationHandler->ActivateNavigationCamera();
    OnModeSwitched();
}

void GameUIController::GoFromNavigationModeToBuilderMode()
{
    SetGameMode(eGameMode::BUILD_MODE);
    InGameTelemetry::OnExitFirstPersonMode();
    TouchManager::Hold("flight to the board", this);
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->StopMusic(true);
    ForgetDrivenEngine();
    // Seen from above, trains run.
    if (!m_TrainSpeedControllerPanel->GetSpeedLever()->IsSpeedLeverUp())
        Layout()->GetTrainController()->SetTargetSpeedWithUIUpdate(TrainController::GO_SPEED);

    m_NavigationHandler->DeactivateNavigationMode();
    // During the flight the ears are with the controls; OnArrivedAtBoard gives them to the
    // builder's camera.
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
    m_WhistlePanel->Deactivate();
    m_TrainSpeedControllerPanel->ClosePanel();
    m_ReturnPanel->Close();
    HideARPanel();
    m_TrainButtonPanelController->ClosePanel();
    // The driver's camera still gives the start of the flight, although driving has already been
    // deactivated.
    Fly(m_GotoBuilderModeCameraBehaviour, m_NavigationHandler->GetNavigationCamera()->GetCamera(),
        Layout()->GetBuilderCamera()->GetCamera(), "QVBX_Nav_1stPersonOUT", &GameUIController::OnArrivedAtBoard);
    TellInactivity(TouchEvents::START_INACTIVITY);
}

void GameUIController::OnArrivedAtBoard()
{
    AdvertisementHelper::ShowAdvertisement("ActivityMode");
    EndFlight();
    m_TrainButtonPanelController->ReadyPanelForBuilderMode();
    ToolProvider::SetAudioListener(eAudioListenerType::BUILDER_CAMERA);
    Layout()->ActivateBuildMode(true);
    Layout()->SetBuilderCameraStatus(true);
    // In the session in which the tutorial was finished, the panels are not opened from here.
    if (GenericFunctions::IsTutorialOver() && !*Global::FTUXData::FTUX_FINISHED_THIS_GAME_SESSION)
        OpenBuildPanels();
    m_ReturnPanel->UpdateSprite();
    // Raised after the board and its camera are active again, so listeners can use both.
    m_OnModeSwitch.Raise(GameMode());
    OnModeSwitched();
}

void GameUIController::Fly(Ref<InterCameraTransitionBehaviour> flight, Ref<Camera> from, Ref<Camera> to, const char* sound,
                           void (GameUIController::*onArrived)())
{
    const Ref<SceneObject> flying = m_TransitionCamera->Owner();
    m_TransitionCamera->SetEnabled(true);
    // Place, angles and field of view are taken from the camera that showed the picture until now,
    // so the change to the transition camera can't be seen as a jump.
    flying->SetPosition(from->Owner()->Position());
    flying->SetLocalAngles(from->Owner()->LocalAngles());
    m_TransitionCamera->SetFieldOfView(from->FieldOfView());
    // EndFlight resumes the trains under the same key. A flight that never arrived would leave
    // them standing.
    Layout()->GetTrainController()->StopTrainMovement("flight", this);
    if (!AudioManager::IsInstanceNull() && !AudioManager::Instance()->IsSFXMuted())
        m_TransitionAudioSource->PlayOneShot(AudioManager::GetSFXClip(sound));
    SetCameraTransitioning(true);
    // Can be none; the flight then gets null in place of a train to follow.
    const Ref<BasicTrain> engine = m_NavigationHandler->GetNavigationCamera()->SelectedTrain();
    flight->StartTransitionSequence(m_TransitionCamera, to, engine ? engine->Owner() : nullptr);
    // Set anew for each flight, as the arrival to call depends on the direction.
    flight->m_OnTransitionEnded = Bind(this, onArrived);
}

// Undoes what Fly has set up. Both arrivals must call it, or IsCameraTransitioning() would keep
// refusing the engine buttons.
void GameUIController::EndFlight()
{
    SetCameraTransitioning(false);
    m_TransitionCamera->SetEnabled(false);
    Layout()->GetTrainController()->ResumeTrainMovement("flight");
}
}
