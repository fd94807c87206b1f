#pragma once

#include "engine/Engine.h"
#include "engine/physics/RigidBody.h"

namespace game
{
// How a body moves.
struct PhysicsProperties
{
    float m_Mass = 1, m_Drag = 0, m_AngularDrag = 0.05f;
    // Moved by the game, not by what pushes it.
    bool m_IsKinematic = false;
    bool m_UseGravity = false;
    eDetection m_collisionDetectionMode = eDetection::DISCRETE;
    // Axes that it does not move along or about, as eFreeze adds them up.
    int m_RigidBodyConstraints = FREEZE_NONE;
};
}
