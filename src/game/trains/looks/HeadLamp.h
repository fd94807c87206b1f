#pragma once

#include "engine/Engine.h"
#include "engine/render/Light.h"

namespace game
{
// Lights the way before an engine, as bright as windows and lanterns shine just now.
class HeadLamp : public Component
{
    ENGINE_CLASS(HeadLamp, Component)

protected:
    void OnLateFrame() override;

private:
    Ref<Light> m_Light;
    float m_Strength = 1;
};
}
