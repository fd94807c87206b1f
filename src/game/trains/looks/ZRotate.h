#pragma once

#include "engine/Engine.h"

namespace game
{
// Spins its object about its own z axis.
class ZRotate : public Component
{
    ENGINE_CLASS(ZRotate, Component)

public:
    float Speed() const { return m_Speed; }

protected:
    void OnPhysicsStep() override;

private:
    // Degrees in each physics step.
    float m_Speed = 5;
};
}
