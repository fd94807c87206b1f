#pragma once

#include "engine/Engine.h"
#include "engine/render/Texture.h"

namespace game
{
// Makes another picture of one.
class ITexture2DProcessor
{
public:
    virtual ~ITexture2DProcessor() = default;
    virtual Held<Texture> Process(Ref<Texture> texture) const = 0;
};

// The same in another size, smooth but not soft: half of each pixel is the nearest one, half a cubic blend of those around it.
class BicubicTexture2DProcessor : public ITexture2DProcessor
{
public:
    // In pixels. Parts of one only shift the blend.
    Vector2 Size() const { return m_Size; }
    void SetSize(Vector2 size) { m_Size = size; }

    Held<Texture> Process(Ref<Texture> texture) const override { return SampleBicubic(texture, m_Size); }
    // Throws std::invalid_argument without a texture.
    static Held<Texture> SampleBicubic(Ref<Texture> texture, Vector2 size);

private:
    Vector2 m_Size;
};
}
