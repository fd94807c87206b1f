#include "game/trains/contacts/TrainPhysicsBehaviour.h"

#include "audio/PlaySound.h"
#include "core/extensions/ListExtensions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/TrainEventHandler.h"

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

TrainPhysicsBehaviour::eMeeting TrainPhysicsBehaviour::HowIsMet(Ref<BasicTrain> other) const
{
    // Who follows on the same track is behind, also in a bend or a loop, where he would seem to come from the side.
    constexpr float CLOSE = 1.2f;
    const auto follows = [](const BasicTrain& follower, const BasicTrain& leader)
    {
        const float distance = follower.DistanceBehind(leader).value_or(0);
        return distance > 0 && distance < CLOSE;
    };
    if (follows(*other, *m_Train))
        return eMeeting::BEHIND_ME;
    if (follows(*m_Train, *other))
        return eMeeting::RUNNING_AHEAD;

    // Cosines: within 37 degrees it is before or behind; and one that looks the same way is running on.
    constexpr float STRAIGHT = 0.8f, SAME_WAY = 0.2f;
    const Vector3 forward = m_Train->Owner()->Forward();
    const float place = Vector3::Dot((other->Owner()->Position() - m_Train->Owner()->Position()).Normalized(), forward);
    if (place <= -STRAIGHT)
        return eMeeting::BEHIND_ME;
    if (place < STRAIGHT)
        return eMeeting::BESIDE_ME;
    return Vector3::Dot(other->Owner()->Forward(), forward) >= SAME_WAY ? eMeeting::RUNNING_AHEAD : eMeeting::HEAD_ON;
}

void TrainPhysicsBehaviour::OnTriggeredIn(Ref<Collider> other)
{
    if (IsOnLayer(other, Layers::TrainTrigger) || IsOnLayer(other, Layers::WagonTrigger))
    {
        const eTrainState state = m_Train ? m_Train->CurrentState() : eTrainState::CRASHED;
        if (const Ref<BasicTrain> train = GetBasicTrainFromCollider(other);
            train && state != eTrainState::TURN && state != eTrainState::CRASHED && !m_Train->HasFallen() && !train->HasFallen())
            MeetTrain(train, IsOnLayer(other, Layers::WagonTrigger));
    }
    else if (IsOnLayer(other, Layers::ToyTrigger))
        MeetToy(other);
}

void TrainPhysicsBehaviour::MeetTrain(Ref<BasicTrain> other, bool isWagon)
{
    // Bends bring the cars of one train together, and crossings may.
    if (IsInMyConvoy(other) || IsInDraggingSituation(other))
        return;
    if (other->CurrentState() == eTrainState::TURN)
        return m_Train->GetTrainEventHandler()->HandleEvent(TrainEvents::FACEOFF_EVENT, other);
    Answer(HowIsMet(other), other, isWagon);
}

void TrainPhysicsBehaviour::Answer(eMeeting meeting, Ref<BasicTrain> other, bool isWagon)
{
    // A loose wagon is no reason to turn: it comes along.
    const bool isInTheWay = !isWagon || other->HasEngines();
    if (meeting == eMeeting::BEHIND_ME)
        m_Train->GetTrainEventHandler()->HandleEvent(TrainEvents::ATTACH_TRAIN_EVENT, other);
    else if (meeting == eMeeting::BESIDE_ME || (meeting == eMeeting::HEAD_ON && isInTheWay))
        m_Train->GetTrainEventHandler()->HandleEvent(TrainEvents::FACEOFF_EVENT, other);
}

// While one of the two is in the child's hand, it only remembers whom it has touched, and takes up the other's direction.
bool TrainPhysicsBehaviour::IsInDraggingSituation(Ref<BasicTrain> other)
{
    const auto isDragged = [](Ref<BasicTrain> train) { return train->GetGridObject() && train->GetGridObject()->IsDragged(); };
    if (isDragged(m_Train))
    {
        m_Train->Owner()->SetRotation(other->Owner()->Rotation());
        AddIfNewAndValid(m_CollidedTrains, other);
        return true;
    }
    return isDragged(other);
}

void TrainPhysicsBehaviour::OnTriggeredOut(Ref<Collider> other)
{
    if (!m_Train)
        return;
    if (IsOnLayer(other, Layers::ToyTrigger))
        m_Train->SetToyCollisionSpeed(0);
    else if (m_Train->GetGridObject() && m_Train->GetGridObject()->IsDragged())
        RemoveIfExists(m_CollidedTrains, GetBasicTrainFromCollider(other));
}

void TrainPhysicsBehaviour::MeetToy(Ref<Collider> other)
{
    static const std::vector<std::string> HIT_TOY_SFXS{"QVBX_Nav_BuildingHit_1",   "QVBX_Nav_BuildingHit_2",   "QVBX_Nav_BuildingHit_3",
                                                       "QVBX_Nav_VegetationHit_1", "QVBX_Nav_VegetationHit_2", "QVBX_Nav_VegetationHit_3"};
    const Ref<Board> board = Board::Current();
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
    const std::vector<Ref<BasicTrain>> trains = NearestCollidedTrains();
    m_CollidedTrains.clear();
    if (std::ranges::any_of(trains, [](const Ref<BasicTrain>& train) { return train->CurrentState() == eTrainState::ACTION; }))
        return m_Train->CrashTrain();
    for (const Ref<BasicTrain>& train : trains)
    {
        if (!HasRoomBeside(train))
            return m_AssociatedGridObject->DestroyGridObject();
        JoinBeside(train);
    }
}

// One on each side at most.
std::vector<Ref<BasicTrain>> TrainPhysicsBehaviour::NearestCollidedTrains() const
{
    std::vector<Ref<BasicTrain>> trains = m_CollidedTrains;
    std::erase_if(trains, [](const Ref<BasicTrain>& train) { return !train; });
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
    return train->FreeTrackLength(m_Train) > train->TotalLength() + m_Train->Length() * ROOM;
}

void TrainPhysicsBehaviour::JoinBeside(Ref<BasicTrain> train)
{
    const eMeeting meeting = HowIsMet(train);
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
