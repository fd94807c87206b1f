#pragma once

#include "engine/base/Maths.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
// One file of letters. All lengths are for letters of size 1.
class FontFace
{
public:
    // Pixels of a picture for letters of size 1. Fonts for headlines have more, or corners that are shown large have dents.
    static constexpr int PICTURE_SIZE = 48;
    // Pixels from a letter's edge to where the distance ends.
    static constexpr int SPREAD = 6;

    // The file may hold several faces: "NotoSansCJK-Bold.ttc#2" is the third. None when it can't be read.
    static std::shared_ptr<const FontFace> Open(const std::string& file, int pictureSize = PICTURE_SIZE);
    ~FontFace();

    // 0 when it has none for this character.
    unsigned Find(char32_t character) const;
    float Advance(unsigned glyph) const;
    // From the baseline up, and down.
    float Ascent() const { return m_Ascent; }
    float Descent() const { return m_Descent; }

    // A piece of a word in a script whose letters change with their neighbours.
    struct sShaped
    {
        unsigned m_Glyph;
        // Of the character that it begins with.
        unsigned m_Character;
        float m_Advance;
        Vector2 m_Offset;
    };
    std::vector<sShaped> Shape(std::u32string_view word) const;

    // How far each pixel is from the letter's edge: 128 on it, more inside. So one picture is crisp at every size.
    struct sPicture
    {
        int m_Width = 0, m_Height = 0;
        // The lower left corner.
        Vector2 m_Origin;
        // The top row first.
        std::vector<std::uint8_t> m_Distances;
    };
    sPicture Draw(unsigned glyph) const;
    int PictureSize() const { return m_PictureSize; }

private:
    struct sFile;
    FontFace(std::unique_ptr<sFile> file, int pictureSize);

    std::unique_ptr<sFile> m_File;
    float m_Ascent, m_Descent;
    int m_PictureSize;
};
}
