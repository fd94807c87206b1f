#pragma once

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"

namespace game
{
// Shows the camera's picture in greys, so that one sees whether toys stand out from the ground by their brightness alone.
class GrayscaleContrastEffect : public Component, public IPictureEffect
{
    ENGINE_CLASS(GrayscaleContrastEffect, Component)

public:
    static constexpr const char* VALUE_CONTRAST_SHADER = "Pembo Studios/Value Contrast";

    // The picture as it is, when there is no such shader.
    void OnPictureDrawn(Ref<Texture> from, Ref<Texture> to) override;

protected:
    void OnEnable() override;
    void OnDisable() override { m_Material = {}; }

private:
    std::string m_Shader = VALUE_CONTRAST_SHADER;
    Held<Material> m_Material;
};
}
