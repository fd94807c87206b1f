#pragma once

#include "game/trains/contacts/PhysicsBehaviour.h"

namespace game
{
// A toy that an engine runs into slides away, and pushes others on. When it has come to rest it stands firm again.
class ToyPhysicsBehaviour : public PhysicsBehaviour
{
protected:
    PhysicsProperties Init() override;
    void OnTriggeredIn(Ref<Collider> other) override;
    void OnReset() override;

private:
    bool IsHitByTrain(Ref<Collider> other, const PhysicsComponent& component) const;
    static bool IsHitByToy(Ref<Collider> other, const PhysicsComponent& component);
    void SetToMoving();
};
}
