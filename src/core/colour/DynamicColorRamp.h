#pragma once

#include "core/colour/ColorRampResource.h"
#include "engine/render/Renderer.h"

namespace game
{
// Gives the renderer beside it a material of its own with the colours of a ramp, until it is switched off.
class DynamicColorRamp : public Component
{
    ENGINE_CLASS(DynamicColorRamp, Component)

public:
    Ref<ColorRampResource> Resource() const { return m_Resource; }
    // Also after the ramp has changed.
    void UpdateMaterial();

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    Ref<ColorRampResource> m_Resource;
    std::string m_TexturePropertyName = "_RampTex";
    Ref<Renderer> m_Renderer;

    Held<Material> m_NewMaterial, m_SourceMaterial;
};
}
