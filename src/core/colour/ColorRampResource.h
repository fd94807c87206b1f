#pragma once

#include "engine/Engine.h"
#include "engine/base/Gradient.h"
#include "engine/render/Texture.h"

namespace game
{
// A row of colours that run into each other, as a texture in which shaders look them up.
class ColorRampResource : public Asset
{
    ENGINE_CLASS(ColorRampResource, Asset)

public:
    const engine::Gradient& Gradient() const { return m_Gradient; }
    void SetGradient(engine::Gradient gradient) { m_Gradient = std::move(gradient); }
    int Width() const { return m_TextureWidth; }
    int Height() const { return m_TextureHeight; }
    void SetSize(int width, int height) { m_TextureWidth = width, m_TextureHeight = height; }

    // Filled anew each time: ask once and keep it. None without colours.
    Ref<Texture> GetTexture();

private:
    engine::Gradient m_Gradient;
    int m_TextureWidth = 256;
    int m_TextureHeight = 1;
    Held<Texture> m_Texture;
};
}
