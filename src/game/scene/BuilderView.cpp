/*
 * Runs the game scene from opening to closing: it takes over or makes a layout, hangs it into the
 * scene, and hands over to free building, a blueprint or the tutorial. Initialize prepares all
 * this and leads to OnIntroEnded, either at once or when the camera flight is over. m_BuilderMode
 * is the layout that this view took up, while the steps for focus, pause and closing ask
 * ToolProvider for the current one. Losing focus, a pause of the app and closing each save the
 * layout.
 */
#include "game/scene/BuilderView.h"

#include "audio/AudioManager.h"
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "core/time/DelayCall.h"
#include "core/time/StoppableRoutine.h"
#include "core/touch/TouchManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/builder/blueprints/BlueprintController.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/guide/TrackHelper.h"
#include "game/builder/layout/GridLoader.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/grid/board/Grid.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/GameSceneIntroBehaviour.h"
#include "game/scene/gears/GearController.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/hud/GearPanel.h"
#include "game/scene/hud/ReturnPanel.h"
#include "game/scene/room/ARController.h"
#include "game/scene/tutorial/BuilderModeFtuxController.h"
#include "game/stunts/gears/Gear.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/stunts/trackside/BaseStation.h"
#include "game/stunts/trackside/StationHandler.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/Wagon.h"
#include "persistence/configuration/PackDefinition.h"
#include "persistence/saving/SaveManager.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(BuilderView, m_GameUIController, m_FtuxController, m_GridPainter, m_IntroBehaviour, m_WhiteScreen, m_IPadBuilderModeAnchor,
              m_IPhoneBuilderModeAnchor)

namespace
{
// The sun wanders a little longer than the camera flies.
constexpr float INTRO_DURATION_FACTOR = 1.5f;
// The first look at the pieces is a slower one.
constexpr float FIRST_FIT_SPEED = 0.75f;

// Entries whose station is not a BaseStation are passed over.
template <class Call>
void ForStations(const Ref<BuilderMode>& builderMode, Call call)
{
    for (const auto& pair : builderMode->GetStationHandler()->WagonForStationList())
        if (const Ref<BaseStation> station = Cast<BaseStation>(pair.Station))
            call(*station);
}

// Copes with a missing layout and with one that has no train controller, so callers needn't check.
void RefreshTracks(const Ref<BuilderMode>& builderMode)
{
    if (builderMode && builderMode->GetTrainController())
        builderMode->GetTrainController()->RefreshTrainsCurrentTracks();
}

// Pieces that have just come alive join their neighbours in this frame.
void RefreshTracksInNextFrame(Ref<BuilderMode> builderMode)
{
    // Holds the layout by its own Ref, so the call refreshes the one it was asked for, even if
    // another has become the current one by then.
    DelayCall::ByOneFrame([builderMode] { RefreshTracks(builderMode); });
}
}

bool BuilderView::IsOpen() { return IsGameSceneOpen(); }

void BuilderView::OnStart()
{
    Super::OnStart();
    // Added before Initialize, which switches the mode itself by way of StartIntro or
    // OnIntroEnded.
    m_GameUIController->m_OnModeSwitch.Add(this, &BuilderView::OnModeSwitch);
    // With a FlowManager, Initialize waits for OnViewOpened, when the parameters are asked for.
    // Without one it runs right here.
    if (FlowManager::IsInstanceNull())
        Initialize();
    else
        m_PausableComponent = std::make_shared<PausableComponent>(Ref(this));
    // Sets up the back key for the mode that holds already, as the subscription tells of switches.
    OnModeSwitch(m_GameUIController->GameMode());
}

void BuilderView::OnFrame() { m_TrainNavigationSFXTimer.Update(); }

void BuilderView::OnDestroy()
{
    m_PausableComponent = {};
    Super::OnDestroy();
}

// Coming in

std::string BuilderView::From() const
{
    const Value* const from = GetParameter(ActionNode::FROM_PARAM);
    return from ? from->Get(std::string()) : "";
}

bool BuilderView::IsComingFromMainMenu() const { return From() == GameConstants::MAIN_MENU_SCENE_KEY; }
// Part of the text is enough here, so an origin with more around the key counts too, while the
// main menu has to match as a whole.
bool BuilderView::IsComingFromCollection() const { return From().find(GameConstants::COLLECTION_SCENE_KEY) != std::string::npos; }

// What stood there before the child came counts as well.
void BuilderView::TellTelemetry() const
{
    InGameTelemetry::OnEnteredGameScene(From());
    // From elsewhere the play loop goes on, and telling of the same gears and trains again would
    // count them twice.
    if (!IsComingFromMainMenu())
        return;
    for (const Ref<Gear>& gear : m_BuilderMode->GetGearSpawner()->GearsOnGrid())
        InGameTelemetry::OnGearSpawned(gear->HasSpawnedOnTack() ? "TRACK" : "TERRAIN", true);
    for (const eEngineId engine : m_BuilderMode->GetTrainController()->EnginesOnGridIds())
        InGameTelemetry::OnTrainPlaced(NameOf(engine), true);
}

void BuilderView::OnViewOpened()
{
    Super::OnViewOpened();
    // Has to come first: the sounds and the telemetry below both use the m_BuilderMode that it
    // sets.
    Initialize();
    StartTrainSounds();
    if (GetParameter(ActionNode::FROM_PARAM))
        TellTelemetry();
}

void BuilderView::StartTrainSounds()
{
    using Global::SFXData;
    SFXData::SetTrainNavigationSFX(true, true, true);
    // Coming from the collection, the volume follows directly from the number of trains on the
    // track; otherwise the train controller sees to the sound.
    if (IsComingFromCollection())
    {
        SFXData::AdjustTrainNavigationSFXVolume(int(m_BuilderMode->GetTrainController()->TrainsOnTrack().size()), 1);
        SFXData::RerollTrainNavigationSFX();
    }
    else
        m_BuilderMode->GetTrainController()->ManageTrainsMovingSFX();
    m_TrainNavigationSFXTimer.m_IsHandlingPauseManager = true;
    // Starts its own timer again, so the sound is chosen anew after each
    // TRAIN_NAVIGATION_SFX_DURATION for as long as OnFrame updates the timer.
    m_TrainNavigationSFXTimer.m_OnDone = [this]
    {
        SFXData::RerollTrainNavigationSFX();
        m_TrainNavigationSFXTimer.Restart();
    };
    m_TrainNavigationSFXTimer.Start(SFXData::TRAIN_NAVIGATION_SFX_DURATION);
}

void BuilderView::Initialize()
{
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    items->RefreshAndReload();
    CameraManager::Instance()->MainCamera()->Owner()->SetActive(false);
    // The condition covers both tests before the question mark: the screen is hidden at once after
    // the tutorial or when coming from the main menu. Only a tutorial entered from elsewhere gets
    // the timed Go.
    if (m_WhiteScreen)
        GenericFunctions::IsTutorialOver() || IsComingFromMainMenu() ? m_WhiteScreen->Hide() : m_WhiteScreen->Go(WHITE_SCREEN_FADE_SECONDS);
    // Has to come before IsGameFinished is asked below, where a finished game loses the gears on
    // its grid.
    items->UpdateIsGameFinished();

    BlueprintController::Instance()->ShowOnPaper(false);
    m_BuilderMode = ToolProvider::GetCurrentBuilderMode();
    // Decided before a layout may be made below, because only one that is there already can be
    // flown into. If it or the transition camera is missing, the game starts without the flight.
    const bool isFlyingIn = m_BuilderMode && IsComingFromMainMenu() && ToolProvider::SceneTransitionCamera();
    if (!m_BuilderMode)
        m_BuilderMode = MakeBuilderMode();
    if (items->IsGameFinished())
        m_BuilderMode->GetGearSpawner()->DestroyAllGearOnGrid();
    if (m_BuilderMode->IsBlueprint())
        BlueprintController::Instance()->Reset();
    Anchor(m_BuilderMode);

    m_GameUIController->SetWhiteScreen(m_WhiteScreen);
    // The handler is shared with the return from the collection. While the tutorial runs, it takes
    // the branch that gives the tutorial's prize and uses the object passed along.
    if (const Ref<GearController> gears = m_BuilderMode->GetGearController())
        gears->m_OnFtuxPrizeShown.AddOnce(this, &BuilderView::OnComingBackFromCollectionScene);
    ToolProvider::SetBuilderModeFtuxController(m_FtuxController);
    if (m_GridPainter)
        m_GridPainter->Initialize(m_BuilderMode);
    const Ref<SaveManager> saves = SaveManager::Instance();
    if (GenericFunctions::IsTutorialOver())
    {
        ARController::Instance()->Init();
        // Tried here only if the saved flag says that there was a session before; without an entry
        // the default of false leaves it alone.
        if (saves->Load(GameConstants::AR_NATIVE_SESSTION_EVER_INITIALIZED, false))
            ARController::Instance()->TryInitializeNativeARSession();
    }
    else
        saves->Save(GameConstants::AR_COMPATIBILITY_KEY, true);

    if (isFlyingIn)
        StartIntro();
    else
    {
        // A layout from MakeBuilderMode becomes the current one here at the latest. The one that
        // is flown into came from ToolProvider and is current already.
        ToolProvider::SetCurrentBuilderMode(m_BuilderMode);
        m_BuilderMode->InitializeForGameScene(false, 0);
        OnIntroEnded();
    }
    // Comes after InitializeForGameScene in both branches. After a start with the flight,
    // OnIntroEnded may still be to come.
    ForStations(m_BuilderMode, [](BaseStation& station) { station.PrepareWagon(); });
}

// That of the last time, or a new one. The tutorial has its own.
Ref<BuilderMode> BuilderView::MakeBuilderMode() const
{
    const std::string saved = GenericFunctions::IsTutorialOver() ? SaveManager::Instance()->Load(GameConstants::LAST_SAVED_BUILDER_ID, "")
                                                                 : Global::FTUXData::FtuxMapName();
    // An id that GridLoader doesn't accept is replaced by that of the empty layout, before
    // anything is loaded by it.
    const std::string id = GridLoader::IsIdSafe(saved) ? saved : GameConstants::EMPTY_BUILDER_ID;
    const Ref<BuilderMode> made = BuilderMode::GetEmptyBuilderMode();
    made->Initialize(id, false, true);
    // An accepted id may still have no layout behind it. It is kept then, and the child starts on
    // an empty grid under that id.
    if (GridLoader::DoesBuilderModeIdExist(id, false))
        made->LoadGrid(false, true, true);
    else
    {
        ToolProvider::SetCurrentBuilderMode(made);
        made->LoadEmptyGrid();
    }
    return made;
}

void BuilderView::Anchor(Ref<BuilderMode> builderMode) const
{
    const bool isForTablet = builderMode->GetGrid()->GridSizeParameters().IsForTablet();
    const Ref<SceneObject> anchor = isForTablet ? m_IPadBuilderModeAnchor : m_IPhoneBuilderModeAnchor;
    const Ref<SceneObject> layout = builderMode->Owner();
    builderMode->SetInitialBuilderModeAnchorLocalPosition(anchor->LocalPosition());
    layout->AttachKeepingLocal(anchor);
    // Attaching keeps the local values that the layout had before, so they are cleared first.
    // After the next line this would wipe out the new position.
    ResetLocalValues(layout);
    // Cancels the anchor's own offset: with the anchor at (0, 2, 5) the layout goes to (0, -2, -5)
    // beneath it, and so lies at the origin of the anchor's parent, provided the anchor is neither
    // turned nor scaled.
    layout->SetLocalPosition(-anchor->LocalPosition());
}

void BuilderView::StartIntro()
{
    // Before the layout looks for a room.
    if (const Value* const room = GetParameter(GameConstants::ROOM_ENVIRONMENT_HANDLER);
        room && !m_BuilderMode->GetRoomEnvironmentHandler())
        m_BuilderMode->SetRoomEnvironmentHandler(room->Get(Ref<RoomEnvironmentHandler>()));
    // Stays off during the flight, which uses the transition camera; OnIntroEnded turns it on.
    m_BuilderMode->SetBuilderCameraStatus(false);
    // Set before the sequence starts, so that its end can't be missed.
    m_IntroBehaviour->m_OnSequenceEnded = [this] { OnIntroEnded(); };
    m_IntroBehaviour->StartIntroSequence(ToolProvider::SceneTransitionCamera());
    // A sequence of 4 seconds gives 6 here.
    m_BuilderMode->InitializeForGameScene(true, m_IntroBehaviour->SequenceDuration() * INTRO_DURATION_FACTOR);
    m_GameUIController->SetGameMode(eGameMode::INTRO_MODE);
}

void BuilderView::OnIntroEnded()
{
    m_IntroBehaviour->m_OnSequenceEnded = {};
    m_GameUIController->SetGameMode(eGameMode::BUILD_MODE);
    const Ref<TrainController> trains = m_BuilderMode->GetTrainController();
    trains->ManageTrainsMovingSFX();
    const bool isTutorialOver = GenericFunctions::IsTutorialOver();
    if (!isTutorialOver)
    {
        PlayWelcome();
        m_FtuxController->Initialize();
        m_GameUIController->Initialize(m_FtuxController->InitialTrayType(), !m_FtuxController->OpenTrayOnStart());
    }
    else if (m_BuilderMode->IsBlueprint())
        StartBlueprintMode();
    else
        m_GameUIController->Initialize(eGridObjectType::NONE, false);
    // Shows what was won in the collection if this view was opened anew after it. The handler
    // clears the waiting item, so a later call from OnFocusGain doesn't show it a second time.
    // Without a FlowManager there is no last view to ask for.
    if (isTutorialOver && !FlowManager::IsInstanceNull() &&
        FlowManager::Instance()->LastActiveViewKey == GameConstants::COLLECTION_SCENE_KEY &&
        !WinnableObjectManager::Instance()->WinnableItem().empty())
        OnComingBackFromCollectionScene({});

    m_BuilderMode->GetAmbienceController()->InitializeDelegates();
    m_BuilderMode->ActivateBuildMode(true);
    // The flight's camera goes just before the layout's own takes over below. Without a flight
    // there may be none.
    if (const Ref<Camera> transition = ToolProvider::SceneTransitionCamera())
    {
        transition->SetEnabled(false);
        transition->Owner()->SetActive(false);
    }
    m_BuilderMode->SetBuilderCameraStatus(true);
    // The first step has nothing to look at but the track that is there already.
    m_BuilderMode->SetIsCameraAutoZooming(isTutorialOver || Global::FTUXData::SavedStep() != eBuilderModeFTUXType::PLACE_ENGINE);
    m_BuilderMode->UpdateCameraZoom(FIRST_FIT_SPEED);

    trains->NotifyObserversOnTrainListUpdate(false);
    if (const Ref<TrackHelper> helper = ToolProvider::GetTrackHelper())
        helper->Init();
    // The switch belongs to the whole game and not to this layout; CloseView turns it off again.
    PhysicsController::SetPhysicsEnabled(true);
    if (!isTutorialOver)
        StartTutorial();
    ToolProvider::SetAudioListener(eAudioListenerType::BUILDER_CAMERA);
    RefreshTracksInNextFrame(m_BuilderMode);
}

void BuilderView::StartBlueprintMode()
{
    const Ref<BlueprintController> blueprint = BlueprintController::Instance();
    blueprint->OnBluePrintModeStarted(m_GameUIController);
    // Asked once, after the blueprint has started, so that the interface and the trays go by the
    // same answer.
    const bool areAllPlaced = blueprint->AreAllObjectsPlaced();
    m_GameUIController->Initialize(eGridObjectType::TRAIN, !areAllPlaced);
    blueprint->UpdateBlueprintTrays(!areAllPlaced, true);
}

void BuilderView::PlayWelcome() const
{
    // The welcome in two parts is for the very first step, and its second part is played from the
    // callback of the first. Whoever returns at a later step hears the other one.
    if (Global::FTUXData::SavedStep() == eBuilderModeFTUXType::PLACE_ENGINE)
        VOController::PlayVoiceOver("WELCOME_FTUX_A", [](Ref<VoiceoverResource>) { VOController::PlayVoiceOver("WELCOME_FTUX_C"); });
    else
        VOController::PlayVoiceOver("WELCOME_RANDOM");
}

void BuilderView::StartTutorial()
{
    m_GameUIController->SetFtuxUI();
    m_FtuxController->StartFtuxBehaviour(m_GameUIController);
    m_FtuxController->m_OnFtuxCompleted = [this] { OnFtuxCompleted(); };
}

void BuilderView::OnModeSwitch(eGameMode gameMode)
{
    if (FlowManager::IsInstanceNull())
        return;
    // Stays empty in a mode that has neither a showcase camera nor a return panel, and is handed
    // over even so. Otherwise the lambda holds the camera or the panel itself, not this view.
    std::function<void()> back;
    if (gameMode == eGameMode::SHOW_CASE_MODE)
        back = [camera = m_BuilderMode->GetBuilderCamera()] { camera->ReturnToBuildMode(); };
    else if (const Ref<ReturnPanel> panel = m_GameUIController->GetReturnPanel())
        back = [panel] { panel->BackButtonPressed(); };
    FlowManager::HoldBackKey("game", this, std::move(back));
}

// Other screens above this one

void BuilderView::LoseFocus(const Parameters& parameters)
{
    Super::LoseFocus(parameters);
    // Remembered before the switch to the interface's listener, so that OnFocusGain can bring back
    // the one that was in use.
    m_PreviousEars = ToolProvider::CurrentAudioListenerType();
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
}

void BuilderView::OnFocusLost()
{
    Super::OnFocusLost();
    const Ref<BuilderMode> current = ToolProvider::GetCurrentBuilderMode();
    if (!current)
        return;
    // Comes before saving, so that the layout is written without anything still being dragged.
    current->ClearAllDraggedObjects();
    SaveLayout();
    // OnFocusGain releases the trains by this same text, so the two have to stay alike.
    current->GetTrainController()->Hold("other screen", this);
}

void BuilderView::OnFocusGain()
{
    Super::OnFocusGain();
    const Ref<BuilderMode> current = ToolProvider::GetCurrentBuilderMode();
    current->GetGearSpawner()->UpdateGearSpawnTimes();
    current->GetTrainController()->Release("other screen");
    if (const Ref<GearPanel> gears = m_GameUIController->GetGearPanel())
        gears->Initialize();
    ToolProvider::SetAudioListener(m_PreviousEars);
    if (IsComingFromCollection())
        OnComingBackFromCollectionScene({});
    // Both calls are needed: this one brings the trains up to date at once, the next one catches
    // pieces that come alive during this frame.
    RefreshTracks(current);
    RefreshTracksInNextFrame(current);
}

// Has two ways: during the tutorial it gives the fixed prize, and afterwards it shows the item
// that waits in WinnableObjectManager. Both clear that item at the end, so one win is not shown
// twice. The payoff object matters in the tutorial only.
void BuilderView::OnComingBackFromCollectionScene(Ref<SceneObject> payoffObject)
{
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    if (!GenericFunctions::IsTutorialOver())
    {
        m_GameUIController->TriggerPayoffUI(false);
        m_GameUIController->PopPayoffItem(items->GiveTutorialPrize(), payoffObject);
        return items->SetWinnableItem({});
    }
    // Leaves AR first, so that the payoff appears in build mode.
    if (ARController::Instance()->IsARActivationPossible())
    {
        ARController::Instance()->HideAllARUI();
        m_GameUIController->GotoBuildMode();
    }
    const std::string item = items->WinnableItem();
    // Nothing was won, or something that no pack has.
    if (const auto pack = item.empty() ? nullptr : PackDefinition::Instance()->GetPackForItem(AssetNameToEnum(item)))
    {
        // In a blueprint the payoff is not shown, but the pack is still noted as having something
        // new.
        if (!m_BuilderMode->IsBlueprint())
            m_GameUIController->PopPayoffItem(item, {});
        SaveManager::Instance()->Save(GameConstants::NEW_ITEMS_IN_COLLECTION_KEY, pack->Name);
    }
    items->SetWinnableItem({});
    // Asked again as in Initialize: once the game is finished, no gears stay on the grid.
    if (items->IsGameFinished())
        m_BuilderMode->GetGearSpawner()->DestroyAllGearOnGrid();
}

void BuilderView::OnPause()
{
    // Lets go of what is dragged but saves nothing, unlike OnAppPause.
    if (const Ref<BuilderMode> current = ToolProvider::GetCurrentBuilderMode())
        current->ClearAllDraggedObjects();
}

void BuilderView::OnResume()
{
    if (const Ref<GameUIController> hud = ToolProvider::GetGameUIController())
        hud->TriggerGarbageBinRefresh();
}

// What must not be lost

void BuilderView::SaveLayout() const
{
    if (const Ref<BuilderMode> current = ToolProvider::GetCurrentBuilderMode())
        current->SaveGrid(true, false);
    // Stands outside the condition, so that what is still unwritten goes out even without a
    // current layout.
    GridLoader::WriteUnwritten();
}

// What the child holds in its hand lies on the board from now on: it may never come back to put it down.
void BuilderView::OnAppPause(bool)
{
    TouchManager::CancelAllTouches();
    SaveLayout();
}

// OnAppPause takes no notice of its argument, so pausing, resuming and quitting all save in the
// same way.
void BuilderView::OnAppQuit() { OnAppPause(true); }

void BuilderView::CloseView(const Parameters& parameters)
{
    // The order counts: the trains are cleaned up and held, physics parts are reset before physics
    // is switched off, and saving comes last, so the layout is written as the cleaning left it.
    if (const Ref<BuilderMode> current = ToolProvider::GetCurrentBuilderMode())
    {
        current->GetTrainController()->CleanUp();
        // Wagons go at the end of this frame only, and the lever would take that for a sign to start.
        current->GetTrainController()->Hold("end of the game", this);
        current->GetPhysicsController()->ForceResetPhysicsComponents();
        current->CleanUpAerialObjects();
        current->OnClosingBuilderView();
        PhysicsController::SetPhysicsEnabled(false);
        SaveLayout();
    }
    if (m_BuilderMode && m_BuilderMode->IsBlueprint())
    {
        const Ref<SaveManager> saves = SaveManager::Instance();
        // MakeBuilderMode reads this id when it has to make a layout after the tutorial, and so
        // comes back to the blueprint.
        saves->Save(GameConstants::LAST_SAVED_BUILDER_ID, m_BuilderMode->ID());
        saves->Save(GameConstants::LAST_SAVED_BUILDER_COMPLETED, true);
    }
    Super::CloseView(parameters);
}

void BuilderView::OnViewClosed()
{
    Super::OnViewClosed();
    // Done before ToolProvider drops its tools below. The list of stations comes from
    // m_BuilderMode, which this view still holds.
    if (m_BuilderMode)
        ForStations(m_BuilderMode, [](BaseStation& station) { station.ResetStation(); });
    ToolProvider::ResetCurrentTools();
    // The field is emptied before the object is destroyed, so the view is not left with a
    // destroyed controller, and closing again finds nothing to destroy.
    if (const Ref<BuilderModeFtuxController> tutorial = std::exchange(m_FtuxController, {}))
        DestroyNow(tutorial->Owner());
    Global::SFXData::SetTrainNavigationSFX(false, false, true);
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);
    BuilderMode::StopAmbienceSFX();
    if (!ARController::IsInstanceNull())
        ARController::Instance()->CleanUp();
}

// The tutorial is over

void BuilderView::OnFtuxCompleted()
{
    m_FtuxController->m_OnFtuxCompleted = {};
    // Held before the routine starts, since that may wait many frames for the camera and the
    // voice.
    TouchManager::Hold("end of the tutorial", this);
    StartStoppableRoutine(this, PostFtuxSequence());
}

Routine BuilderView::PostFtuxSequence()
{
    // The menu would cut off the praise.
    while (m_GameUIController->IsCameraTransitioning() || VOController::IsPlaying())
        co_yield NextFrame();
    co_yield EndOfFrame();
    RemoveAllWagons();
    Global::SFXData::SetTrainNavigationSFX(false, false, true);
    Parameters parameters;
    // Uses the key under which StartIntro looks for a room, so the room can travel between the
    // scenes. Without one the parameter is left out.
    if (const Ref<RoomEnvironmentHandler> room = m_BuilderMode->GetRoomEnvironmentHandler())
        parameters[GameConstants::ROOM_ENVIRONMENT_HANDLER] = room;
    m_GameUIController->StartTransitionToMainMenu(parameters);
}

void BuilderView::RemoveAllWagons() const
{
    const Ref<TrainController> trains = m_BuilderMode->GetTrainController();
    // Goes through a copy, so that RemoveTrain can't upset the loop. From the back, an engine with
    // wagons 1 and 2 loses 2 first and then 1; whatever is not a Wagon stays.
    const std::vector<Ref<BasicTrain>> cars = trains->TrainsOnTrack();
    for (auto car = cars.rbegin(); car != cars.rend(); ++car)
        if (Cast<Wagon>(*car))
            trains->RemoveTrain(*car);
}
}
