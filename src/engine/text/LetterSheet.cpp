/*
 * Turns laid out texts into textured quads and draws the glyphs they need onto one shared texture.
 * AddText asks Find for the picture of a letter; for a new glyph Find has FindRoom reserve a place
 * and Draw fill it. Letters stand in rows from the bottom up, and the texture doubles its height
 * when a row doesn't fit. At the largest height the frame is noted, and the first Find in another
 * frame starts an empty sheet. Vertices made before that point to places that no longer hold.
 */
#include "engine/text/LetterSheet.h"

#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{
namespace
{
// Room for some thousand Chinese characters. The width stays, so that places remain right when the sheet grows.
constexpr int WIDTH = 2048, FIRST_HEIGHT = 256, LARGEST_HEIGHT = 2048;
// Between letters, so that they don't show in each other's edges.
constexpr int GAP = 1;
// How far a point moves to the right for its height above the baseline. What hangs below it moves
// left.
constexpr float SLANT = 0.2f;

PerRun<LetterSheet> s_Sheet;
}

LetterSheet& LetterSheet::Current() { return *s_Sheet; }

Ref<Texture> LetterSheet::Picture()
{
    // Also makes a new texture after Find has dropped a full one.
    if (!m_Texture)
    {
        m_Texture = Texture::Make(WIDTH, FIRST_HEIGHT, eTextureFormat::ALPHA);
        m_Texture->Fill({255, 255, 255, 0});
        m_Texture->SetPlainData();
    }
    return m_Texture;
}

const LetterSheet::sPicture& LetterSheet::Find(const FontFace& face, unsigned glyph)
{
    // What this frame has drawn still shows the old places.
    if (m_FullSince && m_FullSince != World::Current().FrameCount())
    {
        // Places, texture and the end of the rows must go together, or kept places would point
        // into an empty sheet.
        m_Pictures.clear();
        m_Texture = {};
        m_X = m_Y = m_RowHeight = 0;
        m_FullSince.reset();
    }
    const auto [found, isNew] = m_Pictures.try_emplace({&face, glyph});
    sPicture& picture = found->second;
    if (isNew)
    {
        const FontFace::sPicture drawn = face.Draw(glyph);
        picture = {0, 0, drawn.m_Width, drawn.m_Height, drawn.m_Origin};
        // Without room the entry stays as an empty picture. AddText skips it, and it isn't tried
        // again until the sheet starts anew.
        if (FindRoom(picture))
            Draw(drawn, picture);
        else
            picture = {};
    }
    return picture;
}

bool LetterSheet::FindRoom(sPicture& picture)
{
    // At 2000 a picture of 60 would end at 2060, past 2048, so it begins a new row above the
    // tallest letter of this one. One that ends at 2048 exactly still fits.
    if (m_X + picture.m_Width > WIDTH)
    {
        m_X = 0;
        m_Y += m_RowHeight + GAP;
        m_RowHeight = 0;
    }
    // Draw writes to m_Texture directly and relies on this call to have made it.
    const Ref<Texture> texture = Picture();
    if (const int needed = m_Y + picture.m_Height; needed > texture->Height())
    {
        if (needed > LARGEST_HEIGHT)
        {
            // The letters of this frame that are missing show in the next.
            m_FullSince = World::Current().FrameCount();
            return false;
        }
        // Rows are stored from the bottom and keep their width, so new ones at the end leave the
        // old pixels where they were.
        std::vector<Colour32> pixels = texture->Pixels();
        pixels.resize(pixels.size() * 2, Colour32{255, 255, 255, 0});
        texture->SetPixels(WIDTH, texture->Height() * 2, std::move(pixels));
    }
    picture.m_X = m_X;
    picture.m_Y = m_Y;
    m_X += picture.m_Width + GAP;
    m_RowHeight = std::max(m_RowHeight, picture.m_Height);
    return true;
}

void LetterSheet::Draw(const FontFace::sPicture& from, const sPicture& to)
{
    // The picture has its top row first, the texture its bottom row: of 42 rows, row 0 goes to 41
    // above the place and row 41 to the place itself.
    for (int y = 0; y < from.m_Height; ++y)
        for (int x = 0; x < from.m_Width; ++x)
            m_Texture->SetPixel(to.m_X + x, to.m_Y + from.m_Height - 1 - y,
                                {255, 255, 255, from.m_Distances[std::size_t(y * from.m_Width + x)]});
}

void LetterSheet::AddText(const TextLayout& layout, const sPlace& place, Colour colour, std::vector<sVertex>& vertices,
                          std::vector<std::uint32_t>& triangles)
{
    const std::uint32_t plain = ToVertexColour(colour);
    vertices.reserve(vertices.size() + layout.Letters().size() * 4);
    triangles.reserve(triangles.size() + layout.Letters().size() * 6);
    const auto& lines = layout.Lines();
    for (std::size_t line = 0; line < lines.size(); ++line)
    {
        const Vector2 begin = place.m_Corner + Vector2{(place.m_BoxWidth - lines[line].m_Width * place.m_Scale) * place.m_Side,
                                                       -lines[line].m_Baseline * place.m_Scale};
        const std::size_t end = line + 1 < lines.size() ? lines[line + 1].m_FirstLetter : layout.Letters().size();
        for (std::size_t i = lines[line].m_FirstLetter; i < end; ++i)
        {
            const TextLayout::sLetter& letter = layout.Letters()[i];
            const sPicture& picture = Find(*letter.m_Face, letter.m_Glyph);
            // A glyph without a picture, such as a blank, or one that found no room.
            if (picture.m_Width == 0)
                continue;
            const float size = letter.m_Size * place.m_Scale;
            const Vector2 at = begin + letter.m_Place * place.m_Scale;
            const Vector2 low = picture.m_Origin * size;
            const Vector2 high =
                low + Vector2{float(picture.m_Width), float(picture.m_Height)} * (size / float(letter.m_Face->PictureSize()));
            const float slant = letter.m_IsSlanted ? SLANT : 0;
            // A letter's own colour is still faded by the text's alpha, so that a whole text fades
            // together.
            const std::uint32_t shown = letter.m_Colour ? ToVertexColour(letter.m_Colour->WithAlpha(letter.m_Colour->a * colour.a)) : plain;

            const auto first = std::uint32_t(vertices.size());
            const auto add = [&](float x, float y, int u, int v)
            {
                // Texture places are given in pixels, not as fractions, so they stay right when
                // the sheet grows. The slant is taken from the height above the baseline, before
                // the letter's place is added.
                vertices.push_back({.m_Position = {at.x + x + y * slant, at.y + y, 0},
                                    .m_Normal = {0, 0, -1},
                                    .m_Uv = {float(u), float(v)},
                                    .m_Colour = shown});
            };
            const int right = picture.m_X + picture.m_Width, top = picture.m_Y + picture.m_Height;
            add(low.x, low.y, picture.m_X, picture.m_Y);
            add(low.x, high.y, picture.m_X, top);
            add(high.x, high.y, right, top);
            add(high.x, low.y, right, picture.m_Y);
            // The corners go round from the lower left by way of the upper left; both triangles
            // share the diagonal from 0 to 2 and turn the same way.
            for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
                triangles.push_back(first + corner);
        }
    }
}
}
