/*
 * Carries one layout from its creation to its end: it sets up the parts, loads the pieces, opens
 * in the game scene, saves itself and lets go of its listeners. Initialize comes first, then a
 * load fills the board, and InitializeForGameScene adds ambience, room and the autosave timer.
 * While m_IsLoading is set, the handlers for changed pieces and for fitting the camera stay quiet.
 * Two change flags, one here and one in the grid loader, decide whether SaveGrid writes.
 * OnClosingBuilderView stops the timer and takes listeners off again.
 */
#include "game/builder/BuilderMode.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "core/notifications/Notification.h"
#include "engine/render/Shader.h"
#include "game/builder/BlueprintNeeds.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/ambience/AerialObjectsController.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/layout/GridLoader.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/set/BuilderModeThemeHandler.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/builder/set/VFXPool.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/GridMeshChanger.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/grid/weather/WeatherController.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/stunts/trackside/StationHandler.h"
#include "game/track/LoopPayoffProb.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/saving/UserPreferences.h"
#include "ui/flow/FlowManager.h"
#include "ui/loading/AutoLoader.h"
#include "ui/loading/RTLoadingScreen.h"

namespace game
{
ENGINE_FIELDS(BuilderMode, m_GridLoader, m_GearSpawner, m_TrainController, m_WeatherController, m_PhysicsController,
              m_BuilderModeThemehandler, m_LoopPayoffLoader, m_TableContainer, m_BlueprintTableContainer, m_RoomBackgroundContainer,
              m_BlueprintRoomBackgroundContainer, m_ARShadowReceiver)

namespace
{
constexpr const char* BUILDER_CAMERA_PATH = "Prefabs/BuilderMode/BuilderCamera";
constexpr const char* AMBIENCE_CONTROLLER_PATH = "Prefabs/Ambience/AmbienceController";
constexpr const char* OVER_LIMIT_PARTICLE_SYSTEM_PATH = "Prefabs/VFX/OverLimitEffect";
constexpr const char* LOOP_PAYOFF_NAME = "LoopPayoffProb";
// The sea lies below the board.
constexpr Vector3 AMBIENCE_OFFSET{0, -0.15f, 0};

template <class T>
void FindBelow(Ref<T>& part, const Ref<SceneObject>& owner)
{
    // A part that is already set is kept; only an empty one is searched for below the owner.
    if (!part)
        part = owner->GetBelow<T>(true);
}
}

void BuilderMode::PreloadBuilderModes()
{
    // Both shapes are read, because FitBoard may need the one that this device doesn't use for new
    // layouts.
    for (const char* const path : {IPAD_BUILDER_MODE_PATH, IPHONE_BUILDER_MODE_PATH})
        if (!Load<BuilderMode>(path))
            LogError("There is no place to build in, \"" + std::string(path) + "\"");
}

const Shader* BuilderMode::OverWorldMaterial() { return Shader::Find("Shaders/DiffuseOverGeo"); }

Ref<BuilderMode> BuilderMode::GetEmptyBuilderMode()
{
    const Ref<BuilderMode> original =
        Load<BuilderMode>(Global::Device::HasTabletLayout() ? IPAD_BUILDER_MODE_PATH : IPHONE_BUILDER_MODE_PATH);
    if (original)
        return Instantiate(original);
    LogError("Could not create empty builder mode!");
    return {};
}

// It hangs right below the layout, but for two that come later.
Ref<Component> BuilderMode::FindPart(const Class& type) const
{
    // The ambience controller hangs beside the layout, under its parent, and the payoff is found
    // somewhere below its loader, so the search over direct children could miss both.
    for (const Ref<Component>& late : {Ref<Component>(m_AmbienceController), Ref<Component>(m_LoopPayoff)})
        if (late && late->GetClass().Is(type))
            return late;
    if (const Ref<Component> own = Owner()->Get(type))
        return own;
    for (std::size_t i = 0; i < Owner()->ChildCount(); ++i)
        if (const Ref<Component> part = Owner()->Child(i)->Get(type))
            return part;
    return {};
}

void BuilderMode::OnCreate()
{
    m_StationHandler = Owner()->AddComponent<StationHandler>();
    // A device without a stored quality counts as LOW, and so gets the cap for LOW in
    // CheckDecorationReachLimit.
    m_Quality = Benchmark::eBenchmarkQuality(UserPreferences::Load(Benchmark::ANDROID_QUALITY_KEY, int(Benchmark::eBenchmarkQuality::LOW)));
    FindBelow(m_LoopPayoffLoader, Owner());
    if (m_LoopPayoffLoader)
        m_LoopPayoffLoader->RegisterObserver(this);
    // This only says what to do; the timer starts in InitializeForGameScene.
    m_AutosaveTimer.m_OnDone = [this] { Autosave(); };
}

void BuilderMode::Initialize(const std::string& builderId, bool disableCameraOnStart, bool initializeBuilderCamera)
{
    m_GridLoader->RegisterObserver(this);
    m_ID = builderId;
    m_HasBuilderModeChanged = false;
    // Layouts with the empty id share it, so they aren't entered in the list, where each id leads
    // to one layout.
    if (builderId != GameConstants::EMPTY_BUILDER_ID)
        ToolProvider::AddBuilderMode(builderId, this, true);
    if (initializeBuilderCamera)
        CreateBuilderCamera(!disableCameraOnStart);

    FindBelow(m_TrainController, Owner());
    FindBelow(m_WeatherController, Owner());
    if (m_TrainController)
        m_TrainController->Initialize();
    if (!FlowManager::IsInstanceNull())
        InitializeGears();
    if (m_ARShadowReceiver)
        m_ARShadowReceiver->SetActive(false);
    // Made once, also when Initialize runs again. OnGridObjectAttachedToGrid takes its effects
    // from this pool, so it has to be there before a piece can go over the limit.
    if (!m_OverLimitVFXPool)
    {
        m_OverLimitVFXPool = std::make_shared<VFXPool>();
        m_OverLimitVFXPool->Initialize(OVER_LIMIT_PARTICLE_SYSTEM_PATH, World::Current().Create("OverLimitVFXPoolContainer", Owner()));
    }
    m_BuilderModeThemehandler->Initialize(this);
    m_GridMeshChanger->Initialized(m_Grid->GridVisual());
    // Taken as the surface's place at rest; UpdateRoomEnvironmentBasedOnMode counts its showcase
    // offset from here.
    m_InitialGridVisualLocalPosition = m_Grid->GridVisual()->Owner()->LocalPosition();
}

void BuilderMode::CreateBuilderCamera(bool isActivated)
{
    if (!m_BuilderCamera)
        m_BuilderCamera = Instantiate(Load<BuilderCamera>(BUILDER_CAMERA_PATH), Owner());
    m_BuilderCamera->InitializeCamera(m_Grid, m_GridHandler);
    m_GridHandler->SetBuildCamera(m_BuilderCamera->GetCamera());
    // The camera listens before it is switched on, so it can also hear the START_INACTIVITY that
    // SetBuilderCameraStatus sends.
    RegisterObserver(m_BuilderCamera);
    SetBuilderCameraStatus(isActivated);
}

void BuilderMode::InitializeGears()
{
    GearCount::Load();
    if (m_GearSpawner)
        m_GearSpawner->Initialize();
}

void BuilderMode::SetBuilderCameraStatus(bool isActivated)
{
    if (!m_BuilderCamera)
        return;
    m_BuilderCamera->GetCamera()->SetEnabled(isActivated);
    m_BuilderCamera->Owner()->SetActive(isActivated);
    if (isActivated)
        NotifyObservers(sNotification(Global::EventData::TouchEvents::START_INACTIVITY, Ref(this)));
}

void BuilderMode::InitializeForGameScene(bool playIntroSequence, float introDuration)
{
    // Made at the first opening and kept. It hangs on the layout's parent, so its place is worked
    // out from the layout's: a layout at height 1 puts it at 0.85.
    if (!m_AmbienceController)
    {
        m_AmbienceController = Instantiate(Load<AmbienceController>(AMBIENCE_CONTROLLER_PATH), Owner()->Parent());
        m_AmbienceController->Owner()->SetLocalPosition(Owner()->LocalPosition() + AMBIENCE_OFFSET);
        m_AmbienceController->Init(playIntroSequence, introDuration);
    }
    // The window may have another shape than at the last time.
    if (m_BuilderCamera)
        m_BuilderCamera->FitToBoard();
    if (IsBlueprint())
    {
        HideGhostTiles();
        HideGhostFreeObjects();
    }
    else
        FitCamera();
    StartAerialController();
    UpdateAmbienceSFX();
    if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter())
    {
        // The painter comes from ToolProvider and isn't the layout's own, so OnClosingBuilderView
        // takes both listeners off again.
        painter->m_OnPaintingStarted.AddOnce(this, &BuilderMode::OnGridPainterChangedObject);
        painter->m_OnPaintingStopped.AddOnce(this, &BuilderMode::OnPaintingStopped);
    }
    NotifyObservers(sNotification(Global::EventData::TouchEvents::START_INACTIVITY, Ref(this)));
    m_BuilderModeThemehandler->InitializeForGameScene();
    m_GearSpawner->InitializeForGameScene();
    VerifyRoomEnvironmentSetup();
    PlayState::Now().m_OnModeSwitch.AddOnce(this, &BuilderMode::UpdateRoomEnvironmentBasedOnMode);
    m_AmbienceController->m_OnTransitionToNavigationModeDone.AddOnce(this, &BuilderMode::HideCoveredRoom);
    m_GearSpawner->ShowGearVisualOnGrid();
    // From now on CleanUpCallbacks(false) leaves the listeners alone, until a call with true.
    m_HasInitializedForGameScene = true;
    m_AutosaveTimer.Start(AUTOSAVE_INTERVAL);
}

// The layout

bool BuilderMode::IsBlueprint() const { return m_GridLoader && m_GridLoader->IsBlueprint(); }
bool BuilderMode::IsUnfinishedBlueprint() const { return IsBlueprint() && !BlueprintNeeds::AreAllObjectsPlaced(); }
bool BuilderMode::IsVisualLoaded() const { return m_GridLoader && m_GridLoader->IsVisualLoaded(); }
bool BuilderMode::IsEngineOnTrack() const { return m_TrainController && !m_TrainController->EnginesOnTrackIds().empty(); }

void BuilderMode::LoadGrid(bool firstInstallBlueprintSetup, bool setAsCurrentBuilderMode, bool unloadUnusedAssets,
                           const std::string& overrideLoadID)
{
    // Pieces find their tiles by places in the world, so the board stands straight and in its own size meanwhile.
    const Ref<SceneObject> owner = Owner(), parent = owner->Parent();
    // Kept to be put back after the load, since the reset below wipes them.
    const Vector3 position = owner->LocalPosition(), angles = owner->LocalAngles(), scale = owner->LocalScale();
    owner->AttachKeepingLocal({});
    ResetLocalValues(owner);
    // Set before the load, so that whoever asks for the current layout meanwhile gets this one.
    if (setAsCurrentBuilderMode)
        ToolProvider::SetCurrentBuilderMode(this);

    // Keeps OnPiecesChanged and FitCamera from doing their work for each arriving piece; the pack
    // data is brought up to date once below.
    m_IsLoading = true;
    m_GridLoader->LoadGrid(false, firstInstallBlueprintSetup, unloadUnusedAssets, overrideLoadID);
    m_IsLoading = false;
    // Only now is the size of the loaded board known, which decides between the two templates.
    FitBoard();
    UpdateStorePackDatas();
    m_BuilderModeThemehandler->ForceRefreshColorThemedAssets(true);
    // It equals its file. What the child does from now on counts, also while some pieces can't be seen yet.
    SetHasBuilderModeChanged(false);
    if (IsBlueprint())
        BlueprintNeeds::Gather();

    // Back under the parent first, then the local values, which are meant relative to that parent.
    owner->AttachKeepingLocal(parent);
    owner->SetLocalPosition(position);
    owner->SetLocalAngles(angles);
    owner->SetLocalScale(scale);
    m_WeatherController->Enable(true);
    // The gears stay hidden until InitializeForGameScene shows them, so a layout that is only on
    // display has none in view.
    m_GearSpawner->HideGearOnGrid();
}

void BuilderMode::LoadEmptyGrid()
{
    m_GridLoader->LoadEmptyGrid();
    FitBoard();
    SetHasBuilderModeChanged(false);
}

void BuilderMode::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    if (!news)
        return;
    // Two senders are told apart by subject and key. From the auto loader only the finished load
    // of the object with the payoff's name counts; the payoff is then kept for FindPart.
    if (subject == m_GridLoader && news->Key == GridLoader::GRID_LOADED)
        OnGridLoaded();
    else if (subject == m_LoopPayoffLoader && news->Key == AutoLoader::AUTO_LOAD_COMPLETE_KEY)
        if (const auto loaded = news->Get<Ref<SceneObject>>(0); loaded && (*loaded)->Name() == LOOP_PAYOFF_NAME)
            m_LoopPayoff = m_LoopPayoffLoader->Owner()->GetBelow<LoopPayoffProb>(true);
}

void BuilderMode::OnGridLoaded()
{
    if (IsGameSceneOpen())
        RTLoadingScreen::Instance()->Hide({});
    UpdateStorePackDatas();
    UpdateAmbienceSFX();
}

// Either flag is enough, so SetHasBuilderModeChanged has to write both; clearing one alone could
// leave the layout marked as changed.
bool BuilderMode::HasBuilderModeChanged() const { return m_HasBuilderModeChanged || (m_GridLoader && m_GridLoader->HasChanged()); }

void BuilderMode::SetHasBuilderModeChanged(bool hasChanged)
{
    m_HasBuilderModeChanged = hasChanged;
    m_GridLoader->SetChanged(hasChanged);
}

void BuilderMode::OnFrame()
{
    m_AutosaveTimer.Update();
    if (m_RoomEnvironmentHandler && m_BuilderCamera)
        m_RoomEnvironmentHandler->ShowTitleTo(m_BuilderCamera->GetCamera()->Owner()->Position());
}

bool BuilderMode::MaySave(bool saveDuringFTUX) const
{
    // Greetings are always as they were made.
    const auto& greetings = Global::BuilderModeSaveData::INTRO_BUILDER_MODE_IDS;
    // Never in AR mode or for a greeting, whatever the caller wants; saveDuringFTUX lifts only the
    // tutorial's ban.
    return m_GridLoader && std::ranges::find(greetings, m_ID) == greetings.end() && PlayState::Now().m_Mode != eGameMode::AR_MODE &&
           (saveDuringFTUX || GenericFunctions::IsTutorialOver());
}

void BuilderMode::Autosave()
{
    // Restarted before any return, so a second in which nothing is saved doesn't end the autosave.
    m_AutosaveTimer.Restart();
    if (!MaySave(false) || !m_GridLoader->KeepUp())
        return;
    // The layout still counts as changed, so a later SaveGrid writes it even after KeepUp has done
    // its part.
    m_HasBuilderModeChanged = true;
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_BUILDER_ID, m_ID);
}

void BuilderMode::SaveGrid(bool saveGearInfo, bool saveDuringFTUX)
{
    if (!MaySave(saveDuringFTUX))
        return;
    if (HasBuilderModeChanged())
        m_GridLoader->SaveGrid(saveGearInfo);
    // Also for an unchanged layout, since it is the one played last.
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_BUILDER_ID, m_ID);
}

void BuilderMode::ClearGrid(bool unloadUnusedObjects)
{
    m_GridLoader->ClearGrid(unloadUnusedObjects);
    m_WeatherController->Disable(true);
}

// The end

void BuilderMode::OnCurrentChanged(bool isCurrent)
{
    // This spares a layout that is open in the game scene; only one that isn't opened there loses
    // its listeners.
    if (!isCurrent)
        CleanUpCallbacks(false);
    else if (m_BuilderCamera)
        m_BuilderCamera->ForceRegisterAudioListener();
}

void BuilderMode::CleanUpCallbacks(bool clearEvenIfInitializedInGameScene)
{
    if (m_HasInitializedForGameScene && !clearEvenIfInitializedInGameScene)
        return;
    ForgetListeners();
    if (m_GearSpawner)
        m_GearSpawner->CleanupCallbacks();
    PlayState::Now().m_OnModeSwitch.Remove(this, &BuilderMode::UpdateRoomEnvironmentBasedOnMode);
    m_HasInitializedForGameScene = false;
    m_AutosaveTimer.Stop();
}

void BuilderMode::OnClosingBuilderView()
{
    // Forced, because an opened layout would otherwise keep its listeners and its running autosave
    // timer.
    CleanUpCallbacks(true);
    if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter())
    {
        painter->m_OnPaintingStarted.Remove(this, &BuilderMode::OnGridPainterChangedObject);
        painter->m_OnPaintingStopped.Remove(this, &BuilderMode::OnPaintingStopped);
    }
}

void BuilderMode::PrepareForTransitionToMainMenu()
{
    if (m_RoomEnvironmentHandler)
        m_RoomEnvironmentHandler->SetDecorationVisibility(false);
}

void BuilderMode::OnDestroy()
{
    Super::OnDestroy();
    // The id may by now lead to another layout, which must stay in the list.
    if (ToolProvider::GetBuilderMode(m_ID) == this)
        ToolProvider::RemoveBuilderMode(m_ID);
    // Its trains go with their track: none falls, and no key asks for the portrait of the next one.
    m_OnRailsRemoved.Clear();
}
}
