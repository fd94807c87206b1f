#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"

namespace engine
{
class Renderer;
}

namespace game
{
// Shows its object, with all below it, by another shader and in another colour, and sees to it that it stays so.
class ShaderSwitcher : public Component
{
    ENGINE_CLASS(ShaderSwitcher, Component)

public:
    void SwitchShader();

protected:
    void OnStart() override;
    void OnLateFrame() override;

private:
    std::string m_OriginalShaderName, m_NewShaderName;
    Colour m_MainColor = WHITE;

    Ref<Renderer> m_Renderer;
};
}
