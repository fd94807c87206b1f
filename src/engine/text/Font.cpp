/*
 * Finds the glyph, face and advance for a character, first in the font's own files in their order,
 * then in the fallback font. Letter keeps the answers per style and asks FindLetter for new
 * characters; that has Faces open the files on first use. Opened faces are shared between fonts
 * through s_Faces. Line measures come from the normal style, so bold text stands on the same
 * lines.
 */
#include "engine/text/Font.h"

#include "engine/base/Log.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/resources/Resources.h"
#include "engine/text/LetterSheet.h"

namespace engine
{
ENGINE_FIELDS(Font, m_Files, m_BoldFiles, m_Fallback, m_LineHeight, m_PictureSize)

namespace
{
constexpr const char* FOLDER = "/usr/share/fonts/";

// A file serves several fonts.
PerRun<std::map<std::pair<std::string, int>, std::shared_ptr<const FontFace>>> s_Faces;

std::string FindFile(const std::string& path)
{
    // Packaged files win over the system's. The last path is returned without a look whether it
    // exists; opening it tells.
    for (const std::filesystem::path& folder : ResourceFolders())
        if (std::filesystem::exists(folder / path))
            return folder / path;
    return FOLDER + path;
}
}

const bool Font::s_IsRegistered = RegisterLoader<Font>({"ttf", "otf"}, &Font::Read);

Held<Font> Font::Read(const ResourceFile& file)
{
    const Held<Font> font = MakeAsset<Font>();
    font->m_Files = {file.Place()};
    return font;
}

Ref<Font> Font::Standard() { return Load<Font>("Fonts/Text"); }

const std::vector<std::shared_ptr<const FontFace>>& Font::Faces(bool isBold) const
{
    if (isBold && m_BoldFiles.empty())
        return Faces(false);
    sStyle& style = m_Styles[isBold];
    if (!std::exchange(style.m_IsOpen, true))
        for (const std::string& file : isBold ? m_BoldFiles : m_Files)
        {
            // A file that can't be read keeps its null entry, so its error is logged once for that
            // file and size.
            const auto [face, isNew] = s_Faces->try_emplace({file, m_PictureSize});
            if (isNew && !(face->second = FontFace::Open(FindFile(file), m_PictureSize)))
                LogError("font " + Name() + ": " + FindFile(file) + " can't be read; other letters take the place of its own");
            if (face->second)
                style.m_Faces.push_back(face->second);
        }
    return style.m_Faces;
}

Font::sLetter Font::FindLetter(char32_t character, bool isBold) const
{
    for (const auto& face : Faces(isBold))
        if (const unsigned glyph = face->Find(character))
            return {&*face, glyph, face->Advance(glyph)};
    return m_Fallback ? m_Fallback->Letter(character, isBold) : sLetter();
}

const Font::sLetter& Font::Letter(char32_t character, bool isBold) const
{
    // The empty entry is there before the search, so fonts that fall back on each other end with
    // no letter instead of calling each other for ever.
    const auto [letter, isNew] = m_Styles[isBold].m_Letters.try_emplace(character);
    if (isNew)
        letter->second = FindLetter(character, isBold);
    return letter->second;
}

float Font::Advance(char32_t character, float fontSize, eFontStyle style) const
{
    return Letter(character, IsBold(style)).m_Advance * fontSize;
}

float Font::LineHeight() const
{
    if (m_LineHeight > 0)
        return m_LineHeight;
    const auto& faces = Faces(false);
    return faces.empty() ? 1 : faces[0]->Ascent() + faces[0]->Descent();
}

// With an ascent of 1, a descent of 0.25 and a line height of 1.5, half of the spare 0.25 goes on
// top: 1.125.
float Font::Ascent() const
{
    const auto& faces = Faces(false);
    if (faces.empty())
        return 0.8f;
    // What the line is higher or lower than the letters is shared between above and below.
    return faces[0]->Ascent() + (LineHeight() - faces[0]->Ascent() - faces[0]->Descent()) / 2;
}
}
