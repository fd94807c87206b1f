/*
 * Keeps a body's settings and speeds, and enrols it: ColliderList knows it while it is switched
 * on, FallingBodies only while it is also not kinematic.
 */
#include "engine/physics/RigidBody.h"

#include "engine/physics/ColliderList.h"
#include "engine/physics/FallingBodies.h"

namespace engine
{
ENGINE_FIELDS(RigidBody, m_Mass, m_Drag, m_AngularDrag, m_HasGravity, m_IsKinematic, m_Frozen, m_Detection)

void RigidBody::OnEnable()
{
    ColliderList::Current().AddBody(*this);
    Refresh();
}

void RigidBody::OnDisable()
{
    FallingBodies::Current().Remove(*this);
    ColliderList::Current().RemoveBody(*this);
}

// The one place where a change reaches the simulation.
void RigidBody::Refresh()
{
    m_IsChanged = true;
    Wake();
    // May run again for a body that is already in or out, as each changed setting comes through
    // here.
    if (m_IsKinematic || !IsActiveAndEnabled())
        FallingBodies::Current().Remove(*this);
    else
        FallingBodies::Current().Add(*this);
}

void RigidBody::SetKinematic(bool isKinematic)
{
    if (std::exchange(m_IsKinematic, isKinematic) == isKinematic)
        return;
    // Speed or force from before the switch must not show up after it.
    m_Velocity = m_AngularVelocity = m_Force = {};
    Refresh();
}

void RigidBody::SetVelocity(Vector3 velocity)
{
    if (m_IsKinematic)
        return;
    m_Velocity = velocity;
    Wake();
}

void RigidBody::SetAngularVelocity(Vector3 degrees)
{
    if (m_IsKinematic)
        return;
    m_AngularVelocity = degrees;
    Wake();
}

void RigidBody::AddOwnForce(Vector3 force)
{
    if (m_IsKinematic)
        return;
    // Turned into the world's axes at once, and added to what other calls have gathered.
    m_Force += Owner()->DirectionToWorld(force);
    Wake();
}
}
