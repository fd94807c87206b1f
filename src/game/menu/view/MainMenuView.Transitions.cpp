// The ways out of the main menu, and back from the game.

#include "game/menu/view/MainMenuView.h"

#include "ads/AdvertisementHelper.h"
#include "audio/AudioManager.h"
#include "core/touch/TouchManager.h"
#include "engine/physics/Collider.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/Marketing.h"
#include "game/catalogue/VOController.h"
#include "game/collection/Collection.h"
#include "game/menu/MainMenuTelemetry.h"
#include "game/menu/booklets/Booklet.h"
#include "game/menu/carousel/BuilderModeTrayController.h"
#include "game/menu/carousel/BuilderTrayHighlights.h"
#include "game/menu/view/MainMenuIntroBehaviour.h"
#include "game/menu/view/MainMenuUIController.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"
#include "ui/flow/FlowManager.h"
#include "ui/flow/HeldPicture.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/lists/ScrollerTextureOffsetter.h"

namespace game
{
namespace
{
// Leaving, staying after all and coming back share this length, so the tables part and close at
// the same pace.
constexpr float SPACE_OUT_DURATION = BuilderModeTrayController::SCROLLER_SPACE_OUT_DURATION;
// A moment later than the last table has made way.
constexpr float ENTER_DELAY = 0.78f;
// Where the sun stands over a layout, and over the menu.
constexpr Vector3 DIRECTIONAL_LIGHT_INITIAL_LOCAL_EULER_ANGLES{42.5f, 346, 6.39f},
    DIRECTIONAL_LIGHT_FINAL_LOCAL_EULER_ANGLES{28.8f, 13.8f, 6.39f};

// Weak devices can't hold both scenes.
const char* WayToGame(bool isFTUX)
{
    // A quality that was never stored reads as 0, so such a device takes the way with the loading
    // step too.
    if (UserPreferences::Load(GameConstants::ANDROID_QUALITY_KEY, 0) == 0)
        return isFTUX ? GameConstants::GO_TO_GAME_SCENE_FTUX_LOADING : GameConstants::GO_TO_GAME_SCENE_LOADING;
    return isFTUX ? GameConstants::GO_TO_GAME_SCENE_FTUX : GameConstants::GO_TO_GAME_SCENE;
}

// The camera that is shown between two scenes is kept in ToolProvider, one at a time. The one
// before it is destroyed with its whole object. The comparison matters: without it, handing over
// the same camera twice would destroy it and then store it.
void ReplaceTransitionCamera(Ref<Camera> camera)
{
    if (const Ref<Camera> previous = ToolProvider::SceneTransitionCamera(); previous && previous != camera)
        Destroy(previous->Owner());
    ToolProvider::SetSceneTransitionCamera(camera);
}
}

// Asked by both play buttons, and by OnFrame before it follows a link. The flow manager must exist
// and be idle, no way out may have begun, and the tray must be wholly at rest. The null check
// stands first, so Instance() isn't touched without a flow manager.
bool MainMenuView::CanLeave() const
{
    const BuilderModeTrayController& tables = *m_BuilderModeTrayScrollController;
    return !FlowManager::IsInstanceNull() && !FlowManager::Instance()->IsBusy() && !m_IsLeaving && !m_StartScrolling &&
           tables.CurrentScrollerState() != BaseItemController::eNotifyState::SCROLL_STARTED && !tables.IsItemContainerDragged() &&
           !tables.IsScrolling() && !tables.IsItemControllerMoved();
}

// Into a layout

void MainMenuView::OnPlayButtonFired()
{
    const BuilderModeTrayController& tables = *m_BuilderModeTrayScrollController;
    // Either a booklet or a plain layout must be selected; with neither there is nothing to play.
    if (!CanLeave() || (!tables.SelectedBooklet() && !tables.SelectedBuilderMode()))
        return;
    // It was held until an empty table came.
    if (tables.SelectedBuilderModeId() == GameConstants::EMPTY_BUILDER_ID)
        return OnNewGridButtonFired();
    m_BuilderTrayHighlights->Stop();
    AudioManager::Instance()->TryPlaySFX("QVBX_UI_PlayButton");
    // A booklet handles its play button itself. Only a plain layout goes straight on to the game
    // from here.
    if (const Ref<Booklet> booklet = m_BuilderModeTrayScrollController->SelectedBooklet())
        booklet->OnPlayButtonFire();
    else
        TransitionToGameScene(false);
}

void MainMenuView::OnNewGridButtonFired()
{
    // Asked here as well, since the button for a new layout calls this directly and not by way of
    // OnPlayButtonFired.
    if (!CanLeave() || !m_BuilderModeTrayScrollController->SelectedBuilderMode())
        return;
    // The transition takes whatever layout is selected, so the new one has to be made before it
    // starts.
    m_BuilderModeTrayScrollController->CreateNewBuilderMode();
    AudioManager::Instance()->TryPlaySFX("QVBX_UI_PlayButton");
    m_BuilderTrayHighlights->Stop();
    TransitionToGameScene(false);
}

// Does at once all that must not wait, then leaves the rest to EnterLayout. Without a layout the
// selected one is entered. The tutorial comes here from Initialize, with no button pressed.
void MainMenuView::TransitionToGameScene(bool isFTUX, Ref<BuilderMode> layout)
{
    // EnterLayout waits before it goes. From here on CanLeave refuses, so a second press in that
    // time starts no second transition.
    m_IsLeaving = true;
    // Nothing may come between now.
    TouchManager::Hold("menu", this);
    // During the tutorial the voice that is speaking is left alone. Afterwards it is stopped
    // first, so that two don't speak at once.
    if (GenericFunctions::IsTutorialOver())
    {
        VOController::StopAllVoiceOvers();
        VOController::PlayVoiceOver("READY_SET_BUILD");
    }
    AudioManager::Instance()->StopMusic(true);
    m_MainMenuUIController->HidePanels(false, true);

    BuilderModeTrayController& tables = *m_BuilderModeTrayScrollController;
    // The tray can't be dragged while its tables part. StayHere turns the collider on again if the
    // way is given up.
    tables.TouchControllerCollider()->SetEnabled(false);
    tables.SaveBuilderModeData();
    const std::string& id = tables.SelectedBuilderModeId();
    // On the way back FindPlayedLayout and VerifyRoomSetup look the layout up by this id.
    ToolProvider::SetSelectedBuilderModeId(id);
    if (const Ref<ScrollerTextureOffsetter> floor = m_RoomEnvironmentHandler->GetScrollerTextureOffsetter())
        floor->SetUpdateStatus(false);
    tables.SpaceOutTrayContainers(id, false, SPACE_OUT_DURATION);
    Start(EnterLayout(layout, isFTUX));
}

// The layout comes by value, so the routine holds its own reference across the waits.
Routine MainMenuView::EnterLayout(Ref<BuilderMode> layout, bool isFTUX)
{
    co_yield Seconds(ENTER_DELAY);
    // Something else may have started in the flow manager during the delay, so it has to be idle
    // again before anything is handed over.
    co_yield Until([] { return !FlowManager::Instance()->IsBusy(); });
    // The selection is read only after the waits, for it may have changed or vanished since the
    // button was pressed. If nothing is left, the menu is put back by StayHere.
    const Ref<BuilderMode> chosen = layout ? layout : m_BuilderModeTrayScrollController->SelectedBuilderMode();
    if (!chosen)
        co_return StayHere();
    // The handover comes before the trigger, so that camera, table and room already hang on the
    // layout when the change of scene begins.
    HandOver(chosen);
    HoldPictureWhileLoading();
    FlowManager::Instance()->TriggerAction(WayToGame(isFTUX),
                                           Parameters().Add(GameConstants::ROOM_ENVIRONMENT_HANDLER, m_RoomEnvironmentHandler));
}

// The layout is gone. It is made anew, and all is as it was before the child pressed play.
void MainMenuView::StayHere()
{
    // Takes back what TransitionToGameScene did. Touches are released last, when tables, floor,
    // music and panels have been told to return, so no press meets a menu that is half restored.
    m_IsLeaving = false;
    BuilderModeTrayController& tables = *m_BuilderModeTrayScrollController;
    // A booklet builds its layout itself, while a plain item of the tray is set up again under its
    // own id.
    if (const Ref<Booklet> booklet = tables.SelectedBooklet())
        booklet->GenerateBuildMode();
    else if (tables.SelectedDataItem())
        tables.SelectedDataItem()->Initialize(tables.SelectedBuilderModeId());
    tables.ResetSpacedOutTrayContainers(tables.SelectedBuilderModeId(), false, SPACE_OUT_DURATION);
    tables.TouchControllerCollider()->SetEnabled(true);
    if (const Ref<ScrollerTextureOffsetter> floor = m_RoomEnvironmentHandler->GetScrollerTextureOffsetter())
        floor->SetUpdateStatus(true);
    PlayMenuMusic();
    ShowPanels();
    TouchManager::Release("menu");
}

// Camera, table and room go with the layout into the next scene.
void MainMenuView::HandOver(Ref<BuilderMode> layout)
{
    const Ref<SceneObject> table = m_BuilderModeTrayScrollController->SelectedDataItem()->TableTransform();
    // Its stars stay, since the next menu brings its own.
    if (m_BuilderTrayHighlights)
        m_BuilderTrayHighlights->Owner()->AttachKeepingLocal(Owner());
    // As children of the layout they all move with the single attachment at the end. World values
    // are kept, so nothing jumps on the screen.
    for (const Ref<SceneObject>& companion : {m_PerspectiveCamera->Owner(), table, m_RoomEnvironmentHandler->Owner()})
        companion->AttachKeepingWorld(layout->Owner());
    layout->SetTableTransform(table);
    // The layout carries the room through the game. VerifyRoomSetup takes it back from there.
    layout->SetRoomEnvironmentHandler(m_RoomEnvironmentHandler);
    ReplaceTransitionCamera(m_PerspectiveCamera);

    // It must not be among them when all others go.
    const std::string id = layout->ID();
    // Taken out, then the list is emptied, then put back: only the chosen layout remains in it.
    // The id is a copy, so it holds through all three steps.
    ToolProvider::RemoveBuilderMode(id);
    ToolProvider::ClearAllBuilderMode();
    ToolProvider::AddBuilderMode(id, layout, true);
    layout->Owner()->AttachKeepingWorld(FlowManager::Instance()->Owner());
}

// To settings and collection

void MainMenuView::OnSettingsButtonFired()
{
    // Meanwhile the key leads nowhere.
    if (AdvertisementHelper::IsAttemptingToShowAd())
        return;
    m_SettingsButtonFired = true;
    // SelectFirst goes back to this table when the menu is entered from the settings.
    LastTrayLocation() = m_BuilderModeTrayScrollController->SelectedBuilderModeId();
    m_MainMenuUIController->HidePanels(false, true);
}

// The exchange sets the flag and tells its old value in one step, so a second press ends here.
void MainMenuView::OnCollectionButtonFired()
{
    if (std::exchange(m_IsLeaving, true))
        return;
    LastTrayLocation() = m_BuilderModeTrayScrollController->SelectedBuilderModeId();
    m_MainMenuUIController->HidePanels(false, true);
    // OnSettingsButtonFired doesn't look at m_IsLeaving, so the button itself is turned off until
    // GoToCollection is done waiting. The qualified name calls the SetEnabled of Component, even
    // if UIButton has one of its own.
    m_SettingsButton->Component::SetEnabled(false);
    Collection::ExpectVisit();
    Start(GoToCollection());
}

Routine MainMenuView::GoToCollection()
{
    co_yield Seconds(0.35f);
    // A card may have come meanwhile, and while it opens no way leads there.
    co_yield Until([this] { return !FlowManager::Instance()->IsBusy() && FlowManager::Instance()->CurrentView() == this; });
    // Both locks are undone before the trigger. Nothing yields between the check above and the
    // trigger, so the flow manager is still idle here.
    m_SettingsButton->Component::SetEnabled(true);
    m_IsLeaving = false;
    FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_COLLECTION);
}

void MainMenuView::StartClosingSequence()
{
    PemboNetworkHubButtonManager::Instance()->RemovePemboNetworkHubButton(true);
    Super::StartClosingSequence();
}

void MainMenuView::OnViewClosed()
{
    Super::OnViewClosed();
    m_BuilderModeTrayScrollController->SaveBuilderModeData();
    // The flag leads SelectFirst to the guidance after the tutorial. Cleared on closing, it gives
    // that guidance for one visit only; while the tutorial still runs it is left as it is.
    if (GenericFunctions::IsTutorialOver())
        *Global::FTUXData::FTUX_FINISHED_THIS_GAME_SESSION = false;
    Marketing::StopHubButton();
    MainMenuTelemetry::SendMainMenuCloseEvent(false);
}

// Back from the game

Ref<BuilderMode> MainMenuView::FindPlayedLayout()
{
    // Empty unless the game was the last view and a layout is current. Initialize, SelectFirst and
    // GuideAfterTutorial all ask this to learn whether the tables must wait for the camera.
    return IsComingFrom(GameConstants::GAME_SCENE_KEY) && ToolProvider::GetCurrentBuilderMode()
               ? ToolProvider::GetBuilderMode(ToolProvider::SelectedBuilderModeId())
               : Ref<BuilderMode>();
}

// At first it looks as it did in the game. The camera of the layout sees as far as that of the menu now, where all is larger.
void MainMenuView::ReturnFrom(Ref<BuilderMode> layout)
{
    // A layout that comes from the collection has made its own, with a floor that would cover the carpets here.
    VerifyRoomSetup();
    // The menu's camera goes off and that of the layout on in the same frame, so the picture of
    // the game goes on without a gap.
    m_PerspectiveCamera->Owner()->SetActive(false);
    layout->GetBuilderCamera()->GetCamera()->SetFar(m_PerspectiveCamera->Far());
    layout->SetBuilderCameraStatus(true);
    m_CachedFromTransitionBuilderMode = layout;
    m_BuilderModeTrayScrollController->SpaceOutTrayContainers(layout->ID(), true, SPACE_OUT_DURATION);
    Start(CameraSetup());
}

// Flies from the camera of the game to that of the menu. A copy of the menu's camera is placed
// where the played one stands, and the intro sequence is given both the copy and the original.
// OnIntroSequenceEnded then changes from one to the other.
Routine MainMenuView::CameraSetup()
{
    const Ref<SceneObject> sun = m_DirectionalLight->Owner();
    sun->SetLocalAngles(DIRECTIONAL_LIGHT_INITIAL_LOCAL_EULER_ANGLES);
    // The tables that come back find their places meanwhile.
    co_yield Seconds(1);

    m_CachedFromTransitionBuilderMode->SetBuilderCameraStatus(false);
    // The sun starts half a second late and turns half as long again as the sequence lasts. With a
    // sequence of 2 seconds it would turn for 3 and come to rest after 3.5.
    TurnTo(sun, DIRECTIONAL_LIGHT_FINAL_LOCAL_EULER_ANGLES, 1.5f * m_MainMenuIntroBehaviour->SequenceDuration())
        .Ease(eEase::LINEAR)
        .Delay(0.5f);
    const Ref<Camera> played = m_CachedFromTransitionBuilderMode->GetBuilderCamera()->GetCamera();
    const Ref<Camera> flying = Instantiate(m_PerspectiveCamera);
    const Ref<SceneObject> place = flying->Owner();
    // Attached before it is placed: this keeps the local values, so a world position set earlier
    // would shift with the new parent.
    place->AttachKeepingLocal(m_PerspectiveCamera->Owner()->Parent());
    place->SetPosition(played->Owner()->Position());
    place->SetRotation(played->Owner()->Rotation());
    flying->SetFieldOfView(played->FieldOfView());
    flying->SetEnabled(true);
    // The camera it was copied from was switched off in ReturnFrom, so the copy has to be switched
    // on by itself.
    place->SetActive(true);
    // Destroys the camera that was kept from the way into the game, and lets OnIntroSequenceEnded
    // find the new one.
    ReplaceTransitionCamera(flying);

    m_BuilderModeTrayScrollController->ResetSpacedOutTrayContainers(m_BuilderModeTrayScrollController->SelectedBuilderModeId(), false,
                                                                    SPACE_OUT_DURATION);
    m_MainMenuIntroBehaviour->m_OnSequenceEnded = Bind(this, &MainMenuView::OnIntroSequenceEnded);
    m_MainMenuIntroBehaviour->StartIntroSequence(flying, m_PerspectiveCamera);
}

void MainMenuView::OnIntroSequenceEnded()
{
    m_MainMenuIntroBehaviour->m_OnSequenceEnded = {};
    if (const Ref<Camera> flying = ToolProvider::SceneTransitionCamera())
    {
        // The flying camera is only switched off. It stays in ToolProvider until
        // ReplaceTransitionCamera puts another in its place.
        flying->SetEnabled(false);
        flying->Owner()->SetActive(false);
        m_PerspectiveCamera->Owner()->SetActive(true);
    }
    VerifyRoomSetup();
    // SelectFirst leaves this pair out when a layout comes back, so it is made up for here, where
    // the camera has arrived.
    m_StartScrolling = true;
    OnSettled(m_BuilderModeTrayScrollController->SelectedBuilderModeId());
    // Initialize took this hold, and on the way back from the game it isn't released before now.
    TouchManager::Release("menu");
    // GuideAfterTutorial spoke already but left the scrolling until the tables were back.
    if (*Global::FTUXData::FTUX_FINISHED_THIS_GAME_SESSION)
        ScrollToGuidance();
    m_PerspectiveCamera->Owner()->SetLocalScale({1, 1, 1});
    // The order counts: the question for a rating is tried only after the first loop and coming
    // from the game, and an advertisement follows only if that question wasn't shown.
    if (SaveManager::Instance()->IsFirstLoopComplete() && IsComingFrom(GameConstants::GAME_SCENE_KEY) && !Marketing::TryShowRateThisApp())
        AdvertisementHelper::ShowAdvertisement("HomeButton");
    m_BuilderModeTrayScrollController->TouchControllerCollider()->SetEnabled(true);
}
}
