#include "game/trains/contacts/TrainPhysicsBehaviour.h"

#include "audio/PlaySound.h"
#include "core/extensions/ListExtensions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/TrainEventHandler.h"
#include "game/trains/driving/Wagon.h"

namespace game
{
namespace
{
using Layers = Global::PhysicsData;
using TrainEvents = Global::EventData::TrainEvents;

constexpr PhysicsProperties ON_TRACK{.m_Mass = 15,
                                     .m_Drag = 15,
                                     .m_AngularDrag = 1,
                                     .m_IsKinematic = true,
                                     .m_collisionDetectionMode = eDetection::CONTINUOUS_DYNAMIC,
                                     .m_RigidBodyConstraints = FREEZE_ALL};

bool IsOnLayer(Ref<Collider> collider, int layer) { return collider->Owner()->Layer() == layer; }

// As another car sees it: 1 right before it, -1 right behind it.
float PlaceOf(const BasicTrain& car, const BasicTrain& seenFrom)
{
    const Ref<SceneObject> eye = seenFrom.Owner();
    return Vector3::Dot((car.Owner()->Position() - eye->Position()).Normalized(), eye->Forward());
}

bool IsInHand(const Ref<BasicTrain>& train) { return train->GetGridObject() && train->GetGridObject()->IsDragged(); }

// Close behind on the same track.
bool Follows(const BasicTrain& follower, const BasicTrain& leader)
{
    constexpr float CLOSE = 1.2f;
    // In the air there is no track to follow.
    const bool flies = follower.CurrentActionType() == eActionType::JUMP || leader.CurrentActionType() == eActionType::JUMP;
    const float distance = flies ? 0 : follower.DistanceBehind(leader).value_or(0);
    return distance > 0 && distance < CLOSE;
}

// Whoever only grazes another while both drive away doesn't count.
bool AreApproaching(const BasicTrain& one, const BasicTrain& other)
{
    constexpr float GRAZING = 0.1f;
    const auto course = [](const BasicTrain& car) { return car.TrainIsMoving() ? car.Owner()->Forward() : Vector3(); };
    const Vector3 way = other.Owner()->Position() - one.Owner()->Position();
    return Vector3::Dot(way.Normalized(), course(other) - course(one)) < -GRAZING;
}
}

PhysicsProperties TrainPhysicsBehaviour::Init()
{
    m_Train = m_AssociatedPhysicsComponent->Owner()->GetAbove<BasicTrain>();
    return ON_TRACK;
}

// Who is met

Ref<BasicTrain> TrainPhysicsBehaviour::GetBasicTrainFromCollider(Ref<Collider> collider)
{
    const Ref<PhysicsComponent> component = collider->Owner()->Get<PhysicsComponent>();
    const Ref<GridObjectVehicle> vehicle = component ? Cast<GridObjectVehicle>(component->GetGridObject()) : nullptr;
    return vehicle ? vehicle->Train() : nullptr;
}

bool TrainPhysicsBehaviour::IsInMyConvoy(Ref<BasicTrain> other) const { return m_Train->GetFrontTrain() == other->GetFrontTrain(); }

TrainPhysicsBehaviour::eMeeting TrainPhysicsBehaviour::HowIsMet(const BasicTrain& car, const BasicTrain& other)
{
    // Who follows on the same track is behind, also in a bend or a loop, where he would seem to come from the side.
    if (Follows(other, car))
        return eMeeting::BEHIND_ME;
    if (Follows(car, other))
        return eMeeting::RUNNING_AHEAD;

    // Cosines: within 37 degrees it is before or behind; and at most 78 between them, both run the same way.
    constexpr float STRAIGHT = 0.8f, SAME_WAY = 0.2f;
    const float place = PlaceOf(other, car);
    if (place <= -STRAIGHT)
        return Vector3::Dot(other.Owner()->Forward(), car.Owner()->Forward()) > SAME_WAY ? eMeeting::BEHIND_ME : eMeeting::BACK_TO_BACK;
    if (place < STRAIGHT)
        return eMeeting::BESIDE_ME;
    // Whoever runs on sees this car behind itself. One that stands across is in the way.
    return PlaceOf(car, other) <= -STRAIGHT ? eMeeting::RUNNING_AHEAD : eMeeting::HEAD_ON;
}

// Nobody tells again of cars that touch already when physics is switched on, as in a layout that opens.
void TrainPhysicsBehaviour::OnTriggerEnter(Ref<Collider> other)
{
    if (!Ignores(other))
        AddIfNewAndValid(m_TouchedTrains, GetBasicTrainFromCollider(other));
    PhysicsBehaviour::OnTriggerEnter(other);
}

void TrainPhysicsBehaviour::OnTriggerExit(Ref<Collider> other)
{
    RemoveIfExists(m_TouchedTrains, GetBasicTrainFromCollider(other));
    PhysicsBehaviour::OnTriggerExit(other);
}

void TrainPhysicsBehaviour::OnTriggeredIn(Ref<Collider> other)
{
    if (IsOnLayer(other, Layers::ToyTrigger))
        return MeetToy(other);
    const Ref<BasicTrain> train = m_Train ? GetBasicTrainFromCollider(other) : nullptr;
    if (train && m_Train->CurrentState() != eTrainState::TURN && !m_Train->IsWreck())
        MeetTrain(train);
}

// Who touched already when one of them had turned, or landed, gave no sign. They would drive through each other.
void TrainPhysicsBehaviour::OnFrame()
{
    if (!PhysicsController::PhysicsEnabled())
        return;
    const auto drives = [](const BasicTrain& train) { return train.CurrentState() == eTrainState::DRIVING && !train.IsWreck(); };
    std::erase_if(m_TouchedTrains, [](const Ref<BasicTrain>& train) { return !train; });
    // By index: whoever answers may part with others.
    for (std::size_t i = 0; i < m_TouchedTrains.size(); ++i)
    {
        const Ref<BasicTrain> train = m_TouchedTrains[i];
        if (!train || !drives(*m_Train) || !drives(*train) || IsInMyConvoy(train))
            continue;
        const eMeeting meeting = HowIsMet(*m_Train, *train);
        if (meeting == eMeeting::BEHIND_ME ? train->TrainIsMoving() : AreApproaching(*m_Train, *train))
            Answer(meeting, train);
    }
}

void TrainPhysicsBehaviour::MeetTrain(Ref<BasicTrain> other)
{
    // Bends bring the cars of one train together, and crossings may.
    if (IsInMyConvoy(other) || IsInDraggingSituation(other))
        return;
    if (other->CurrentState() != eTrainState::TURN)
    {
        // Two that leave a junction would turn back into each other, again and again.
        const eMeeting meeting = HowIsMet(*m_Train, *other);
        if (meeting != eMeeting::BESIDE_ME || AreApproaching(*m_Train, *other))
            Answer(meeting, other);
    }
    // Whoever runs into one that turns, turns, too.
    else if (PlaceOf(*other, *m_Train) > 0)
        m_Train->GetTrainEventHandler()->HandleEvent(TrainEvents::FACEOFF_EVENT, other);
}

void TrainPhysicsBehaviour::Answer(eMeeting meeting, Ref<BasicTrain> other)
{
    // A loose wagon is no reason to turn: it comes along, unless it stands across.
    const bool comesAlong =
        Cast<Wagon>(other) && !other->HasEngines() && !other->IsWreck() && HowIsMet(*other, *m_Train) != eMeeting::BESIDE_ME;
    // One that comes out of another way of a junction joins as soon as it follows on this one.
    if (meeting == eMeeting::BEHIND_ME && other->DistanceBehind(*m_Train))
        m_Train->GetTrainEventHandler()->HandleEvent(TrainEvents::ATTACH_TRAIN_EVENT, other);
    // It would drive into one that stands there.
    else if (meeting == eMeeting::BEHIND_ME && !m_Train->TrainIsMoving() && other->TrainIsMoving() &&
             other->CurrentState() == eTrainState::DRIVING)
        other->GetTrainEventHandler()->HandleEvent(TrainEvents::FACEOFF_EVENT, m_Train);
    else if (meeting == eMeeting::BESIDE_ME || (meeting == eMeeting::HEAD_ON && !comesAlong))
        m_Train->GetTrainEventHandler()->HandleEvent(TrainEvents::FACEOFF_EVENT, other);
}

// While one of the two is in the child's hand, it only remembers whom it has touched, and takes up the other's direction.
bool TrainPhysicsBehaviour::IsInDraggingSituation(Ref<BasicTrain> other)
{
    if (IsInHand(m_Train))
    {
        m_Train->Owner()->SetRotation(other->Owner()->Rotation());
        return true;
    }
    return IsInHand(other);
}

void TrainPhysicsBehaviour::OnTriggeredOut(Ref<Collider> other)
{
    if (m_Train && IsOnLayer(other, Layers::ToyTrigger))
        m_Train->SetToyCollisionSpeed(0);
}

void TrainPhysicsBehaviour::MeetToy(Ref<Collider> other)
{
    static const std::vector<std::string> HIT_TOY_SFXS{"QVBX_Nav_BuildingHit_1",   "QVBX_Nav_BuildingHit_2",   "QVBX_Nav_BuildingHit_3",
                                                       "QVBX_Nav_VegetationHit_1", "QVBX_Nav_VegetationHit_2", "QVBX_Nav_VegetationHit_3"};
    const Ref<Board> board = m_Train ? m_Train->GetBoard() : nullptr;
    const Ref<PhysicsComponent> toy = FindPhysicsComponent(other);
    // In a blueprint everything stays where it belongs.
    if (!m_Train || !toy || !toy->GetGridObject() || (board && board->IsBlueprint()))
        return;
    if (!toy->GetGridObject()->IsDragged())
        m_Train->SetToyCollisionSpeed(1);
    PlaySoundAt(m_AssociatedPhysicsComponent, AnyOf(HIT_TOY_SFXS));
}

// Off the track

void TrainPhysicsBehaviour::OnSpecialBehaviourTriggered(const std::string& key)
{
    if (key == TrainEvents::CRASH_TRIGGER)
        SetToCrashMode(false);
    else if (key == TrainEvents::FALL_TRIGGER)
        SetToCrashMode(true);
    else if (key == Global::EventData::TrackEvents::DROPPED_ON_TRACK)
        HandleDraggedCollisions();
}

void TrainPhysicsBehaviour::SetToCrashMode(bool isFreeFall)
{
    // The whole board is going.
    if (!m_AssociatedPhysicsComponent || !m_RigidBody)
        return;
    PhysicsProperties loose = ON_TRACK;
    loose.m_IsKinematic = false;
    loose.m_UseGravity = true;
    loose.m_RigidBodyConstraints = FREEZE_NONE;
    m_AssociatedPhysicsComponent->SetProperties(loose);

    if (isFreeFall)
    {
        m_Train->DisappearSoon();
        return m_RigidBody->AddOwnForce({0, -1, 1});
    }
    // It hops aside, to the left or the right, and rolls over as a toy does.
    constexpr float WEAKEST = 75, STRONGEST = 150, HOP = 100, ROLL = 500, SWING = 120;
    const Ref<SceneObject> car = m_Train->Owner();
    const float side = GlobalRandom().Float(-1, 1) < 0 ? -1.0f : 1.0f;
    m_RigidBody->AddImpulse(car->Right() * (side * GlobalRandom().Float(WEAKEST, STRONGEST)) + Vector3{0, HOP, 0});
    m_RigidBody->SetAngularVelocity(car->Forward() * (-side * ROLL) + Vector3{0, GlobalRandom().Float(-SWING, SWING), 0});
}

void TrainPhysicsBehaviour::OnReset()
{
    m_AssociatedPhysicsComponent->SetProperties(ON_TRACK);
    if (m_AssociatedGridObject && m_AssociatedGridObject->IsDragged())
        m_RigidBody->Owner()->SetLocalRotation({});
}

// Dropped beside others

void TrainPhysicsBehaviour::HandleDraggedCollisions()
{
    if (!m_AssociatedGridObject->IsDragged())
        return;
    const std::vector<Ref<BasicTrain>> trains = NearestTouchedTrains();
    if (std::ranges::any_of(trains, [](const Ref<BasicTrain>& train) { return train->CurrentState() == eTrainState::ACTION; }))
        return m_Train->CrashTrain();
    for (const Ref<BasicTrain>& train : trains)
    {
        if (!HasRoomBeside(train))
            return m_AssociatedGridObject->DestroyGridObject();
        JoinBeside(train);
    }
    if (const Ref<TrainController> controller = m_Train->GetController())
        LeaveOthers(*controller);
}

// No two cars stand inside each other.
void TrainPhysicsBehaviour::LeaveOthers(const TrainController& controller)
{
    std::vector<Ref<BasicTrain>> here = controller.TrainsOnTrack();
    const auto isElsewhere = [this](const Ref<BasicTrain>& train)
    { return !train || IsInMyConvoy(train) || TrainController::DistanceOnTrack(*m_Train, *train) >= TrainController::INSIDE; };
    std::erase_if(here, isElsewhere);
    if (here.empty())
        return;
    // It looks where they go.
    std::ranges::sort(here, {}, [this](const Ref<BasicTrain>& train) { return TrainController::DistanceOnTrack(*m_Train, *train); });
    const Ref<SceneObject> nearest = here.front()->Owner();
    if (Vector3::Dot(nearest->Forward(), m_Train->Owner()->Forward()) < 0)
        m_Train->PlaceBehind(*here.front(), Vector3::Dot(nearest->Position() - m_Train->Owner()->Position(), nearest->Forward()));
    const auto inTheWay = std::ranges::find_if(here, [this](const Ref<BasicTrain>& train) { return !CanJoin(*train); });
    if (inTheWay != here.end())
    {
        if (JoinBetween(*inTheWay))
            return;
        controller.FindRoom(*m_Train);
        // The line is too short for one more. As soon as they turned, one of them would be lost.
        if (controller.IsPlaceTaken(*m_Train))
            m_AssociatedGridObject->DestroyGridObject();
        return;
    }
    // At once: a buffer could turn both before they notice each other.
    for (const Ref<BasicTrain>& train : here)
        train->DistanceBehind(*m_Train).value_or(0) > 0 ? m_Train->AttachTrain(train) : train->AttachTrain(m_Train);
}

// Those behind it make room.
bool TrainPhysicsBehaviour::JoinBetween(Ref<BasicTrain> car)
{
    const bool isBehind = Vector3::Dot(m_Train->Owner()->Position() - car->Owner()->Position(), car->Owner()->Forward()) <= 0;
    const Convoy cars = car->GetAllTrains();
    const auto rear = std::ranges::find(cars, car) + isBehind;
    const auto drives = [](const Ref<BasicTrain>& each) { return each->CurrentState() == eTrainState::DRIVING; };
    if (rear == cars.begin() || rear == cars.end() || !std::ranges::all_of(cars, drives) || !HasRoomBeside(car) ||
        car->GetTrainLength() + m_Train->GetTrainLength() > BasicTrain::MAXIMUM_CONVOY_LENGHT)
        return false;
    const Ref<BasicTrain> front = rear[-1];
    m_Train->PlaceBehind(*front, (front->Length() + m_Train->Length()) / 2);
    front->DetachRearTrain();
    front->AttachTrain(m_Train);
    m_Train->AttachTrain(*rear);
    return true;
}

// At one of its ends. One that turns is off the track, and has none.
bool TrainPhysicsBehaviour::CanJoin(BasicTrain& train) const
{
    const bool isAtFront = train.IsDriver() && train.DistanceBehind(*m_Train).value_or(0) > 0;
    const bool isAtEnd = train.GetLastTrain() == Ref(&train) && m_Train->DistanceBehind(train).value_or(-1) >= 0;
    return (isAtFront || isAtEnd) && train.GetTrainLength() + m_Train->GetTrainLength() <= BasicTrain::MAXIMUM_CONVOY_LENGHT;
}

// One on each side at most. The hand that shows how may hold another over the same place.
std::vector<Ref<BasicTrain>> TrainPhysicsBehaviour::NearestTouchedTrains() const
{
    std::vector<Ref<BasicTrain>> trains = m_TouchedTrains;
    std::erase_if(trains, [](const Ref<BasicTrain>& train) { return !train || IsInHand(train); });
    const Vector3 place = m_Train->Owner()->Position();
    std::ranges::sort(trains, {}, [&](const Ref<BasicTrain>& train) { return Vector3::Distance(train->Owner()->Position(), place); });
    if (trains.size() > 2)
        trains.resize(2);
    return trains;
}

bool TrainPhysicsBehaviour::HasRoomBeside(Ref<BasicTrain> train) const
{
    // A dropped car takes this many lengths of a car.
    constexpr float ROOM = 1.4f;
    return train->GetController()->FreeTrackLength(*train, m_Train) > train->TotalLength() + m_Train->Length() * ROOM;
}

void TrainPhysicsBehaviour::JoinBeside(Ref<BasicTrain> train)
{
    const eMeeting meeting = HowIsMet(*m_Train, *train);
    if (meeting == eMeeting::BEHIND_ME)
    {
        train->DetachFromFrontTrain();
        m_Train->AttachTrain(train);
    }
    else if (meeting != eMeeting::BESIDE_ME)
    {
        // The train makes room, and the newcomer becomes its end.
        train->DetachRearTrain();
        const Vector3 end = train->RearTrainCoupler()->Owner()->Position();
        train->GetFrontTrain()->ForceMoveByWithNoSpeedFactor(Vector3::Distance(m_Train->FrontTrainCoupler()->Owner()->Position(), end));
        train->AttachTrain(m_Train);
    }
}
}
