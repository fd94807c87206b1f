/*
 * Keeps a picture in up to three places: a file that PictureFiles can decode, pixels in memory,
 * and a copy on the graphics card. Changes to the pixels only mark the texture as changed, and
 * OnCard brings the card up to date when the texture is next shown. A picture from a file can go
 * to the card without its pixels staying in memory; asking for the pixels ends its tie to the
 * file. Targets work the other way round: the card holds the picture, and Pixels fetches it from
 * there.
 */
#include "engine/render/Texture.h"

#include "engine/base/PerRun.h"
#include "engine/render/PictureFiles.h"
#include "engine/resources/Resources.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <cassert>
#include <cstring>

namespace engine
{
ENGINE_FIELDS(Texture, m_Format)

namespace
{
Held<Texture> ReadTexture(const ResourceFile& file)
{
    int width = 0, height = 0;
    if (!PictureFiles::CanWait(file, width, height))
        return Texture::Make(DecodePicture(file.Bytes()));
    const Held<Texture> texture = MakeAsset<Texture>();
    // Width and height are known from here on, though nothing is decoded yet. This has to come
    // before Add, because SetPixels takes the texture out of PictureFiles.
    texture->SetPixels(width, height, {});
    PictureFiles::Add(*texture, file);
    return texture;
}

const bool s_IsRegistered = RegisterLoader<Texture>({"png", "jpg", "jpeg"}, ReadTexture);

// Textures begin with the lowest row, pictures with the highest.
std::vector<Colour32> TurnOver(const std::vector<Colour32>& pixels, int width)
{
    std::vector<Colour32> turned;
    turned.reserve(pixels.size());
    // Copies whole rows, starting with the last: a, b, c, d with a width of 2 becomes c, d, a, b.
    // The number of pixels must be a multiple of the width, or the steps back would miss the
    // beginning.
    for (auto end = pixels.end(); end != pixels.begin(); end -= width)
        turned.insert(turned.end(), end - width, end);
    return turned;
}
}

Held<Texture> Texture::Make(int width, int height, eTextureFormat format)
{
    const Held<Texture> texture = MakeAsset<Texture>();
    // Comes before SetPixels, which fits the pixels to the format.
    texture->m_Format = format;
    texture->SetPixels(width, height, std::vector<Colour32>(std::size_t(width) * std::size_t(height), Colour32{255, 255, 255, 255}));
    return texture;
}

Held<Texture> Texture::Make(const Picture& picture)
{
    const Held<Texture> texture = MakeAsset<Texture>();
    texture->SetPicture(picture);
    return texture;
}

Held<Texture> Texture::MakeTarget(int width, int height, int samples)
{
    const Held<Texture> texture = MakeAsset<Texture>();
    texture->m_Form = {.m_Width = width, .m_Height = height};
    // At least one, since a count above 0 is what makes a texture a target.
    texture->m_Samples = std::max(samples, 1);
    return texture;
}

Ref<Texture> Texture::White()
{
    static PerRun<Held<Texture>> s_White([] { return Make(1, 1); });
    return *s_White;
}

Ref<Texture> Texture::Clear()
{
    static PerRun<Held<Texture>> s_Clear(
        []
        {
            const Held<Texture> clear = Make(1, 1);
            clear->Fill({0, 0, 0, 0});
            return clear;
        });
    return *s_Clear;
}

const std::vector<Colour32>& Texture::Pixels() const
{
    const std::size_t size = std::size_t(Width()) * std::size_t(Height());
    if (!IsTarget())
    {
        if (PictureFiles::Has(*this))
        {
            // Whoever wants to see them will want it again.
            m_Pixels.assign(size, Colour32{255, 255, 255, 255});
            // The white pixels stay if decoding throws. The file is let go of either way, so
            // m_Pixels counts from then on and decoding is not tried again.
            Guarded(this, "Pixels", [&] { std::memcpy(m_Pixels.data(), PictureFiles::Decode(*this).get(), size * sizeof(Colour32)); });
            PictureFiles::Remove(*this);
        }
        return m_Pixels;
    }
    // Fetched anew at each call, into the same vector: a reference from an earlier call sees the
    // new contents. Without a window the picture is clear.
    m_Pixels.assign(size, Colour32{0, 0, 0, 0});
    // OnCard also finishes what has been drawn since the last time, so it must run before the card
    // is read.
    if (OnCard())
        std::memcpy(m_Pixels.data(), GraphicsCard::Read(m_Target, {0, 0, Width(), Height()}).data(), size * sizeof(Colour32));
    return m_Pixels;
}

std::size_t Texture::Index(int x, int y) const
{
    if (x < 0 || y < 0 || x >= Width() || y >= Height())
        throw std::out_of_range("a picture of " + std::to_string(Width()) + " x " + std::to_string(Height()) + " has no pixel " +
                                std::to_string(x) + ", " + std::to_string(y));
    // In a picture 4 pixels wide, pixel (1, 2) has index 2 * 4 + 1 = 9.
    return std::size_t(y) * std::size_t(Width()) + std::size_t(x);
}

Picture Texture::ToPicture() const { return {Width(), Height(), TurnOver(Pixels(), Width())}; }

void Texture::SetPicture(const Picture& picture)
{
    SetPixels(picture.m_Width, picture.m_Height, TurnOver(picture.m_Pixels, picture.m_Width));
}

Colour32 Texture::Pixel(int x, int y) const { return Pixels()[Index(x, y)]; }

void Texture::SetPixels(int width, int height, std::vector<Colour32> pixels)
{
    assert(!IsTarget() && (pixels.empty() || pixels.size() == std::size_t(width) * std::size_t(height)));
    // OnCard prefers the file to m_Pixels, so the old file would hide the new pixels if it stayed.
    PictureFiles::Remove(*this);
    m_Form.m_Width = width;
    m_Form.m_Height = height;
    m_Pixels = std::move(pixels);
    // A pixel of 10, 20, 30, 40 becomes 10, 20, 30, 255 as RGB, and 255, 255, 255, 40 as ALPHA.
    for (Colour32& pixel : m_Pixels)
        if (m_Format == eTextureFormat::RGB)
            pixel.a = 255;
        else if (m_Format == eTextureFormat::ALPHA)
            pixel = {255, 255, 255, pixel.a};
    Changed();
}

void Texture::SetPixel(int x, int y, Colour32 colour)
{
    // Called for its effect: the pixels of a picture that still waits in its file are brought into
    // m_Pixels, where one can be changed.
    Pixels();
    m_Pixels[Index(x, y)] = colour;
    Changed();
}

void Texture::Fill(Colour32 colour)
{
    Pixels();
    std::fill(m_Pixels.begin(), m_Pixels.end(), colour);
    Changed();
}

Colour Texture::Sample(Vector2 place) const
{
    // Besides the test for no pixels, this fills m_Pixels, which the function below reads
    // directly.
    if (Pixels().empty())
        return WHITE;
    const auto at = [&](int x, int y) -> Colour
    {
        // The second "% size" is for places before the edge, where the first gives a negative
        // rest: with a size of 4, -1 becomes 3 when repeated, and 0 otherwise.
        const auto wrap = [&](int i, int size) { return IsRepeated() ? (i % size + size) % size : std::clamp(i, 0, size - 1); };
        return m_Pixels[Index(wrap(x, Width()), wrap(y, Height()))];
    };
    // The middle of a pixel lies half a pixel from its edge. With a width of 4, place 0.5 gives x
    // = 1.5, so pixels 1 and 2 count half each.
    const float x = place.x * float(Width()) - 0.5f, y = place.y * float(Height()) - 0.5f;
    const int left = int(std::floor(x)), low = int(std::floor(y));
    const float right = x - float(left), up = y - float(low);
    return Lerp(Lerp(at(left, low), at(left + 1, low), right), Lerp(at(left, low + 1), at(left + 1, low + 1), right), up);
}

void Texture::SetRepeated(bool isRepeated)
{
    // Setting the value that it already has must not cost another trip to the card.
    if (std::exchange(m_Form.m_IsRepeated, isRepeated) != isRepeated)
        Changed();
}

void Texture::SetSmooth(bool isSmooth)
{
    if (std::exchange(m_Form.m_IsSmooth, isSmooth) != isSmooth)
        Changed();
}

void Texture::SetPlainData()
{
    m_Form.m_HasSteps = m_Form.m_IsColour = false;
    Changed();
}

void Texture::SetChanging()
{
    m_Form.m_HasSteps = false;
    Changed();
}

unsigned Texture::OnCard() const
{
    // Returns before the mark is taken back, so a change made without a card is not lost.
    if (!GraphicsCard::IsThere())
        return 0;
    const bool isChanged = std::exchange(m_IsChanged, false);
    if (IsTarget())
    {
        // A new target has nothing to finish. One without a frame is at rest, and its picture was
        // finished before that.
        if (!m_Target.m_Texture)
            TargetOnCard();
        else if (isChanged && m_Target.m_Frame)
            GraphicsCard::End(m_Target);
        return m_Target.m_Texture;
    }
    m_LastShown = World::Current().FrameCount();
    // Decoded straight for the card: m_Pixels stays as it is, and the file remains the source for
    // the next time.
    if (isChanged && PictureFiles::Has(*this))
        Guarded(this, "OnCard", [&] { GraphicsCard::SetTexture(m_OnCard, m_Form, PictureFiles::Decode(*this).get()); });
    else if (isChanged && !m_Pixels.empty())
        GraphicsCard::SetTexture(m_OnCard, m_Form, m_Pixels.data());
    return m_OnCard;
}

void Texture::LeaveCard() const
{
    // What is drawn on a target lies nowhere else.
    if (IsTarget())
        return;
    // Without this mark, OnCard would see no reason to send the pixels again and would return a
    // texture that has been freed.
    m_IsChanged = true;
    GraphicsCard::FreeTexture(m_OnCard);
}

const sCardTarget* Texture::TargetOnCard(bool withDepth) const
{
    if (!GraphicsCard::IsThere() || !IsTarget())
        return nullptr;
    // Made at first use. A target that has a texture but no frame has been put to rest, and is
    // woken before it can be drawn on.
    if (!m_Target.m_Texture)
        m_Target = GraphicsCard::MakeTarget(Width(), Height(), m_Samples);
    else if (!m_Target.m_Frame)
        GraphicsCard::Wake(m_Target);
    if (withDepth)
        GraphicsCard::AddDepth(m_Target);
    return &m_Target;
}

void Texture::Rest()
{
    // What was drawn last is brought into the picture first.
    if (IsTarget() && OnCard())
        GraphicsCard::Rest(m_Target);
}

void Texture::OnReleaseUnused()
{
    // What came from a file has no other copy, and to decode it again would hold up the next screen. PictureFiles knows when.
    if (!PictureFiles::Has(*this))
        LeaveCard();
}

void Texture::OnDestroy()
{
    GraphicsCard::FreeTexture(m_OnCard);
    GraphicsCard::FreeTarget(m_Target);
    PictureFiles::Remove(*this);
    // "= {}" would keep the room.
    m_Pixels = std::vector<Colour32>();
    // With no size, Index throws for each place. With no samples it is no target any more, so
    // Pixels returns the empty vector and does not ask the card.
    m_Form.m_Width = m_Form.m_Height = 0;
    m_Samples = 0;
}
}
