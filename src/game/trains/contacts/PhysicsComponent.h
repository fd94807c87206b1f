#pragma once

#include "core/time/Timer.h"
#include "engine/physics/Collider.h"
#include "game/grid/pieces/GridObjectComponent.h"
#include "game/trains/contacts/IPhysicsBehaviour.h"

namespace game
{
class PhysicsController;

// Lets a car or a toy meet others. It stands on an object of its own with a box that reports who comes near; the body that it
// moves carries the grid object.
class PhysicsComponent : public GridObjectComponent
{
    ENGINE_CLASS(PhysicsComponent, GridObjectComponent)

public:
    enum class ePhysicsPreset
    {
        TOY,
        TRAIN,
        WAGON,
    };

    Ref<RigidBody> Rigidbody() const { return m_Rigidbody; }
    IPhysicsBehaviour& PhysicsBehaviour() const { return *m_PhysicsBehaviour; }
    Ref<BoxCollider> PhysicsTriggerBoxCollider() const { return m_PhysicsTriggerBoxCollider; }
    // That of its own board.
    Ref<PhysicsController> GetController() const;

    // From now on it meets others as a toy, an engine or a wagon.
    void ChangePhysicsPreset(ePhysicsPreset preset);

    const PhysicsProperties& Properties() const { return m_CurrentPhysicsProperties; }
    virtual void SetProperties(const PhysicsProperties& properties);
    virtual void EnableKinematics() { SetKinematic(true); }
    virtual void DisableKinematics() { SetKinematic(false); }

    // Makes the body stand still where it is, to be moved by the game.
    virtual void Reset();
    // "CrashTrigger", "FallTrigger" and "DroppedOnTrack" hand a car over to physics.
    virtual void TriggerSpecialPhysicsBehaviour(const std::string& key);
    // In a second the behaviour meets everybody again.
    virtual void StartExlcusionListClearTimer() { m_ExclusionListClearTimer.Restart(); }

    void OnGridObjectRemoved(Ref<GridHandler> gridHandler) override;
    void SetInDraggingMode(bool isDragged, bool isSpawnedFromTray) override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(Ref<Collider> other) override;
    void OnTriggerExit(Ref<Collider> other) override;

private:
    void Initialize();
    void SetKinematic(bool isKinematic);
    void LeavePhysicsController();

    Ref<RigidBody> m_Rigidbody;
    ePhysicsPreset m_PhysicsPreset = ePhysicsPreset::TOY;
    Ref<BoxCollider> m_PhysicsTriggerBoxCollider;

    PhysicsProperties m_CurrentPhysicsProperties;
    std::unique_ptr<IPhysicsBehaviour> m_PhysicsBehaviour;
    Timer m_ExclusionListClearTimer{1};
};
}
