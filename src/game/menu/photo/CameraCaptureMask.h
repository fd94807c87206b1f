#pragma once

#include "engine/Engine.h"

namespace game
{
// Keeps the size of a pattern on a picture that is scaled.
class CameraCaptureMask : public Component
{
    ENGINE_CLASS(CameraCaptureMask, Component)

public:
    void ApplyTiling();

private:
    std::string m_TexturePropertyName = "_MainTex";
    // The scale at which the pattern is shown once.
    float m_ImageWidth = 1, m_ImageHeight = 1;
};
}
