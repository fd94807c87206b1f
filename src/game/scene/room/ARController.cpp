/*
 * Runs the visit to the AR room: it decides when the entrance is offered, switches sounds, trains
 * and the AR session on the way in and out, and passes button presses on to the tools and the UI.
 * Init has to come first, as it creates both of these where AR is supported. Layout events show or
 * hide the entrance, Activate and Deactivate enclose the visit, and locking and unlocking
 * alternate within it. One timer repeats the hint to find a surface, another the hint to look for
 * the treasure.
 */
#include "game/scene/room/ARController.h"

#include "audio/AudioManager.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "core/time/PauseManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/blueprints/BlueprintController.h"
#include "game/builder/painter/GridPainter.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Grid.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/room/ARCameraWorldScale.h"
#include "game/scene/room/ARHitController.h"
#include "game/scene/room/ARToolsController.h"
#include "game/scene/room/ARUIController.h"
#include "game/scene/room/EngineARCameraManager.h"
#include "game/scene/room/PemboARCore.h"
#include "game/scene/room/hunt/TreasurePayoff.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/trains/driving/TrainController.h"
#include "ui/flow/SoftChange.h"

namespace game
{
ENGINE_FIELDS(ARController, m_EngineARCameraManager, m_ARPreviewContainer, m_ARPreviewGridAnchor)

namespace
{
// Seconds.
constexpr float FIRST_HINT_TIMER_DURATION = 1, HINT_TIMER_DURATION = 25;
// The short time applies when the narrator was busy as the hint came due.
constexpr float TREASURE_HUNT_HINT_WAIT_TIME = 25, TREASURE_HUNT_HINT_SHORT_WAIT_TIME = 10;

Ref<BuilderMode> Layout() { return ToolProvider::GetCurrentBuilderMode(); }
// Having no painter counts as not painting.
bool IsPainting() { return ToolProvider::GetGridPainter() && ToolProvider::GetGridPainter()->IsFingerPainting(); }

bool IsIn(eGameMode mode) { return PlayState::Now().m_Mode == mode; }
}

void ARController::Init()
{
    // A second call does nothing, so tools and subscriptions aren't made twice.
    if (std::exchange(m_IsInit, true) || !m_ARPreviewContainer)
        return;
    m_EngineARCameraManager->Init();
    m_IsSupported = PemboARCore::IsSupported();
    // Done before the support check, so the preview is also hidden on devices without AR.
    m_ARPreviewContainer->SetActive(false);
    if (!m_IsSupported)
        return;
    // The tools come before the subscriptions, because the handlers use the tools and UI
    // controllers without checking them.
    MakeTools();
    ListenToLayout();
    m_HintTimer.m_OnDone = [this] { SayFindSurface(); };
    m_TreasureHuntHintTimer.m_OnDone = [this] { SayLookForTreasure(); };
    m_HintTimer.m_IsHandlingPauseManager = m_TreasureHuntHintTimer.m_IsHandlingPauseManager = true;
    PutPreviewGrid();
}

void ARController::MakeTools()
{
    m_ARToolsController = Instantiate(Load<ARToolsController>("Prefabs/AR/ARToolsController"), Owner());
    m_ARUIController = Instantiate(Load<ARUIController>("Prefabs/AR/ARUIController"), Owner());
    m_ARToolsController->Init(this, m_ARPreviewContainer);
    m_ARUIController->Init(this);
    // Gives the hit controller a way to unlock through the UI without knowing it.
    m_ARToolsController->GetARHitController()->RegisterUnlockMethod(Bind(m_ARUIController, &ARUIController::ForceUnlock));
}

void ARController::PutPreviewGrid() const
{
    // The preview follows the size class of the layout's own grid, not that of the device.
    const bool isForTablet = Layout()->GetGrid()->GridSizeParameters().IsForTablet();
    const auto grid = Load<SceneObject>(isForTablet ? "Prefabs/AR/ARPreviewGridIpad" : "Prefabs/AR/ARPreviewGridIphone");
    ResetLocalValues(Instantiate(grid, m_ARPreviewGridAnchor));
}

void ARController::TryInitializeNativeARSession()
{
    if (m_IsSupported)
        m_EngineARCameraManager->InitializeARNativeSession();
}

bool ARController::IsARNativeSessionInitialized() const
{
    return m_EngineARCameraManager && m_EngineARCameraManager->IsARNativeSessionInitialized();
}

void ARController::OnFrame()
{
    // A pause holds back both hint timers, so no hint comes due during it.
    if (PauseManager::IsPaused())
        return;
    m_HintTimer.Update();
    m_TreasureHuntHintTimer.Update();
    // Asked each frame, so the hint stops however the hunt came to its end.
    if (m_ARToolsController && !m_ARToolsController->GetTreasureHuntController()->IsTreasureActive())
        StopTreasureHuntHint();
}

// Whoever comes back may hold the device elsewhere, and looks for the table again.
void ARController::OnAppPause(bool isPaused)
{
    // The unlocking happens on the way out, when the pause begins, and only for a layout that is
    // locked in place.
    if (isPaused && m_IsActive && m_ARToolsController->GetARHitController()->IsLocked())
        m_ARToolsController->GetARHitController()->UnlockARMode();
}

// The key that leads into the room

void ARController::ListenToLayout()
{
    // Each subscription made here has its counterpart in CleanUp. Whoever adds one must add the
    // other, or the event keeps a handler of an object that is gone.
    if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter())
    {
        painter->m_OnPaintingStarted.AddOnce(this, &ARController::OnPaintingStarted);
        painter->m_OnPaintingStopped.AddOnce(this, &ARController::OnLayoutChanged);
    }
    Layout()->m_OnGridObjectAttached.AddOnce(this, &ARController::OnGridObjectChanged);
    Layout()->m_OnGridObjectRemoved.AddOnce(this, &ARController::OnGridObjectChanged);
    Layout()->GetGearSpawner()->m_OnGearSpawn.AddOnce(this, &ARController::HideAllARUI);
    Layout()->GetGearSpawner()->m_OnGearSpawned.AddOnce(this, &ARController::OnLayoutChanged);
    Layout()->GetGearSpawner()->m_OnGearDue.AddOnce(this, &ARController::OfferTreasureHunt);
    BlueprintController::Instance()->m_OnTraysUpdated.AddOnce(this, &ARController::ShowARActivationUIPanel);
}

// Undoes ListenToLayout, but unlike it copes with a blueprint controller or a layout that no
// longer exists.
void ARController::CleanUp()
{
    if (const Ref<BlueprintController> blueprint = BlueprintController::Instance())
        blueprint->m_OnTraysUpdated.Remove(this, &ARController::ShowARActivationUIPanel);
    // A link from outside may have led to another screen.
    if (m_IsActive)
        CloseEye();
    if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter())
    {
        painter->m_OnPaintingStarted.Remove(this, &ARController::OnPaintingStarted);
        painter->m_OnPaintingStopped.Remove(this, &ARController::OnLayoutChanged);
    }
    if (const Ref<BuilderMode> layout = Layout())
    {
        layout->m_OnGridObjectAttached.Remove(this, &ARController::OnGridObjectChanged);
        layout->m_OnGridObjectRemoved.Remove(this, &ARController::OnGridObjectChanged);
        layout->GetGearSpawner()->m_OnGearSpawn.Remove(this, &ARController::HideAllARUI);
        layout->GetGearSpawner()->m_OnGearSpawned.Remove(this, &ARController::OnLayoutChanged);
        layout->GetGearSpawner()->m_OnGearDue.Remove(this, &ARController::OfferTreasureHunt);
    }
}

void ARController::OnPaintingStarted()
{
    // Without this check a stroke would also hide other AR panels while the entrance isn't shown.
    if (m_ARUIController->IsActivationPanelShown())
        HideAllARUI();
}

void ARController::OnLayoutChanged()
{
    // Changes during a visit or in the middle of a stroke are passed over. The painter's stop
    // event leads here again when the stroke ends.
    if (m_IsActive || IsPainting())
        return;
    ShowARActivationUIPanel();
    // Called for what it does; the answer matters only in OfferTreasureHunt.
    m_ARToolsController->GetTreasureHuntController()->CheckIfHuntPossible();
}

// The answer goes back through the reference to whoever raised m_OnGearDue.
void ARController::OfferTreasureHunt(bool& isOffered)
{
    // A treasure panel that is already shown gives false at once, without asking the hunt
    // controller again.
    isOffered = !IsTreasurePanelShown() && m_ARToolsController->GetTreasureHuntController()->CheckIfHuntPossible();
    if (isOffered)
        m_ARUIController->ShowTreasureIconPanel();
}

// A layout needs at least one object, a finished tutorial and no stroke in progress. That is
// enough for a free layout. A blueprint must also pass the TERRAIN check on its remaining objects,
// and isn't ready when that list can't be had.
bool ARController::IsLayoutReady()
{
    if (!Layout() || Layout()->SnapGridObjects().empty() || !GenericFunctions::IsTutorialOver() || IsPainting())
        return false;
    if (!Layout()->IsBlueprint())
        return true;
    const Ref<BlueprintController> blueprint = BlueprintController::Instance();
    const auto remaining = blueprint->GetRemainingUnplacedObjects();
    return remaining && blueprint->AreAllObjectsPlacedByTray(*remaining, eGridObjectType::TERRAIN);
}

bool ARController::IsARActivationPossible() const
{
    return m_IsSupported && (IsIn(eGameMode::BUILD_MODE) || IsIn(eGameMode::AR_MODE)) && IsLayoutReady();
}

void ARController::ShowARActivationUIPanel()
{
    // Works both ways, so it can be called after any change: it also takes the entrance away when
    // the layout is no longer ready.
    if (IsARActivationPossible())
        m_ARUIController->ShowARActivationPanel();
    else
        HideAllARUI();
}

void ARController::HideAllARUI()
{
    // The UI controller is created only where AR is supported, so this check has to come before
    // its use.
    if (m_IsSupported)
        m_ARUIController->HideAllARUI();
}

bool ARController::IsTreasurePanelShown() const { return m_IsSupported && m_ARUIController->IsTeasurePanelShown(); }

// There and back

void ARController::OnARActivationButtonFired()
{
    // Leaving is refused while an object hangs on the finger.
    if (!IsIn(eGameMode::BUILD_MODE) || ToolProvider::IsCurrentBuilderModeDraggingGridObject())
        return;
    // Set before the switch begins, and cleared by Activate once the room is entered.
    PlayState::Now().m_IsGoingToRoom = true;
    ToolProvider::GetGameUIController()->GoToARMode();
}

void ARController::Activate()
{
    SoftChange::Begin();
    if (!PemboARCore::IsInstanceNull())
        PemboARCore::Instance()->Resume();
    // Deactivate resumes the trains with the same "room" key; the two have to match.
    Layout()->GetTrainController()->StopTrainMovement("room", this);
    // Both settings must be read before MuteSounds(true). Read afterwards, they would show the
    // room's own muting as the player's choice, and MuteSounds(false) would then leave everything
    // silent.
    m_WasSFXMuted = AudioManager::Instance()->IsSFXMuted();
    m_WasMusicMuted = AudioManager::Instance()->IsMusicMuted();
    MuteSounds(true);
    m_IsActive = true;
    PlayState::Now().m_RoomCamera = m_ARToolsController->ARCamera();
    m_ARToolsController->Activate();
    m_ARUIController->OnARActivation();
    // If a treasure is active on entering, the first lock plays the chest's intro.
    m_IsIntro = m_ARToolsController->GetTreasureHuntController()->IsTreasureActive();
    // The first hint comes after 1 second, the later ones every 25.
    m_HintTimer.Start(FIRST_HINT_TIMER_DURATION);
    PlayState::Now().m_IsGoingToRoom = false;
    InGameTelemetry::OnEnteredAR();
}

// The part of leaving that CleanUp needs too, when the screen goes away without Deactivate. It
// gives back the sounds, pauses the AR session and takes back the room camera set in Activate.
void ARController::CloseEye()
{
    MuteSounds(false);
    if (!PemboARCore::IsInstanceNull())
        PemboARCore::Instance()->Pause();
    m_IsActive = false;
    PlayState::Now().m_RoomCamera = {};
}

void ARController::Deactivate()
{
    SoftChange::Begin();
    CloseEye();
    m_ARToolsController->Deactivate();
    m_ARUIController->OnARDeactivation();
    m_HintTimer.Stop();
    Layout()->GetTrainController()->ResumeTrainMovement("room");
    InGameTelemetry::OnExitAR();
}

void ARController::OnARReturnButtonFired()
{
    // Comes before the mode check, so the narrator falls silent in any mode.
    VOController::StopAllVoiceOvers();
    if (!IsIn(eGameMode::AR_MODE))
        return;
    // The sounds return with the press of the button, not only when Deactivate runs.
    MuteSounds(false);
    ToolProvider::GetGameUIController()->GoToBuilderModeFromARMode();
}

// Leaves alone what was already silent on entering. With music off and effects on, only the
// effects are muted and brought back, and the music stays off.
void ARController::MuteSounds(bool isMuted) const
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    if (!m_WasMusicMuted)
        sounds->MuteMusic(isMuted);
    if (!m_WasSFXMuted)
        sounds->MuteSFX(isMuted);
}

// The layout on its table

void ARController::OnLockButtonFired()
{
    MuteSounds(false);
    m_ARToolsController->OnLockButtonFired();
    // Ends the automatic scaling but leaves the scale as it is.
    m_ARToolsController->GetARCameraWorldScale()->SetScalingAutomatically(false);
    m_HintTimer.Stop();
    m_ARUIController->ResetGridScale();
    // The exchange uses up the intro, so the next lock goes the short way unless unlocking cuts
    // the intro short. On this way the train sounds are settled at once; with an intro they wait
    // for OnChestIntroDone.
    if (!std::exchange(m_IsIntro, false))
        return Layout()->GetTrainController()->ManageTrainsMovingSFX();
    m_ARUIController->HideAllARUI();
    const Ref<TreasureHuntController> hunt = m_ARToolsController->GetTreasureHuntController();
    hunt->OnIntroBegin();
    // The hunt goes on in OnChestIntroDone, which also brings back the UI hidden above.
    hunt->GetTreasurePayoff()->StartChestIntro(hunt->ShowCaseTreasure(), Bind(this, &ARController::OnChestIntroDone));
}

void ARController::OnChestIntroDone()
{
    m_ARUIController->ShowAllARInLockedModeUI();
    // The hunt may have ended during the intro. Then only the UI and the train sounds come back,
    // and no hint is started.
    if (const Ref<TreasureHuntController> hunt = m_ARToolsController->GetTreasureHuntController(); hunt->IsTreasureActive())
    {
        hunt->OnIntroDone();
        StartTreasureHuntHint();
    }
    Layout()->GetTrainController()->ManageTrainsMovingSFX();
}

void ARController::OnUnlockButtonFired()
{
    // The search for a surface is silent again, as it was after Activate.
    MuteSounds(true);
    // What was cut short is played anew the next time.
    m_IsIntro |= m_ARToolsController->GetTreasureHuntController()->GetTreasurePayoff()->CancelChestIntro();
    m_ARToolsController->OnUnlockButtonFired();
    // Also sets the zoom back to the smallest preset, 0.03 + 0.87 * 0.04 = 0.0648.
    m_ARToolsController->GetARCameraWorldScale()->SetScalingAutomatically(true);
    m_HintTimer.Start(HINT_TIMER_DURATION);
    StopTreasureHuntHint();
}

void ARController::OnZoomSliderMoved(float ratio) { m_ARToolsController->OnZoomSliderMoved(ratio); }
void ARController::OnPictureButtonFired() { m_ARToolsController->OnPictureButtonFired(); }

// What the narrator says

void ARController::SayFindSurface()
{
    VOController::PlayVoiceOver("AR_FIND_SURFACE_ALT");
    // Starts itself again, so the hint repeats until a lock or Deactivate stops the timer.
    m_HintTimer.Start(HINT_TIMER_DURATION);
}

void ARController::StartTreasureHuntHint() { m_TreasureHuntHintTimer.Start(TREASURE_HUNT_HINT_WAIT_TIME); }
void ARController::StopTreasureHuntHint() { m_TreasureHuntHintTimer.Stop(); }

void ARController::SayLookForTreasure()
{
    // Doesn't talk over another voice: it tries again after 10 seconds, and only a hint really
    // spoken is followed by the full 25.
    if (VOController::IsPlaying())
        return m_TreasureHuntHintTimer.Start(TREASURE_HUNT_HINT_SHORT_WAIT_TIME);
    VOController::PlayVoiceOver("AR_HUNT_LOOK_RANDOM");
    StartTreasureHuntHint();
}
}
