#pragma once

#include "engine/resources/Asset.h"
#include "engine/text/FontFace.h"

#include <unordered_map>

namespace engine
{
class ResourceFile;
class Texture;

enum class eFontStyle
{
    NORMAL,
    BOLD,
    ITALIC,
    BOLD_AND_ITALIC,
};

constexpr bool IsBold(eFontStyle style) { return style == eFontStyle::BOLD || style == eFontStyle::BOLD_AND_ITALIC; }
constexpr bool IsItalic(eFontStyle style) { return style == eFontStyle::ITALIC || style == eFontStyle::BOLD_AND_ITALIC; }

// What texts are set in: the letters of one or more files, and another font for characters that these lack.
class Font : public Asset
{
    ENGINE_CLASS(Font, Asset)

public:
    // For texts that name none.
    static Ref<Font> Standard();

    // Without a face where no file has the character.
    struct sLetter
    {
        const FontFace* m_Face = nullptr;
        unsigned m_Glyph = 0;
        float m_Advance = 0;
    };
    const sLetter& Letter(char32_t character, bool isBold) const;
    // How far a character moves the next one. Widths of texts are sums of these. 0 where there is no letter.
    float Advance(char32_t character, float fontSize, eFontStyle style = eFontStyle::NORMAL) const;

    // From one baseline to the next, and from the top of a line to its baseline, for letters of size 1. They don't depend
    // on the text: lines in other scripts stand equally far apart.
    float LineHeight() const;
    float Ascent() const;

private:
    // A packaged file of letters is a font by itself.
    static Held<Font> Read(const ResourceFile& file);
    static const bool s_IsRegistered;

    struct sStyle
    {
        bool m_IsOpen = false;
        std::vector<std::shared_ptr<const FontFace>> m_Faces;
        std::unordered_map<char32_t, sLetter> m_Letters;
    };
    const std::vector<std::shared_ptr<const FontFace>>& Faces(bool isBold) const;
    sLetter FindLetter(char32_t character, bool isBold) const;

    // Packaged files, or paths below the system's folder of fonts. Without bold ones the usual letters serve.
    std::vector<std::string> m_Files, m_BoldFiles;
    Ref<Font> m_Fallback;
    // 0 leaves it to the first file.
    float m_LineHeight = 0;
    int m_PictureSize = FontFace::PICTURE_SIZE;

    mutable sStyle m_Styles[2];
};
}
