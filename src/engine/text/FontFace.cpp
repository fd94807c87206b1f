/*
 * Reads a font file through two libraries: FreeType gives glyph numbers, advances and pictures,
 * HarfBuzz shapes words. Open makes the face and sets its pixel size, which Draw relies on.
 * Measures are divided by the units per em, or by the picture size for pictures, so that they come
 * out for letters of size 1. Advance and Draw both load into the face's one glyph slot, so they
 * copy what they need before they return.
 */
#include "engine/text/FontFace.h"

#include "engine/text/Distances.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <hb-ot.h>
#include <hb.h>

namespace engine
{
namespace
{
// Stays for the whole program: it only knows how to read files.
FT_Library Library()
{
    static const FT_Library s_Library = []
    {
        FT_Library library = nullptr;
        FT_Init_FreeType(&library);
        return library;
    }();
    return s_Library;
}
}

struct FontFace::sFile
{
    // Also runs for a file that Open gives up on, so both pointers may still be null here.
    ~sFile()
    {
        hb_font_destroy(m_Shaper);
        if (m_Face)
            FT_Done_Face(m_Face);
    }

    // Made for the first word that needs it.
    hb_font_t* Shaper()
    {
        if (!m_Shaper)
        {
            hb_blob_t* const blob = hb_blob_create_from_file(m_Path.c_str());
            hb_face_t* const face = hb_face_create(blob, unsigned(m_Index));
            m_Shaper = hb_font_create(face);
            // The font holds its own reference to the face, and the face one to the blob; these
            // calls give up just the local ones.
            hb_face_destroy(face);
            hb_blob_destroy(blob);
        }
        return m_Shaper;
    }

    std::string m_Path;
    long m_Index = 0;
    FT_Face m_Face = nullptr;
    hb_font_t* m_Shaper = nullptr;
};

std::shared_ptr<const FontFace> FontFace::Open(const std::string& file, int pictureSize)
{
    auto opened = std::make_unique<sFile>();
    // "a.ttc#2" becomes the path "a.ttc" and the index 2. Without a mark the whole name is the
    // path and the index stays 0.
    const auto hash = file.find('#');
    opened->m_Path = file.substr(0, hash);
    if (hash != file.npos)
        opened->m_Index = std::atol(file.c_str() + hash + 1);
    // Faces made of fixed bitmaps are refused: the measures here need an outline's units per em.
    if (FT_New_Face(Library(), opened->m_Path.c_str(), opened->m_Index, &opened->m_Face) || !FT_IS_SCALABLE(opened->m_Face))
        return nullptr;
    FT_Set_Pixel_Sizes(opened->m_Face, 0, unsigned(pictureSize));
    return std::shared_ptr<const FontFace>(new FontFace(std::move(opened), pictureSize));
}

// The measures are read through m_File, so it must stay declared before them. Descenders are
// negative in the file: -250 of 1000 units gives a descent of 0.25.
FontFace::FontFace(std::unique_ptr<sFile> file, int pictureSize)
    : m_File(std::move(file)), m_Ascent(float(m_File->m_Face->ascender) / m_File->m_Face->units_per_EM),
      m_Descent(-float(m_File->m_Face->descender) / m_File->m_Face->units_per_EM), m_PictureSize(pictureSize)
{
}

// Stands here because sFile must be complete where the pointer to it is destroyed.
FontFace::~FontFace() = default;

unsigned FontFace::Find(char32_t character) const { return FT_Get_Char_Index(m_File->m_Face, character); }

float FontFace::Advance(unsigned glyph) const
{
    const FT_Face face = m_File->m_Face;
    // Unscaled, the advance is in font units and doesn't depend on the picture size.
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE | FT_LOAD_NO_BITMAP))
        return 0;
    return float(face->glyph->metrics.horiAdvance) / face->units_per_EM;
}

std::vector<FontFace::sShaped> FontFace::Shape(std::u32string_view word) const
{
    hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(word.data()), int(word.size()), 0, int(word.size()));
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(m_File->Shaper(), buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* const glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* const places = hb_buffer_get_glyph_positions(buffer, &count);
    // No scale is set on the shaper, so its positions are in font units too.
    const float unit = 1.0f / m_File->m_Face->units_per_EM;
    std::vector<sShaped> shaped;
    shaped.reserve(count);
    // After shaping, codepoint holds a glyph number, and cluster the index in the word of the
    // character that the piece begins with.
    for (unsigned i = 0; i < count; ++i)
        shaped.push_back({glyphs[i].codepoint, glyphs[i].cluster, places[i].x_advance * unit,
                          Vector2{float(places[i].x_offset), float(places[i].y_offset)} * unit});
    hb_buffer_destroy(buffer);
    return shaped;
}

FontFace::sPicture FontFace::Draw(unsigned glyph) const
{
    const FT_Face face = m_File->m_Face;
    const FT_GlyphSlot slot = face->glyph;
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) ||
        slot->bitmap.width == 0)
        return {};

    // With room for the distances around it.
    const FT_Bitmap& bitmap = slot->bitmap;
    sPicture picture{int(bitmap.width) + 2 * SPREAD, int(bitmap.rows) + 2 * SPREAD};
    // The bitmap's top is counted up from the baseline. With a top of 30 and 30 rows the picture
    // is 42 high, and its lower edge lies at 30 + 6 - 42 = -6 pixels.
    picture.m_Origin =
        Vector2{float(slot->bitmap_left - SPREAD), float(slot->bitmap_top + SPREAD - picture.m_Height)} / float(m_PictureSize);
    std::vector<std::uint8_t> covered(std::size_t(picture.m_Width * picture.m_Height));
    // Rows are pitch bytes apart, which need not be their width. The border around them stays 0,
    // uncovered.
    for (int row = 0; row < int(bitmap.rows); ++row)
        std::copy_n(bitmap.buffer + row * bitmap.pitch, bitmap.width, &covered[std::size_t((row + SPREAD) * picture.m_Width + SPREAD)]);
    picture.m_Distances = FindDistances(covered, picture.m_Width, picture.m_Height, SPREAD);
    return picture;
}
}
