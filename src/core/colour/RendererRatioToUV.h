#pragma once

#include "engine/Engine.h"

namespace game
{
// Keeps the pattern of a stretched surface in shape: the longer side shows all of the picture, the shorter a part of it.
class RendererRatioToUV : public Component
{
    ENGINE_CLASS(RendererRatioToUV, Component)

public:
    void ApplyTiling();

protected:
    void OnCreate() override { ApplyTiling(); }

private:
    std::string m_TexturePropertyName = "_MainTex";
    bool m_UseScaleInsteadOfBounds = false;
};
}
