/*
 * Runs one car of a convoy from frame to frame: its state, its way along the track, its looks and
 * its sounds. Movement enters at MoveBy. The driver passes the distance through m_Speed, and Move
 * then carries it along its path and hands the same way to the cars behind it, which take it over
 * unchanged. GetNextTrackPath leads a pulled car after the one in front, so the convoy keeps to
 * one line where tracks part. OnLateFrame compares places once the moves are done.
 */
#include "game/trains/driving/BasicTrain.h"

#include "audio/AudioManager.h"
#include "core/time/PauseManager.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/pieces/GridObjectComponent.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPath.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/TrainEventHandler.h"
#include "game/trains/looks/TrainAnimationController.h"
#include "game/trains/looks/TrainBuilder.h"
#include "game/trains/looks/TrainVFXController.h"
#include "game/trains/looks/TrainWheelsAnimationController.h"

namespace game
{
ENGINE_FIELDS(BasicTrain, m_TrainId, m_GridObject, m_TrainBuilder, m_TrainWheelsController, m_TrainAnimationController, m_TrainEventHandler,
              m_PhysicComponent, m_TrainVFXController, m_TrainCollider, m_FrontTrainCoupler, m_RearTrainCoupler, m_WaterCrashClip,
              m_LavaCrashClip, m_DefaultCrashClips)

namespace
{
using TrainEvents = Global::EventData::TrainEvents;
using AudioSourceDatas = Global::SFXData::AudioSourceDatas;
}

// Its life

void BasicTrain::OnCreate()
{
    Super::OnCreate();
    // A reference that is set already is kept; only an empty one is looked up on the owner.
    if (!m_GridObject)
        m_GridObject = Owner()->Get<GridObjectVehicle>();
    if (!m_TrainCollider)
        m_TrainCollider = Owner()->Get<BoxCollider>();
    // Off from the start, to agree with m_TrainIsMoving, which begins as false: ReportMovement
    // touches the collider only when that flag changes.
    if (m_TrainCollider)
        m_TrainCollider->SetEnabled(false);
    if (!m_TrainEventHandler)
        m_TrainEventHandler = Owner()->GetBelow<TrainEventHandler>(true);
    // There has to be a handler from here on, for the methods below use it without asking whether
    // it exists.
    if (!m_TrainEventHandler)
        m_TrainEventHandler = Owner()->AddComponent<TrainEventHandler>();
    m_TrainEventHandler->RegisterObserver(this);
    // Without both couplers the length stays 0, and so does TotalLength.
    if (m_FrontTrainCoupler && m_RearTrainCoupler)
        m_Length = Vector3::Distance(m_FrontTrainCoupler->Owner()->Position(), m_RearTrainCoupler->Owner()->Position());
}

void BasicTrain::OnStart()
{
    Super::OnStart();
    if (m_GridObject)
        for (const Ref<GridObjectComponent>& component : m_GridObject->GridObjectComponents())
            if (component)
                m_TrainEventHandler->RegisterObserver(component);
    Switch({eTrainVFXType::APPEAR}, true);
    // Otherwise the first late frame would take the way from the origin for a movement.
    m_PreviousTrainPosition = Owner()->Position();
}

void BasicTrain::OnFrame()
{
    if (PauseManager::IsPaused())
        return;
    m_Wreck.OnFrame();
    // One that falls keeps its state.
    if (m_CurrentTrainState == eTrainState::DRIVING && !IsWreck())
        UpdateLastSavableCoordinates();
    if (m_Speed.PassTime(FrameTime()))
        m_Boosts.HideInConvoy();
    // Pulled cars get their speed from the driver's way, through Follow in MoveBy, so the track's
    // changes of speed are worked out for the driver alone.
    if (m_IsDriver)
        m_Speed.UpdateOnTrack(FrameTime());
}

void BasicTrain::OnLateFrame()
{
    const Ref<BasicTrain> rear = RearTrain();
    if (rear && m_CurrentTrainState == eTrainState::DRIVING && rear->m_CurrentTrainState == eTrainState::DRIVING)
        m_RearTrainCoupler->CheckAndReposition();
    // The part of the landing path that the last car has covered when the convoy is put in order.
    constexpr float TRAIN_REFRESH_ON_TRACK_RATIO = 0.2f;
    // Only the last car has none behind it, so the refresh waits for that one. On a path 5 units
    // long it comes at a distance of 1 or more.
    if (m_DoTrainRefresh && !rear && CurrentTrackPath() && CurrentDistance() >= TRAIN_REFRESH_ON_TRACK_RATIO * CurrentTrackPath()->Length())
        RefreshWholeTrain();

    const Vector3 position = Owner()->Position();
    // hadMoved is the answer of the last frame, the member now that of this one. When both are
    // true the mute call below is left out, since the car was unmuted in its first moving frame.
    const bool hadMoved = std::exchange(m_HasTrainPhysicallyMoved, !(position == m_PreviousTrainPosition));
    if (m_HasTrainPhysicallyMoved)
        m_PreviousTrainPosition = position;
    // No rail screeches under one that stands, such as in a loop, or while the camera flies.
    if (CurrentTrackPath() && !(hadMoved && m_HasTrainPhysicallyMoved) && !AudioManager::IsInstanceNull())
        AudioManager::Instance()->SetMuteAllLooping3DSFXUnderTransform(Owner(), !m_HasTrainPhysicallyMoved);
    if (!m_StuckCheck.HasTrainMoved(*this, FrameTime()))
        CrashTrain();
}

void BasicTrain::OnDestroy()
{
    m_Turn.Stop();
    DetachFromTrain();
    Super::OnDestroy();
}

Ref<Board> BasicTrain::GetBoard() const { return m_GridObject ? m_GridObject->GetBoard() : nullptr; }

Ref<TrainController> BasicTrain::GetController() const { return Board::PartOf<TrainController>(GetBoard()); }

void BasicTrain::UpdateLastSavableCoordinates()
{
    const Ref<Board> board = GetBoard();
    if (!board)
        return;
    // Relative to the board: with an unturned, unscaled board at (10, 0, 0), a car at (12, 0, 3)
    // is stored as (2, 0, 3).
    m_LastSavablePosition = board->Owner()->ToLocal(Owner()->Position());
    // The board's own turn is taken out: a board turned by 90 degrees and a car by 120 give 30.
    m_LastSavableEulerRotation = (board->Owner()->Rotation().Inverse() * Owner()->Rotation()).ToAngles().y;
}

// Moving

void BasicTrain::SetState(eTrainState state, bool propagate)
{
    m_CurrentTrainState = state;
    // The flag is set here without an event. A car put into DRIVING that then moves sends no
    // TRAIN_STARTED_MOVING, while one that can't move sends TRAIN_STOPPED_MOVING.
    m_TrainIsMoving = state == eTrainState::DRIVING || state == eTrainState::ACTION;
    if (m_TrainCollider)
        m_TrainCollider->SetEnabled(m_TrainIsMoving);
    if (const Ref<BasicTrain> rear = propagate ? RearTrain() : nullptr)
        rear->SetState(state, true);
}

bool BasicTrain::MoveBy(float distance)
{
    // A driver with a car coupled in front has an outdated role. The convoy is put in order first,
    // and m_IsDriver is read afresh below.
    if (m_IsDriver && FrontTrain())
        UpdateTrainStatus();
    if (!m_IsDriver)
    {
        // The distance already holds the driver's factors, so it goes to Move as it is; a second
        // pass through Way would apply them twice.
        m_Speed.Follow(distance, FrameTime());
        return Move(distance);
    }
    // Nobody stops in the air.
    if (m_CurrentTrainState == eTrainState::ACTION)
        return Move(m_Speed.Way(distance, FrameTime(), true));
    constexpr float TOUCHING = 0.7f, BRAKING_WAY = 0.35f;
    const Ref<TrainController> controller = GetController();
    // Without a controller nothing is in the way, so the room is endless.
    const float room = controller ? controller->DistanceToTurning(*this) : INFINITY;
    // Two limits: at a room of 1.0, which is below 0.7 + 0.35, the wanted distance becomes 0 and
    // the train brakes; at 0.5 it is also stopped at once.
    if (room < TOUCHING)
        m_Speed.Stop();
    return Move(m_Speed.Way(IsHeld() || room < TOUCHING + BRAKING_WAY ? 0 : distance, FrameTime(), false));
}

// Whoever holds one of its cars holds the train.
bool BasicTrain::IsHeld()
{
    return std::ranges::any_of(GetAllTrains(), [](const Ref<BasicTrain>& train) { return train && train->m_Speed.IsHeld(); });
}

bool BasicTrain::Move(float way)
{
    // In these states the driver returns before it hands the way on, so its pulled cars stay where
    // they are too.
    if (m_CurrentTrainState == eTrainState::CRASHED || m_CurrentTrainState == eTrainState::TURN ||
        m_CurrentTrainState == eTrainState::DRAGGED)
    {
        m_Speed.Stop();
        return m_TrainIsMoving = false;
    }
    SetGoingBackwards(way < 0);
    // Remembered before the move: a path that was there and is gone afterwards means that the car
    // has come to its end.
    const Ref<TrackPath> path = CurrentTrackPath();
    const bool hasMoved = m_CurrentTrainState != eTrainState::NONE && Super::MoveBy(way);
    ReportMovement(hasMoved);
    if (hasMoved && m_TrainWheelsController)
        m_TrainWheelsController->RotateWheels(m_Speed.Factor());
    // One that merely stands has not arrived.
    if (path && !CurrentTrackPath())
        ArriveAtPathEnd(path);

    // Front to back, so each car finds the one before it already on its new path. The list is a
    // copy, and a car that uncouples on the way doesn't upset the loop.
    if (m_IsDriver)
        for (const Ref<BasicTrain>& train : GetAllTrains())
            if (train && train != Ref<BasicTrain>(this))
                train->MoveBy(way);
    return hasMoved;
}

void BasicTrain::ReportMovement(bool hasMoved)
{
    // The event goes out only on a change, not in every frame.
    if (hasMoved != m_TrainIsMoving)
    {
        m_TrainIsMoving = hasMoved;
        if (m_TrainCollider)
            m_TrainCollider->SetEnabled(hasMoved);
        m_TrainEventHandler->HandleEvent(hasMoved ? TrainEvents::TRAIN_STARTED_MOVING : TrainEvents::TRAIN_STOPPED_MOVING, Ref(this));
    }
    // In a stunt it makes the movements of that.
    if (m_CurrentTrainState != eTrainState::ACTION)
        Animate(hasMoved ? eTrainAnimationId::DRIVING : eTrainAnimationId::IDLE);
    if (!hasMoved && m_TrainWheelsController)
        m_TrainWheelsController->RotateWheels(0);
}

bool BasicTrain::MoveWithLastCorrectSpeed(float room)
{
    if (!PhysicsController::PhysicsEnabled())
        return false;
    m_Speed.SetRoomInStunt(room);
    // A car with no speed of its own takes the controller's. At 2 units a second and a frame of
    // 0.02 seconds it goes 0.04.
    const float speed = CurrentSpeed() == 0 && GetController() ? GetController()->CurrentSpeed() : CurrentSpeed();
    return MoveBy(speed * FrameTime());
}

// Goes past MoveBy, so neither a hold nor the room ahead counts. Only the track's factor applies:
// 0.5 at a factor of 1.5 becomes 0.75.
bool BasicTrain::ForceMoveByWithNoSpeedFactor(float distance) { return Move(distance * m_Speed.TrackFactor()); }

namespace
{
// From an end of a path to one that is not far. In a long frame the car ahead may have passed a whole piece.
Ref<TrackPath> FindWay(Vector3 joint, Ref<TrackPath> path, Ref<TrackPath> goal)
{
    if (!goal || path->IsConnectedTo(goal->Id()))
        return goal;
    // Looks one piece further. With pieces A, B and C in a row, a car on A behind one on C gets B
    // here, and C the next time. When no piece lies between, the goal itself is returned.
    const std::vector<Ref<TrackPath>> ways = TrackController::Instance()->GetNextTrackPaths(joint, path);
    const auto leadsThere = [&](const Ref<TrackPath>& way) { return way->IsConnectedTo(goal->Id()); };
    const auto between = std::ranges::find_if(ways, leadsThere);
    return between == ways.end() ? goal : *between;
}
}

Ref<TrackPath> BasicTrain::GetNextTrackPath()
{
    const Ref<BasicTrain> front = m_IsDriver ? nullptr : FrontTrain();
    if (!front)
        return Super::GetNextTrackPath();
    // It comes down from a flight, behind a car that has landed.
    if (m_CurrentTrainState == eTrainState::ACTION && front->m_CurrentTrainState == eTrainState::DRIVING && m_OnArrivedAtPathEnd)
    {
        // Taken out before it runs, so it runs once, and a new one set meanwhile survives. It may
        // uncouple the car, which is why the front is asked for again. Without a landing path the
        // car follows the front one as usual.
        std::exchange(m_OnArrivedAtPathEnd, {})(this);
        // It has crashed, and is on its own.
        if (!FrontTrain())
            return {};
        if (const Ref<TrackPath> landing = std::exchange(m_LandingPath, {}))
            return landing;
    }
    return FindWay(IsGoingBackwards() ? EntryPosition() : ExitPosition(), CurrentTrackPath(), front->CurrentTrackPath());
}

// A pulled car goes where the one before it has gone, or will go.
Ref<TrackPath> BasicTrain::PreviewNextTrackPath(Ref<TrackPath> path, Vector3 exit) const
{
    const Ref<BasicTrain> front = m_IsDriver || path != CurrentTrackPath() ? nullptr : FrontTrain();
    if (!front || !front->CurrentTrackPath())
        return Super::PreviewNextTrackPath(path, exit);
    // On a shared path the question goes forward from car to car. With the driver on B and two
    // cars on A, the third asks the second, which answers B.
    return front->CurrentTrackPath() == path ? front->PreviewNextTrackPath(path, exit) : front->CurrentTrackPath();
}

// Speed

void BasicTrain::UpdateSpeedFactor()
{
    if (!m_IsDriver)
        return m_Speed.SetPulled();
    // Counted afresh each time, or engines would add up from call to call. Two engines and a wagon
    // give SetCars(2, 1).
    m_NbEngines = 0;
    int wagons = 0;
    for (const Ref<BasicTrain>& train : GetAllTrains())
        ++(Cast<Engine>(train) ? m_NbEngines : wagons);
    m_Speed.SetCars(m_NbEngines, wagons);
}

void BasicTrain::SetToyCollisionSpeed(int toyCount)
{
    m_Speed.SetToysInTheWay(toyCount);
    UpdateSpeedFactor();
}

// Looks and sounds

void BasicTrain::Switch(std::initializer_list<eTrainVFXType> effects, bool isOn)
{
    if (m_TrainVFXController)
        for (const eTrainVFXType effect : effects)
            isOn ? m_TrainVFXController->ActivateVFX(effect) : m_TrainVFXController->DeactivateVFX(effect);
}

void BasicTrain::SwitchInConvoy(std::initializer_list<eTrainVFXType> effects, bool isOn)
{
    for (const Ref<BasicTrain>& train : GetAllTrains())
        if (train)
            train->Switch(effects, isOn);
}

void BasicTrain::DeactivateAllVFX()
{
    if (m_TrainVFXController)
        m_TrainVFXController->DeactivateAllVFX();
    m_Boosts.LeaveWarpspace();
}

void BasicTrain::Animate(eTrainAnimationId id)
{
    if (m_TrainAnimationController)
        m_TrainAnimationController->PlayAnimation(id);
}

void BasicTrain::PlayDrivingAnimation() { Animate(eTrainAnimationId::DRIVING); }

void BasicTrain::DisableAnimationsAndContainer()
{
    if (!m_TrainAnimationController)
        return;
    // Stopped while the controller is still enabled, and only then switched off with its object.
    m_TrainAnimationController->StopAnimation(true);
    m_TrainAnimationController->SetEnabled(false);
    m_TrainAnimationController->Owner()->SetActive(false);
}

void BasicTrain::PlaySoundBelow(std::string_view name)
{
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->Play3DSFXUnderTransform(this, Owner(), name, AudioSourceDatas::TRAIN_STUNTS_AUDIO_SOURCE_DATA);
}
}
