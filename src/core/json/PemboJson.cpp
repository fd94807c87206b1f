/*
 * Turns JSON text into values and values into text. Decoding hands the text to a JsonReader and
 * notes how that went in one record that lasts for the run, which the error getters read, so each
 * new decoding replaces the answer of the one before. Encoding walks the value tree recursively
 * with a Writer, which gathers compact text. The readable form is a second pass over that finished
 * text, not another way of writing the values.
 */
#include "core/json/PemboJson.h"

#include "core/json/JsonReader.h"
#include "engine/data/Comparison.h"
#include "engine/data/NumberText.h"

#include <algorithm>
#include <cmath>

namespace game
{
namespace
{
struct sLastDecode
{
    int m_ErrorIndex = -1;
    std::string m_Snippet;
};
PerRun<sLastDecode> s_LastDecode;

// All decoding comes through here, isValidJson included, so a mere check also replaces the last
// error.
JsonReader Decode(std::string_view json, JsonValue& value)
{
    JsonReader reader(json);
    value = reader.Read();
    s_LastDecode->m_ErrorIndex = reader.HasFailed() ? int(reader.Position()) : -1;
    s_LastDecode->m_Snippet.clear();
    if (reader.HasFailed())
    {
        // The snippet starts up to 5 characters before the failure and ends up to 16 after it: a
        // failure at 20 gives 15 to 35, one at 2 starts at 0. Taking the maximum first keeps the
        // unsigned subtraction from wrapping.
        const std::size_t start = std::max<std::size_t>(reader.Position(), 5) - 5;
        s_LastDecode->m_Snippet = json.substr(start, reader.Position() + 16 - start);
    }
    return reader;
}

class Writer
{
public:
    explicit Writer(bool isSorted) : m_IsSorted(isSorted) {}

    void Write(const JsonValue& value)
    {
        if (const auto* text = value.As<std::string>())
            WriteText(*text);
        else if (const auto* number = value.As<double>())
            WriteNumber(*number);
        else if (const auto* table = value.As<Hashtable>())
            WriteTable(*table);
        else if (const auto* list = value.As<ArrayList>())
            WriteEach(*list, "[]", [this](const JsonValue& element) { Write(element); });
        else if (const auto* truth = value.As<bool>())
            m_Text += *truth ? "true" : "false";
        else
            m_Text += "null";
    }

    std::string m_Text;

private:
    template <class Range, class WriteOne>
    void WriteEach(const Range& range, std::string_view brackets, WriteOne writeOne)
    {
        m_Text += brackets[0];
        for (bool isFirst = true; const auto& one : range)
        {
            if (!std::exchange(isFirst, false))
                m_Text += ", ";
            writeOne(one);
        }
        m_Text += brackets[1];
    }

    void WriteTable(const Hashtable& table)
    {
        // Takes a pointer so that the sorted list, which holds pointers to spare copying the
        // members, can use it too.
        const auto write = [this](const Hashtable::sMember* member)
        {
            WriteText(member->Key);
            m_Text += ':';
            Write(member->Value);
        };
        if (!m_IsSorted)
            return WriteEach(table, "{}", [&](const Hashtable::sMember& member) { write(&member); });
        std::vector<const Hashtable::sMember*> members;
        for (const Hashtable::sMember& member : table)
            members.push_back(&member);
        std::ranges::sort(members, [](const auto* a, const auto* b) { return Compare(a->Key, b->Key) < 0; });
        WriteEach(members, "{}", write);
    }

    void WriteNumber(double number)
    {
        if (!std::isfinite(number))
            LogWarning("a number that is none or without end is written to JSON as 0");
        AppendNumber(m_Text, std::isfinite(number) ? number : 0);
    }

    // Pure ASCII: all else is written as UTF-16 units.
    void WriteText(std::string_view text)
    {
        m_Text += '"';
        // Bytes of 0x80 and above fail this test whether char is signed or not, so the first byte
        // of a longer UTF-8 character ends the plain run.
        const auto isPlain = [](char c) { return c >= ' ' && c < 0x7F && c != '"' && c != '\\'; };
        const std::size_t plain = std::ranges::find_if_not(text, isPlain) - text.begin();
        m_Text += text.substr(0, plain);
        // The plain beginning is copied in one piece; only what follows it is decoded character by
        // character.
        if (plain < text.size())
            for (const char32_t character : ToCharacters(text.substr(plain)))
                WriteCharacter(character);
        m_Text += '"';
    }

    void WriteCharacter(char32_t character)
    {
        // The two strings run in parallel: the place of a character in SPECIAL is that of its
        // letter in NAMES.
        constexpr std::string_view SPECIAL = "\"\\\b\f\n\r\t", NAMES = "\"\\bfnrt";
        // The range is tested before the cast, or U+010A would shrink to 0x0A and come out as a
        // line break.
        const auto special = character < 0x80 ? SPECIAL.find(char(character)) : SPECIAL.npos;
        if (special != SPECIAL.npos)
            m_Text += {'\\', NAMES[special]};
        else if (character >= ' ' && character < 0x7F)
            m_Text += char(character);
        else if (character < 0x10000)
            WriteUnit(character);
        else
        {
            // Above U+FFFF a character takes two units: U+1F600 leaves 0xF600, whose upper bits
            // give D83D and whose lower ten give DE00. The second line needs no subtraction, as
            // 0x10000 has no bits among the lower ten.
            WriteUnit(0xD800 + ((character - 0x10000) >> 10));
            WriteUnit(0xDC00 + (character & 0x3FF));
        }
    }

    void WriteUnit(char32_t unit)
    {
        m_Text += "\\u";
        for (int shift = 12; shift >= 0; shift -= 4)
            m_Text += "0123456789abcdef"[unit >> shift & 15];
    }

    bool m_IsSorted;
};
}

JsonValue PemboJson::jsonDecode(std::string_view json)
{
    JsonValue value;
    Decode(json, value);
    return value;
}

Hashtable PemboJson::hashtableFromJson(std::string_view json)
{
    JsonValue value = jsonDecode(json);
    Hashtable* const table = value.As<Hashtable>();
    return table ? std::move(*table) : Hashtable();
}

std::optional<ArrayList> PemboJson::arrayListFromJson(std::string_view json)
{
    JsonValue value = jsonDecode(json);
    ArrayList* const list = value.As<ArrayList>();
    // No list and an empty list stay distinct here, unlike the tables above.
    return list ? std::optional(std::move(*list)) : std::nullopt;
}

bool PemboJson::isValidJson(std::string_view json)
{
    JsonValue value;
    return !Decode(json, value).IsMalformed();
}

int PemboJson::getLastErrorIndex() { return s_LastDecode->m_ErrorIndex; }
std::string PemboJson::getLastErrorSnippet() { return s_LastDecode->m_Snippet; }

std::string PemboJson::jsonEncode(const JsonValue& json, bool humanReadable, bool sortKeysAlphabetically)
{
    Writer writer(sortKeysAlphabetically);
    writer.Write(json);
    return humanReadable ? jsonFormat(writer.m_Text) : writer.m_Text;
}

std::string PemboJson::toJson(const JsonValue& json, bool sortKeysAlphabetically)
{
    return jsonEncode(json, false, sortKeysAlphabetically);
}

std::string PemboJson::jsonFormat(std::string_view json)
{
    std::string text;
    std::size_t level = 0;
    const auto breakLine = [&] { text.append(1, '\n').append(4 * level, ' '); };
    bool isInText = false, isEscaped = false;
    for (const char c : json)
    {
        // A quote counts unless the character before it escapes it, so this must run before
        // isEscaped is renewed. In a text that ends in two backslashes, the second clears the mark
        // of the first and the quote closes the text.
        if (c == '"' && !isEscaped)
            isInText = !isInText;
        isEscaped = c == '\\' && !isEscaped;

        // Spaces outside texts are in this set but have no branch below, so they are dropped; that
        // removes the one the Writer puts after each comma.
        if (isInText || std::string_view("{}[],: ").find(c) == std::string_view::npos)
            text += c;
        else if (c == '{' || c == '[')
        {
            text += c;
            ++level;
            breakLine();
        }
        else if (c == '}' || c == ']')
        {
            // A surplus closing bracket leaves the level at 0 instead of wrapping it round to a
            // huge indent.
            level -= level > 0;
            breakLine();
            text += c;
        }
        else if (c == ',')
        {
            text += c;
            breakLine();
        }
        else if (c == ':')
            text += ": ";
    }
    return text;
}
}
