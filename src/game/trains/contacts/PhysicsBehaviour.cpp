/*
 * Filters trigger contacts before OnTriggeredIn and OnTriggeredOut get them. Contacts are dropped
 * while physics is off, and so are those with its own object or with excluded colliders. Without a
 * component everything is ignored, which is the state that Destroy leaves behind until Initialize
 * runs again.
 */
#include "game/trains/contacts/PhysicsBehaviour.h"

#include "game/catalogue/tables/TrayItemData.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/contacts/PhysicsController.h"

namespace game
{
PhysicsProperties PhysicsBehaviour::Initialize(Ref<RigidBody> rigidBody, Ref<PhysicsComponent> component)
{
    m_RigidBody = rigidBody;
    m_AssociatedPhysicsComponent = component;
    m_AssociatedGridObject = rigidBody ? rigidBody->Owner()->Get<GridObject>() : nullptr;
    // Comes last, so that Init can already use the three fields above.
    return Init();
}

bool PhysicsBehaviour::Ignores(Ref<Collider> other) const
{
    return !m_AssociatedPhysicsComponent || other->Owner() == m_AssociatedPhysicsComponent->Owner() ||
           std::ranges::find(m_ExclusionList, other) != m_ExclusionList.end();
}

void PhysicsBehaviour::OnTriggerEnter(Ref<Collider> other)
{
    if (!PhysicsController::PhysicsEnabled() || Ignores(other))
        return;
    if (other->Owner()->Layer() != Global::PhysicsData::PhysicsCatcher)
        return OnTriggeredIn(other);
    // Below the board.
    if (IsInGameScene() && m_AssociatedGridObject)
        m_AssociatedGridObject->DestroyGridObject();
}

void PhysicsBehaviour::OnTriggerExit(Ref<Collider> other)
{
    // A collider excluded between entering and leaving gives no OnTriggeredOut.
    if (PhysicsController::PhysicsEnabled() && !Ignores(other))
        OnTriggeredOut(other);
}

void PhysicsBehaviour::AddToExclusionList(Ref<Collider> other)
{
    // Ignores also finds colliders already listed, so none is added twice.
    if (other && !Ignores(other))
        m_ExclusionList.push_back(other);
}

void PhysicsBehaviour::Destroy()
{
    m_RigidBody = nullptr;
    m_AssociatedPhysicsComponent = nullptr;
}

void PhysicsBehaviour::RegisterToPhysicsController()
{
    // Needs the component, so it may only be called between Initialize and Destroy.
    if (const Ref<PhysicsController> controller = m_AssociatedPhysicsComponent->GetController())
        controller->HandlePhysicsComponentsMovement(m_AssociatedPhysicsComponent);
}

Ref<PhysicsComponent> PhysicsBehaviour::FindPhysicsComponent(Ref<Collider> collider)
{
    return collider->Owner()->GetBelow<PhysicsComponent>();
}
}
