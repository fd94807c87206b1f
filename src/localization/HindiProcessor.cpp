/*
 * Rewrites Hindi as the key codes of a typewriter font, and turns such codes back. Process hides
 * braces, makes keys of quotes, parts dotted letters, moves the short i and the r to where they
 * are drawn, and only then runs the text through one table of spellings. Revert reads the same
 * table the other way, without moving anything back. Both depend on the table's order.
 */
#include "localization/HindiProcessor.h"

#include "engine/data/Characters.h"
#include "localization/LocaleCodes.h"

#include <algorithm>
#include <array>

namespace game
{
using engine::ToCharacters;
using engine::ToText;

namespace
{
// A piece of Hindi, and the keys that write it on the typewriter.
struct sSpelling
{
    std::u32string_view m_Hindi, m_Keys;
};

// What has others in it comes before them.
constexpr std::array SPELLINGS = std::to_array<sSpelling>({
    {U"‘", U"^"},
    {U"’", U"*"},
    {U"“", U"Þ"},
    {U"”", U"ß"},
    {U"(", U"¼"},
    {U")", U"½"},
    {U"{", U"¿"},
    {U"}", U"À"},
    {U"=", U"¾"},
    {U"।", U"A"},
    {U"?", U"\\"},
    {U"-", U"&"},
    {U",", U"]"},
    {U".", U"-"},
    {U";", U"("},
    {U"/", U"@"},
    {U"॰", U"\u008C"},
    {U"×", U"Û"},
    {U"०", U"å"},
    {U"१", U"\u0083"},
    {U"२", U"\u0084"},
    {U"३", U"\u0085"},
    {U"४", U"\u0086"},
    {U"५", U"\u0087"},
    {U"६", U"\u0088"},
    {U"७", U"\u0089"},
    {U"८", U"\u008A"},
    {U"९", U"\u008B"},

    // With a dot below.
    {U"ज\u093C\u094D", U"T"},
    {U"फ\u093C\u094D", U"¶"},
    {U"क\u093C", U"d"},
    {U"ख\u093C", U"[k"},
    {U"ग\u093C", U"x"},
    {U"ज\u093C", U"t"},
    {U"ड\u093C", U"M+"},
    {U"ढ\u093C", U"<+"},
    {U"फ\u093C", U"Q"},
    {U"य\u093C", U";"},
    {U"न\u093C", U"u"},
    {U"\u0931", U"j"},

    // Letters that have grown together.
    {U"त्त्", U"Ù"},
    {U"त्त", U"Ùk"},
    {U"क्त", U"ä"},
    {U"दृ", U"\u0096"},
    {U"कृ", U"\u0097"},
    {U"हृ", U"â"},
    {U"ह्न", U"à"},
    {U"ह्य", U"á"},
    {U"ह्म", U"ã"},
    {U"ह्र", U"ºz"},
    {U"ह्", U"º"},
    {U"क्ष्", U"{"},
    {U"क्ष", U"{k"},
    {U"त्र्", U"«"},
    {U"त्र", U"="},
    {U"ज्ञ", U"K"},
    {U"श्र", U"J"},
    {U"क्र", U"Ø"},
    {U"फ्र", U"Ý"},
    {U"द्र", U"æ"},
    {U"प्र", U"ç"},
    {U"ट्र", U"Vª"},
    {U"ड्र", U"Mª"},
    {U"ढ्र", U"<ª"},
    {U"छ्र", U"Nª"},
    {U"छ्य", U"Nî"},
    {U"ट्य", U"Vî"},
    {U"ठ्य", U"Bî"},
    {U"ड्य", U"Mî"},
    {U"ढ्य", U"<î"},
    {U"द्य", U"|"},
    {U"द्व", U"}"},
    {U"द्द", U"í"},
    {U"द्ध", U")"},
    {U"क्क", U"ô"},
    {U"ट्ट", U"ê"},
    {U"ट्ठ", U"ë"},
    {U"ड्ड", U"ì"},
    {U"ड्ढ", U"ï"},
    {U"्र", U"z"},
    {U"रु", U"#"},
    {U"रू", U":"},

    // Vowels that begin a syllable.
    {U"ऑ", U"v\u0082"},
    {U"ओ", U"vks"},
    {U"औ", U"vkS"},
    {U"आ", U"vk"},
    {U"अ", U"v"},
    {U"ई", U"bZ"},
    {U"इ", U"b"},
    {U"उ", U"m"},
    {U"ऊ", U"Å"},
    {U"ऐ", U",s"},
    {U"ए", U","},
    {U"ऋ", U"_"},

    // Half letters and whole ones.
    {U"र्", U"Z"},
    {U"क्", U"D"},
    {U"क", U"d"},
    {U"ख्", U"["},
    {U"ख", U"[k"},
    {U"ग्", U"X"},
    {U"ग", U"x"},
    {U"घ्", U"?"},
    {U"घ", U"?k"},
    {U"ङ", U"³"},
    {U"च्", U"P"},
    {U"च", U"p"},
    {U"छ", U"N"},
    {U"ज्", U"T"},
    {U"ज", U"t"},
    {U"झ्", U"÷"},
    {U"झ", U">"},
    {U"ञ", U"¥"},
    {U"ट", U"V"},
    {U"ठ", U"B"},
    {U"ड", U"M"},
    {U"ढ", U"<"},
    {U"ण्", U"."},
    {U"ण", U".k"},
    {U"त्", U"R"},
    {U"त", U"r"},
    {U"थ्", U"F"},
    {U"थ", U"Fk"},
    {U"द", U"n"},
    {U"ध्", U"/"},
    {U"ध", U"/k"},
    {U"न्", U"U"},
    {U"न", U"u"},
    {U"प्", U"I"},
    {U"प", U"i"},
    {U"फ्", U"¶"},
    {U"फ", U"Q"},
    {U"ब्", U"C"},
    {U"ब", U"c"},
    {U"भ्", U"H"},
    {U"भ", U"Hk"},
    {U"म्", U"E"},
    {U"म", U"e"},
    {U"य्", U"¸"},
    {U"य", U";"},
    {U"र", U"j"},
    {U"ल्", U"Y"},
    {U"ल", U"y"},
    {U"ळ", U"G"},
    {U"व्", U"O"},
    {U"व", U"o"},
    {U"श्", U"'"},
    {U"श", U"'k"},
    {U"ष्", U"\""},
    {U"ष", U"\"k"},
    {U"स्", U"L"},
    {U"स", U"l"},
    {U"ह", U"g"},

    // What is written around a letter.
    {U"ॉ", U"\u0082"},
    {U"ो", U"ks"},
    {U"ौ", U"kS"},
    {U"ा", U"k"},
    {U"ी", U"h"},
    {U"ु", U"q"},
    {U"ू", U"w"},
    {U"ृ", U"`"},
    {U"े", U"s"},
    {U"ै", U"S"},
    {U"ं", U"a"},
    {U"ँ", U"¡"},
    {U"ः", U"%"},
    {U"ॅ", U"W"},
    {U"ऽ", U"·"},
    {U"ि", U"f"},
    {U"़", U"+"},
    {U"्", U"~"},
});
static_assert(SPELLINGS.size() == 170);
// Process replaces entries from top to bottom, so क above क्ष would leave no क्ष to find. A new
// entry goes above all that it contains and below all that contain it. The same Hindi twice is
// refused too, as a text contains itself.
static_assert(
    []
    {
        for (std::size_t later = 0; later < SPELLINGS.size(); ++later)
            for (std::size_t earlier = 0; earlier < later; ++earlier)
                if (SPELLINGS[later].m_Hindi.find(SPELLINGS[earlier].m_Hindi) != std::u32string_view::npos)
                    return false;
        return true;
    }(),
    "what has others in it comes before them");

// The key k, 0x6B, becomes 0xD06B, so a Latin k in a text is not taken for a key.
constexpr char32_t Key(char32_t key) { return HindiProcessor::OFFSET + key; }
// As in the table above.
constexpr char32_t SINGLE_QUOTE_OPEN = Key(U'^'), SINGLE_QUOTE_CLOSE = Key(U'*'), DOUBLE_QUOTE_OPEN = Key(U'Þ'),
                   DOUBLE_QUOTE_CLOSE = Key(U'ß');
// The short i, drawn before its letter; and an r without a vowel, drawn over the end of the next syllable.
constexpr char32_t LOWERCASE_F = Key(U'f'), UPPERCASE_Z = Key(U'Z');
constexpr char32_t SHORT_I = U'ि', R = U'र', NO_VOWEL = U'्', DOT_BELOW = U'़';
// Stand for the braces of {0}, which stay as they are.
constexpr char32_t OPENING_BRACE = 0, CLOSING_BRACE = 7;

std::u32string Keys(const sSpelling& spelling)
{
    std::u32string keys(spelling.m_Keys);
    std::ranges::transform(keys, keys.begin(), Key);
    return keys;
}

// What a text in the older font begins with: of several what takes the most keys, and of two with the same keys the later, common one.
const sSpelling* FindSpelling(std::u32string_view text)
{
    const sSpelling* found = nullptr;
    // For the keys vks, ओ wins over आ (vk) and अ (v). With >= a tie goes to the later entry: Q
    // stands for फ with a dot and for plain फ, and gives the plain one.
    for (const sSpelling& spelling : SPELLINGS)
        if ((!found || spelling.m_Keys.size() >= found->m_Keys.size()) && text.starts_with(Keys(spelling)))
            found = &spelling;
    return found;
}

void Replace(std::u32string& text, std::u32string_view old, std::u32string_view replacement)
{
    // Goes on behind what it has just written, so a replacement is not searched again. The old
    // text must not be empty, or the loop would find it without end.
    for (std::size_t place = 0; (place = text.find(old, place)) != text.npos; place += replacement.size())
        text.replace(place, old.size(), replacement);
}

void ReplaceQuotes(std::u32string& text, char32_t mark, char32_t opening, char32_t closing)
{
    bool isOpen = false;
    // The exchange gives the state before the flip: the first mark finds false and becomes the
    // opening one, the second the closing one. This counts on marks in pairs.
    for (char32_t& character : text)
        if (character == mark)
            character = std::exchange(isOpen, !isOpen) ? closing : opening;
}

// A letter and its dot are two characters from here on, but for an r, which are one.
void PartDots(std::u32string& text)
{
    // Both strings run in step and must keep the same length. The table spells these letters with
    // a separate dot, so as one character they would pass through it unchanged.
    constexpr std::u32string_view WITH_DOT = U"\u0958\u0959\u095A\u095B\u095C\u095D\u095E\u095F\u0929", LETTERS = U"कखगजडढफयन";
    for (std::size_t i = 0; i < WITH_DOT.size(); ++i)
        Replace(text, WITH_DOT.substr(i, 1), std::u32string{LETTERS[i], DOT_BELOW});
    Replace(text, std::u32string{R, DOT_BELOW}, U"\u0931");
}

// Where the syllable begins whose last consonant is the one before a place.
std::size_t FindBeginning(const std::u32string& text, std::size_t end)
{
    std::size_t begin = end - 1;
    // Goes from a dot to its letter, and over NO_VOWEL to the consonant joined by it. In स्थ with
    // end 3, it goes from थ at 2 back to स at 0. The end must be at least 1.
    while (begin > 0 && (text[begin] == DOT_BELOW || text[begin] == NO_VOWEL || text[begin - 1] == NO_VOWEL))
        --begin;
    return begin;
}

// Where the syllable ends whose first consonant is at a place.
std::size_t FindEnd(const std::u32string& text, std::size_t begin)
{
    constexpr std::u32string_view SIGNS = U"\u093C\u094Dािीुूृेैोौंँॅ:";
    std::size_t end = begin + 1;
    // A consonant after NO_VOWEL still belongs to the syllable: for त्या from 0, the end moves
    // past य and its sign to 4.
    while (end < text.size() && (SIGNS.find(text[end]) != SIGNS.npos || text[end - 1] == NO_VOWEL))
        ++end;
    return end;
}

void PutShortIFirst(std::u32string& text)
{
    for (std::size_t place = 1; place < text.size(); ++place)
        if (text[place] == SHORT_I)
        {
            // Taken out first, so that place is the end of the syllable. In स्थि the f then goes
            // before the whole स्थ, not just before थ.
            text.erase(place, 1);
            text.insert(FindBeginning(text, place), 1, LOWERCASE_F);
        }
}

void PutRLast(std::u32string& text)
{
    // In वर्षा the र is at 1, ष at 3, and its syllable ends at 5, so Z comes after षा.
    for (std::size_t place = 1; place + 2 < text.size(); ++place)
        if (text[place] == R && text[place + 1] == NO_VOWEL && text[place + 2] >= U'क' && text[place + 2] <= U'ह')
        {
            // The end was found with the r still in the text; erasing first would shift it by two.
            text.insert(FindEnd(text, place + 2), 1, UPPERCASE_Z);
            text.erase(place, 2);
        }
}
}

bool HindiProcessor::IsSupported(const Locale& locale) const { return locale.GetLanguage().m_Alpha2 == LanguageCodes::ISO6391::Alpha2::HI; }

std::string HindiProcessor::Process(std::string value) const
{
    std::u32string text = ToCharacters(value);
    // The table has keys for braces too, so they hide until it is done. A text must not hold the
    // characters 0 and 7 itself, as they would come out as braces.
    std::ranges::replace(text, U'{', OPENING_BRACE);
    std::ranges::replace(text, U'}', CLOSING_BRACE);
    ReplaceQuotes(text, U'\'', SINGLE_QUOTE_OPEN, SINGLE_QUOTE_CLOSE);
    ReplaceQuotes(text, U'"', DOUBLE_QUOTE_OPEN, DOUBLE_QUOTE_CLOSE);
    PartDots(text);
    // Both moves look for Hindi characters, so they come before the table turns those into keys.
    // धर्म becomes ध, म, Z here, and then the keys /keZ.
    PutShortIFirst(text);
    PutRLast(text);
    for (const sSpelling& spelling : SPELLINGS)
        Replace(text, spelling.m_Hindi, Keys(spelling));
    std::ranges::replace(text, OPENING_BRACE, U'{');
    std::ranges::replace(text, CLOSING_BRACE, U'}');
    return ToText(text);
}

std::string HindiProcessor::Revert(std::string value) const
{
    std::u32string text = ToCharacters(value);
    std::ranges::replace(text, U'{', OPENING_BRACE);
    std::ranges::replace(text, U'}', CLOSING_BRACE);
    // Done before the table is read, which would give curly quotes instead.
    for (const char32_t quote : {SINGLE_QUOTE_OPEN, SINGLE_QUOTE_CLOSE})
        std::ranges::replace(text, quote, U'\'');
    for (const char32_t quote : {DOUBLE_QUOTE_OPEN, DOUBLE_QUOTE_CLOSE})
        std::ranges::replace(text, quote, U'"');
    // कि was written as the keys fd, and comes back with the ि before the क.
    for (std::size_t place = 0; place < text.size(); ++place)
        if (const sSpelling* spelling = FindSpelling(std::u32string_view(text).substr(place)))
        {
            text.replace(place, spelling->m_Keys.size(), spelling->m_Hindi);
            // With the loop's own step, this lands just behind the new Hindi. It needs every entry
            // to have some.
            place += spelling->m_Hindi.size() - 1;
        }
    Replace(text, U"  ", U"");
    std::ranges::replace(text, OPENING_BRACE, U'{');
    std::ranges::replace(text, CLOSING_BRACE, U'}');
    return ToText(text);
}
}
