/*
 * Carries one gear at a time from the board to the panel. OnGearMet checks whether it may be
 * collected; StartGearCollection then blocks touch, counts it and hands over to MoveToCenter,
 * MoveToPanel and OnGearInPanel. A timer there decides between the surprise bag and
 * CollectGearDone, which undoes the blocks. The count rises before the flight, so it includes the
 * gear in the air throughout. m_IsCollecting keeps a second gear out until the end.
 */
#include "game/scene/gears/GearController.h"

#include "ads/AdvertisementHelper.h"
#include "audio/AudioManager.h"
#include "audio/PlaySound.h"
#include "core/time/StoppableRoutine.h"
#include "core/touch/TouchManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/guide/TrackHelper.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayController.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/hud/GearPanel.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/trains/camera/NavigationHandler.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(GearController)

namespace
{
// Seconds to the middle of the screen and to the panel, and until the game goes on. The first gear is enjoyed a little longer.
constexpr float TO_CENTER_DURATION = 1.875f, SETTLE_DURATION = 0.5f, TO_PANEL_DURATION = 0.45f;
// Both are longer than the icons need, as the timer that uses them starts when the gear has
// reached its slot.
constexpr float WAIT_AFTER_FIRST_GEAR = 1.5f, WAIT_AFTER_OTHERS = 1;
// Where it lies before the camera of the controls, and how large it is at first and there.
constexpr float CENTER_DEPTH = -600, START_SCALE = 100, CENTER_SCALE = 800;
constexpr const char* AD_LOCATION = "ActivityGear";
}

void GearController::OnCreate()
{
    m_EndGearToPanelAnimation.m_IsHandlingPauseManager = true;
    // Decided when the timer ends, not when the gear lands. With three needed, the third gear
    // gives 3 >= 3 and starts the payoff; the first two let the game go on.
    const auto goOn = [this] { CollectedGears() >= GearsNeeded() ? StartPayoffSequence() : CollectGearDone(); };
    m_EndGearToPanelAnimation.m_OnDone = goOn;
    if (const Ref<GearSpawner> gears = Get<GearSpawner>())
    {
        gears->m_OnGearMet.AddOnce(this, &GearController::OnGearMet);
        gears->m_OnPrizeTaken.AddOnce(this, &GearController::OnPrizeTaken);
    }
}

void GearController::OnDestroy()
{
    // The flag is global and outlives this component. Left set by a collection cut short, it would
    // still be set in the next scene.
    if (m_IsCollecting)
        Global::GearPayoffHelper::SetIsPlayingGearCollectionSequence(false);
    // Tweens of the flight are tied to this with Of(this), so none of them calls back into a
    // destroyed controller.
    Tweens::KillOf(this);
    m_OnCollectionSequenceDone.Clear();
}

Ref<BuilderMode> GearController::GetBuilderMode() const { return Owner()->GetAbove<BuilderMode>(); }

Ref<GearPanel> GearController::Panel()
{
    const Ref<GameUIController> hud = ToolProvider::GetGameUIController();
    return hud ? hud->GetGearPanel() : nullptr;
}

// One object of the spawner's serves for each flight. It is shown in MoveToCenter and hidden again
// on landing, and is not the gear that lay on the board.
Ref<SceneObject> GearController::FlyingGear() const { return GetBuilderMode()->GetGearSpawner()->GearForAnim(); }

// Collecting

bool GearController::MayCollect(Ref<BasicTrain> train) const
{
    const PlayState& play = PlayState::Now();
    // Nobody would see it.
    const bool isBehindCard = !FlowManager::IsInstanceNull() && !IsGameSceneOpen();
    if (isBehindCard || !IsPlaying() || play.m_IsCameraFlying || play.m_Mode == eGameMode::OUTRO_MODE ||
        AdvertisementHelper::IsAttemptingToShowAd() || m_IsCollecting)
        return false;
    // Who rides along gets what his own engine finds.
    const Ref<Engine> engine = Cast<Engine>(train);
    // While driving, a car that is no engine fails the cast and collects nothing, nor does any
    // engine but the driven one. In the other modes that got this far, whichever train meets the
    // gear may have it.
    return play.m_Mode != eGameMode::NAVIGATION_MODE || (engine && engine->EngineId() == play.m_DrivenEngine);
}

void GearController::OnGearMet(Ref<Gear> gear, Ref<BasicTrain> train)
{
    if (!MayCollect(train))
        return;
    // With nothing left to win, the gear just vanishes: it is neither counted nor flown.
    if (WinnableObjectManager::Instance()->UpdateIsGameFinished())
        return gear->HideVisual();

    if (const Ref<TrackHelper> helper = ToolProvider::GetTrackHelper())
        helper->OnGearCollected(gear);
    StartGearCollection(gear);
    VOController::PlayGearCollectedVO();
    if (!AudioManager::IsInstanceNull())
    {
        PlaySound("QVBX_Gear_Collect");
        AudioManager::Instance()->StopMusic();
        AudioManager::Instance()->PlayMusicClipOnce("RT_Gear_Collection_Payoff");
    }
    // CountGear holds no trains during the tutorial, so they are brought to a stop through their
    // target speed instead.
    if (!GenericFunctions::IsTutorialOver())
        GetBuilderMode()->GetTrainController()->SetTargetSpeedWithUIUpdate(0);
}

void GearController::StartGearCollection(Ref<Gear> gear)
{
    const Ref<GameUIController> hud = ToolProvider::GetGameUIController();
    const Ref<BuilderMode> builderMode = GetBuilderMode();
    // Checked here too, because this is public and can be called without MayCollect. It returns
    // before anything is held or counted, so nothing has to be undone.
    if (m_IsCollecting || !hud)
        return;
    m_IsCollecting = true;
    if (GenericFunctions::IsTutorialOver())
        InGameTelemetry::OnGearCollected(gear->HasSpawnedOnTack());
    if (hud->GetTrayController() && hud->GetTrayController()->ScrollItemController())
        hud->GetTrayController()->ScrollItemController()->StopHint(false);
    // This flag and the touch hold below last until CollectGearDone or the payoff lifts them. Each
    // path out of the flight must reach one of the two, or the child can no longer touch.
    Global::GearPayoffHelper::SetIsPlayingGearCollectionSequence(true);
    TouchManager::Hold("gear", hud);

    // Must come before the flight: MoveToPanel takes the slot from the new count.
    CountGear();
    hud->TriggerPayoffUI(true);

    // Read before CollectGear, which deals with the gear on the board, after which its place may
    // no longer be the one the child saw.
    const Vector3 place = gear->Owner()->Position();
    builderMode->GetGearSpawner()->CollectGear(gear);
    MoveToCenter(place);
}

void GearController::CountGear()
{
    const Ref<BuilderMode> builderMode = GetBuilderMode();
    GearCount::Add();
    builderMode->SetHasBuilderModeChanged(true);
    // In the tutorial the next step lets them go on.
    if (GenericFunctions::IsTutorialOver())
        builderMode->GetTrainController()->Hold("gear", this);
}

// From where the child has seen it on the board.
void GearController::MoveToCenter(Vector3 from)
{
    const Ref<GameUIController> hud = ToolProvider::GetGameUIController();
    // The gear must start where the child sees it, so the camera in use counts: the driver's while
    // driving, otherwise, or if there is none, the builder's.
    const Ref<NavigationHandler> driving = hud->GameMode() == eGameMode::NAVIGATION_MODE ? hud->GetNavigationHandler() : nullptr;
    Ref<Camera> camera = driving && driving->GetNavigationCamera() ? driving->GetNavigationCamera()->GetCamera() : nullptr;
    if (!camera && GetBuilderMode()->GetBuilderCamera())
        camera = GetBuilderMode()->GetBuilderCamera()->GetCamera();
    const Ref<Camera> gui = CameraManager::IsInstanceNull() ? nullptr : CameraManager::Instance()->GUICamera();
    const Vector3 middle = gui ? gui->Owner()->Position() : Vector3();

    const Ref<SceneObject> gear = FlyingGear();
    gear->SetLocalScale({START_SCALE, START_SCALE, START_SCALE});
    gear->SetActive(true);
    // The place on the board becomes a place on the screen through the world's camera, then a
    // place before the camera of the controls. The flight thus starts over the very spot where the
    // gear lay.
    if (gui)
        gear->SetPosition(gui->ViewportToWorld(camera ? camera->WorldToViewport(from) : Vector3()));
    m_ParticleSystem = gear->GetBelow<ParticleSystem>();

    const Sequence spin;
    // Two full turns about two axes, after which the next tween lays the gear flat, ready for the
    // panel.
    spin.Append(TurnBy(gear, ROTATE_TO_CENTER_VECTOR, TO_CENTER_DURATION).Ease(eEase::LINEAR));
    spin.Append(TurnTo(gear, {90, 0, 0}, SETTLE_DURATION).Ease(eEase::OUT_QUAD));
    const auto inPlace = [] { PlaySound("QVBX_Gear_InPlace"); };
    spin.CallAt(TO_CENTER_DURATION, inPlace);
    // The spin sets the pace: 1.875 + 0.5 = 2.375 seconds until the flight to the panel. Moving
    // and growing take 1.875 * 0.75, about 1.4 seconds, so the gear is in the middle for almost a
    // second before it leaves.
    spin.Of(this).OnComplete(this, &GearController::MoveToPanel);
    MoveTo(gear, {middle.x, middle.y, CENTER_DEPTH}, TO_CENTER_DURATION * 0.75f).Ease(eEase::IN_QUAD).Of(this);
    ScaleTo(gear, CENTER_SCALE, TO_CENTER_DURATION * 0.75f)
        .Ease(eEase::IN_QUAD)
        .Of(this)
        .OnComplete(this, &GearController::PlayParticleSystem);
}

void GearController::MoveToPanel()
{
    StopParticleSystem();
    const Ref<GearPanel> panel = Panel();
    // If the controls are gone there is nowhere to fly, but touch and trains must still be let go.
    if (!panel)
        return CollectGearDone();
    // Slots count from zero: the first gear has raised the count to 1 and goes to slot 0.
    const Ref<SceneObject> gear = FlyingGear(), slot = panel->GetGearAnchor(CollectedGears() - 1);
    const Tween flight = MoveTo(gear, slot->Position(), TO_PANEL_DURATION).Of(this);
    TurnTo(gear, slot->LocalAngles(), TO_PANEL_DURATION).Of(this);
    ScaleTo(gear, slot->Scale(), TO_PANEL_DURATION).Of(this);

    const int remaining = GearsNeeded() - CollectedGears();
    // With three needed, 3 - 1 = 2 remain after the first gear. The routine calls OnGearInPanel
    // itself, so the flight gets no OnComplete here; otherwise the landing would be handled twice.
    if (remaining == 2 && !GenericFunctions::IsTutorialOver())
    {
        StartStoppableRoutine(this, WaitForFirstGearVoice());
        return;
    }
    if (remaining > 0)
        VOController::PlayGearsStillNeededVO(remaining);
    flight.OnComplete(this, &GearController::OnGearInPanel);
}

// The very first gear is explained, while the bag shakes with impatience.
Routine GearController::WaitForFirstGearVoice()
{
    constexpr const char* LINE = "FTUX_1ST_GEAR_COLLECTED_SEQUENCE";
    VOController::PlayVoiceOver(LINE);
    const bool isHeard = !AudioManager::IsInstanceNull() && AudioManager::Instance()->IsVOEnabled();
    // Lasts as long as the spoken line, or 1.5 seconds when voices are off. The flight of 0.45
    // seconds runs meanwhile and fits into that shorter wait.
    for (float left = isHeard ? VOController::GetClipLength(LINE) : WAIT_AFTER_FIRST_GEAR; left > 0; left -= FrameTime())
    {
        Panel()->StartBagShakeSequence(false);
        co_yield NextFrame();
    }
    Panel()->StopBagShakeSequence(false);
    OnGearInPanel();
    PlaySound("QVBX_FTUX_GearShineTray");
}

void GearController::OnGearInPanel()
{
    AdvertisementHelper::PreloadAdvertisement(AD_LOCATION);
    // The icon in the panel takes the gear's place before the flying one is hidden, so the slot
    // never looks empty.
    Panel()->UpdateIcons();
    FlyingGear()->SetActive(false);
    // OnFrame drives this timer; its end calls what OnCreate has put into m_OnDone.
    m_EndGearToPanelAnimation.Start(CollectedGears() == 1 ? WAIT_AFTER_FIRST_GEAR : WAIT_AFTER_OTHERS);
    Panel()->OnGearAnchored(CollectedGears() - 1);
}

void GearController::CollectGearDone()
{
    // Cleared first, so that listeners of m_OnCollectionSequenceDone find the controller free,
    // with touch and trains released.
    m_IsCollecting = false;
    Global::GearPayoffHelper::SetIsPlayingGearCollectionSequence(false);
    TouchManager::Release("gear");
    if (const Ref<GameUIController> hud = ToolProvider::GetGameUIController())
        hud->TriggerPayoffUI(false);
    ResetGearController(true);
    m_OnCollectionSequenceDone.Raise();
    AdvertisementHelper::ShowAdvertisement(AD_LOCATION);
}

// Counting

void GearController::ResetGearController(bool resetTrainsSpeed)
{
    const Ref<BuilderMode> builderMode = GetBuilderMode();
    // OnPrizeTaken passes false, which leaves a hold on the trains as it is.
    if (resetTrainsSpeed)
        builderMode->GetTrainController()->Release("gear");
    if (FlyingGear())
        FlyingGear()->SetActive(false);
    builderMode->GetGearSpawner()->RestartTimer();
}

void GearController::ResetGearProgress()
{
    GearCount::Reset();
    Panel()->UpdateIcons();
}

void GearController::UnlockSecondtoLastGear()
{
    // One short of full: with three needed this sets 2, and the next gear collected starts the
    // payoff.
    GearCount::Set(GearsNeeded() - 1);
    GearCount::Save();
    Panel()->UpdateIcons();
}

void GearController::PlayParticleSystem()
{
    // Empty until the first flight, and also when the flying gear has no particles below it.
    if (m_ParticleSystem)
        m_ParticleSystem->Play();
}

void GearController::StopParticleSystem()
{
    if (m_ParticleSystem)
        m_ParticleSystem->Stop();
}
}
