#pragma once

#include "engine/Engine.h"

namespace game
{
// Makes its object swell and shrink, and rest in between.
class SinScaleSelf : public Component
{
    ENGINE_CLASS(SinScaleSelf, Component)

public:
    // Others switch it on and off.
    bool m_DoScale = true;

protected:
    void OnCreate() override { m_InitialLocalScale = Owner()->LocalScale(); }
    void OnFrame() override;

private:
    // In radians a second.
    float m_Speed = 0;
    float m_MinScale = 0, m_MaxScale = 1;
    Vector3 m_InitialLocalScale{1, 1, 1};
    float m_Angle = 0;
};
}
