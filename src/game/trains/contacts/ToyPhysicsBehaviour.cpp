#include "game/trains/contacts/ToyPhysicsBehaviour.h"

#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "ui/flow/FlowManager.h"

namespace game
{
// It turns about its upright axis only, so it slides and doesn't roll.
PhysicsProperties ToyPhysicsBehaviour::Init()
{
    return {.m_Mass = 1,
            .m_Drag = 5,
            .m_AngularDrag = 1,
            .m_IsKinematic = true,
            .m_UseGravity = true,
            .m_RigidBodyConstraints = FREEZE_ROTATION_X | FREEZE_ROTATION_Z};
}

void ToyPhysicsBehaviour::OnTriggeredIn(Ref<Collider> other)
{
    if (FlowManager::IsInstanceNull() || !FlowManager::Instance()->CurrentView())
        return;
    const Ref<PhysicsComponent> component = FindPhysicsComponent(other);
    const auto isDragged = [](const Ref<GridObject>& object) { return object && object->IsDragged(); };
    if (!component || isDragged(m_AssociatedGridObject) || isDragged(component->GetGridObject()))
        return;
    if (IsHitByTrain(other, *component) || IsHitByToy(other, *component))
        SetToMoving();
}

// A wagon only rattles past, and an engine that was dropped beside the track falls through everything; that one has no components any
// more. In a blueprint everything stays where it belongs.
bool ToyPhysicsBehaviour::IsHitByTrain(Ref<Collider> other, const PhysicsComponent& component) const
{
    const Ref<Board> board = m_AssociatedGridObject ? m_AssociatedGridObject->GetBoard() : nullptr;
    const Ref<GridObjectVehicle> car = Cast<GridObjectVehicle>(component.GetGridObject());
    return other->Owner()->Layer() == Global::PhysicsData::TrainTrigger && car && !car->GridObjectComponents().empty() &&
           !(board && board->IsBlueprint());
}

bool ToyPhysicsBehaviour::IsHitByToy(Ref<Collider> other, const PhysicsComponent& component)
{
    return other->Owner()->Layer() == Global::PhysicsData::ToyTrigger && !component.Properties().m_IsKinematic;
}

void ToyPhysicsBehaviour::SetToMoving()
{
    m_AssociatedPhysicsComponent->DisableKinematics();
    RegisterToPhysicsController();
}

void ToyPhysicsBehaviour::OnReset() { m_AssociatedPhysicsComponent->EnableKinematics(); }
}
