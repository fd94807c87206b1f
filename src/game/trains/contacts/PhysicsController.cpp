/*
 * Keeps a list of the bodies that were set moving and resets each one after it was found asleep
 * twice running. Registering starts the routine if need be; it pauses, then looks at one component
 * a frame. Registering again marks a component as moved, which puts its reset off.
 */
#include "game/trains/contacts/PhysicsController.h"

#include "game/trains/contacts/PhysicsComponent.h"

namespace game
{
ENGINE_FIELDS(PhysicsController)

PerRun<bool> PhysicsController::s_PhysicsEnabled;

// The pointer holds only until the list next changes.
PhysicsController::sWatched* PhysicsController::Find(Ref<PhysicsComponent> component)
{
    const auto found = std::ranges::find(m_RegisteredPhysicsComponents, component, &sWatched::m_Component);
    return found == m_RegisteredPhysicsComponents.end() ? nullptr : &*found;
}

bool PhysicsController::HandlePhysicsComponentsMovement(Ref<PhysicsComponent> component)
{
    if (m_HandleMovingObjects.IsOver())
        m_HandleMovingObjects = Start(HandleMovingObjects());
    if (sWatched* const watched = Find(component))
    {
        watched->m_HasMoved = true;
        return false;
    }
    m_RegisteredPhysicsComponents.push_back({component, true});
    return true;
}

bool PhysicsController::UnhandlePhysicsComponentMovement(Ref<PhysicsComponent> component)
{
    return std::erase_if(m_RegisteredPhysicsComponents, [&](const sWatched& watched) { return watched.m_Component == component; }) > 0;
}

void PhysicsController::ForceResetPhysicsComponents()
{
    m_HandleMovingObjects.Stop();
    // The list is emptied first, so a Reset that registers or withdraws a component can't upset
    // this loop.
    for (const sWatched& watched : std::exchange(m_RegisteredPhysicsComponents, {}))
        if (watched.m_Component)
            watched.m_Component->Reset();
}

// One each frame, so that a board full of toppled toys costs no more.
Routine PhysicsController::HandleMovingObjects()
{
    while (true)
    {
        co_yield Seconds(ITTERATION_TIME);
        // A copy, as the list may change between frames; Look skips whoever has left since.
        std::vector<Ref<PhysicsComponent>> components;
        for (const sWatched& watched : m_RegisteredPhysicsComponents)
            components.push_back(watched.m_Component);
        for (const Ref<PhysicsComponent>& component : components)
        {
            Look(component);
            co_yield NextFrame();
        }
    }
}

// Two looks in a row must find it asleep.
void PhysicsController::Look(Ref<PhysicsComponent> component)
{
    sWatched* const watched = Find(component);
    if (!watched || !component || !component->Rigidbody())
        return;
    // A newcomer starts as moved: the first look that finds it asleep turns true into false and
    // waits, the second finds false twice and resets it.
    const bool hadMoved = std::exchange(watched->m_HasMoved, !component->Rigidbody()->IsAsleep());
    if (watched->m_HasMoved || hadMoved)
        return;
    UnhandlePhysicsComponentMovement(component);
    component->Reset();
}
}
