#pragma once

#include "game/trains/contacts/IPhysicsBehaviour.h"

namespace game
{
class GridObject;

// What all behaviours share: who is ignored, and that nothing survives the fall from the board.
class PhysicsBehaviour : public IPhysicsBehaviour
{
public:
    PhysicsProperties Initialize(Ref<RigidBody> rigidBody, Ref<PhysicsComponent> component) override;
    void OnTriggerEnter(Ref<Collider> other) override;
    void OnTriggerExit(Ref<Collider> other) override;
    void OnFrame() override {}
    void Reset() override { OnReset(); }
    void Destroy() override;
    void TriggerSpecial(const std::string& key) override { OnSpecialBehaviourTriggered(key); }
    void AddToExclusionList(Ref<Collider> other) override;
    void ClearExclusionList() override { m_ExclusionList.clear(); }

protected:
    virtual PhysicsProperties Init() = 0;
    virtual void OnTriggeredIn(Ref<Collider> other) = 0;
    virtual void OnTriggeredOut(Ref<Collider>) {}
    virtual void OnSpecialBehaviourTriggered(const std::string&) {}
    virtual void OnReset() = 0;

    bool Ignores(Ref<Collider> other) const;
    // Has it watched until it has come to rest; then it is reset.
    void RegisterToPhysicsController();
    // That of the collider's object or one below; none for a thing without physics.
    static Ref<PhysicsComponent> FindPhysicsComponent(Ref<Collider> collider);

    Ref<RigidBody> m_RigidBody;
    Ref<PhysicsComponent> m_AssociatedPhysicsComponent;
    Ref<GridObject> m_AssociatedGridObject;

private:
    std::vector<Ref<Collider>> m_ExclusionList;
};
}
