#include "game/trains/driving/BasicTrain.h"

#include "audio/AudioManager.h"
#include "core/extensions/ListExtensions.h"
#include "core/time/DelayCall.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/tables/EventData.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/track/CustomTrackPath.h"
#include "game/track/RideComponent.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPieceCatalogue.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainEventHandler.h"
#include "game/trains/looks/TrainWheelsAnimationController.h"

// How a car gets onto the track and off it, and where it stands.

namespace game
{
namespace
{
// None for a path of another piece.
Ref<RideComponent> RampOf(const TrackPath& path)
{
    const Ref<GridObject> piece = path.Owner()->GetAbove<GridObject>();
    for (const Ref<RideComponent>& stunt : piece ? piece->GetGridComponents<RideComponent>() : std::vector<Ref<RideComponent>>())
        if (stunt->IsRamp())
            return stunt;
    return {};
}

// From a ramp through the air.
bool IsFlight(const TrackPath& path)
{
    const Ref<RideComponent> ramp = RampOf(path);
    return ramp && ramp->IsFlight(path);
}

float DistanceTo(const TrackPath& path, Vector3 place)
{
    return Vector3::Distance(path.GetPointOnPath(path.GetNearestPoint(place, VehicleBase::INCREMENT_RATIO)), place);
}
}

void BasicTrain::AttachVehicleToTrack(Ref<TrackPieceComponent> piece, const std::function<void()>& onNoPath)
{
    std::vector<Ref<TrackPath>> paths;
    for (const std::string& id : piece->GetTrackPiece()->PathIDs())
        if (const Ref<TrackPath> path = TrackController::Instance()->GetTrackPath(id); path && !IsFlight(*path))
            paths.push_back(path);
    if (paths.empty())
        return onNoPath ? onNoPath() : void();

    m_LastValidPath = nullptr;
    const Vector3 place = Owner()->Position();
    const Ref<TrackPath> path = *std::ranges::min_element(paths, {}, [&](const Ref<TrackPath>& each) { return DistanceTo(*each, place); });
    const Ref<GridObject> object = piece->GetGridObject();
    const Vector2 range =
        TrackPieceCatalogue::SnapRange(object ? std::string_view(object->ObjectID()) : std::string_view(), path->Length());
    EnterTrack(path, std::clamp(path->GetNearestPoint(place, INCREMENT_RATIO), range.x, range.y));
}

void BasicTrain::EnterTrack(Ref<TrackPath> path, float ratio)
{
    InitPosition(path, path->GetPointOnPath(ratio));
    // It may turn before its next frame.
    UpdateLastSavableCoordinates();
    m_CurrentTrainState = eTrainState::DRIVING;
    m_CurrentActionType = eActionType::NONE;
    const Ref<TrainController> controller = GetController();
    if (m_TrainCollider && !(controller && Approximately(controller->CurrentSpeed(), 0)))
        m_TrainCollider->SetEnabled(true);
    m_TrainEventHandler->HandleEvent(Global::EventData::TrainEvents::ATTACH_ON_TRACK_EVENT);
}

// After a turn it stands where it stood: no other path is nearer, and the cars keep their distance. Only on the lip of a ramp there
// would be no room to leap.
bool BasicTrain::ReturnToLastPath()
{
    // It may have been carried away meanwhile.
    constexpr float STILL_THERE = 0.3f;
    const auto path = Cast<CustomTrackPath>(std::exchange(m_LastValidPath, {}));
    if (!path || !path->GetTrackPieceComponent()->IsOnBoard() || RampOf(*path) || DistanceTo(*path, Owner()->Position()) > STILL_THERE)
        return false;
    EnterTrack(path, path->GetNearestPoint(Owner()->Position(), INCREMENT_RATIO));
    return true;
}

void BasicTrain::TryAttachToTrack()
{
    if (m_CurrentTrainState == eTrainState::CRASHED)
        return;
    if (const Ref<TrainController> controller = GetController(); controller && controller->IsPlaceTaken(*this))
        return CrashTrain();
    // At the very end of a line the next tile may begin already, so its own path comes first.
    if (!ReturnToLastPath())
    {
        const Ref<TrackPieceComponent> piece = TrackPieceComponent::On(TileBelow());
        if (!piece)
            return CrashTrain();
        AttachVehicleToTrack(piece, [this] { CrashTrain(); });
    }
    HandleTrainRefresh();
}

// Whatever it was in the middle of is over. The plan of a flight would fetch it back to the ramp.
void BasicTrain::DetachFromTrackPath()
{
    m_Turn.Stop();
    m_Speed.Stop();
    m_CurrentActionType = eActionType::NONE;
    LeaveTrack();
    m_OnArrivedAtPathEnd = {};
    m_LandingPath = nullptr;
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->StopAllLooping3DSFXUnderTransform(Owner());
    if (m_TrainCollider)
        m_TrainCollider->SetEnabled(false);
    if (m_TrainWheelsController)
        m_TrainWheelsController->RotateWheels(0);
    Animate(eTrainAnimationId::IDLE);
    m_OnTakenOffTrack.Raise(this);
}

// Where nobody waits for it, and no buffer has sent it back, it turns by itself. In the air it can't.
void BasicTrain::ArriveAtPathEnd(Ref<TrackPath> path)
{
    if (const auto arrived = std::exchange(m_OnArrivedAtPathEnd, {}))
        return arrived(this);
    if (!m_IsDriver || !GetBoard())
        return;
    if (IsFlight(*path))
        return CrashTrain();
    PlaceOn(path, path->Length(), IsTowardEnd());
    TurnAround(Global::EventData::TrackEvents::BUMPER_TRIGGER);
}

void BasicTrain::RefreshCurrentTrack()
{
    if (!m_IsDriver || CurrentTrackPath())
        return;
    if (m_CurrentTrainState == eTrainState::ACTION)
        CrashTrain();
    else if (m_CurrentTrainState == eTrainState::DRIVING)
        TryAttachToTrack();
}

void BasicTrain::HandleTrainRefresh()
{
    if (!GetBoard() || GenericFunctions::IsAndroidLowEnd())
        return;
    const auto refresh = [train = Ref(this)]
    {
        if (train)
            train->RefreshWholeTrain();
    };
    DelayCall::ByOneFrame(refresh);
}

bool BasicTrain::StayOnNewTrack()
{
    const auto old = Cast<CustomTrackPath>(CurrentTrackPath());
    if (!old || m_CurrentTrainState != eTrainState::DRIVING)
        return false;
    // One that was about to come there only needs a way on. Its own piece may lie elsewhere by now.
    constexpr float NEAR = 0.2f;
    if (old->GetTrackPieceComponent()->IsOnBoard())
    {
        // None for the last cars of a train that is longer than its line. They wait at its end.
        const auto ahead = GetAheadPosition(NEAR);
        return DistanceTo(*old, Owner()->Position()) < NEAR && !(ahead && ahead->m_IsEnd);
    }

    const auto hasEnd = [](const TrackPath& path, Vector3 end)
    { return Vector3::Distance(EndOf(path, !LeadsToEnd(path, end)), end) < TrackPieceComponent::ANCHOR_SNAP_DISTANCE; };
    const Ref<TrackPieceComponent> piece = TrackPieceComponent::On(TileBelow());
    for (const std::string& id : piece ? piece->GetTrackPiece()->PathIDs() : std::vector<std::string>())
        if (const Ref<TrackPath> path = TrackController::Instance()->GetTrackPath(id);
            path && hasEnd(*path, EntryPosition()) && hasEnd(*path, ExitPosition()))
        {
            DetachFromTrackPath();
            DeactivateAllVFX();
            m_Speed.ForgetTrack();
            EnterTrack(path, path->GetNearestPoint(Owner()->Position(), INCREMENT_RATIO));
            return true;
        }
    return false;
}

// Where it stands

Ref<Tile> BasicTrain::TileBelow() const
{
    const Ref<Board> board = GetBoard();
    return board ? board->GetGridHandler()->GetTileFromWorldPosition(Owner()->Position()) : nullptr;
}

Ref<Tile> BasicTrain::GetCurrentTile()
{
    const Ref<BasicTrain> front = m_IsDriver ? nullptr : FrontTrain();
    return front ? front->GetCurrentTile() : TileBelow();
}

Ref<Tile> BasicTrain::GetNextTile()
{
    if (const Ref<BasicTrain> front = m_IsDriver ? nullptr : FrontTrain())
        return front->GetNextTile();
    const Ref<Board> board = GetBoard();
    const Ref<TrackPath> path = CurrentTrackPath();
    if (!board || !path)
        return {};
    // Ends look out of their piece, from the edge of its tile to the middle of the next.
    const Ref<TrackAnchor> exit = IsTowardEnd() ? path->EndAnchor() : path->StartAnchor();
    return board->GetGridHandler()->GetTileFromWorldPosition(exit->AnchorPosition()->ToWorld({0, 0, 0.5f}));
}

std::vector<Ref<TrackPath>> BasicTrain::GetAllTrackPathsReachableFromCurrentTrackPath()
{
    const Ref<TrackPath> path = PathBelow();
    return path ? path->GetAllReachableTrackPaths() : std::vector<Ref<TrackPath>>();
}
}
