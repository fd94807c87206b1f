/*
 * Runs two shows around a chest as coroutines and switches the camera that draws it meanwhile.
 * StartChestIntro lets a chest pop up and sink away, waits for the hint and then calls back;
 * CancelChestIntro breaks that off. StartPayoff counts and saves the gear first, then brings the
 * chest near, opens it and sends the gear to the panel, until Finish hands over to the hunt or to
 * the gear controller's payoff sequence. Init has to come before either, since it fetches the AR
 * camera and the hunt whose fader both shows use.
 */
#include "game/scene/room/hunt/TreasurePayoff.h"

#include "audio/AudioManager.h"
#include "audio/PlaySound.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/gears/GearController.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/hud/GearPanel.h"
#include "game/scene/room/ARCameraWorldScale.h"
#include "game/scene/room/ARController.h"
#include "game/scene/room/ARHitController.h"
#include "game/scene/room/ARToolsController.h"
#include "game/scene/room/ARUIController.h"
#include "game/scene/room/hunt/ARIpadHint.h"
#include "game/scene/room/hunt/Treasure.h"
#include "game/stunts/gears/GearSpawner.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(TreasurePayoff, m_TreasureInScreenCenterAnchor, m_IntroTreasureInScreenCenterAnchor, m_PayoffCamera, m_ARCamera,
              m_PayoffCameraWorldScale, m_ARCameraWorldScale, m_AppearParticles, m_DiseappearSparksParticles, m_ARIpadHint)

namespace
{
constexpr const char* TREASURE_NORMAL_LAYER_NAME = "Treasure";
// The chest arrives in half the time that the zoom takes, so waiting for the zoom covers both.
constexpr float MOVE_TO_CENTER_DURATION = 0.75f, CAMERA_ZOOM_DURATION = 1.5f;
// A chest is wide awake: it squats, stretches, and squats less.
constexpr Vector3 SQUASH_VALUE{1.4f, 0.6f, 1}, STRETCH_VALUE{0.5f, 1.5f, 1}, SQUASH_VALUE_B{1.1f, 0.9f, 1}, STRETCH_VALUE_B{0.9f, 1.1f, 1};
constexpr Vector3 APPEARANCE_PARTICLES_ANGLE_OFFSET{270, 180, 0};
// From the chest's gear to the one before the controls, which takes over at the same place and size.
constexpr Vector3 GEAR_OFFSET{11.98463f, 5.78306f, -12.40183f}, GEAR_ANGLES{65, 180, 0};
constexpr float GEAR_SCALE = 471.6f, GEAR_CENTER_SCALE = 800, GEAR_CENTER_DEPTH = -600;

Ref<BuilderMode> Layout() { return ToolProvider::GetCurrentBuilderMode(); }
Ref<GearController> Gears() { return Layout()->GetGearController(); }
Ref<GearPanel> Panel() { return ToolProvider::GetGameUIController()->GetGearPanel(); }
// FlyGear shows this gear, FlyGearToPanel moves it on and PlayPayoff hides it. Each asks for it
// anew and counts on getting the same one.
Ref<SceneObject> FlyingGear() { return Layout()->GetGearSpawner()->GearForAnim(); }

// Changes one layer in the camera's mask and leaves the rest alone. If the layer's bit were 8, a
// mask of 13 would become 5 without the chest, and 13 again with it.
void Show(const Ref<Camera>& camera, bool showsTreasure)
{
    const unsigned treasure = LayerMask({TREASURE_NORMAL_LAYER_NAME});
    camera->SetMask(showsTreasure ? camera->Mask() | treasure : camera->Mask() & ~treasure);
}
}

void TreasurePayoff::Init(Ref<TreasureHuntController> hunt)
{
    m_TreasureHuntController = hunt;
    const Ref<ARToolsController> tools = ARController::Instance()->GetARToolsController();
    m_ARCamera = tools->ARCamera();
    m_ARCameraWorldScale = tools->GetARCameraWorldScale();
    m_PayoffCameraWorldScale->Init(tools->GetARHitController()->HitTransform());
    // From here on the scale is set by hand: SwapToPayoffCamera gives the starting value and
    // MoveToCenter animates it. Automatic scaling would work against both.
    m_PayoffCameraWorldScale->SetScalingAutomatically(false);
    m_PayoffCamera->Owner()->SetActive(false);
    // The hint reports its end through this flag, for which PlayChestIntro waits.
    m_ARIpadHint->Initialize([this] { m_IsHintDone = true; });
}

// Both cameras look from where the device is. While one draws the chest, the other doesn't.

void TreasurePayoff::SwapToPayoffCamera(float worldScale)
{
    // The scale is set before the chest changes cameras, so that the payoff camera already has the
    // right one when it starts to draw.
    m_PayoffCamera->Owner()->SetActive(true);
    m_PayoffCameraWorldScale->SetWorldScale(worldScale);
    Show(m_ARCamera, false);
    Show(m_PayoffCamera, true);
}

void TreasurePayoff::SwapToARCamera()
{
    m_PayoffCamera->Owner()->SetActive(false);
    Show(m_PayoffCamera, false);
    Show(m_ARCamera, true);
}

// The chest shows itself

void TreasurePayoff::StartChestIntro(Ref<Treasure> chest, std::function<void()> onEnded)
{
    m_ShowCaseTreasure = chest;
    m_OnIntroEnded = std::move(onEnded);
    // The handle is kept so that CancelChestIntro can stop the routine at whatever step it has
    // reached.
    m_Intro = StartStoppableRoutine(this, PlayChestIntro());
}

Routine TreasurePayoff::PlayChestIntro()
{
    const Ref<SceneObject> chest = m_ShowCaseTreasure->Owner();
    m_ShowCaseTreasure->ActivateInBuilderMode(nullptr);
    SwapToPayoffCamera(1);
    chest->AttachKeepingLocal(m_IntroTreasureInScreenCenterAnchor);
    ResetLocalValues(chest);
    // Starts at nothing, so that the chest stays unseen for the second in which the room darkens.
    chest->SetLocalScale({});
    m_TreasureHuntController->ShowDarkFader();
    co_yield Seconds(1);

    if (m_AppearParticles)
    {
        m_AppearParticles->Owner()->AttachKeepingLocal(m_TreasureInScreenCenterAnchor);
        m_AppearParticles->Owner()->SetLocalPosition({});
        m_AppearParticles->Owner()->SetLocalAngles(APPEARANCE_PARTICLES_ANGLE_OFFSET);
        m_AppearParticles->Play();
    }
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
    {
        sounds->PlaySFX("QVBX_AR_ChestIN");
        sounds->PlayMusicClipOnce("RT_AR_ChestIN_Jingle");
    }
    const Sequence hop;
    // Overshoots, falls short and settles: three steps of 0.3 seconds, 0.9 in all, after a delay
    // of 0.25.
    for (const float scale : {1.3f, 0.8f, 1.0f})
        hop.Append(ScaleTo(chest, scale, 0.3f));
    co_yield hop.Delay(0.25f).ToEnd();

    // Into the layout.
    MoveTo(chest, chest->Position() + Vector3{0, 0.1f, 0}, 0.5f).Ease(eEase::LINEAR);
    // Only the shrinking is waited for. It ends after 0.25 + 1 seconds, when the rise of 0.5
    // seconds beside it is long over.
    co_yield ScaleTo(chest, 0, 1).Delay(0.25f).Ease(eEase::IN_QUAD).ToEnd();
    m_ShowCaseTreasure->SetVisualStatus(false, false);
    m_DiseappearSparksParticles->Owner()->SetPosition(m_ShowCaseTreasure->CenterAnchor()->Position());
    m_DiseappearSparksParticles->Play();
    co_yield Seconds(1);

    // Cleared before the hint starts, or a flag left from an earlier intro would end the wait
    // below at once.
    m_IsHintDone = false;
    m_ARIpadHint->PlayHint();
    co_yield Until([this] { return m_IsHintDone; });
    co_yield m_TreasureHuntController->HideDarkFader().ToEnd();
    SwapToARCamera();
    // The callback is taken out before it is called, so it runs once, and may itself start another
    // intro without having its new callback wiped afterwards. It must not be empty, since calling
    // an empty std::function throws.
    std::exchange(m_OnIntroEnded, {})();
}

bool TreasurePayoff::CancelChestIntro()
{
    // An intro that has run to its end has already made its call, so there is nothing left to take
    // back.
    if (m_Intro.IsOver())
        return false;
    m_Intro.Stop();
    m_OnIntroEnded = {};
    // The tweens go before the scale is set below, or one still running would write its own value
    // over it.
    Tweens::Kill(m_ShowCaseTreasure->Owner());
    m_ShowCaseTreasure->Deactivate();
    m_ShowCaseTreasure->Owner()->SetLocalScale({});
    m_ARIpadHint->Hide();
    m_TreasureHuntController->HideDarkFaderAtOnce();
    SwapToARCamera();
    return true;
}

// The chest has been found

void TreasurePayoff::StartPayoff(Ref<Treasure> chest)
{
    // Makes IsPlayingPayoff true until Finish clears it.
    m_Treasure = chest;
    TouchManager::Hold("chest", this);
    // Counted before anything plays, so that Collected() includes this gear throughout the show.
    // The third gear, for example, makes it 3, and its place in the panel is then Collected() - 1,
    // which is 2.
    Gears()->CountGear();
    // The layout itself is not saved in the room.
    GearCount::Save();
    ARController::Instance()->GetARUIController()->OnPayoffStart();
    // Begins at the scale that the AR camera has now, so that the view doesn't jump at the change.
    // MoveToCenter then brings it to 1.
    SwapToPayoffCamera(m_ARCameraWorldScale->WorldScale());
    m_Treasure->SetVisualStatus(true, false);
    // Runs beside PlayPayoff and isn't waited for: the voice keeps its own time, whatever the
    // chest is doing.
    StartStoppableRoutine(this, SayFound());
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
    {
        sounds->StopMusic(true);
        sounds->PlayMusicClipOnce("RT_Gear_Collection_Payoff");
        sounds->PlaySFX("QVBX_AR_ChestTap");
    }
    InGameTelemetry::OnChestCollected();
    StartStoppableRoutine(this, PlayPayoff());
}

Routine TreasurePayoff::SayFound()
{
    VOController::StopCurrentVoiceOver();
    VOController::PlayVoiceOver("AR_HUNT_TREASURE_FOUND_RANDOM");
    co_yield Seconds(2);
    VOController::PlayGearCollectedVO();
}

Routine TreasurePayoff::PlayPayoff()
{
    co_yield MoveToCenter().ToEnd();
    m_TreasureHuntController->ShowDarkFader();
    co_yield Squash().ToEnd();
    m_Treasure->ShowGearInside();
    const Sequence stretch;
    // Goes on from the shape in which Squash left the chest. The sequence takes 3 × 0.2 + 0.3 =
    // 0.9 seconds and isn't waited for, so the chest wobbles while it opens.
    for (const Vector3 shape : {STRETCH_VALUE, SQUASH_VALUE_B, STRETCH_VALUE_B})
        stretch.Append(ScaleTo(m_Treasure->Owner(), shape, 0.2f).Ease(eEase::LINEAR));
    stretch.Append(ScaleTo(m_Treasure->Owner(), 1, 0.3f).Ease(eEase::LINEAR));
    PlaySound("QVBX_AR_ChestOpens");
    co_yield m_Treasure->Open().ToEnd();
    co_yield m_Treasure->MoveGearOutside().ToEnd();
    co_yield FlyGear().ToEnd();
    co_yield FlyGearToPanel().ToEnd();

    // Nothing yields between here and OnGearAnchored, so the panel takes over from the flying gear
    // within a single frame.
    Panel()->UpdateIcons();
    FlyingGear()->SetActive(false);
    Panel()->OnGearAnchored(GearCount::Collected() - 1);
    co_yield Seconds(1.5f);
    co_yield m_TreasureHuntController->HideDarkFader().ToEnd();
    Finish();
}

Tween TreasurePayoff::MoveToCenter()
{
    const Ref<SceneObject> chest = m_Treasure->Owner();
    // Keeps its place in the world when it changes parents, so that the moves below start where
    // the child found it and end at the anchor's own position and angles.
    chest->AttachKeepingWorld(m_TreasureInScreenCenterAnchor);
    MoveLocalTo(chest, {}, MOVE_TO_CENTER_DURATION).Ease(eEase::IN_OUT_QUAD);
    TurnTo(chest, {}, MOVE_TO_CENTER_DURATION).Ease(eEase::IN_OUT_QUAD);
    ScaleTo(chest, 1, MOVE_TO_CENTER_DURATION).Ease(eEase::IN_OUT_QUAD);
    const Ref<ARCameraWorldScale> scale = m_PayoffCameraWorldScale;
    // The zoom is the tween handed back because it lasts longest, 1.5 seconds against 0.75 for the
    // chest. It starts from whatever scale the camera has at the time.
    return Animate(
               scale, [scale] { return scale->WorldScale(); }, [scale](float value) { scale->SetWorldScale(value); }, 1,
               CAMERA_ZOOM_DURATION)
        .Ease(eEase::IN_OUT_QUAD);
}

Tween TreasurePayoff::Squash() { return ScaleTo(m_Treasure->Owner(), SQUASH_VALUE, 0.2f).Ease(eEase::IN_QUAD); }

// The gear spins out of the chest to the child.
Tween TreasurePayoff::FlyGear()
{
    constexpr float SECONDS = 2.5f, SETTLE_SECONDS = 0.5f;
    Panel()->SlideIn();
    const Ref<Camera> controls = CameraManager::Instance()->GUICamera();
    const Ref<SceneObject> gear = FlyingGear();
    // The two cameras don't share a space. The gear's place is turned into a viewport point by the
    // payoff camera and back into a world point by the controls' camera, which puts it at the same
    // spot on the screen.
    gear->SetPosition(controls->ViewportToWorld(m_PayoffCamera->WorldToViewport(m_Treasure->Gear()->Position())) + GEAR_OFFSET);
    gear->SetAngles(GEAR_ANGLES);
    gear->SetScale({GEAR_SCALE, GEAR_SCALE, GEAR_SCALE});
    gear->SetActive(true);
    // Hidden only once the flying gear is on, so that there is no moment without a gear.
    m_Treasure->HideGear();

    const Vector3 middle = controls->Owner()->Position();
    MoveTo(gear, {middle.x, middle.y, GEAR_CENTER_DEPTH}, SECONDS).Ease(eEase::IN_OUT_QUAD);
    ScaleTo(gear, GEAR_CENTER_SCALE, SECONDS).Ease(eEase::IN_OUT_QUAD);
    // Turning takes 2.5 + 0.5 seconds, longer than the move and the growth, so the caller waits
    // until the gear has settled upon its final angles.
    return Sequence()
        .Append(TurnBy(gear, GearController::ROTATE_TO_CENTER_VECTOR, SECONDS).Ease(eEase::IN_QUAD))
        .Append(TurnTo(gear, {90, 0, 0}, SETTLE_SECONDS).Ease(eEase::OUT_QUAD));
}

Tween TreasurePayoff::FlyGearToPanel()
{
    constexpr float SECONDS = 0.9f;
    m_Treasure->Close();
    ScaleTo(m_Treasure->Owner(), 0, 0.5f).Ease(eEase::IN_EXPO);
    PlaySound("QVBX_Gear_InPlace");
    // With 5 needed and 3 collected, the voice speaks of 2 more. At zero or below it says that the
    // bag is complete.
    const int remaining = GearCount::Needed() - GearCount::Collected();
    if (remaining > 0)
        VOController::PlayGearsStillNeededVO(remaining);
    // She may have said it while the chest opened.
    else if (VOController::CurrentVoiceOver() != "PROGRESSION_COMPLETE")
        VOController::PlayVoiceOver("PROGRESSION_COMPLETE");
    const Ref<SceneObject> gear = FlyingGear(), slot = Panel()->GetGearAnchor(GearCount::Collected() - 1);
    TurnTo(gear, slot->LocalAngles(), SECONDS);
    ScaleTo(gear, slot->Scale(), SECONDS);
    // The longest of the tweens started here along with the turn and the scale, so the chest, gone
    // after 0.5 seconds, has shrunk away before the caller goes on.
    return MoveTo(gear, slot->Position(), SECONDS);
}

void TreasurePayoff::Finish()
{
    SwapToARCamera();
    // Taken off the payoff camera's anchor, so that it no longer follows that camera.
    m_Treasure->Owner()->AttachKeepingLocal(m_TreasureHuntController->Owner());
    // Cleared before m_OnPayoffDone is raised, so that listeners asking IsPlayingPayoff get false.
    m_Treasure = nullptr;
    Gears()->ResetGearController(true);
    Global::ARHelper::SetCanSpawnARChest(false);
    if (GearCount::Collected() >= GearCount::Needed())
    {
        // The bag comes to the board, and nobody may touch anything before it is there.
        ToolProvider::GetGameUIController()->TriggerPayoffUI(true);
        // Leaves early on purpose: the hold on touch stays, the panel stays out, and
        // m_OnPayoffDone isn't raised for the last gear.
        return Gears()->StartPayoffSequence();
    }
    Panel()->SlideOut();
    TouchManager::Release("chest");
    ARController::Instance()->GetARUIController()->OnPayoffDone();
    m_OnPayoffDone.Raise();
}
}
