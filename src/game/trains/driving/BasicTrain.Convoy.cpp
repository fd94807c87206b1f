/*
 * Couples cars into one train and measures them along the track. The links live in the front and
 * rear couplers, and the whole train is found by walking them, forward to the car with nobody
 * ahead and then back from there. Attaching, detaching and reversing change the links first and
 * then call UpdateTrainStatus, which works out drivers and speed factors anew. DistanceBehind and
 * PlaceBehind follow the track backwards from a leader, one to read a gap and the other to set it.
 */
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

namespace
{
// They were coupled in a circle.
void Repair(const Convoy& cars)
{
    for (const Ref<BasicTrain>& car : cars)
    {
        // The walk can't tell which link closed the circle, so both ends of every collected car
        // are checked.
        car->FrontTrainCoupler()->Validate();
        car->RearTrainCoupler()->Validate();
    }
}
}

Ref<BasicTrain> BasicTrain::GetFrontTrain()
{
    // Add refuses a car that is in the list already, which ends the walk in a circle. There is no
    // true front then, so the car that was asked stands in for it and callers still get a car.
    Convoy cars(this);
    while (const Ref<BasicTrain> front = cars.back()->FrontTrain())
        if (!cars.Add(front))
        {
            Repair(cars);
            return this;
        }
    return cars.back();
}

Convoy BasicTrain::GetAllTrains()
{
    // Starts from the front, so the driver comes first and the last car is at back(), whichever
    // car was asked. GetLastTrain relies on this order.
    Convoy cars(GetFrontTrain());
    while (const Ref<BasicTrain> rear = cars.back()->RearTrain())
        if (!cars.Add(rear))
        {
            Repair(cars);
            break;
        }
    return cars;
}

Ref<BasicTrain> BasicTrain::GetLastTrain() { return GetAllTrains().back(); }

// Who drives

void BasicTrain::UpdateDriverStatus() { m_IsDriver = !FrontTrain(); }

void BasicTrain::UpdateTrainStatus()
{
    const Convoy cars = GetAllTrains();
    // Two passes: with one, a speed factor could be worked out while cars further back still had
    // their old driver flag.
    for (const Ref<BasicTrain>& train : cars)
        train->UpdateDriverStatus();
    for (const Ref<BasicTrain>& train : cars)
        train->UpdateSpeedFactor();
}

// Coupling

bool BasicTrain::CanAttachTrain() { return GetTrainLength() < MAXIMUM_CONVOY_LENGHT && m_CurrentTrainState != eTrainState::ACTION; }

void BasicTrain::AttachTrain(Ref<BasicTrain> other)
{
    // The two sides differ: this car may not be in any stunt, while the one behind is turned down
    // only for a turn or a jump. Equal fronts mean that both are in one train already, and a link
    // between them would close a circle.
    if (m_CurrentTrainState == eTrainState::ACTION || m_CurrentTrainState == eTrainState::TURN ||
        other->m_CurrentTrainState == eTrainState::TURN || other->m_CurrentActionType == eActionType::JUMP ||
        other->GetFrontTrain() == GetFrontTrain())
        return;
    // Too long for one train. Whoever has caught up turns back, or it would drive through. On a slope it bumps and stays behind.
    if (GetTrainLength() + other->GetTrainLength() > MAXIMUM_CONVOY_LENGHT)
        return other->m_Turn.HasFooting() ? other->m_TrainEventHandler->HandleEvent(Global::EventData::TrainEvents::FACEOFF_EVENT)
                                          : other->GetFrontTrain()->StopAtOnce();
    if (!m_RearTrainCoupler->AttachTrain(other, false))
        return;
    other->m_Boosts.ClearSpeedBoosts();
    if (m_TrainCollider)
        m_TrainCollider->SetEnabled(true);
    UpdateTrainStatus();
}

void BasicTrain::DetachRearTrain()
{
    // Kept in a local, as the coupler no longer leads to the car once it is detached.
    if (const Ref<BasicTrain> rear = RearTrain())
    {
        rear->m_Speed.GoOnAs(m_Speed);
        m_RearTrainCoupler->DetachTrain();
        // The boosts were the driver's.
        rear->m_Boosts.HideInConvoy();
    }
    UpdateTrainStatus();
}

void BasicTrain::DetachFromFrontTrain()
{
    // Goes through the car in front, so that the link is cut in one place and the speed is handed
    // on there.
    if (const Ref<BasicTrain> front = FrontTrain())
        front->DetachRearTrain();
}

void BasicTrain::DetachFromTrain()
{
    // The order hands the speed down the train: the car in front passes its own to this one, and
    // this one to the car behind. The resets below therefore wait until both links are cut.
    DetachFromFrontTrain();
    DetachRearTrain();
    m_Speed.ReleaseAll();
    m_Speed.ForgetTrack();
    m_Boosts.ClearSpeedBoosts();
}

// The last car leads now. Each car swaps its own two links, so they stay right from both sides.
void BasicTrain::ReverseConvoy(const Convoy& cars)
{
    // The cars were collected before the first swap. Walking the links here instead would go
    // astray, as they change under the loop.
    for (const Ref<BasicTrain>& car : cars)
        car->SwapCouplersAttach();
    UpdateTrainStatus();
}

void BasicTrain::Instant180()
{
    const Convoy cars = GetAllTrains();
    for (const Ref<BasicTrain>& car : cars)
    {
        // Each car turns on the spot, so the one that was last now looks away from the rest, and
        // ReverseConvoy has to make it the driver.
        car->Owner()->TurnAround(car->Owner()->Position(), {0, 1, 0}, 180);
        car->ClearDestinationPathIds();
        // Read before the car leaves its path, and kept as m_LastValidPath so that
        // TryAttachToTrack tries the same path before those of the tile below.
        const Ref<TrackPath> path = car->CurrentTrackPath();
        car->DetachFromTrackPath();
        car->m_LastValidPath = path;
        car->TryAttachToTrack();
    }
    ReverseConvoy(cars);
}

void BasicTrain::SwapCouplersAttach()
{
    // Both neighbours are read before either link changes. In A-B-C, B hangs its rear on the front
    // coupler of A and its front on the rear coupler of C, which gives C-B-A. A car at either end
    // attaches null where it has no neighbour.
    const Ref<BasicTrain> front = FrontTrain(), rear = RearTrain();
    m_RearTrainCoupler->AttachCoupler(front ? front->m_FrontTrainCoupler : nullptr);
    m_FrontTrainCoupler->AttachCoupler(rear ? rear->m_RearTrainCoupler : nullptr);
    ClearDestinationPathIds();
}

// One behind the other

namespace
{
// Convoys are shorter than this many pieces.
constexpr int MOST_PATHS_BETWEEN = 4;

// The path on which a car comes to this end of another. The one that it is on already comes first: in the air it is the only one.
Ref<TrackPath> PathBehind(const BasicTrain& car, Ref<TrackPath> path, Vector3 joint)
{
    // Ways of one junction that begin at the same end don't lead into each other.
    const auto isAtJoint = [&](Ref<TrackAnchor> anchor)
    {
        return !anchor->ContainsTrackPath(path) &&
               Vector3::Distance(anchor->AnchorPosition()->Position(), joint) < TrackPieceComponent::ANCHOR_SNAP_DISTANCE;
    };
    // Several paths can meet at a junction, and GetNextTrackPath isn't told which of them the car
    // is on.
    const Ref<TrackPath> own = car.CurrentTrackPath();
    if (own && own != path && std::ranges::any_of(own->Anchors(), isAtJoint))
        return own;
    return TrackController::Instance()->GetNextTrackPath(joint, path, false, false);
}
}

std::optional<float> BasicTrain::DistanceBehind(const BasicTrain& leader) const
{
    // Adds up path lengths backwards until it comes to this car's path in the same direction. With
    // the leader 0.3 along its path and this car 0.8 along the one behind, of length 1, the gap is
    // 0.3 + 1 - 0.8 = 0.5. It is negative when this car is further along the leader's own path,
    // and empty when the car is on neither that path nor the next three behind it.
    Ref<TrackPath> path = leader.CurrentTrackPath();
    bool isTowardEnd = leader.IsTowardEnd();
    float distance = leader.CurrentDistance();
    for (int i = 0; i < MOST_PATHS_BETWEEN && path; ++i)
    {
        if (path == CurrentTrackPath() && isTowardEnd == IsTowardEnd())
            return distance - CurrentDistance();
        const Vector3 joint = EndOf(*path, !isTowardEnd);
        path = PathBehind(*this, path, joint);
        if (path)
        {
            // LeadsToEnd looks from the joint into the path, while the train drives up to the
            // joint, hence the negation.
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
    // The reverse of DistanceBehind: 0.3 along the path and 0.5 to go back gives -0.2, and a path
    // of length 1 behind turns that into 0.8. Where the track runs out, the car goes on the last
    // path found with place still below 0.
    float place = leader.CurrentDistance() - distance;
    for (int i = 0; i < MOST_PATHS_BETWEEN && place < 0; ++i)
    {
        const Vector3 joint = EndOf(*path, !isTowardEnd);
        const Ref<TrackPath> behind = PathBehind(*this, path, joint);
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
    // Works from the front, whichever car asked. A second car in another state, such as a turn, is
    // left where it is.
    const Ref<BasicTrain> front = GetFrontTrain();
    const Ref<BasicTrain> second = front->RearTrain();
    if (second && (second->m_CurrentTrainState == eTrainState::DRIVING || second->m_CurrentTrainState == eTrainState::ACTION))
        front->m_RearTrainCoupler->RefreshAndReposition();
    m_DoTrainRefresh = false;
}

void BasicTrain::AttachStationWagon(Ref<BasicTrain> wagon, Ref<GridObjectComponent> station)
{
    // Asked before the wagon is touched, so a refusal leaves it as it was.
    const Ref<TrainController> controller = GetController();
    if (!controller || !controller->HasRoomForWagon(*this, *station))
        return;
    const Ref<BasicTrain> last = GetLastTrain();
    // Moved before it becomes active, or it could show up at its old place first.
    wagon->Owner()->SetPosition(last->Owner()->Position());
    wagon->Owner()->SetRotation(last->Owner()->Rotation());
    wagon->Owner()->SetActive(true);
    wagon->m_GridObject->LoadToGrid(false, false);
    // The main menu shows the board in another size, and the wagon was made in that of the world.
    wagon->m_GridObject->ResetScale();
    wagon->ClearDestinationPathIds();
    last->m_RearTrainCoupler->AttachTrain(wagon, true);
    UpdateTrainStatus();
}
}
