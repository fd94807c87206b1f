/*
 * Breaks a text into lines and places its letters. The constructor of TextSetter measures the
 * characters for size 1 and collects their glyphs, which needs doing just once. Set then scales
 * these to a font size, has BreakLines and CloseLine form the lines, and PlaceLetters put the
 * glyphs on them. SetToFit repeats Set with different sizes and reads the flags that BreakLines
 * and CloseLine leave behind. Characters keep their index in the whole text throughout, marks
 * included.
 */
#include "engine/text/TextLayout.h"

#include "engine/data/Characters.h"
#include "engine/text/WordBreaks.h"

#include <algorithm>

namespace engine
{
namespace
{
// A tab is as wide as four spaces, wherever in the line it stands.
constexpr char32_t ZERO_WIDTH_SPACE = 0x200B, FIXED_SPACE = 0xA0, TAB_WIDTH = 4;
// A width that comes from this text must hold it, although it has been through several sums. In letters of size 1.
constexpr float TOLERANCE = 1e-3f;

// Lines may end after these, and they may hang over the edge. The fixed space is missing on
// purpose of this test: no line ends at it.
bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == ZERO_WIDTH_SPACE || c == 0x3000; }
// These get no width and no glyph. The space of no width is in both tests, as a mere place to
// break.
bool IsControl(char32_t c) { return c < ' ' || c == 0x7F || c == ZERO_WIDTH_SPACE; }
// Chinese and Japanese are written without spaces; their lines may end after any character, unless the text marks its words
// with spaces of no width.
bool IsWide(char32_t c)
{
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFFF0) || c >= 0x20000;
}
// But none begins with these, nor ends with those.
constexpr std::u32string_view NEVER_FIRST = U"、。，．・：；？！?!,.)」』）】〉》〕］｝…‥ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
constexpr std::u32string_view NEVER_LAST = U"「『（【〈《〔［｛(";
bool IsThai(char32_t c) { return c >= 0xE00 && c < 0xE80; }
// The scripts of India and Thailand, whose letters join, stack and change places.
bool IsShaped(char32_t c) { return c >= 0x900 && c < 0xF00; }
// Joins letters of these scripts, or keeps them apart.
bool IsJoiner(char32_t c) { return c == 0x200C || c == 0x200D; }
}

// Sets one text, in one font size or several until it fits.
class TextSetter
{
public:
    TextSetter(std::string_view text, const sTextFormat& format);
    TextLayout Set(float fontSize);
    TextLayout SetToFit();

private:
    struct sCharacter
    {
        // For letters of size 1. Stays 0 for marks and control characters.
        float m_Advance = 0;
        // That of its part; 0 is that of the text.
        float m_Size = 0;
        bool m_IsSpace = false;
        // No line may begin within what is drawn together.
        bool m_IsJoined = false;
        bool m_EndsWord = false;
    };
    struct sLetter
    {
        std::size_t m_Character;
        const FontFace* m_Face;
        unsigned m_Glyph;
        // From the left of its character, for letters of size 1.
        Vector2 m_Offset;
        const sTextPart* m_Part;
    };

    void AddPart(const sTextPart& part, std::size_t end);
    void AddShaped(const sTextPart& part, std::size_t begin, std::size_t end);
    void FindEndsOfWords();
    void BreakLines();
    void CloseLine(std::size_t begin, std::size_t end, bool isBroken);
    void PlaceLetters();

    const sTextFormat& m_Format;
    const Ref<Font> m_Font;
    // The parts and characters are made from this text, so it must stay declared before them.
    const std::u32string m_Text;
    const std::vector<sTextPart> m_Parts;
    std::vector<sCharacter> m_Characters;
    // In the order of their characters: PlaceLetters goes through them once and never back.
    std::vector<sLetter> m_Letters;

    // Of the size that is being tried.
    TextLayout m_Layout;
    // Where each character would begin if the whole text were one line, and at last where it would
    // end, so there is one more than characters. A difference of two is the width between them. In
    // double, because long sums are subtracted from each other.
    std::vector<double> m_Lefts;
    // One for each line of the layout: the character after its last, spaces that hang over
    // included.
    std::vector<std::size_t> m_LineEnds;
    bool m_HasTornWord = false, m_HasLeftOut = false;
};

TextSetter::TextSetter(std::string_view text, const sTextFormat& format)
    : m_Format(format), m_Font(format.m_Font ? format.m_Font : Font::Standard()), m_Text(ToCharacters(text)),
      m_Parts(FindTextParts(m_Text, format.m_Style, format.m_IsRich)), m_Characters(m_Text.size())
{
    m_Letters.reserve(m_Text.size());
    // A part reaches to the begin of the next. The characters of marks are passed over and so keep
    // no width and no letters.
    for (std::size_t i = 0; i < m_Parts.size(); ++i)
        if (!m_Parts[i].m_IsMark)
            AddPart(m_Parts[i], i + 1 < m_Parts.size() ? m_Parts[i + 1].m_Begin : m_Text.size());
    // Without a limit to the width lines end just at line breaks, and the ends of words aren't
    // needed.
    if (m_Format.m_Width < INFINITY)
        FindEndsOfWords();
}

void TextSetter::AddPart(const sTextPart& part, std::size_t end)
{
    for (std::size_t i = part.m_Begin; i < end; ++i)
    {
        const char32_t c = m_Text[i];
        sCharacter& character = m_Characters[i];
        character.m_Size = part.m_Size;
        character.m_IsSpace = IsSpace(c);
        if (IsShaped(c))
        {
            const std::size_t begin = i;
            // The run is shaped as one piece, since its letters depend on their neighbours. It
            // stops at the end of the part, where the look may change.
            while (i + 1 < end && (IsShaped(m_Text[i + 1]) || IsJoiner(m_Text[i + 1])))
                ++i;
            AddShaped(part, begin, i + 1);
        }
        else if (c == '\t')
            character.m_Advance = m_Font->Letter(' ', false).m_Advance * TAB_WIDTH;
        else if (!IsControl(c))
        {
            const Font::sLetter& letter = m_Font->Letter(c, IsBold(part.m_Style));
            character.m_Advance = letter.m_Advance;
            // Spaces move the next character but have nothing to draw. A character without a face
            // adds neither width nor letter.
            if (letter.m_Face && !character.m_IsSpace && c != FIXED_SPACE)
                m_Letters.push_back({i, letter.m_Face, letter.m_Glyph, {}, &part});
        }
    }
}

void TextSetter::AddShaped(const sTextPart& part, std::size_t begin, std::size_t end)
{
    // The face of the first character serves the whole run, as a run is shaped by one face.
    const FontFace* const face = m_Font->Letter(m_Text[begin], IsBold(part.m_Style)).m_Face;
    if (!face)
        return;
    // First the whole run is joined; then those that a piece begins with are freed again. If
    // pieces begin with characters 0, 0 and 2, a line may begin at 0 or 2 but not at 1.
    for (std::size_t i = begin; i < end; ++i)
        m_Characters[i].m_Size = part.m_Size, m_Characters[i].m_IsJoined = true;
    for (const FontFace::sShaped& shaped : face->Shape(std::u32string_view(m_Text).substr(begin, end - begin)))
    {
        const std::size_t i = begin + shaped.m_Character;
        sCharacter& character = m_Characters[i];
        character.m_IsJoined = false;
        // Several pieces can belong to one character. With advances of 0.5 and 0.3 the second
        // stands at 0.5, and the character becomes 0.8 wide.
        m_Letters.push_back({i, face, shaped.m_Glyph, shaped.m_Offset + Vector2{character.m_Advance, 0}, &part});
        character.m_Advance += shaped.m_Advance;
    }
}

void TextSetter::FindEndsOfWords()
{
    // One such space anywhere in the text turns off breaks between wide characters for all of it.
    const bool isMarked = m_Text.find(ZERO_WIDTH_SPACE) != m_Text.npos;
    for (std::size_t i = 0; i < m_Text.size(); ++i)
    {
        const char32_t next = i + 1 < m_Text.size() ? m_Text[i + 1] : ' ';
        // A break is refused both before a character that may not begin a line and after one that
        // may not end it. The end of the text counts as a space.
        const bool isKept = NEVER_FIRST.find(next) != NEVER_FIRST.npos || NEVER_LAST.find(m_Text[i]) != NEVER_LAST.npos;
        const bool isWide = (IsWide(m_Text[i]) || IsWide(next)) && !isKept && !isMarked;
        m_Characters[i].m_EndsWord = m_Characters[i].m_IsSpace || m_Text[i] == '-' || isWide;
        if (!IsThai(m_Text[i]) || (i > 0 && IsThai(m_Text[i - 1])))
            continue;
        const auto end = std::find_if_not(m_Text.begin() + std::ptrdiff_t(i), m_Text.end(), IsThai) - m_Text.begin();
        for (const std::size_t next : FindWordBreaks(std::u32string_view(m_Text).substr(i, std::size_t(end) - i)))
            if (i + next > 0)
                m_Characters[i + next - 1].m_EndsWord = true;
    }
}

TextLayout TextSetter::Set(float fontSize)
{
    m_Layout = {};
    m_Layout.m_FontSize = fontSize;
    m_Lefts.assign(1, 0);
    // Parts with a size of their own keep it, so SetToFit doesn't shrink them.
    for (const sCharacter& character : m_Characters)
        m_Lefts.push_back(m_Lefts.back() + character.m_Advance * (character.m_Size > 0 ? character.m_Size : fontSize));
    BreakLines();
    PlaceLetters();
    // Leaves m_Layout emptied out; the next call begins with a fresh one. The flags stay for
    // SetToFit.
    return std::move(m_Layout);
}

TextLayout TextSetter::SetToFit()
{
    // The answer lies from fits up to, but not including, tooLarge. The smallest size is taken
    // without a test, so it is the result even if the text doesn't fit at it. From 10 to 40, 40 is
    // tried first; if it is too large, 25 is next, and if that fits, 32.
    int fits = m_Format.m_SmallestSize, tooLarge = std::max(m_Format.m_LargestSize, fits) + 1;
    TextLayout best = Set(float(fits));
    while (fits + 1 < tooLarge)
    {
        // The largest first: most texts fit.
        const int size = tooLarge == m_Format.m_LargestSize + 1 && fits == m_Format.m_SmallestSize ? tooLarge - 1 : (fits + tooLarge) / 2;
        // The flags tell of this size because Set has just run. The height is compared as well,
        // since CloseLine keeps a first line that is too high.
        TextLayout tried = Set(float(size));
        const bool isFitting = !m_HasTornWord && !m_HasLeftOut && tried.Size().x <= m_Format.m_Width + TOLERANCE * float(size) &&
                               tried.Size().y <= m_Format.m_Height + TOLERANCE * float(size);
        (isFitting ? fits : tooLarge) = size;
        if (isFitting)
            best = std::move(tried);
    }
    return best;
}

void TextSetter::BreakLines()
{
    m_HasTornWord = m_HasLeftOut = false;
    m_LineEnds.clear();
    const double width = m_Format.m_Width + TOLERANCE * m_Layout.m_FontSize;
    std::size_t begin = 0, endOfWord = 0;
    for (std::size_t i = 0; i < m_Text.size(); ++i)
    {
        if (m_Text[i] == '\n')
        {
            CloseLine(begin, i, false);
            begin = i + 1;
            continue;
        }
        // A line takes at least one character with a width, however narrow the box, or this loop
        // would not end. After a break at the end of a word the rest may still be too long, and
        // then the word itself is torn at this character.
        const sCharacter& character = m_Characters[i];
        // Spaces may hang over the edge. What one word is too long for is torn.
        while (!character.m_IsSpace && !character.m_IsJoined && m_Lefts[i] > m_Lefts[begin] && m_Lefts[i + 1] - m_Lefts[begin] > width)
        {
            // No word has ended since the line began.
            const bool isTorn = endOfWord <= begin;
            m_HasTornWord |= isTorn;
            const std::size_t end = isTorn ? i : endOfWord;
            CloseLine(begin, end, true);
            begin = end;
        }
        if (character.m_EndsWord)
            endOfWord = i + 1;
    }
    // Also closes an empty line, so an empty text has one line and a text that ends with a line
    // break has another below it.
    CloseLine(begin, m_Text.size(), false);
}

void TextSetter::CloseLine(std::size_t begin, std::size_t end, bool isBroken)
{
    std::size_t shownEnd = end;
    // Spaces at a break don't count for the width, or centred lines would shift. Characters
    // without width, such as marks, are passed over to reach spaces before them. Lines that end by
    // themselves keep their spaces.
    while (isBroken && shownEnd > begin && (m_Characters[shownEnd - 1].m_IsSpace || m_Lefts[shownEnd] == m_Lefts[shownEnd - 1]))
        --shownEnd;
    // The largest size in the line gives its height. An empty line has the text's size.
    float fontSize = begin == end ? m_Layout.m_FontSize : 0;
    for (std::size_t i = begin; i < end; ++i)
        fontSize = std::max(fontSize, m_Characters[i].m_Size > 0 ? m_Characters[i].m_Size : m_Layout.m_FontSize);

    const float height = m_Font->LineHeight() * fontSize, ascent = m_Font->Ascent() * fontSize;
    auto& lines = m_Layout.m_Lines;
    // At size 20, a line height of 1.2 and an ascent of 0.9, the first baseline is at 18 and its
    // bottom at 24. With a spacing of 1 the second has them at 42 and 48.
    const float baseline = lines.empty() ? ascent : lines.back().m_Baseline + height * m_Format.m_LineSpacing;
    const float bottom = baseline + height - ascent;
    // The first line stays even if it is too high. After one line is left out, the later ones are
    // too, even lower ones that might fit.
    if (m_HasLeftOut || (!lines.empty() && bottom > m_Format.m_Height + TOLERANCE * fontSize))
    {
        m_HasLeftOut = true;
        return;
    }
    const float width = float(m_Lefts[shownEnd] - m_Lefts[begin]);
    lines.push_back({begin, 0, width, baseline});
    m_LineEnds.push_back(end);
    m_Layout.m_Size = {std::max(m_Layout.m_Size.x, width), bottom};
}

void TextSetter::PlaceLetters()
{
    // Characters in no line, such as line breaks and those left out, keep the default place.
    m_Layout.m_Characters.resize(m_Text.size());
    m_Layout.m_Letters.reserve(m_Letters.size());
    auto letter = m_Letters.begin();
    for (std::size_t line = 0; line < m_Layout.m_Lines.size(); ++line)
    {
        TextLayout::sLine& at = m_Layout.m_Lines[line];
        const double left = m_Lefts[at.m_FirstCharacter];
        for (std::size_t i = at.m_FirstCharacter; i < m_LineEnds[line]; ++i)
            m_Layout.m_Characters[i] = {float(m_Lefts[i] - left), float(m_Lefts[i + 1] - m_Lefts[i])};

        at.m_FirstLetter = m_Layout.m_Letters.size();
        // The iterator goes on from line to line. Letters of lines that were left out are never
        // reached.
        for (; letter != m_Letters.end() && letter->m_Character < m_LineEnds[line]; ++letter)
        {
            const sTextPart& part = *letter->m_Part;
            const float size = part.m_Size > 0 ? part.m_Size : m_Layout.m_FontSize;
            // Offsets grow with the letter's own size, while the left of its character is already
            // scaled and counts from the begin of the line.
            const Vector2 place = letter->m_Offset * size + Vector2{m_Layout.m_Characters[letter->m_Character].m_Left, 0};
            m_Layout.m_Letters.push_back({letter->m_Face, letter->m_Glyph, size, place, IsItalic(part.m_Style), part.m_Colour});
        }
    }
}

TextLayout::TextLayout(std::string_view text, const sTextFormat& format)
{
    // The setter keeps a reference to the format, which outlives it here. A largest size above 0
    // asks for the size to be found; otherwise the given one is used.
    TextSetter setter(text, format);
    *this = format.m_LargestSize > 0 ? setter.SetToFit() : setter.Set(format.m_FontSize);
}
}
