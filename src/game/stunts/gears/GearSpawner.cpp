#include "game/stunts/gears/GearSpawner.h"

#include "core/extensions/ListExtensions.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/GearCount.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/Grid.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/reports/InGameTelemetry.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/configuration/ConfigurationManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(GearSpawner, m_GearSpawnRandomClip, m_GearSpawnBuildTrackClip, m_Board, m_GearForGridTemplate, m_GearForAnimTemplate)

namespace
{
bool CanCarryGear(Ref<GridObject> piece, bool onTrackOnly)
{
    return piece && piece->GearSpawnable() && (!onTrackOnly || piece->GetGridComponent<TrackPieceComponent>());
}

void Say(Ref<VoiceoverResource> line, const char* otherwise)
{
    line ? VOController::PlayVoiceOver(line) : VOController::PlayVoiceOver(otherwise);
}
}

// Its life

void GearSpawner::Initialize()
{
    UpdateGearSpawnTimes();
    if (!m_Board)
        m_Board = Owner()->GetAbove<Board>();
    m_IsInit = bool(m_Board);
    if (!m_IsInit)
        return;

    m_ReminderTimer.m_OnDone = [this] { SpawnReminder(); };
    m_SpawnTimer.m_OnDone = [this] { SpawnGear(); };
    m_ReminderTimer.m_IsHandlingPauseManager = m_SpawnTimer.m_IsHandlingPauseManager = true;

    const auto make = [this](Ref<SceneObject> original)
    {
        const Ref<SceneObject> gear = Instantiate(original, Owner());
        ResetLocalValues(gear);
        gear->SetActive(false);
        return gear;
    };
    m_GearForAnim = make(m_GearForAnimTemplate);
    m_GearsForGrid.clear();
    for (int i = 0; i < POOL_SIZE; ++i)
    {
        const Ref<Gear> gear = make(m_GearForGridTemplate)->Get<Gear>();
        gear->m_OnGearLanded.AddOnce(this, &GearSpawner::OnGearLanded);
        gear->m_OnReached.AddOnce(this, &GearSpawner::OnGearReached);
        m_GearsForGrid.push_back(gear);
    }
    // They come once there is something to drive.
    if (const Ref<TrainController> trains = m_Board->Part<TrainController>())
        trains->m_OnTrainPlaced.AddOnce(this, &GearSpawner::OnTrainPlaced);
    UpdateGearsSceneEffects(true, false);
}

void GearSpawner::InitializeForGameScene() { PlayState::Now().m_OnModeSwitch.AddOnce(this, &GearSpawner::UpdateTimersWithGameMode); }

void GearSpawner::CleanupCallbacks()
{
    m_OnGearSpawn.Clear();
    m_OnGearSpawned.Clear();
    PlayState::Now().m_OnModeSwitch.Remove(this, &GearSpawner::UpdateTimersWithGameMode);
}

void GearSpawner::OnFrame()
{
    m_SpawnTimer.Update();
    m_ReminderTimer.Update();
}

void GearSpawner::OnDestroy()
{
    m_ReminderAnimation.Kill();
    CleanupCallbacks();
}

// Time

float GearSpawner::CurrentGearSpawnTimerDuration() const
{
    return m_Board && m_Board->IsBlueprint() ? m_BlueprintGearSpawnTimerDuration : m_GearSpawnTimerDuration;
}

void GearSpawner::UpdateGearSpawnTimes()
{
    if (ConfigurationManager::IsInstanceNull())
        return;
    const auto read = [](const char* key, float& seconds) { seconds = ConfigurationManager::Instance()->GetFloatValue(key, seconds); };
    read(GameConstants::PAID_GEAR_SPAWN_TIMER, m_GearSpawnTimerDuration);
    read(GameConstants::PAID_BLUEPRINT_GEAR_SPAWN_TIMER, m_BlueprintGearSpawnTimerDuration);
    // Nobody waits longer than the new time.
    if (!m_SpawnTimer.IsStarted() || m_SpawnTimer.TimeLeft() <= CurrentGearSpawnTimerDuration())
        return;
    const bool isPaused = m_SpawnTimer.IsPaused();
    m_SpawnTimer.Start(CurrentGearSpawnTimerDuration());
    if (isPaused)
        m_SpawnTimer.Pause();
}

void GearSpawner::StartTimer()
{
    if (!m_IsInit || !GenericFunctions::IsTutorialOver() || m_SpawnTimer.IsStarted())
        return;
    UpdateGearsSceneEffects(true, false);
    m_SpawnTimer.Start(CanSpawnGear() ? CurrentGearSpawnTimerDuration() : SHORTENED_GEAR_SPAWN_DURATION);
}

void GearSpawner::RestartTimer()
{
    if (m_IsInit && GenericFunctions::IsTutorialOver())
        m_SpawnTimer.Start(CurrentGearSpawnTimerDuration());
}

void GearSpawner::StopAllGearTimer()
{
    m_SpawnTimer.Stop();
    m_ReminderTimer.Stop();
}

bool GearSpawner::IsGearSpawnerActive() const
{
    const auto isRunning = [](const Timer& timer) { return timer.IsStarted() && !timer.IsPaused(); };
    return isRunning(m_SpawnTimer) || isRunning(m_ReminderTimer);
}

void GearSpawner::UpdateTimersWithGameMode(eGameMode mode)
{
    if (!m_SpawnTimer.IsStarted())
        return;
    if (mode != eGameMode::BUILD_MODE)
        m_SpawnTimer.Pause();
    else if (m_SpawnTimer.IsPaused())
        m_SpawnTimer.Resume();
}

void GearSpawner::OnReturnButtonFired()
{
    StopAllGearTimer();
    UpdateGearsSceneEffects(false, false);
}

// Whether, where and which

bool GearSpawner::CanSpawnGear() const
{
    const bool isFinished = WinnableObjectManager::Instance()->UpdateIsGameFinished();
    const eGameMode mode = PlayState::Now().m_Mode;
    // While the camera still flies in, the child would miss it.
    return !isFinished && IsGameSceneOpen() && GenericFunctions::IsTutorialOver() && mode != eGameMode::SHOW_CASE_MODE &&
           mode != eGameMode::AR_MODE && mode != eGameMode::INTRO_MODE;
}

void GearSpawner::SpawnGear()
{
    // The board zooms out for it, and what the child carries would come down on something else.
    if (m_Board->DraggedGridObjectsCount() > 0)
        return m_SpawnTimer.Start(HANDS_FULL_DURATION);
    bool isReplaced = false;
    m_OnGearDue.Raise(isReplaced);
    if (isReplaced)
        return RestartTimer();
    if (!CanSpawnGear())
    {
        const bool isAnythingLeft = WinnableObjectManager::Instance()->FindNextWinnableObject(false);
        return m_SpawnTimer.Start(isAnythingLeft ? SHORTENED_GEAR_SPAWN_DURATION : CurrentGearSpawnTimerDuration());
    }
    const int tile = GetSpawnTileIndex(GlobalRandom().Float() > GEAR_SPAWN_ON_TRACK_ODDS);
    tile < 0 ? RestartTimer() : SpawnGearAtTile(tile);
}

// In a blueprint only track will do, also track that is still to be built. Below a stunt it would lie inside a mountain.
std::vector<int> GearSpawner::FindTiles(bool onPiecesOnly) const
{
    const bool isBlueprint = m_Board->IsBlueprint();
    const auto isStunt = [](Ref<GridObject> piece) { return piece && piece->GridObjectType() == eGridObjectType::STUNT; };
    std::vector<int> found;
    for (const Ref<Tile>& tile : m_Board->GetGrid()->TileList())
        if (isStunt(tile->SnappedObject()) || isStunt(tile->GhostObject()))
            continue;
        else if ((!onPiecesOnly && !isBlueprint) || CanCarryGear(tile->SnappedObject(), isBlueprint) ||
                 (isBlueprint && CanCarryGear(tile->GhostObject(), true)))
            found.push_back(tile->TileIndex());
    return found;
}

int GearSpawner::GetSpawnTileIndex(bool prioritizeNonEmptyTiles) const
{
    std::vector<int> tiles = FindTiles(prioritizeNonEmptyTiles);
    if (tiles.empty())
        tiles = FindTiles(false);
    for (const Ref<Gear>& gear : GearsOnGrid())
        std::erase(tiles, gear->GridTileIndex());
    // Inside a toy nobody would see it.
    std::vector<int> open = tiles;
    for (const Ref<GridObject>& toy : m_Board->FreeGridObjects())
        if (toy)
            std::erase(open, m_Board->GetGridHandler()->GetTileIndexFromWorldPosition(toy->Owner()->Position()));
    if (!open.empty())
        tiles = std::move(open);
    return tiles.empty() ? -1 : AnyOf(tiles);
}

// The further the child has come, the fewer gears lie there at once.
bool GearSpawner::ShouldSpawnGear() const
{
    if (GearCount::Needed() - GearCount::Confirmed() - GearsSpawned() < 1)
        return false;
    const auto completed = std::ranges::count_if(Global::Blueprints::BlueprintIds(), Global::Blueprints::BlueprintRequirementsCompleted);
    return completed < 2 || GearsSpawned() < (completed == 2 ? 2 : 1);
}

std::vector<Ref<Gear>> GearSpawner::GearsOnGrid() const
{
    std::vector<Ref<Gear>> gears = m_GearsForGrid;
    std::erase_if(gears, [](const Ref<Gear>& gear) { return !gear || !gear->IsSpawned(); });
    return gears;
}

Ref<Gear> GearSpawner::GetRandomUnSpawnedGear() const
{
    const auto isFree = [](const Ref<Gear>& gear) { return gear && !gear->IsSpawned(); };
    const auto found = std::ranges::find_if(m_GearsForGrid, isFree);
    return found == m_GearsForGrid.end() ? nullptr : *found;
}

// One that has lost the piece below it comes first.
Ref<Gear> GearSpawner::GetRandomSpawnedGear() const
{
    const std::vector<Ref<Gear>> gears = GearsOnGrid();
    const auto hasLostGround = [this](const Ref<Gear>& gear)
    {
        const Ref<Tile> tile = m_Board->GetTileByIndex(gear->GridTileIndex());
        return !tile || !CanCarryGear(tile->SnappedObject(), false);
    };
    if (const auto found = std::ranges::find_if(gears, hasLostGround); found != gears.end())
        return *found;
    return gears.empty() ? nullptr : AnyOf(gears);
}

// Gears on the board

void GearSpawner::SpawnGearAtTile(int tileIndex)
{
    if (!m_IsInit || WinnableObjectManager::Instance()->UpdateIsGameFinished())
        return;
    const bool isNew = ShouldSpawnGear();
    const Ref<Tile> tile = m_Board->GetGrid()->GetTileFromIndex(tileIndex);
    m_CurrentGearToSpawn = isNew ? GetRandomUnSpawnedGear() : GetRandomSpawnedGear();
    if (!tile || !m_CurrentGearToSpawn)
        return;

    // If it landed while it still calls, it would keep the size of that moment.
    if (Cast<SceneObject>(m_ReminderAnimation.Target()) == m_CurrentGearToSpawn->Owner())
        m_ReminderAnimation.Complete();

    const Ref<GridObject> piece = tile->SnappedObject();
    m_CurrentGearToSpawn->Initialize(tile->AttachedObjectsAnchor()->Position(), piece && piece->GetGridComponent<TrackPieceComponent>(),
                                     !isNew, tileIndex);
    if (GenericFunctions::IsTutorialOver() && (isNew || GearsSpawned() <= 2) && !VOController::IsPlaying())
        Announce();
    m_ReminderTimer.Restart();
    m_SpawnTimer.Start(CurrentGearSpawnTimerDuration());
    InGameTelemetry::OnGearSpawned(piece && piece->GridObjectType() == eGridObjectType::TRACK ? "TRACK" : "TERRAIN", false);
    m_OnGearSpawn.Raise();
}

void GearSpawner::Announce() const
{
    Say(m_GearSpawnRandomClip, "GEAR_SPAWN_RANDOM");
    if (GlobalRandom().Float() > 0.5f)
        Say(m_GearSpawnBuildTrackClip, "GEAR_SPAWN_BUILD_TRACK");
}

void GearSpawner::OnGearLanded(Ref<Gear> gear)
{
    m_OnGearPlaced.Raise(gear);
    m_OnGearSpawned.Raise();
}

void GearSpawner::SpawnReminder()
{
    constexpr Vector3 PULSE_VECTOR{0.4f, 0.4f, 0};
    const Ref<Gear> gear = GetRandomSpawnedGear();
    if (!gear)
        return;
    if (const auto last = Cast<SceneObject>(m_ReminderAnimation.Target()); last && !m_ReminderAnimation.IsOver())
        last->SetLocalScale({1, 1, 1});
    m_ReminderAnimation.Kill();
    m_ReminderAnimation = PunchScale(gear->Owner(), PULSE_VECTOR, 0.5f, 0, 1).Loops(3);
    m_ReminderTimer.Restart();
}

void GearSpawner::CollectGear(Ref<Gear> gear)
{
    StopAllGearTimer();
    gear->PutAway();
}

void GearSpawner::DestroyAllGearOnGrid()
{
    for (const Ref<Gear>& gear : std::exchange(m_GearsForGrid, {}))
        if (gear)
            Destroy(gear->Owner());
    StopAllGearTimer();
}

void GearSpawner::ShowGearVisualOnGrid()
{
    for (const Ref<Gear>& gear : GearsOnGrid())
        gear->ShowVisual();
}

void GearSpawner::HideGearOnGrid()
{
    for (const Ref<Gear>& gear : GearsOnGrid())
        gear->HideVisual();
}

void GearSpawner::UpdateGearsSceneEffects(bool selfUpdate, bool isGameScene)
{
    for (const Ref<Gear>& gear : m_GearsForGrid)
        if (gear)
            gear->ChangeScene(selfUpdate, isGameScene);
}
}
