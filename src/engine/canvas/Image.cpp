/*
 * Turns a sprite, or a plain colour, into quads and triangles of a shape, and tells the layout how
 * large the sprite would like to be. Fill takes the rectangle from Place, works out which part of
 * the texture belongs in it, and then hands both to FillSliced or FillRadial or adds the quads
 * itself. These methods append to the shape and leave the image as it is.
 */
#include "engine/canvas/Image.h"

#include <algorithm>
#include <numbers>

namespace engine
{
ENGINE_FIELDS(Image, m_Sprite, m_Type, m_PreservesAspect, m_FillMethod, m_FillAmount, m_FrameScale, m_RimWidth, m_RimColour)

void Image::SetSprite(sSprite sprite)
{
    m_Sprite = std::move(sprite);
    MarkLayout();
}

void Image::SetFillAmount(float amount) { m_FillAmount = std::clamp(amount, 0.0f, 1.0f); }

void Image::SetRim(float width, Colour colour)
{
    m_RimWidth = width;
    m_RimColour = colour;
}

sLayoutSizes Image::LayoutSizes(eAxis axis) const
{
    if (!m_Sprite.m_Texture)
        return {0, 0, -1};
    const float frame =
        axis == eAxis::HORIZONTAL ? m_Sprite.m_Frame.m_Left + m_Sprite.m_Frame.m_Right : m_Sprite.m_Frame.m_Bottom + m_Sprite.m_Frame.m_Top;
    if (m_Type == eImageType::SLICED)
        return {0, frame * m_FrameScale, -1};
    // The height follows from the width that the rectangle has now, so the width has to be set
    // first. A sprite of 200 by 100 in a rectangle 50 wide gets a scale of 0.25 and prefers a
    // height of 25.
    const Vector2 size = m_Sprite.SizeInPixels();
    // One that is too narrow for it need not be as high either.
    const float scale = m_PreservesAspect && axis == eAxis::VERTICAL ? std::min(GetRect().width / std::max(size.x, 1.0f), 1.0f) : 1;
    return {0, Part(size, axis) * scale, -1};
}

Rect Image::Place() const
{
    Rect place = GetRect();
    const Vector2 picture = m_Sprite.SizeInPixels();
    if (!m_PreservesAspect || !(picture.x > 0 && picture.y > 0))
        return place;
    // The tighter side decides: 200 by 100 in a square of 100 is scaled by 0.5 to 100 by 50, and a
    // pivot of 0.5 leaves 25 below it.
    const Vector2 size = picture * std::min(place.width / picture.x, place.height / picture.y);
    // What is left over lies around the pivot.
    const Vector2 corner = place.Min() + (place.Size() - size) * GetRectTransform()->Pivot();
    return {corner.x, corner.y, size.x, size.y};
}

void Image::Fill(sShape& shape, Colour colour) const
{
    const std::uint32_t bytes = ToVertexColour(colour);
    Rect place = Place(), part{0, 0, 1, 1};
    if (m_Sprite.m_Texture)
    {
        const Vector2 whole{float(m_Sprite.m_Texture->Width()), float(m_Sprite.m_Texture->Height())};
        const Vector2 corner = m_Sprite.m_Corner / whole, size = m_Sprite.SizeInPixels() / whole;
        part = {corner.x, corner.y, size.x, size.y};
        if (m_Type == eImageType::SLICED)
            return FillSliced(shape, place, part, bytes);
    }
    if (m_Type == eImageType::FILLED)
    {
        if (m_FillMethod == eFillMethod::RADIAL)
            return FillRadial(shape, place, part, bytes);
        // Only the size shrinks, not the corner, so a bar grows from the left or the bottom.
        // Without a frame the part of the texture shrinks alike: at 0.25 a quarter of the picture
        // is shown, not all of it squeezed.
        const bool isAcross = m_FillMethod == eFillMethod::HORIZONTAL;
        (isAcross ? place.width : place.height) *= m_FillAmount;
        // One with a frame keeps its ends.
        if (m_Sprite.m_Frame != sFrame() && m_Sprite.m_Texture)
            return FillSliced(shape, place, part, bytes);
        (isAcross ? part.width : part.height) *= m_FillAmount;
    }
    if (place.width <= 0 || place.height <= 0)
        return;
    // The picture itself in the rim's colour, a little aside in all directions.
    constexpr int WAYS = 12;
    for (int i = 0; m_RimWidth > 0 && i < WAYS; ++i)
    {
        const float angle = float(i) * 2 * std::numbers::pi_v<float> / WAYS;
        const Vector2 aside = Vector2{std::cos(angle), std::sin(angle)} * m_RimWidth;
        // The picture's own alpha counts here too, so that the rim fades along with it.
        shape.AddQuad({place.x + aside.x, place.y + aside.y, place.width, place.height}, part,
                      ToVertexColour(m_RimColour.WithAlpha(m_RimColour.a * colour.a)));
    }
    shape.AddQuad(place, part, bytes);
}

void Image::FillSliced(sShape& shape, Rect place, Rect part, std::uint32_t colour) const
{
    if (place.width <= 0 || place.height <= 0)
        return;
    const sFrame& frame = m_Sprite.m_Frame;
    const Vector2 pixels = m_Sprite.SizeInPixels();
    // In a rectangle that is too small the frame shrinks.
    const float scale = std::min({m_FrameScale, place.width / std::max(frame.m_Left + frame.m_Right, 1e-3f),
                                  place.height / std::max(frame.m_Bottom + frame.m_Top, 1e-3f)});
    // Four lines each way bound nine cells. With 20 at both ends, a width of 30 and enough height,
    // the scale is 0.75 and the lines lie at 0, 15, 15 and 30; the empty middle is skipped below.
    const float xs[] = {place.x, place.x + frame.m_Left * scale, place.x + place.width - frame.m_Right * scale, place.x + place.width};
    const float ys[] = {place.y, place.y + frame.m_Bottom * scale, place.y + place.height - frame.m_Top * scale, place.y + place.height};
    // The scale is left out here: a frame that is shown smaller still shows the whole of its
    // corners.
    const float us[] = {part.x, part.x + part.width * frame.m_Left / pixels.x, part.x + part.width * (1 - frame.m_Right / pixels.x),
                        part.x + part.width};
    const float vs[] = {part.y, part.y + part.height * frame.m_Bottom / pixels.y, part.y + part.height * (1 - frame.m_Top / pixels.y),
                        part.y + part.height};
    for (int x = 0; x < 3; ++x)
        for (int y = 0; y < 3; ++y)
            if (xs[x + 1] > xs[x] && ys[y + 1] > ys[y])
                shape.AddQuad(Rect::Between({xs[x], ys[y]}, {xs[x + 1], ys[y + 1]}), Rect::Between({us[x], vs[y]}, {us[x + 1], vs[y + 1]}),
                              colour);
}

// A fan around the middle, with a point at each corner that the hand has passed.
void Image::FillRadial(sShape& shape, Rect place, Rect part, std::uint32_t colour) const
{
    const auto add = [&](Vector2 at)
    {
        shape.m_Vertices.push_back({.m_Position = {place.x + at.x * place.width, place.y + at.y * place.height, 0},
                                    .m_Normal = {0, 0, -1},
                                    .m_Uv = {part.x + at.x * part.width, part.y + at.y * part.height},
                                    .m_Colour = colour});
    };
    // In eighths of a turn: the edge of the square in that direction.
    const auto edge = [](float eighths) -> Vector2
    {
        // Sine for x and cosine for y make 0 point up and turn clockwise. Dividing by the larger
        // one reaches the edge: 1 gives the upper right corner, 2 the middle of the right side.
        const float angle = eighths * std::numbers::pi_v<float> / 4, x = std::sin(angle), y = std::cos(angle);
        return Vector2{0.5f, 0.5f} + Vector2{x, y} * (0.5f / std::max(std::abs(x), std::abs(y)));
    };
    const float end = m_FillAmount * 8;
    const auto middle = std::uint32_t(shape.m_Vertices.size());
    add({0.5f, 0.5f});
    add(edge(0));
    // An amount of 0.3 ends at 2.4, so the points after the first lie at 1, 2 and 2.4 and make
    // three triangles. At 0 the loop does not run and no triangle is added.
    for (std::uint32_t i = 1; float(i - 1) < end; ++i)
    {
        add(edge(std::min(float(i), end)));
        shape.m_Triangles.insert(shape.m_Triangles.end(), {middle, middle + i, middle + i + 1});
    }
}

void Image::OnDestroy()
{
    Super::OnDestroy();
    m_Sprite = {};
}
}
