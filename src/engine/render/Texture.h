#pragma once

#include "engine/data/Picture.h"
#include "engine/render/GraphicsCard.h"
#include "engine/resources/Asset.h"

namespace engine
{
enum class eTextureFormat
{
    RGBA,
    // Without alpha.
    RGB,
    // Alpha only; the rest counts as white.
    ALPHA,
};

// A picture on a surface. Its pixels can be read and changed at any time, row by row from the bottom. One made as a target
// is drawn into by cameras, and keeps what they have drawn.
class Texture : public Asset
{
    ENGINE_CLASS(Texture, Asset)

public:
    static Held<Texture> Make(int width, int height, eTextureFormat format = eTextureFormat::RGBA);
    static Held<Texture> Make(const Picture& picture);
    // Clear where nothing has been drawn.
    static Held<Texture> MakeTarget(int width, int height, int samples = 4);
    // What a material shows that has no texture.
    static Ref<Texture> White();
    static Ref<Texture> Clear();

    int Width() const { return m_Form.m_Width; }
    int Height() const { return m_Form.m_Height; }
    eTextureFormat Format() const { return m_Format; }
    bool IsTarget() const { return m_Samples > 0; }

    // Those of a target are fetched from the graphics card, which takes a while.
    const std::vector<Colour32>& Pixels() const;
    Colour32 Pixel(int x, int y) const;
    Picture ToPicture() const;
    // Takes over their size.
    void SetPixels(int width, int height, std::vector<Colour32> pixels);
    void SetPicture(const Picture& picture);
    void SetPixel(int x, int y, Colour32 colour);
    void Fill(Colour32 colour);
    // Blended from the nearest four; both run from 0 to 1 over the picture.
    Colour Sample(Vector2 place) const;

    // Whether it goes on beyond its edges, or keeps the colour that it has there.
    bool IsRepeated() const { return m_Form.m_IsRepeated; }
    void SetRepeated(bool isRepeated);
    // Whether pixels are blended when it is shown larger.
    void SetSmooth(bool isSmooth);
    // For data such as a table of colours, which is neither blended with smaller copies nor taken as light.
    void SetPlainData();
    // For one that is another picture in each frame: the card keeps no smaller copies of it.
    void SetChanging();

    // For the renderer. 0 without a window.
    unsigned OnCard() const;
    // Gives back the card's memory until it is shown again.
    void LeaveCard() const;
    bool IsOnCard() const { return m_OnCard; }
    // The frame in which it was last shown, or taken to the card.
    std::uint64_t LastShown() const { return m_LastShown; }
    // None without a window. What is drawn there shows once it has been told so. To copy a picture onto it takes no depth.
    const sCardTarget* TargetOnCard(bool withDepth = false) const;
    // Nobody draws on this target for some time: the card keeps the picture, and not what it takes to draw one.
    void Rest();
    void HasBeenDrawnOn() { m_IsChanged = true; }

protected:
    void OnReleaseUnused() override;
    void OnDestroy() override;

private:
    std::size_t Index(int x, int y) const;
    void Changed() { m_IsChanged = true; }

    eTextureFormat m_Format = eTextureFormat::RGBA;
    sTextureForm m_Form{.m_HasSteps = true};
    int m_Samples = 0;
    mutable std::vector<Colour32> m_Pixels;
    mutable bool m_IsChanged = true;
    mutable unsigned m_OnCard = 0;
    mutable std::uint64_t m_LastShown = 0;
    mutable sCardTarget m_Target;
};
}
