#pragma once

#include "engine/Engine.h"

namespace game
{
// Turns its object for ever.
class RotateSelf : public Component
{
    ENGINE_CLASS(RotateSelf, Component)

public:
    // Others switch it on and off.
    bool m_Rotate = true;

protected:
    void OnFrame() override;

private:
    // Degrees a second.
    float m_Speed = 0;
    Vector3 m_LocalRotationAxis{0, 0, -1};
};
}
