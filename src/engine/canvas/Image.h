#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/render/SpriteRenderer.h"

namespace engine
{
enum class eImageType
{
    SIMPLE,
    // The frame of the sprite keeps its size, only the middle is stretched.
    SLICED,
    // A part of the sprite, such as a bar or a clock. A bar whose sprite has a frame keeps its ends.
    FILLED,
};

enum class eFillMethod
{
    // From the left, from the bottom, and clockwise from the top.
    HORIZONTAL,
    VERTICAL,
    RADIAL,
};

// A picture on a canvas. Without a sprite it is plain.
class Image : public Graphic, public ILayoutElement
{
    ENGINE_CLASS(Image, Graphic)

public:
    const sSprite& GetSprite() const { return m_Sprite; }
    void SetSprite(sSprite sprite);
    void SetType(eImageType type) { m_Type = type; }
    eImageType Type() const { return m_Type; }
    // Keeps the shape of the sprite within the rectangle.
    void SetPreservesAspect(bool preserves) { m_PreservesAspect = preserves; }
    // From 0 to 1.
    float FillAmount() const { return m_FillAmount; }
    void SetFillAmount(float amount);
    void SetFillMethod(eFillMethod method) { m_FillMethod = method; }
    // A line of this colour around a simple picture.
    void SetRim(float width, Colour colour);

    void Fill(sShape& shape, Colour colour) const override;
    Ref<Texture> ShownTexture() const override { return m_Sprite.m_Texture; }
    sLayoutSizes LayoutSizes(eAxis axis) const override;

protected:
    void OnEnable() override { MarkLayout(); }
    void OnDestroy() override;

private:
    Rect Place() const;
    void FillSliced(sShape& shape, Rect place, Rect part, std::uint32_t colour) const;
    void FillRadial(sShape& shape, Rect place, Rect part, std::uint32_t colour) const;

    sSprite m_Sprite;
    eImageType m_Type = eImageType::SIMPLE;
    bool m_PreservesAspect = false;
    eFillMethod m_FillMethod = eFillMethod::HORIZONTAL;
    float m_FillAmount = 1;
    // How large the frame of a sliced one is shown.
    float m_FrameScale = 1;
    float m_RimWidth = 0;
    Colour m_RimColour = BLACK;
};
}
