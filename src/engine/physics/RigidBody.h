#pragma once

#include "engine/scene/World.h"

namespace engine
{
// Axes along and about which a body does not move, added up.
enum eFreeze : int
{
    FREEZE_NONE = 0,
    FREEZE_POSITION_X = 2,
    FREEZE_POSITION_Y = 4,
    FREEZE_POSITION_Z = 8,
    FREEZE_ROTATION_X = 16,
    FREEZE_ROTATION_Y = 32,
    FREEZE_ROTATION_Z = 64,
    FREEZE_ALL = 126,
};

enum class eDetection
{
    // May pass through thin things when it is fast.
    DISCRETE,
    CONTINUOUS,
    CONTINUOUS_DYNAMIC,
    CONTINUOUS_SPECULATIVE,
};

// Carries the colliders on its object and below. A kinematic one goes where its object is put, and pushes what is in the way;
// any other falls, is pushed and comes to rest, and takes its object along. It may change from one to the other at any time.
class RigidBody : public Component
{
    ENGINE_CLASS(RigidBody, Component)

public:
    bool IsKinematic() const { return m_IsKinematic; }
    // One that is let loose starts awake and without speed.
    void SetKinematic(bool isKinematic);

    void SetMass(float mass) { Change(m_Mass, std::max(mass, 1e-4f)); }
    // The part of its speed that it loses in a second, were it to lose that evenly; 15 stops a car almost at once.
    void SetDrag(float drag) { m_Drag = drag; }
    void SetAngularDrag(float drag) { m_AngularDrag = drag; }
    void SetGravity(bool hasGravity) { Change(m_HasGravity, hasGravity); }
    void SetFrozen(int axes) { Change(m_Frozen, axes); }
    void SetDetection(eDetection detection) { Change(m_Detection, detection); }

    // Whatever falls or slides goes through one that a finger holds.
    void SetHeld(bool isHeld) { m_IsHeld = isHeld; }

    // Units a second, and degrees a second about each axis. A kinematic one has none.
    Vector3 Velocity() const { return m_Velocity; }
    void SetVelocity(Vector3 velocity);
    void SetAngularVelocity(Vector3 degrees);
    // A push in the world's axes.
    void AddImpulse(Vector3 impulse) { SetVelocity(m_Velocity + impulse / m_Mass); }
    // In its own axes, for the next step.
    void AddOwnForce(Vector3 force);

    // Comes to rest when it has hardly moved for half a second. A kinematic one always counts as asleep.
    bool IsAsleep() const { return m_IsKinematic || m_IsAsleep; }
    void Wake() { m_IsAsleep = false; }

    // One of those that it carries has come, gone or changed.
    void CollidersChanged() { m_IsChanged = true; }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class FallingBodies;
    void Refresh();
    template <class T>
    void Change(T& field, T value)
    {
        if (std::exchange(field, value) != value)
            Refresh();
    }

    float m_Mass = 1, m_Drag = 0, m_AngularDrag = 0.05f;
    bool m_HasGravity = true, m_IsKinematic = false, m_IsHeld = false;
    int m_Frozen = FREEZE_NONE;
    eDetection m_Detection = eDetection::DISCRETE;

    Vector3 m_Velocity, m_AngularVelocity, m_Force;
    bool m_IsAsleep = false;
    // Its form or its abilities have changed since the last step.
    bool m_IsChanged = true;
};
}
