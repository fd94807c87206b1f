/*
 * Draws a gradient into a texture that is made once and refilled on each later call.
 */
#include "core/colour/ColorRampResource.h"

namespace game
{
ENGINE_FIELDS(ColorRampResource, m_Gradient, m_TextureWidth, m_TextureHeight)

Ref<Texture> ColorRampResource::GetTexture()
{
    if (m_Gradient.m_Stops.empty())
        return {};
    if (!m_Texture)
    {
        m_Texture = Texture::Make(m_TextureWidth, m_TextureHeight);
        m_Texture->SetPlainData();
    }
    std::vector<Colour32> pixels;
    // Column x reads the gradient at x / width, so 256 columns end at 255/256, just short of 1.
    for (int y = 0; y < m_TextureHeight; ++y)
        for (int x = 0; x < m_TextureWidth; ++x)
            pixels.push_back(m_Gradient.At(float(x) / float(m_TextureWidth)).ToBytes());
    m_Texture->SetPixels(m_TextureWidth, m_TextureHeight, std::move(pixels));
    return m_Texture;
}
}
