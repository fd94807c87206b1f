// The engine of the opening, the camera that follows it, and the title.

#include "game/menu/launch/IntroBuilderShowCaseView.h"

#include "audio/AudioManager.h"
#include "audio/PlaySound.h"
#include "core/extensions/EnumExtensions.h"
#include "core/time/PauseManager.h"
#include "core/time/StoppableRoutine.h"
#include "engine/render/TrailRenderer.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/menu/launch/FirstInstallView.h"
#include "game/menu/launch/IntroTheme.h"
#include "game/stunts/trackside/StationHandler.h"
#include "game/trains/camera/NavigationCamera.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/looks/TrainVFXController.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIButtonPanel.h"
#include "ui/widgets/sprites/LocalizedAppTitle.h"

namespace game
{
// Needs m_BuilderMode, which OnWhiteScreenFadeIn destroys. Nothing that drives the trains may run
// on after that.
Ref<TrainController> IntroBuilderShowCaseView::Trains() const { return m_BuilderMode->GetTrainController(); }

// Flying in

void IntroBuilderShowCaseView::SpawnTrain()
{
    // Picked once, so that the loaded asset and InitializeTrain agree on the engine.
    const std::string id(m_ChosenTheme->PickEngine());
    m_GridObjectVehicle =
        Cast<GridObjectVehicle>(BuilderItemLoader::LoadGridObject(EnumToAssetName(id), Global::TrainData::BASE_TRAIN_PATH));
    const Ref<SceneObject> engine = m_GridObjectVehicle->Owner(), start = m_IntroPathAnchors.front();
    engine->AttachKeepingLocal(Owner());
    // Place and angles are set in the world after attaching; attaching keeps the local values and
    // would otherwise shift the engine with its new parent.
    engine->SetPosition(start->Position());
    engine->SetAngles(start->Angles());
    m_GridObjectVehicle->InitializeTrain(id);

    // The effects become children of the engine and so travel with it. The two trails sit 0.128 to
    // either side of its middle.
    const auto carry = [&](Ref<SceneObject> effect, Vector3 place, Vector3 angles)
    {
        effect->AttachKeepingLocal(engine);
        effect->SetLocalPosition(place);
        effect->SetLocalAngles(angles);
    };
    carry(m_TrainSparkles->Owner(), {0, 0.1f, 0}, {0, 180, 0});
    carry(m_TrainSnapToGridParticles->Owner(), {}, {270, 0, 0});
    carry(m_TrailRendererLeft->Owner(), {-0.128f, 0, 0}, {});
    carry(m_TrailRendererRight->Owner(), {0.128f, 0, 0}, {});
    m_TrainSparkles->Play();
    m_TrailRendererLeft->SetEnabled(true);
    m_TrailRendererRight->SetEnabled(true);
}

// The flight and two routines start together. The flight takes 4.25 seconds and ends in
// OnTrainAtTrackAnchor, while StartFollowTrain turns the camera to the engine after 2.5, which is
// 1.75 seconds before it arrives.
void IntroBuilderShowCaseView::DoTrainFlyIntro()
{
    constexpr float SECONDS = 4.25f, LOOK_AHEAD = 0.2f;
    m_GridObjectVehicle->Train()->GetTrainVFXController()->ActivateVFX(eTrainVFXType::BOOST);
    std::vector<Vector3> way;
    // The way begins at the front anchor, where SpawnTrain has put the engine, so it starts
    // without a jump.
    for (const Ref<SceneObject>& anchor : m_IntroPathAnchors)
        way.push_back(anchor->Position());
    MoveAlong(m_GridObjectVehicle->Owner(), way, SECONDS, ePath::CURVED, LOOK_AHEAD)
        .Ease(eEase::LINEAR)
        .Of(this)
        .OnStep(this, &IntroBuilderShowCaseView::OnTrainFlyUpdate)
        .OnComplete(this, &IntroBuilderShowCaseView::OnTrainAtTrackAnchor);
    PlaySound("QVBX_Intro_TrainIN");
    StartStoppableRoutine(this, PlayDrivingAnimation());
    StartStoppableRoutine(this, StartFollowTrain());
}

// It never leans to the side.
void IntroBuilderShowCaseView::OnTrainFlyUpdate()
{
    // Following the curve turns the engine anew at each step, so the roll is taken out each time;
    // pitch and yaw stay.
    const Vector3 angles = m_GridObjectVehicle->Owner()->LocalAngles();
    m_GridObjectVehicle->Owner()->SetLocalAngles({angles.x, angles.y, 0});
}

Routine IntroBuilderShowCaseView::PlayDrivingAnimation()
{
    co_yield EndOfFrame();
    m_GridObjectVehicle->Train()->PlayDrivingAnimation();
}

Routine IntroBuilderShowCaseView::StartFollowTrain()
{
    co_yield Seconds(2.5f);
    m_NavigationCamera->TransitionCameraForIntroToThirdPerson();
    ToolProvider::SetAudioListener(eAudioListenerType::NAVIGATION_CAMERA);
}

// Driving

void IntroBuilderShowCaseView::OnTrainAtTrackAnchor()
{
    m_GridObjectVehicle->Train()->GetTrainVFXController()->DeactivateVFX(eTrainVFXType::BOOST);
    // The trails shrink to nothing within a second and are switched off only then, so they don't
    // vanish at a stroke. The trail is captured by value because the loop is long over when the
    // calls come.
    for (const Ref<TrailRenderer>& trail : {m_TrailRendererLeft, m_TrailRendererRight})
        Animate(
            trail, [trail] { return trail->Duration(); }, [trail](float seconds) { trail->SetDuration(seconds); }, 0, 1)
            .OnComplete([trail] { trail->SetEnabled(false); });
    m_TrainSparkles->Stop();
    m_GridObjectVehicle->SnapToGrid(true, false);
    m_TrainSnapToGridParticles->Play();
    // The speed that AccelerateTrain later raises.
    Trains()->SetTargetSpeedWithUIUpdate(m_TrainSpeed);
    m_QuitThirdPersonViewTimer.m_OnDone = [this] { QuitThirdPersonMode(); };
    // Runs beside WaitToGetToTunnel, and neither waits for the other: the theme decides how long
    // the camera follows, whatever the train is doing.
    m_QuitThirdPersonViewTimer.Start(m_ChosenTheme->m_FollowSeconds);

    Trains()->ManageTrainsMovingSFX();
    Trains()->NotifyObserversOnTrainListUpdate(false);
    PhysicsController::SetPhysicsEnabled(true);
    StartStoppableRoutine(this, WaitToGetToTunnel());
}

Routine IntroBuilderShowCaseView::WaitToGetToTunnel()
{
    co_yield Seconds(1);
    if (m_ChosenTheme->m_Theme == eTheme::SPOOKY)
        m_BuilderMode->GetAmbienceController()->Switch();
    AccelerateTrain();
    StartStoppableRoutine(this, ShowThemeBasedMapGridObjects());
}

void IntroBuilderShowCaseView::AccelerateTrain()
{
    // SkipIntro kills the acceleration just once. This routine may get here after that, and a
    // tween begun now would escape it.
    if (m_IsWhiteScreenFadingIn)
        return;
    constexpr float TOP_SPEED = 2.5f, SECONDS = 2.5f;
    // Each step is also kept in m_TrainSpeed, which the tween reads as its start, so the train
    // speeds up from the pace it has.
    const auto drive = [this](float speed)
    {
        m_TrainSpeed = speed;
        Trains()->SetTargetSpeedWithUIUpdate(speed);
    };
    m_AccelerationTweener = Animate(this, [this] { return m_TrainSpeed; }, drive, TOP_SPEED, SECONDS).Of(this);
}

void IntroBuilderShowCaseView::OnSkyboxShown()
{
    // Takes itself off the event, so it runs once. The board is hidden only now that the
    // transition is done.
    m_BuilderMode->GetAmbienceController()->m_OnTransitionToNavigationModeDone.Remove(this, &IntroBuilderShowCaseView::OnSkyboxShown);
    m_BuilderMode->ShowBoard(false);
}

// The title

void IntroBuilderShowCaseView::QuitThirdPersonMode()
{
    m_NavigationCamera->GoToTitlePresentation(m_TitlePresentationAnchor, 6);
    // The title starts 4 seconds after the camera has set out for it, not when the camera arrives.
    StartStoppableRoutine(this, ShowTitleLogo());
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
}

Routine IntroBuilderShowCaseView::ShowTitleLogo()
{
    co_yield Seconds(4);
    m_LocalizedAppTitle->Owner()->SetLocalPosition({});
    // The callback leads on to WaitWhileShowingTitle and from there to the white screen; it is
    // handed over before the title begins to show.
    m_LocalizedAppTitle->Initialize([this] { StartStoppableRoutine(this, WaitWhileShowingTitle()); });
    m_LocalizedAppTitle->FadeIn();
    PlaySound("QVBX_Intro_Title");
}

bool IntroBuilderShowCaseView::IsIntroVoiceSpeaking() const
{
    // An empty name means that no intro voice was chosen. The second test leaves out other voices
    // that may be speaking.
    return !m_CurrentIntroVoName.empty() && VOController::CurrentVoiceOver() == m_CurrentIntroVoName;
}

// Nobody is cut short, but for one who talks on and on.
Routine IntroBuilderShowCaseView::WaitWhileShowingTitle()
{
    constexpr float LONGEST = 10, LAST_WORDS = 1;
    // A voice of 14 seconds that stands at 6 has 8 left, so the wait lasts about 7, until one
    // second remains, which is spoken into the fade. After 10 seconds it ends in any case. Paused
    // frames don't count towards those 10.
    for (float waited = 0; waited < LONGEST && IsIntroVoiceSpeaking() && m_IntroVoDuration - m_IntroVoTimeCounter > LAST_WORDS;
         waited += PauseManager::IsPaused() ? 0 : FrameTime())
        co_yield NextFrame();
    FadeInWhiteScreen();
}

void IntroBuilderShowCaseView::SkipIntro()
{
    // Both buttons lead here, so both are released at once and a second press can't skip again.
    for (const Ref<UIButton>& key : {m_SkipButton, m_SkipButtonEnabler})
        key->ButtonFiredResponse.Remove(this, &IntroBuilderShowCaseView::SkipIntro);
    m_AccelerationTweener.Kill();
    FadeInWhiteScreen();
    VOController::StopAllVoiceOvers();
    AudioManager::Instance()->StopSFX();
}

// The way on

void IntroBuilderShowCaseView::FadeInWhiteScreen()
{
    // Both SkipIntro and the end of the title come here, perhaps one after the other. The first
    // starts the fade and later calls do nothing.
    if (std::exchange(m_IsWhiteScreenFadingIn, true))
        return;
    // The next screen shows the title too.
    if (!AreAllBlueprintsPicturesTaken() && m_LocalizedAppTitle)
        m_LocalizedAppTitle->SetDepth(m_WhiteRenderer->Owner()->Position().z + 1);
    // The layout is taken down in OnWhiteScreenFadeIn, when the white hides it.
    m_WhiteRenderer->Come(1.5f, Bind(this, &IntroBuilderShowCaseView::OnWhiteScreenFadeIn));
    m_SkipButtonPanel->Hide(false);
    m_SkipButtonEnabler->SetEnabled(false);
    BuilderMode::StopAmbienceSFX();
}

void IntroBuilderShowCaseView::OnWhiteScreenFadeIn()
{
    // Comes before anything is destroyed, because the routines and tweens of the ride use the
    // layout and the engine.
    StopEverything();
    if (IsIntroVoiceSpeaking())
        VOController::StopCurrentVoiceOver();
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
    // The sun goes back to where it was, also for the screens after this one.
    m_BuilderMode->GetAmbienceController()->SetToLightInstantly(AmbienceController::eLightType::DAY);
    // The wagons, the engine and the ambience go before the layout itself, since the wagons and
    // the ambience are reached through m_BuilderMode.
    m_BuilderMode->GetStationHandler()->DestroyWagons();
    m_GridObjectVehicle->StartDeletionProcess(true, false);
    Destroy(m_BuilderMode->GetAmbienceController()->Owner());
    Destroy(m_BuilderMode->Owner());
    m_NavigationCamera->SetEnabled(false);
    // One missing picture is enough to go to the first install, where it is taken.
    FlowManager::Instance()->TriggerAction(AreAllBlueprintsPicturesTaken() ? "GO_TO_ADVERTISEMENT_WARNING" : "GO_TO_FIRST_INSTALL");
}

bool IntroBuilderShowCaseView::AreAllBlueprintsPicturesTaken()
{
    // True also when there are no blueprints at all.
    return std::ranges::all_of(Global::Blueprints::BlueprintIds(), &FirstInstallView::IsPictureTaken);
}
}
