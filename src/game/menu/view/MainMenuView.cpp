/*
 * Brings the main menu up: it joins tray, panels and room, chooses the table that is seen first,
 * and then rests there, flies in from a played layout or goes on into the tutorial. After the
 * launch screens OnStart spreads the setup over several seconds behind the earlier screen, and the
 * opening of the view only finishes it; otherwise Initialize does all of it at once. Touches are
 * held as "menu" from the start of either way until the menu can be used. The room is one object
 * that goes into the game with the layout and is fetched back from it.
 */
#include "game/menu/view/MainMenuView.h"

#include "ads/AdvertisementHelper.h"
#include "ads/MainMenuMarketing.h"
#include "audio/AudioManager.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/physics/Collider.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/Marketing.h"
#include "game/catalogue/VOController.h"
#include "game/menu/MainMenuTelemetry.h"
#include "game/menu/booklets/Booklet.h"
#include "game/menu/carousel/BuilderModeTrayController.h"
#include "game/menu/carousel/BuilderTrayHighlights.h"
#include "game/menu/view/BombDeletionBehaviour.h"
#include "game/menu/view/FtuxChuffoBehaviour.h"
#include "game/menu/view/MainMenuBackgroundHandler.h"
#include "game/menu/view/MainMenuIntroBehaviour.h"
#include "game/menu/view/MainMenuUIController.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/trains/contacts/PhysicsController.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/lists/ScrollerTextureOffsetter.h"

namespace game
{
ENGINE_FIELDS(MainMenuView, m_PerspectiveCamera, m_MainMenuUIController, m_BuilderModeTrayScrollController, m_WhiteScreen,
              m_DirectionalLight, m_SettingsButton, m_SettingsButtonVisuals, m_MainMenuBackgroundContainer, m_MainMenuIntroBehaviour,
              m_MainMenuBackgroundHandler, m_FtuxChuffoBehaviour)

namespace
{
// The first screens of each start.
constexpr std::string_view INTRO_VIDEO_VIEWS[] = {
    "CHARTBOOST_INTRO_VIDEO",  "INTRO", "NATIVE_MOVIE_PLAYER", "SPLASH",
    "INTRO_BUILDER_SHOW_CASE", "",      "FIRST_INSTALL",       "ADVERTISEMENT_WARNING",
};
constexpr int MAX_LOADING_POSITION_INDEX = 9;

// These two stand outside the view, so a new view finds what an earlier one left.
PerRun<int> s_LoadingPositionIndex;
PerRun<std::string> s_LastTrayLocation;
}

// Given out by reference: the ways to settings and collection write the table here, and
// SelectFirst empties it once used.
std::string& MainMenuView::LastTrayLocation() { return *s_LastTrayLocation; }

int MainMenuView::LoadingPositionIndex() { return *s_LoadingPositionIndex; }
// A caller can simply count up: 9 is kept and 10 becomes 0, which gives ten positions.
void MainMenuView::SetLoadingPositionIndex(int index) { *s_LoadingPositionIndex = index > MAX_LOADING_POSITION_INDEX ? 0 : index; }

// Without a flow manager IsComingFrom is false for each key, so this is false too, and OnStart
// then takes the setup that runs at once.
bool MainMenuView::IsComingFromLaunch() { return std::ranges::any_of(INTRO_VIDEO_VIEWS, &MainMenuView::IsComingFrom); }

bool MainMenuView::IsComingFrom(std::string_view viewKey)
{
    return !FlowManager::IsInstanceNull() && FlowManager::Instance()->LastActiveViewKey == viewKey;
}

// Its life

void MainMenuView::OnCreate()
{
    // Opens and closes with the view, which gathers its parts now.
    m_Marketing = Owner()->GetOrAdd<MainMenuMarketing>();
    Super::OnCreate();
    // The timers switch off whole objects, not components, so whatever lies below the camera or
    // the tray rests as well.
    m_DeactivatePerspectiveCameraTimer.m_OnDone = [this] { m_PerspectiveCamera->Owner()->SetActive(false); };
    m_DeactivateBuilderModeTrayScrollController.m_OnDone = [this] { m_BuilderModeTrayScrollController->Owner()->SetActive(false); };
    // OnFrame moves the same four timers on. A new timer has to be put into both lists, or it
    // would never run or would miss this setting.
    for (Timer* const timer :
         {&m_OnSnappedTimer, &m_MainMenuInactiveTimer, &m_DeactivatePerspectiveCameraTimer, &m_DeactivateBuilderModeTrayScrollController})
        timer->m_IsHandlingPauseManager = true;
    // The layouts on the tables are to be looked at.
    PhysicsController::SetPhysicsEnabled(false);
    const Ref<PemboNetworkHubButtonManager> hub = PemboNetworkHubButtonManager::Instance();
    hub->OnPemboNetworkHubButtonTapped.Add(this, &MainMenuView::OnHubButtonTapped);
    hub->OnPemboNetworkHubButtonFinished.Add(this, &MainMenuView::OnHubButtonFinished);
}

void MainMenuView::OnStart()
{
    Super::OnStart();
    // The setup begins here, before the view opens, so that its cost falls while the earlier
    // screen is still up.
    if (IsComingFromLaunch())
    {
        AdvertisementHelper::PreloadAdvertisement("Launch");
        Start(PreLoadSceneRoutine());
    }
    // With no flow manager to open the view, it sets itself up completely.
    if (FlowManager::IsInstanceNull())
        Initialize(true);
    // Each of them has its booklet here from now on.
    for (const std::string& id : Global::Blueprints::GetBlueprintCompletedButNotAquired())
    {
        // Marked as acquired together with the event, so that the next start doesn't report the
        // same booklet as a new slot again.
        Global::Blueprints::SetAquired(id, true);
        MainMenuTelemetry::SendCreateNewSlotEvent();
    }
}

// The link is asked for only when the view is open, takes touches and could be left, so it isn't
// fetched while it couldn't be followed. An id for which the tray has no item starts no scrolling.
void MainMenuView::OnFrame()
{
    for (Timer* const timer :
         {&m_OnSnappedTimer, &m_MainMenuInactiveTimer, &m_DeactivatePerspectiveCameraTimer, &m_DeactivateBuilderModeTrayScrollController})
        timer->Update();
    // Where a link leads, once the tables are at rest and nothing lies above them.
    if (State() == eStateId::OPENED && TouchManager::IsHandlingTouches() && CanLeave())
        if (const std::string linked = TakeLinkedBooklet(); m_BuilderModeTrayScrollController->GetBuildmodeTrayDataItem(linked))
            m_BuilderModeTrayScrollController->StartAutoScrollingSequence(linked, false);
}

void MainMenuView::OnDestroy()
{
    m_OnScrollerSnapped.Clear();
    Super::OnDestroy();
}

void MainMenuView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    VOController::StopAllVoiceOvers();
    // Without the parameter the member stays as it is. SelectFirst uses the id only when coming
    // from the collection or from the main menu itself.
    if (const Value* const booklet = GetParameter(GameConstants::SELECTED_BOOKLET_PARAM))
        m_SelectedBookletId = booklet->Get(std::string());
    // A room that is sent along serves as a second choice: VerifyRoomSetup prefers the one that
    // the played layout carries.
    if (const Value* const room = GetParameter(GameConstants::ROOM_ENVIRONMENT_HANDLER))
        m_RoomEnvironmentHandler = room->Get(Ref<game::RoomEnvironmentHandler>());
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
    if (const Ref<BuilderMode> current = ToolProvider::GetCurrentBuilderMode())
        current->GetGearSpawner()->HideGearOnGrid();
}

void MainMenuView::OnViewOpened()
{
    Super::OnViewOpened();
    // After the launch screens PreLoadSceneRoutine has done the setup already. OnStart and this
    // line ask the same question and must get the same answer, or the setup would run twice or not
    // at all.
    Initialize(!IsComingFromLaunch());
    MainMenuTelemetry::OnMainMenuEntered();
}

// Before it is seen

void MainMenuView::PreLoadScene()
{
    // The menu is drawn by its own perspective camera, so the object of the main camera is
    // switched off. Both callers initialize the panels before this method and fill the tables
    // after it, so the tray's callbacks are in place when its items come.
    CameraManager::Instance()->MainCamera()->Owner()->SetActive(false);
    m_MainMenuBackgroundHandler->Initialize(this);
    m_BuilderModeTrayScrollController->m_OnScrolling = [this](const std::string& id, float distance) { OnScrolling(id, distance); };
    m_BuilderModeTrayScrollController->m_OnSnapped.AddOnce(this, &MainMenuView::OnSettled);

    MainMenuUIController& controls = *m_MainMenuUIController;
    controls.m_OnPlayButtonFired = Bind(this, &MainMenuView::OnPlayButtonFired);
    controls.m_OnNewButtonFired = Bind(this, &MainMenuView::OnNewGridButtonFired);
    controls.m_OnSettingsButtonFired = Bind(this, &MainMenuView::OnSettingsButtonFired);
    controls.m_OnCollectionButtonFired = Bind(this, &MainMenuView::OnCollectionButtonFired);
    BombDeletionBehaviour& bomb = *controls.GetBombDeletionBehaviour();
    // The tray takes no touches while the timer of a deletion runs. Cancelling gives them back,
    // and the deletion itself runs as a routine of this view.
    bomb.m_OnDeletionTriggered = [this] { Start(DeletionTriggered()); };
    bomb.m_OnDeletionTimerStarted = Bind(this, &MainMenuView::DisableTouchController);
    bomb.m_OnDeletionTimerCancelled = Bind(this, &MainMenuView::EnableTouchController);
    // Nothing is to be drawn while the tables are still missing. PreLoadSceneRoutine and
    // Initialize turn it on once they are filled.
    m_PerspectiveCamera->SetEnabled(false);
}

// The screen before it stays meanwhile.
Routine MainMenuView::PreLoadSceneRoutine()
{
    // Held from the first step, since the tables are still being made for some seconds. Initialize
    // takes the same hold again when the view opens.
    TouchManager::Hold("menu", this);
    m_MainMenuUIController->Initialize();
    PreLoadScene();
    // This frame was long already.
    co_yield NextFrame();
    // The filling starts here and runs beside the waits below. It has about two seconds before the
    // routine stops to wait for it, so only a slow device is held up there.
    const StartedRoutine tables = m_BuilderModeTrayScrollController->PopulateOverFrames();
    co_yield Seconds(1);
    // It is put up when the screen opens, and the driver takes some frames to learn what it looks like.
    Load<game::RoomEnvironmentHandler>(GameConstants::ROOM_BACKGROUND_TEMPLATE_LOAD_PATH);
    co_yield Seconds(1);
    co_yield tables;
    // The camera draws for a second behind the earlier screen before that screen may go. With the
    // two waits above this makes at least three seconds in all.
    m_PerspectiveCamera->SetEnabled(true);
    co_yield Seconds(1);
    StopLoading();
}

// The first moments

void MainMenuView::Initialize(bool callPreLoadScene)
{
    IsComingFromLaunch() ? m_WhiteScreen->Go(1) : m_WhiteScreen->Hide();
    TouchManager::Hold("menu", this);
    // The same order as in PreLoadSceneRoutine, but with the tables filled in a single call.
    if (callPreLoadScene)
    {
        m_MainMenuUIController->Initialize();
        PreLoadScene();
        m_BuilderModeTrayScrollController->PopulateScrollData(false);
    }
    const bool isTutorialOver = GenericFunctions::IsTutorialOver();
    // Made once, and not before the tutorial is over. Until then the member is empty, which is why
    // HandOver checks it.
    if (isTutorialOver && !m_BuilderTrayHighlights)
    {
        m_BuilderTrayHighlights =
            Instantiate(Load<BuilderTrayHighlights>(GameConstants::BLUEPRINT_PARTICLE_HIGHLIGHT_TEMPLATE_LOAD_PATH), Owner());
        m_BuilderTrayHighlights->Init();
    }
    m_PerspectiveCamera->SetEnabled(true);

    // Comes before the room, because VerifyRoomSetup chooses the textures by the selected item.
    SelectFirst();
    // The exchange stands last, so the flag is used up only when the welcome is really spoken.
    if (isTutorialOver && IsComingFromLaunch() && !std::exchange(*Global::VOData::WELCOME_VO_PLAYED, true))
        VOController::PlayVoiceOver("WELCOME_RANDOM");

    const Ref<BuilderMode> played = FindPlayedLayout();
    // A layout that comes back keeps the touches held until its camera has arrived, and
    // OnIntroSequenceEnded frees them. In all other cases that happens right here.
    if (played && isTutorialOver)
        ReturnFrom(played);
    else
    {
        VerifyRoomSetup();
        TouchManager::Release("menu");
        m_BuilderModeTrayScrollController->TouchControllerCollider()->SetEnabled(true);
        if (!m_StartScrolling)
            ActivateBuilderTrayHighlight();
    }

    // Until the tutorial is over the menu is only passed through. TransitionToGameScene then takes
    // the hold on touches again that was released just above.
    if (isTutorialOver)
    {
        StartInactiveTimer(MAIN_MENU_INACTIVE_HINT_TIME);
        PlayMenuMusic();
    }
    else
        TransitionToGameScene(true);
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
    m_PerspectiveCamera->Owner()->SetLocalScale({1, 1, 1});
}

// Chooses by rank: guidance after the tutorial, a linked booklet, the booklet from the parameters,
// the table that was left, and else the tray's own opening scroll. An example: back from the
// settings with no link, a booklet from the parameters is passed over, since it counts only from
// the collection or the main menu, and the table that was left is shown.
void MainMenuView::SelectFirst()
{
    // Back from the game the tables wait for the camera.
    const std::string linked = FindPlayedLayout() ? "" : TakeLinkedBooklet();
    if (*Global::FTUXData::FTUX_FINISHED_THIS_GAME_SESSION)
        return GuideAfterTutorial();
    // A reference, so the exchange below empties the stored place itself, and it serves for one
    // return only.
    std::string& last = LastTrayLocation();
    const bool isFromCollection = IsComingFrom(GameConstants::COLLECTION_SCENE_KEY);
    if (m_BuilderModeTrayScrollController->GetBuildmodeTrayDataItem(linked))
        ShowItem(linked);
    else if (!m_SelectedBookletId.empty() && (isFromCollection || IsComingFrom(GameConstants::MAIN_MENU_SCENE_KEY)))
        ShowItem(m_SelectedBookletId);
    else if (!last.empty() && (isFromCollection || IsComingFrom(GameConstants::SETTINGS_SCENE_KEY)))
        ShowItem(std::exchange(last, {}));
    else
        m_BuilderModeTrayScrollController->StartScrollingSequence();
    // It may stand there already.
    if (!m_BuilderModeTrayScrollController->IsScrolling() && !FindPlayedLayout())
    {
        // Without scrolling no snap would report that the tables stand still, so it is told here.
        // For a played layout OnIntroSequenceEnded does the same later.
        m_StartScrolling = true;
        OnSettled(m_BuilderModeTrayScrollController->SelectedBuilderModeId());
    }
}

// How the game goes on after the tutorial can be chosen from outside.
void MainMenuView::GuideAfterTutorial()
{
    const eFtuxCompletionConfigurationType guidance = Global::FTUXData::CurrentFtuxCompletionConfigurationType();
    // This kind stays with the map of the tutorial. The panels get its name directly instead of
    // the tray's selection, and there is nothing to scroll to.
    if (guidance == eFtuxCompletionConfigurationType::A)
    {
        VOController::PlayVoiceOver("MAIN_MENU_CHOOSE_MAP_INACTIVE");
        // Not again as soon as the table stands still.
        *Global::VOData::MAIN_MENU_SAVED_MAP_VO_PLAYED = true;
        m_MainMenuUIController->ShowPanels(Global::FTUXData::FtuxMapName(), BuilderModeTrayDataItem::ItemType::BUILDER_MODE, false);
        return;
    }
    // B and C only speak here; the way to their table is in ScrollToGuidance. Any kind other than
    // these three gets neither voice nor scrolling.
    if (guidance == eFtuxCompletionConfigurationType::B)
    {
        VOController::PlayVoiceOver("MAIN_MENU_CHOOSE_MAP_INACTIVE_B");
        *Global::VOData::MAIN_MENU_EMPTY_GRID_VO_PLAYED = true;
    }
    else if (guidance == eFtuxCompletionConfigurationType::C)
    {
        VOController::StopAllVoiceOvers();
        VOController::PlayVoiceOver("BLUEPRINT_BOOK_FTUX_INTRO_SEQUENCE");
    }
    // Else the tables come back first.
    if (!FindPlayedLayout())
        ScrollToGuidance();
}

// Called at once, or by OnIntroSequenceEnded when a layout has come back, so it asks for the kind
// anew. B leads to the empty table and C to a booklet; for the others the tray stays where it is.
void MainMenuView::ScrollToGuidance()
{
    const eFtuxCompletionConfigurationType guidance = Global::FTUXData::CurrentFtuxCompletionConfigurationType();
    if (guidance == eFtuxCompletionConfigurationType::B)
        m_BuilderModeTrayScrollController->StartAutoScrollingSequence(GameConstants::EMPTY_BUILDER_ID, false);
    else if (guidance == eFtuxCompletionConfigurationType::C)
        m_BuilderModeTrayScrollController->StartAutoScrollingSequence("COUNTRYSIDE_Blueprint1", false);
}

void MainMenuView::ShowItem(const std::string& id)
{
    // Booklet and panels are read from the selection right after this call, so the selection must
    // already be the given item when it returns.
    m_BuilderModeTrayScrollController->StartAutoScrollingSequence(id, true);
    if (const Ref<Booklet> booklet = m_BuilderModeTrayScrollController->SelectedBooklet())
        booklet->Open(false);
    ShowPanels();
}

void MainMenuView::ShowPanels(bool isBookletAndAlreadyOpened)
{
    m_MainMenuUIController->ShowPanels(m_BuilderModeTrayScrollController->SelectedItemId(),
                                       m_BuilderModeTrayScrollController->SelectedItemType(), isBookletAndAlreadyOpened);
}

// The room

// That of the layout that the child has played; else a new one.
void MainMenuView::VerifyRoomSetup()
{
    // The room has one holder at a time: it is taken from the layout, whose own reference is
    // emptied. A later call finds none there and keeps the one that the view has.
    const Ref<BuilderMode> layout = ToolProvider::GetBuilderMode(ToolProvider::SelectedBuilderModeId());
    if (layout && layout->GetRoomEnvironmentHandler())
    {
        m_RoomEnvironmentHandler = layout->GetRoomEnvironmentHandler();
        layout->SetRoomEnvironmentHandler({});
    }
    // Reached with nothing only if neither the layout, the parameters nor an earlier call brought
    // a room.
    if (!m_RoomEnvironmentHandler)
        m_RoomEnvironmentHandler = Instantiate(Load<game::RoomEnvironmentHandler>(GameConstants::ROOM_BACKGROUND_TEMPLATE_LOAD_PATH));
    const Ref<SceneObject> room = m_RoomEnvironmentHandler->Owner();
    // The room may still stand where the game had it. Attached to the container and with its local
    // values reset, it stands where the menu expects it.
    room->AttachKeepingLocal(m_MainMenuBackgroundContainer);
    ResetLocalValues(room);
    m_RoomEnvironmentHandler->SetDecorationVisibility(false);
    if (const Ref<ScrollerTextureOffsetter> floor = m_RoomEnvironmentHandler->GetScrollerTextureOffsetter())
        floor->Initialize(m_BuilderModeTrayScrollController);
    m_MainMenuBackgroundHandler->UpdateTextures(m_BuilderModeTrayScrollController->SelectedItemId());
}

// Also needed by StayHere, since TransitionToGameScene has stopped the music by then.
void MainMenuView::PlayMenuMusic()
{
    AudioManager::Instance()->PlayMusic("RT_Main_Menu", true, 1);
    AudioManager::Instance()->SetMusicAsLooping(true);
}
}
