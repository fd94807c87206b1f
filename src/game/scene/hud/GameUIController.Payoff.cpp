/*
 * Clears the HUD for a reward and puts it back afterwards, leads a finished blueprint on to the
 * collection, and decides what the camera does when the followed train crashes. TriggerPayoffUI
 * keeps m_IsGearComing, and LeaveWreck waits for it, so a crash doesn't pull the view away during
 * a payoff. ActivateBag starts two things side by side: the flight of the bag, whose end calls
 * GoToCollection, and the fade to white.
 */
#include "game/scene/hud/GameUIController.h"

#include "core/notifications/Notification.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/catalogue/tables/EventData.h"
#include "game/collection/rewards/Bag.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/hud/GearPanel.h"
#include "game/scene/hud/ReturnPanel.h"
#include "game/scene/hud/ShowcaseUIHandler.h"
#include "game/scene/hud/TrainButtonsPanelController.h"
#include "game/scene/hud/TrainSpeedControlPanel.h"
#include "game/scene/room/ARController.h"
#include "game/trains/camera/NavigationHandler.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainEventHandler.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"

// Gears that fly into the panel, prizes that come into the tray, the bag of a finished blueprint, and a crash under the child.

namespace game
{
using Global::EventData::TouchEvents;

// Called with true when the payoff begins and with false when it is over. The second call has no
// memory of what was open before and works out the panels from the present mode.
void GameUIController::TriggerPayoffUI(bool payoffMode)
{
    // LeaveWreck reads this to put off its return to the board.
    m_IsGearComing = payoffMode;
    // The room is left before the panels are hidden, since GotoBuildMode opens them. Done later,
    // it would bring tray and keys back over the payoff.
    if (payoffMode && GameMode() == eGameMode::AR_MODE)
        GoToBuilderModeFromARMode();
    m_TrayController->SetVisualActivationStatus(!payoffMode);
    m_TrayTabsController->SetVisualActivationStatus(!payoffMode);
    m_ShowcaseUIHandler->SetPayoffMode(payoffMode);
    if (payoffMode)
    {
        HideAllPanels();
        m_GearPanel->SlideIn();
        return TellInactivity(TouchEvents::STOP_INACTIVITY);
    }

    m_GearPanel->SlideOut();
    // The speed panel depends on driving alone, so it also comes back during the tutorial. The
    // other panels wait until the tutorial is over.
    const bool isDriving = GameMode() == eGameMode::NAVIGATION_MODE;
    if (isDriving)
        m_TrainSpeedControllerPanel->OpenPanel();
    else
        m_TrainSpeedControllerPanel->ClosePanel();
    // The show goes on without them.
    if (GenericFunctions::IsTutorialOver() && GameMode() != eGameMode::SHOW_CASE_MODE)
    {
        m_TrainButtonPanelController->OpenPanel();
        m_ReturnPanel->Open();
        ShowARPanel();
        if (isDriving)
            PlayDrivingMusic();
        else if (GameMode() == eGameMode::BUILD_MODE)
        {
            // While building, a tray that is already open is left alone, but the tabs are opened
            // in either case.
            if (m_TrayController->IsHidden())
                m_TrayController->OpenTray();
            m_TrayTabsController->OpenTabsPanel();
        }
    }
    TellInactivity(TouchEvents::START_INACTIVITY);
}

void GameUIController::PopPayoffItem(const std::string& unlockedItem, Ref<SceneObject> payOffObject)
{
    // Nothing was unlocked, so there is nothing to pop in.
    if (unlockedItem.empty())
        return;
    m_GearPanel->Initialize();
    m_WonItemPopIn.Start(unlockedItem, payOffObject, m_TrayController, m_TrayTabsController);
}

// A blueprint is complete

void GameUIController::ActivateBag()
{
    // A bag that is already in the panel is used again, so there are never two from here.
    if (!m_GearPanel->GetBag())
        m_GearPanel->InstantiateBag(true);
    const Ref<Bag> bag = m_GearPanel->GetBag();
    // The bag leaves its old parent but keeps its place in the world, so it sets off from where
    // the child sees it.
    bag->Owner()->AttachKeepingWorld(Owner());
    // Timed with the white: FadeToWhite waits 1 second and WhitenScreen takes 0.5, so the screen
    // is white at 1 + 0.5 = 1.5, just when the bag arrives. Whoever changes one of the three must
    // change the others.
    bag->FlyToMiddle(this, 1.5f, Bind(this, &GameUIController::OnBagMoveDone));

    const Ref<SaveManager> saved = SaveManager::Instance();
    // The praise is spoken once per save. A blueprint finished in the tutorial doesn't use it up,
    // as the key is written only when the voice is played.
    if (GenericFunctions::IsTutorialOver() && !saved->Load(GameConstants::FIRST_BLUEPRINT_COMPLETED_VO_PLAYED_KEY, false))
    {
        VOController::StopAllVoiceOvers();
        VOController::PlayVoiceOver("BLUEPRINT_MODE_COMPLETE_1ST_TIME");
        saved->Save(GameConstants::FIRST_BLUEPRINT_COMPLETED_VO_PLAYED_KEY, true);
    }
    Start(FadeToWhite());
}

Routine GameUIController::FadeToWhite()
{
    co_yield Seconds(1);
    WhitenScreen();
}

void GameUIController::WhitenScreen() const
{
    // In the tutorial, or without a white screen, the change to the collection goes on without the
    // white.
    if (m_WhiteScreen && GenericFunctions::IsTutorialOver())
        m_WhiteScreen->Come(0.5f);
}

// It is the fader that comes in, to half its strength, not the scene.
void GameUIController::FadeIn() { FadeTo(0.5f, 1.5f); }

void GameUIController::FadeOut()
{
    // Switched off only at the end, when it can't be seen any more. The callback holds the fader
    // itself and doesn't need this controller.
    FadeTo(0, 2).OnComplete([fader = m_Fader] { fader->SetEnabled(false); });
}

// Keeps to one tween at a time, for two on the same material would pull its alpha in two
// directions. The fader is enabled each time because FadeOut leaves it switched off. The tween
// belongs to this controller, and OnDestroy ends it through Tweens::KillOf.
Tween GameUIController::FadeTo(float alpha, float seconds)
{
    m_FaderTween.Kill();
    m_Fader->SetEnabled(true);
    return m_FaderTween = engine::FadeTo(m_Fader->OwnMaterial(), alpha, seconds).Of(this);
}

void GameUIController::OnBagMoveDone()
{
    // Set before the change of screen begins, so that the collection can already find it.
    WinnableObjectManager::Instance()->SetIsWinningBlueprintReward(true);
    GoToCollection();
}

void GameUIController::GoToCollection(const Parameters& parameters)
{
    // Whoever comes for gears has told more of it.
    InGameTelemetry::OnExitGameScene("");
    // The routine takes the parameters by value, because the caller's may be gone before the wait
    // is over.
    Start(TransitionToCollection(parameters));
}

// Another screen may be on its way, and the child sees nothing but white.
Routine GameUIController::TransitionToCollection(Parameters parameters)
{
    co_yield Until([] { return !FlowManager::Instance()->IsBusy(); });
    FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_COLLECTION, parameters);
}

// The engine that the child drives

void GameUIController::OnWhistleBlown()
{
    // The whistle belongs to the train that the camera follows. With none selected, the tap has no
    // effect.
    if (const Ref<BasicTrain> train = m_NavigationHandler->GetNavigationCamera()->SelectedTrain())
        train->GetTrainEventHandler()->HandleEvent(Global::EventData::TrainEvents::WHISTLE_EVENT);
}

void GameUIController::OnTrainCrash(Ref<BasicTrain> train)
{
    const Ref<NavigationCamera> camera = m_NavigationHandler ? m_NavigationHandler->GetNavigationCamera() : nullptr;
    // Crashes of other trains don't move the camera, nor does any crash while the child isn't
    // driving.
    if (GameMode() != eGameMode::NAVIGATION_MODE || !camera || camera->SelectedTrain() != train)
        return;
    // Outside a tutorial step the camera stays at the wreck and LeaveWreck brings the child back
    // later. The same holds within a step if the train is no driver.
    if (!IsTutorialStepActive() || !train->IsDriver())
    {
        camera->StayAndWatch();
        Start(LeaveWreck(train));
        return;
    }
    // In the tutorial the ride goes on behind another one.
    for (const Ref<BasicTrain>& other : ToolProvider::GetCurrentBuilderMode()->GetTrainController()->TrainsOnTrack())
        if (const Ref<Engine> engine = Cast<Engine>(other); engine && other != train)
            return camera->SetCameraReady(engine);
    // No other engine is on the track, so it ends as if the child had pressed the return key.
    m_ReturnPanel->BackButtonPressed();
}

// The child may have left by itself, or taken another one.
Routine GameUIController::LeaveWreck(Ref<BasicTrain> wreck)
{
    // The camera arrives first, and a gear that was found a moment ago comes with what it wins.
    const auto isFree = [this] { return !IsCameraTransitioning() && !m_IsGearComing; };
    // Tested once beforehand, so a child who needn't wait doesn't lose a frame.
    if (!isFree())
        co_yield Until(isFree);
    if (GameMode() == eGameMode::NAVIGATION_MODE && m_NavigationHandler->GetNavigationCamera()->SelectedTrain() == wreck)
        GoFromNavigationModeToBuilderMode();
}
}
