#pragma once

#include "game/trains/contacts/PhysicsProperties.h"

namespace game
{
class PhysicsComponent;

// What a thing on the board does when it meets others.
class IPhysicsBehaviour
{
public:
    virtual ~IPhysicsBehaviour() = default;

    // Gives how its body is to move.
    virtual PhysicsProperties Initialize(Ref<RigidBody> rigidBody, Ref<PhysicsComponent> component) = 0;
    virtual void OnTriggerEnter(Ref<Collider> other) = 0;
    virtual void OnTriggerExit(Ref<Collider> other) = 0;
    virtual void OnFrame() = 0;
    virtual void Reset() = 0;
    virtual void Destroy() = 0;
    virtual void TriggerSpecial(const std::string& key) = 0;

    // Those that it passes by as if they weren't there.
    virtual void AddToExclusionList(Ref<Collider> other) = 0;
    virtual void ClearExclusionList() = 0;
};
}
