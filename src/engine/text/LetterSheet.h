#pragma once

#include "engine/render/Texture.h"
#include "engine/text/TextLayout.h"

#include <unordered_map>

namespace engine
{
// The letters that have been drawn so far, all on one texture. The shaders for texts make them crisp at any size.
class LetterSheet
{
public:
    // Of this run.
    static LetterSheet& Current();

    Ref<Texture> Picture();

    // Where lines begin and how they are laid.
    struct sPlace
    {
        // The upper left corner of the text's box.
        Vector2 m_Corner;
        // 0 puts lines to the left of it, 1 to the right.
        float m_BoxWidth = 0, m_Side = 0;
        // Units for each of the layout's.
        float m_Scale = 1;
    };
    // Adds a text as triangles in the plane of z = 0, to be seen along +z.
    void AddText(const TextLayout& layout, const sPlace& place, Colour colour, std::vector<sVertex>& vertices,
                 std::vector<std::uint32_t>& triangles);

private:
    // In pixels of the texture, from the lower left.
    struct sPicture
    {
        int m_X = 0, m_Y = 0, m_Width = 0, m_Height = 0;
        Vector2 m_Origin;
    };
    const sPicture& Find(const FontFace& face, unsigned glyph);
    bool FindRoom(sPicture& picture);
    void Draw(const FontFace::sPicture& from, const sPicture& to);

    Held<Texture> m_Texture;
    using LetterKey = std::pair<const FontFace*, unsigned>;
    struct sHash
    {
        std::size_t operator()(const LetterKey& key) const
        {
            return std::hash<const void*>()(key.first) + key.second * 0x9E3779B97F4A7C15u;
        }
    };
    std::unordered_map<LetterKey, sPicture, sHash> m_Pictures;
    // Letters stand in rows; this is the end of the last one.
    int m_X = 0, m_Y = 0, m_RowHeight = 0;
    std::optional<std::uint64_t> m_FullSince;
};
}
