/*
 * Leads track to a gear and sends the train to fetch it. Initialize halts the base class's hints
 * and closes the tray, then a routine drops the gear, lays ghost pieces on the tiles still open
 * and opens the tray. The map of ghosts is the state the rest works on: a fitting drop takes one
 * out through ValidateDroppedGridObject and FillGhost, and when the last is filled
 * OnTracksCompleted sets the trains going. The gear controller's event then ends the step. The
 * third step takes a longer way at both points, for a bag and a new engine.
 */
#include "game/scene/tutorial/BaseTrackDragFtuxBehaviour.h"

#include "audio/AudioManager.h"
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/FixedMap.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/hints/MissingTrackHint.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/scene/gears/GearController.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/hud/GearPanel.h"
#include "game/stunts/gears/GearSpawner.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(BaseTrackDragFtuxBehaviour, m_MissingTrack)
ENGINE_FIELDS(FirstPlaceTrackBehaviour)
ENGINE_FIELDS(SecondPlaceTrackBehaviour)
ENGINE_FIELDS(ThirdPlaceTrackBehaviour)

namespace
{
using eStep = eBuilderModeFTUXType;

constexpr auto FTUX_TYPE_TO_GEAR_SPAWN_VO = MakeFixedMap<eStep, const char*>({
    {eStep::FIRST_PLACE_TRACKS, "FTUX_GEAR1_SEQUENCE"},
    {eStep::SECOND_PLACE_TRACKS, "FTUX_GEAR2_APPEARS"},
    {eStep::THIRD_PLACE_TRACKS, "FTUX_GEAR3_APPEARS"},
});
}

// FirstPlaceTrackBehaviour asks this version through Super to learn whether its gear still has to
// fall, though it answers false for the tray itself.
bool BaseTrackDragFtuxBehaviour::ShouldTraySelfRefresh() const { return m_FollowsAnother; }

void BaseTrackDragFtuxBehaviour::Initialize()
{
    constexpr float TRAY_CLOSES = 0.35f;
    Super::Initialize();
    // The base class has just started both hints, but there is no ghost to point at yet;
    // SpawnGhostModeGridObjects starts them again.
    StopShakeHints();
    StopDragHint();
    RestTouch();
    m_FtuxTileDatas = Global::FTUXData::GetFtuxTileDataByFtuxType(FtuxType());
    m_TileIndexToGhostModeGridObjects.clear();
    Layout()->GetGearController()->m_OnCollectionSequenceDone.AddOnce(this, &BaseTrackDragFtuxBehaviour::OnGearCollectionDone);
    Layout()->GetTrainController()->SetTargetSpeedWithUIUpdate(0);
    Hud()->GetTrayController()->CloseTray();
    Hud()->GetTrayTabsController()->CloseTabsPanel();
    CallAfter(m_WaitTimer, TRAY_CLOSES, [this] { StartStoppableRoutine(this, SpawnGhostModeGridObjects()); });
    ShowCollectedGears();
}

void BaseTrackDragFtuxBehaviour::ShowCollectedGears() const
{
    GearCount::Set(CollectedGears());
    Hud()->GetGearPanel()->Initialize();
}

void BaseTrackDragFtuxBehaviour::EndFtuxBehaviour()
{
    Layout()->GetGearController()->m_OnCollectionSequenceDone.Remove(this, &BaseTrackDragFtuxBehaviour::OnGearCollectionDone);
    Super::EndFtuxBehaviour();
}

// The way to the gear

Routine BaseTrackDragFtuxBehaviour::SpawnGhostModeGridObjects()
{
    constexpr float GEAR_FALLS = 1.5f, POST_GEAR_SPAWN_WAIT_TIME = 1, GHOST_DELAY = 0.15f, FIRST_SHAKE = 1.5f;
    RestTouch();
    float pause = POST_GEAR_SPAWN_WAIT_TIME;
    if (DropsGear())
    {
        SpawnGearAtTile(m_FtuxTileDatas);
        co_yield Seconds(GEAR_FALLS);
        const char* const line = FTUX_TYPE_TO_GEAR_SPAWN_VO.at(FtuxType());
        VOController::StopAllVoiceOvers();
        VOController::PlayVoiceOver(line);
        // Waits one second at most: a line of 0.6 seconds is heard out, while one of 3 seconds
        // goes on as the ghosts appear.
        pause = std::min(pause, VOController::GetClipLength(line));
    }
    co_yield Seconds(pause);

    // Starts with what lies on the board, so the camera takes in the old track together with the
    // ghosts so far.
    std::vector<Ref<GridObject>> shown = Layout()->SnapGridObjects();
    // Runs over a copy, as the routine pauses between tiles and Initialize may fill the member
    // anew meanwhile, which would break the loop.
    for (const Global::FTUXData::FtuxTileData& tile : std::vector(m_FtuxTileDatas))
    {
        const Ref<GridObject> ghost = SpawnGhostModeGridObject(tile);
        // A tile without a ghost gets no entry and so doesn't count as waiting.
        if (!ghost)
            continue;
        m_TileIndexToGhostModeGridObjects[tile.m_Index] = ghost;
        shown.push_back(ghost);
        Layout()->GetBuilderCamera()->UpdateCamera(shown, -1);
        co_yield Seconds(GHOST_DELAY);
    }
    OpenTray();
    ShowMissingTrack();
    StartDragHint();
    StartShakeHints(FIRST_SHAKE);
    ActivateTouch();
    Layout()->SetIsCameraAutoZooming(true);
    // If all pieces were laid already, no drop will come to call FillGhost, so the train is
    // started from here. This stands last because OnTracksCompleted stops the hints just started,
    // and in the third step rests the touch again.
    if (!NextTile())
        OnTracksCompleted();
}

Ref<GridObject> BaseTrackDragFtuxBehaviour::SpawnGhostModeGridObject(const Global::FTUXData::FtuxTileData& tile) const
{
    const Ref<Tile> place = Layout()->GetTileByIndex(tile.m_Index);
    // Laid in this step before the app broke off.
    const bool isLaid = place && place->SnappedObject() && place->SnappedObject()->ObjectID() == tile.m_GridObjectName;
    const Ref<GridObject> ghost =
        place && !isLaid ? BuilderItemLoader::LoadGridObject(
                               tile.m_GridObjectName, Global::TrayItemData::TRAY_ITEM_PATHS.at(eGridObjectType::TRACK).TemplateFolderPath())
                         : nullptr;
    if (!ghost)
        return {};
    ghost->SetBoard(Layout());
    ghost->SetToGhostState();
    ghost->Owner()->SetPosition(place->Owner()->Position());
    ghost->LoadToGrid(false, false);
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->PlayTileDroppingSFXAtPosition(place->Owner()->Position());
    return ghost;
}

void BaseTrackDragFtuxBehaviour::DestroyAllFtuxGhostTracks()
{
    // The map is emptied before the first ghost goes, so a lookup meanwhile finds none of them;
    // ShowMissingTrack then gets no gaps.
    for (const auto& [tile, ghost] : std::exchange(m_TileIndexToGhostModeGridObjects, {}))
        if (ghost)
            ghost->DestroyGridObject();
    ShowMissingTrack();
}

void BaseTrackDragFtuxBehaviour::SetGhostTilesHighlight(const std::string& gridObjectId, bool isActivated) const
{
    for (const auto& [tile, ghost] : m_TileIndexToGhostModeGridObjects)
        if (ghost && ghost->ObjectID() == gridObjectId)
            ghost->SetGhostHighlight(isActivated);
}

const Global::FTUXData::FtuxTileData* BaseTrackDragFtuxBehaviour::NextTile() const
{
    // Searches the list and not the map, which is sorted by tile number: for a path over 12, 7 and
    // 8 the map would begin with 7, the list begins with 12. The pointer leads into
    // m_FtuxTileDatas and holds until Initialize fills that again.
    const auto next = std::ranges::find_if(m_FtuxTileDatas,
                                           [this](const auto& tile) { return m_TileIndexToGhostModeGridObjects.contains(tile.m_Index); });
    return next == m_FtuxTileDatas.end() ? nullptr : &*next;
}

void BaseTrackDragFtuxBehaviour::ShowMissingTrack() const
{
    // The tiles are looked up without a check, since a number enters the map only if its tile was
    // found when the ghost was made.
    std::vector<Vector3> gaps;
    for (const auto& tile : m_FtuxTileDatas)
        if (m_TileIndexToGhostModeGridObjects.contains(tile.m_Index))
            gaps.push_back(Layout()->GetTileByIndex(tile.m_Index)->Owner()->Position());
    m_MissingTrack->Show(gaps);
}

bool BaseTrackDragFtuxBehaviour::ValidateDroppedGridObject(Ref<GridObject> droppedGridObject, bool preValidate)
{
    const Ref<GridObjectVehicle> vehicle = Cast<GridObjectVehicle>(droppedGridObject);
    // The unlocked engine is accepted wherever it lands, and fills no ghost.
    if (vehicle && vehicle->Train() && vehicle->Train()->TrainId() == AssetNameToEnum(*Global::FTUXData::m_UnlockedTrainName))
        return true;
    const Ref<Tile> tile = Layout()->GetGridHandler()->GetTileFromWorldPosition(droppedGridObject->Owner()->Position());
    const auto ghost = tile ? m_TileIndexToGhostModeGridObjects.find(tile->TileIndex()) : m_TileIndexToGhostModeGridObjects.end();
    // Off the board, on a tile without a ghost, or with another piece than the ghost stands for,
    // the base class decides.
    if (ghost == m_TileIndexToGhostModeGridObjects.end() || !ghost->second || ghost->second->ObjectID() != droppedGridObject->ObjectID())
        return Super::ValidateDroppedGridObject(droppedGridObject, preValidate);
    // A mere question must leave the ghost in place; the real drop fills it.
    if (!preValidate)
        FillGhost(ghost->first);
    return true;
}

// The index is passed by value because the caller takes it from the very map entry that is erased
// here.
void BaseTrackDragFtuxBehaviour::FillGhost(int tileIndex)
{
    const Ref<GridObject> filled = m_TileIndexToGhostModeGridObjects[tileIndex];
    const std::string item = filled->ObjectID();
    m_TileIndexToGhostModeGridObjects.erase(tileIndex);
    Destroy(filled->Owner());
    // Asked after the erase, so the filled ghost doesn't count. With two straights and one curve
    // waiting, filling the curve makes curves unavailable in the tray, while filling one straight
    // leaves straights available.
    const bool isStillNeeded =
        std::ranges::any_of(m_TileIndexToGhostModeGridObjects, [&](const auto& waiting) { return waiting.second->ObjectID() == item; });
    TrayItems()->SetTrayItemAvailability(item, isStillNeeded);
    m_ShouldPlayFirstHint = false;
    ShowMissingTrack();
    if (!NextTile())
        OnTracksCompleted();
}

// Nothing is erased in this loop: it gets on because ghosts leave the map through FillGhost or
// DestroyAllFtuxGhostTracks. A ghost that stays would have its piece spawned again a second later.
Routine BaseTrackDragFtuxBehaviour::CompleteGhostPath()
{
    RestTouch();
    while (NextTile())
    {
        co_yield Seconds(1);
        // Asked again after the pause, in which the last gap may have been filled.
        if (const auto* const next = NextTile())
            SpawnGridObject(next->m_GridObjectName, CollectionData::GetTemplatePathForItem(next->m_GridObjectName),
                            Layout()->GetTileByIndex(next->m_Index)->Owner()->Position());
    }
}

// The tray, and hints to it

void BaseTrackDragFtuxBehaviour::LockTabs() const
{
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    tabs->LockTabPanels(eGridObjectType::NONE);
    tabs->RefreshTabPanels();
}

void BaseTrackDragFtuxBehaviour::OpenTray() const
{
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    tabs->LockTabPanels(eGridObjectType::NONE);
    tabs->UnlockTabPanel(eGridObjectType::TRACK);
    tabs->RefreshTabPanels();
    tabs->SwitchToTab(eGridObjectType::TRACK, false, ShouldTraySelfRefresh());
    Hud()->GetTrayController()->OpenTray();
    tabs->OpenTabsPanel();
}

void BaseTrackDragFtuxBehaviour::PlayDemonstration()
{
    if (const auto* const next = NextTile())
        TrayItems()->PlayDragHint(next->m_GridObjectName, next->m_Index, ActivateTouch);
}

// Shakes what the ghosts still wait for, in place of the base class's fixed items.
void BaseTrackDragFtuxBehaviour::PlayTrayItemHint()
{
    auto& lists = TrayItems()->ShakeHintItemPerTrayType();
    if (!lists.contains(eGridObjectType::TRACK))
        return;
    // A set, so a piece that three ghosts wait for is listed once.
    std::set<std::string> waiting;
    for (const auto& [tile, ghost] : m_TileIndexToGhostModeGridObjects)
        if (ghost)
            waiting.insert(ghost->ObjectID());
    lists[eGridObjectType::TRACK].assign(waiting.begin(), waiting.end());
    TrayItems()->PlayShakeHints();
}

// The train fetches the gear

void BaseTrackDragFtuxBehaviour::StartTrains() const
{
    Layout()->GetTrainController()->SetTargetSpeedWithUIUpdate(TrainController::GO_SPEED);
    LockTabs();
    Hud()->GetTrayController()->CloseTray();
}

void BaseTrackDragFtuxBehaviour::OnTracksCompleted()
{
    StopDragHint();
    StopShakeHints();
    StartTrains();
    VOController::PlayCheerVo(true);
}

void BaseTrackDragFtuxBehaviour::OnGearCollectionDone()
{
    constexpr float PAUSE = 0.25f;
    CallAfter(m_WaitTimer, PAUSE, [this] { EndFtuxBehaviour(); });
}

// An engine that stands still while it should run finds its track again.
void BaseTrackDragFtuxBehaviour::OnFrame()
{
    // Super moves the shake timer on, so it has to run even when the checks below return early.
    Super::OnFrame();
    const Ref<BuilderMode> layout = Layout();
    const Ref<TrainController> trains = layout ? layout->GetTrainController() : nullptr;
    if (PlayState::Now().m_TutorialStep != FtuxType() || !trains || trains->CurrentSpeed() <= 0 || trains->Frozen())
        return;
    for (const eEngineId id : trains->EnginesOnTrackIds())
        if (const Ref<Engine> engine = trains->GetEngineById(id);
            engine && !engine->HasTrainPhysicallyMoved() && engine->CurrentState() == eTrainState::NONE)
            engine->GetGridObject()->SnapVehicleToNearestTrack();
}

// The third gear

void ThirdPlaceTrackBehaviour::OnTracksCompleted()
{
    constexpr const char* LINE = "FTUX_GREENTAB_COMPLETE";
    StopDragHint();
    StopShakeHints();
    VOController::StopAllVoiceOvers();
    VOController::PlayVoiceOver(LINE);
    RestTouch();
    // The train brings a bag, which wants to be tapped.
    Layout()->GetGearSpawner()->m_OnGearMet.Add(this, [](auto&&...) { ActivateTouch(); });
    LockTabs();
    Hud()->GetTrayController()->CloseTray();
    // The trains wait, unlike in the base version, so that the line gets a head start of a quarter
    // of its length: 1 second for a clip of 4.
    CallAfter(m_WaitTimer, VOController::GetClipLength(LINE) / 4, [this] { OnTrackCompletedPostVO(); });
}

// Calls itself again every quarter of a second until the scene is open and the flow is idle, and
// only then starts the trains.
void ThirdPlaceTrackBehaviour::OnTrackCompletedPostVO()
{
    constexpr float A_WHILE = 0.25f;
    // Below a card no train starts, and nobody could start it later.
    if (!IsGameSceneOpen() || FlowManager::Instance()->IsBusy())
        return CallAfter(m_WaitTimer, A_WHILE, [this] { OnTrackCompletedPostVO(); });
    // Silences a leftover cheer, but lets the completion line talk on.
    if (VOController::CurrentVoiceOver() == "GOOD_ACTION_CHEER_RANDOM")
        VOController::StopAllVoiceOvers();
    StartTrains();
}

// In this step an engine that is lost doesn't come back by itself, and nobody could touch the screen until the gear is fetched.
void ThirdPlaceTrackBehaviour::OnFrame()
{
    Super::OnFrame();
    // Super puts standing engines back on track; this covers the case that none is left on the
    // grid.
    if (PlayState::Now().m_TutorialStep == FtuxType() && Layout() && Layout()->GetTrainController()->EnginesOnGridIds().empty())
        SpawnNewTrainOnGrid("CHUFFO_CLASSIC");
}

// From here m_WaitTimer carries the step from one callback to the next: 3.5 seconds to the new
// engine, 2 to the closed tray and 1 to the end, 6.5 in all.
void ThirdPlaceTrackBehaviour::OnGearCollectionDone()
{
    constexpr float ENGINE_LANDS_IN_TRAY = 3.5f;
    const Ref<TrayTabsController> tabs = Hud()->GetTrayTabsController();
    tabs->LockTabPanels(eGridObjectType::NONE);
    tabs->UnlockTabPanel(eGridObjectType::TRAIN);
    tabs->RefreshTabPanels();
    RestTouch();
    CallAfter(m_WaitTimer, ENGINE_LANDS_IN_TRAY, [this] { SpawnUnlockedTrain(); });
}

void ThirdPlaceTrackBehaviour::SpawnUnlockedTrain()
{
    SpawnNewTrainOnGrid(AssetNameToEnum(*Global::FTUXData::m_UnlockedTrainName));
    CallAfter(m_WaitTimer, 2, [this] { OnNewUnlockedTrainSpawned(); });
}

void ThirdPlaceTrackBehaviour::OnNewUnlockedTrainSpawned()
{
    Hud()->GetTrayController()->CloseTray();
    LockTabs();
    CallAfter(m_WaitTimer, 1, [this] { EndFtuxBehaviour(); });
}

void ThirdPlaceTrackBehaviour::EndFtuxBehaviour()
{
    // OnGearCollectionDone rested the touch and the callbacks after it don't give it back, so that
    // happens here before the step is over.
    ActivateTouch();
    Super::EndFtuxBehaviour();
}
}
