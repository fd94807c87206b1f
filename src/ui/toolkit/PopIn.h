#pragma once

#include "engine/Engine.h"

namespace game
{
// Jumps up when it appears, and its neighbours after it.
class PopIn : public Component
{
    ENGINE_CLASS(PopIn, Component)

protected:
    void OnCreate() override { m_FullSize = Owner()->LocalScale(); }
    void OnEnable() override;
    void OnDisable() override;

private:
    // Seconds from one neighbour to the next.
    float m_Interval = 0.07f;

    Vector3 m_FullSize;
};
}
