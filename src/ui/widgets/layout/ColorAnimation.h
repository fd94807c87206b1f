#pragma once

#include "engine/Engine.h"
#include "engine/render/Renderer.h"

namespace game
{
// Hands a colour on to renderers in each frame, so that animation clips can change it.
class ColorAnimation : public Component
{
    ENGINE_CLASS(ColorAnimation, Component)

protected:
    void OnLateFrame() override;

private:
    std::vector<Ref<Renderer>> m_Renderers;
    Colour m_Color = WHITE;
};
}
