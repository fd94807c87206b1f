/*
 * Keeps the cars on the track and those on the grid in two lists, with one speed for all, and
 * hands out the way of each frame through m_SpeedController. A speed set with
 * SetTargetSpeedWithUIUpdate reaches the observers first, then animations and sound; a hold
 * presses it to 0 until the last one is released. Changes to the lists are announced as engine
 * ids, so wagons don't show up there. Initialize must run before rails are removed, since it
 * subscribes to the board.
 */
#include "game/trains/driving/TrainController.h"

#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "core/notifications/Notification.h"
#include "core/time/PauseManager.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/board/Board.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/SpeedController.h"
#include "game/trains/driving/Wagon.h"
#include "game/trains/looks/TrainAnimationController.h"

namespace game
{
ENGINE_FIELDS(TrainController, m_SpeedController)

namespace
{
using Trains = std::vector<Ref<BasicTrain>>;

// Keeps the order of the list and passes over wagons.
std::vector<eEngineId> EngineIds(const Trains& trains)
{
    std::vector<eEngineId> ids;
    for (const Ref<BasicTrain>& train : trains)
        if (const Ref<Engine> engine = Cast<Engine>(train))
            ids.push_back(engine->EngineId());
    return ids;
}

Ref<Engine> FindEngine(const Trains& trains, eEngineId id)
{
    for (const Ref<BasicTrain>& train : trains)
        if (const Ref<Engine> engine = Cast<Engine>(train); engine && engine->EngineId() == id)
            return engine;
    return {};
}
}

void TrainController::Initialize()
{
    // Comes before the lists are cleared, so that stunts of cars still in them are paused.
    SetTargetSpeedWithUIUpdate(0);
    m_TrainsOnTrack.clear();
    m_TrainsOnGrid.clear();
    if (const Ref<Board> board = Owner()->GetAbove<Board>())
        board->m_OnRailsRemoved.AddOnce(this, &TrainController::OnRailsRemoved);
}

// Leaves standing engines on the board. Wagons and wrecks are destroyed, and an engine caught in a
// turn or a stunt is taken home and given a free place.
void TrainController::CleanUp()
{
    // Works on a copy of both lists, with each car once, so that destroying objects can't upset
    // the loop.
    Trains all = m_TrainsOnTrack;
    for (const Ref<BasicTrain>& train : m_TrainsOnGrid)
        AddIfNewAndValid(all, train);
    for (const Ref<BasicTrain>& train : all)
    {
        const Ref<GridObjectVehicle> object = train ? Cast<GridObjectVehicle>(train->GetGridObject()) : nullptr;
        if (!object)
            continue;
        // From now on it would roll into others.
        train->StopAtOnce();
        // If GoHome fails, the engine isn't moved any further: FindRoom needs a place on the track
        // to start from.
        const eTrainState state = train->CurrentState();
        if (!Cast<Engine>(train) || train->IsWreck())
            object->DestroyGridObject();
        else if ((state == eTrainState::TURN || state == eTrainState::ACTION) && object->GoHome())
            FindRoom(*train);
    }
}

// Driving

void TrainController::OnLateFrame()
{
    // Comes before the driving, and also when frozen or paused, so that no car is sent on over
    // rails that are gone.
    DropTrackless();
    // At speed 2 and a frame of 0.02 seconds each driver gets 0.04. The call is made at speed 0
    // too, because cars in a stunt go on with their last speed.
    if (!Frozen() && !PauseManager::IsPaused())
        m_SpeedController->MoveDrivers(m_TrainsOnTrack, m_CurrentSpeed * FrameTime());
}

void TrainController::SetTargetSpeedWithUIUpdate(float speed)
{
    // Nor does an engine that comes or goes meanwhile start them.
    if (m_Holds.IsHeld())
        speed = 0;
    // Observers are told while m_CurrentSpeed still holds the old value.
    NotifyObservers(sNotification(TRAIN_SPEED_CHANGED_KEY, speed));
    SetTargetSpeed(speed);
}

// Tells no observers and doesn't ask about holds; both are done by SetTargetSpeedWithUIUpdate.
void TrainController::SetTargetSpeed(float speed)
{
    m_CurrentSpeed = speed;
    // Who leaps flies on, and finishes its somersault.
    for (const Ref<BasicTrain>& train : m_TrainsOnTrack)
        if (train && train->GetTrainAnimationController() && train->CurrentState() == eTrainState::ACTION &&
            train->CurrentActionType() != eActionType::JUMP)
            speed != 0 ? train->GetTrainAnimationController()->ResumeAnimation() : train->GetTrainAnimationController()->PauseAnimation();

    // In other modes the volume stays as it was last set.
    const eGameMode mode = PlayState::Now().m_Mode;
    if (mode == eGameMode::BUILD_MODE || mode == eGameMode::NAVIGATION_MODE || mode == eGameMode::SHOW_CASE_MODE)
        ManageTrainsMovingSFX();
}

void TrainController::Hold(std::string_view reason, Ref<const Object> holder)
{
    // Only the first hold remembers the speed. A second one would find 0 and lose it: held twice
    // at speed 2, the trains stand after one release and run at 2 again after the other.
    if (!m_Holds.IsHeld())
        m_SpeedBeforeHold = m_CurrentSpeed;
    m_Holds.Hold(reason, holder);
    SetTargetSpeedWithUIUpdate(0);
}

void TrainController::Release(std::string_view reason)
{
    // Without this, a release that nobody had asked a hold for would bring back an old speed.
    const bool wasHeld = m_Holds.IsHeld();
    m_Holds.Release(reason);
    if (wasHeld && !m_Holds.IsHeld())
        SetTargetSpeedWithUIUpdate(m_SpeedBeforeHold);
}

void TrainController::ManageTrainsMovingSFX()
{
    const eGameMode mode = PlayState::Now().m_Mode;
    // Three running engines count as 3 in build mode and as 1 in navigation mode; when the speed
    // is 0 none is heard.
    int heard = m_CurrentSpeed > 0 ? int(EnginesOnTrackIds().size()) : 0;
    // Down there the child hears its own engine, and in the room the layout is further away.
    if (mode == eGameMode::NAVIGATION_MODE || mode == eGameMode::AR_MODE)
        heard = std::min(heard, 1);
    Global::SFXData::AdjustTrainNavigationSFXVolume(heard, mode == eGameMode::AR_MODE ? 0.5f : 1);
}

// Lists

void TrainController::AddTrain(Ref<BasicTrain> train)
{
    // Adding a car again raises no second placing event, though an engine's list is still
    // announced.
    if (std::ranges::find(m_TrainsOnTrack, train) == m_TrainsOnTrack.end())
    {
        m_TrainsOnTrack.push_back(train);
        *Global::VOData::TRAIN_PLACED_THIS_SESSION = true;
        *Global::VOData::FIRST_TRAIN_PLACED_TIME = float(GameTime());
        m_OnTrainPlaced.Raise(train);
    }
    if (!Cast<Wagon>(train))
        NotifyObserversOnTrainListUpdate(false);
}

void TrainController::RemoveTrain(Ref<BasicTrain> train)
{
    RemoveIfExists(m_TrainsOnTrack, train);
    // The next train put on the empty track finds speed 0 and doesn't run off at the old one.
    if (m_TrainsOnTrack.empty())
        SetTargetSpeedWithUIUpdate(0);
    NotifyObserversOnTrainListUpdate(false);
}

void TrainController::AddTrainOnGrid(Ref<BasicTrain> train, bool)
{
    AddIfNewAndValid(m_TrainsOnGrid, train);
    if (!Cast<Wagon>(train))
        NotifyObserversOnTrainListUpdate(false);
}

void TrainController::RemoveTrainOnGrid(Ref<BasicTrain> train)
{
    RemoveIfExists(m_TrainsOnGrid, train);
    if (!Cast<Wagon>(train))
        NotifyObserversOnTrainListUpdate(false);
}

// Looks the engine up on the grid only. It leaves both lists before its deletion starts, and the
// local reference keeps it within reach until then.
void TrainController::RemoveEngineFromGrid(eEngineId id)
{
    const Ref<Engine> engine = GetEngineById(id);
    if (!engine)
        return;
    RemoveTrain(engine);
    RemoveTrainOnGrid(engine);
    engine->GetGridObject()->StartDeletionProcess(true, false);
}

// The track list goes out in either case, the grid list only when onTrackOnly is false.
void TrainController::NotifyObserversOnTrainListUpdate(bool onTrackOnly)
{
    NotifyObservers(sNotification(TRAINS_ON_TRACK_UPDATED_KEY, EnginesOnTrackIds()));
    if (!onTrackOnly)
        NotifyObservers(sNotification(TRAINS_ON_GRID_UPDATED_KEY, EnginesOnGridIds()));
}

void TrainController::NotifyObserversTrainRemove(const std::string& trainId)
{
    NotifyObservers(sNotification(TRAIN_REMOVED, EnumToAssetName(trainId)));
}

// Questions

std::vector<eEngineId> TrainController::EnginesOnTrackIds() const { return EngineIds(m_TrainsOnTrack); }
std::vector<eEngineId> TrainController::EnginesOnGridIds() const { return EngineIds(m_TrainsOnGrid); }
int TrainController::NumbreEnginOnGrid() const { return int(EnginesOnGridIds().size()); }

int TrainController::NumbreWagonOnGrid() const
{
    return int(std::ranges::count_if(m_TrainsOnGrid, [](const Ref<BasicTrain>& train) { return bool(Cast<Wagon>(train)); }));
}

// Compares the owning object itself, and gives null when no car on the grid belongs to it.
Ref<BasicTrain> TrainController::GetTrain(Ref<SceneObject> object) const
{
    const auto found =
        std::ranges::find_if(m_TrainsOnGrid, [&](const Ref<BasicTrain>& train) { return train && train->Owner() == object; });
    return found == m_TrainsOnGrid.end() ? nullptr : *found;
}

// These two differ only in the list they search; an engine that is on the grid but off the track
// is found by the first alone.
Ref<Engine> TrainController::GetEngineById(eEngineId id) const { return FindEngine(m_TrainsOnGrid, id); }
Ref<Engine> TrainController::GetTrainOnTrack(eEngineId id) const { return FindEngine(m_TrainsOnTrack, id); }

bool TrainController::IsTrainOnTrack(Ref<TrackPath> path) const
{
    return std::ranges::any_of(m_TrainsOnTrack, [&](const Ref<BasicTrain>& train) { return train && train->CurrentTrackPath() == path; });
}

void TrainController::RefreshTrainsCurrentTracks()
{
    // Walks over a copy, so a refresh that adds or removes cars can't break the loop.
    for (const Ref<BasicTrain>& train : Trains(m_TrainsOnGrid))
        if (train)
            train->RefreshCurrentTrack();
}
}
