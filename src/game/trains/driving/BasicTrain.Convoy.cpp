#include "game/trains/driving/BasicTrain.h"

#include "game/catalogue/tables/EventData.h"
#include "game/grid/board/Board.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPath.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/TrainEventHandler.h"

// Who is coupled to whom.

namespace game
{
Ref<BasicTrain> BasicTrain::FrontTrain() const { return m_FrontTrainCoupler ? m_FrontTrainCoupler->GetAttachedTrain() : nullptr; }
Ref<BasicTrain> BasicTrain::RearTrain() const { return m_RearTrainCoupler ? m_RearTrainCoupler->GetAttachedTrain() : nullptr; }

Ref<BasicTrain> BasicTrain::GetFrontTrain()
{
    Convoy cars(this);
    while (const Ref<BasicTrain> front = cars.back()->FrontTrain())
        if (!cars.Add(front))
            return RepairConvoy(cars);
    return cars.back();
}

Convoy BasicTrain::GetAllTrains()
{
    Convoy cars(GetFrontTrain());
    while (const Ref<BasicTrain> rear = cars.back()->RearTrain())
        if (!cars.Add(rear))
        {
            RepairConvoy(cars);
            break;
        }
    return cars;
}

// They were coupled in a circle.
Ref<BasicTrain> BasicTrain::RepairConvoy(const Convoy& cars)
{
    for (const Ref<BasicTrain>& car : cars)
    {
        car->m_FrontTrainCoupler->Validate();
        car->m_RearTrainCoupler->Validate();
    }
    return this;
}

Ref<BasicTrain> BasicTrain::GetLastTrain() { return GetAllTrains().back(); }

// Who drives

void BasicTrain::UpdateDriverStatus() { m_IsDriver = !FrontTrain(); }

void BasicTrain::UpdateTrainStatus()
{
    const Convoy cars = GetAllTrains();
    for (const Ref<BasicTrain>& train : cars)
        train->UpdateDriverStatus();
    for (const Ref<BasicTrain>& train : cars)
        train->UpdateSpeedFactor();
}

// Coupling

bool BasicTrain::CanAttachTrain() { return GetTrainLength() < MAXIMUM_CONVOY_LENGHT && m_CurrentTrainState != eTrainState::ACTION; }

void BasicTrain::AttachTrain(Ref<BasicTrain> other)
{
    if (m_CurrentTrainState == eTrainState::ACTION || m_CurrentTrainState == eTrainState::TURN ||
        other->m_CurrentTrainState == eTrainState::TURN || other->m_CurrentActionType == eActionType::JUMP ||
        other->GetFrontTrain() == GetFrontTrain())
        return;
    // Too long for one train. Whoever has caught up turns back, or it would drive through.
    if (GetTrainLength() + other->GetTrainLength() > MAXIMUM_CONVOY_LENGHT)
        return other->m_TrainEventHandler->HandleEvent(Global::EventData::TrainEvents::FACEOFF_EVENT);
    if (!m_RearTrainCoupler->AttachTrain(other, false))
        return;
    other->ClearSpeedBoosts();
    if (m_TrainCollider)
        m_TrainCollider->SetEnabled(true);
    UpdateTrainStatus();
}

void BasicTrain::DetachRearTrain()
{
    if (const Ref<BasicTrain> rear = RearTrain())
    {
        rear->m_Speed.GoOnAs(m_Speed);
        m_RearTrainCoupler->DetachTrain();
        // The boosts were the driver's.
        rear->SwitchInConvoy(BOOST_EFFECTS, false);
    }
    UpdateTrainStatus();
}

void BasicTrain::DetachFromFrontTrain()
{
    if (const Ref<BasicTrain> front = FrontTrain())
        front->DetachRearTrain();
}

void BasicTrain::DetachFromTrain()
{
    DetachFromFrontTrain();
    DetachRearTrain();
    m_Speed.ReleaseAll();
    m_Speed.ForgetTrack();
    ClearSpeedBoosts();
}

// The last car leads now. Each car swaps its own two links, so they stay right from both sides.
void BasicTrain::ReverseConvoy(const Convoy& cars)
{
    for (const Ref<BasicTrain>& car : cars)
        car->SwapCouplersAttach();
    UpdateTrainStatus();
}

void BasicTrain::SwapCouplersAttach()
{
    const Ref<BasicTrain> front = FrontTrain(), rear = RearTrain();
    m_RearTrainCoupler->AttachCoupler(front ? front->m_FrontTrainCoupler : nullptr);
    m_FrontTrainCoupler->AttachCoupler(rear ? rear->m_RearTrainCoupler : nullptr);
    ClearDestinationPathIds();
}

// One behind the other

// The path that leads to this end of another. The one that the car is on already comes first: in the air it is the only one.
Ref<TrackPath> BasicTrain::PathBehind(Ref<TrackPath> path, Vector3 joint) const
{
    const auto isAtJoint = [&](Ref<TrackAnchor> anchor)
    { return Vector3::Distance(anchor->AnchorPosition()->Position(), joint) < TrackPieceComponent::ANCHOR_SNAP_DISTANCE; };
    const Ref<TrackPath> own = CurrentTrackPath();
    if (own && own != path && std::ranges::any_of(own->Anchors(), isAtJoint))
        return own;
    return TrackController::Instance()->GetNextTrackPath(joint, path, false, false);
}

namespace
{
// Convoys are shorter than this many pieces.
constexpr int MOST_PATHS_BETWEEN = 4;

Vector3 EntryOf(const TrackPath& path, bool isTowardEnd)
{
    return (isTowardEnd ? path.StartAnchor() : path.EndAnchor())->AnchorPosition()->Position();
}
}

std::optional<float> BasicTrain::DistanceBehind(const BasicTrain& leader) const
{
    Ref<TrackPath> path = leader.CurrentTrackPath();
    bool isTowardEnd = leader.IsTowardEnd();
    float distance = leader.CurrentDistance();
    for (int i = 0; i < MOST_PATHS_BETWEEN && path; ++i)
    {
        if (path == CurrentTrackPath() && isTowardEnd == IsTowardEnd())
            return distance - CurrentDistance();
        const Vector3 joint = EntryOf(*path, isTowardEnd);
        path = PathBehind(path, joint);
        if (path)
        {
            isTowardEnd = !LeadsToEnd(*path, joint);
            distance += path->Length();
        }
    }
    return {};
}

bool BasicTrain::PlaceBehind(const BasicTrain& leader, float distance)
{
    Ref<TrackPath> path = leader.CurrentTrackPath();
    if (!path)
        return false;
    bool isTowardEnd = leader.IsTowardEnd();
    float place = leader.CurrentDistance() - distance;
    for (int i = 0; i < MOST_PATHS_BETWEEN && place < 0; ++i)
    {
        const Vector3 joint = EntryOf(*path, isTowardEnd);
        const Ref<TrackPath> behind = PathBehind(path, joint);
        if (!behind)
            break;
        path = behind;
        isTowardEnd = !LeadsToEnd(*path, joint);
        place += path->Length();
    }
    PlaceOn(path, place, isTowardEnd);
    return true;
}

void BasicTrain::RefreshWholeTrain()
{
    const Ref<BasicTrain> front = GetFrontTrain();
    const Ref<BasicTrain> second = front->RearTrain();
    if (second && (second->m_CurrentTrainState == eTrainState::DRIVING || second->m_CurrentTrainState == eTrainState::ACTION))
        front->m_RearTrainCoupler->RefreshAndReposition();
    m_DoTrainRefresh = false;
}

// Wagons from stations

float BasicTrain::FreeTrackLength(Ref<BasicTrain> ignored)
{
    const Convoy convoy = GetAllTrains();
    const auto isTaken = [&](Ref<TrackPath> path)
    {
        return std::ranges::any_of(
            GetController()->TrainsOnTrack(), [&](const Ref<BasicTrain>& train)
            { return train && train != ignored && train->CurrentTrackPath() == path && std::ranges::find(convoy, train) == convoy.end(); });
    };
    float length = 0;
    for (const Ref<TrackPath>& path : GetAllTracksUnderConvoy())
        if (!isTaken(path))
            length += path->Length();
    return length;
}

void BasicTrain::AttachStationWagon(Ref<BasicTrain> wagon, Ref<GridObjectComponent> station)
{
    // A wagon takes this many lengths of a car.
    constexpr float ROOM = 1.6f;
    if (!GetController() || FreeTrackLength() <= TotalLength() + m_Length * ROOM)
        return;
    const Ref<BasicTrain> last = GetLastTrain();
    const Ref<TrackPieceComponent> piece =
        station->GetGridObject() ? station->GetGridObject()->GetGridComponent<TrackPieceComponent>() : nullptr;
    if ((piece && last->IsNearBumperOf(*piece)) || last->IsFollowed())
        return;

    FinalizeWagonSetUp(wagon, last);
    last->m_RearTrainCoupler->AttachTrain(wagon, true);
    UpdateTrainStatus();
}

bool BasicTrain::IsNearBumperOf(const TrackPieceComponent& piece) const
{
    const Ref<SceneObject> end = m_RearTrainCoupler->Owner();
    return std::ranges::any_of(
        piece.Bumpers(), [&](const auto& bumper)
        { return end->ToLocal(bumper.first->AnchorPosition()->Position()).Length() < MINIMUM_DISTANCE_TO_SPAWN_WAGON; });
}

// So closely by another train that nothing fits in between.
bool BasicTrain::IsFollowed()
{
    const Ref<SceneObject> end = m_RearTrainCoupler->Owner();
    return std::ranges::any_of(GetController()->TrainsOnTrack(),
                               [&](const Ref<BasicTrain>& train) {
                                   return train && train->GetFrontTrain() != GetFrontTrain() &&
                                          end->ToLocal(train->Owner()->Position()).Length() < m_Length * 1.5f;
                               });
}

void BasicTrain::FinalizeWagonSetUp(Ref<BasicTrain> wagon, Ref<BasicTrain> last)
{
    wagon->Owner()->SetPosition(last->Owner()->Position());
    wagon->Owner()->SetRotation(last->Owner()->Rotation());
    wagon->Owner()->SetScale(last->Owner()->Scale());
    wagon->Owner()->SetActive(true);
    wagon->m_GridObject->LoadToGrid(false, false);
    wagon->ClearDestinationPathIds();
}
}
