#include "core/json/JsonReader.h"

#include "engine/data/NumberText.h"

#include <charconv>

namespace game
{
JsonValue JsonReader::Read()
{
    JsonValue value;
    try
    {
        m_HasFailed = !ReadValue(value);
    }
    catch (const sUnreadable&)
    {
        m_HasFailed = true;
        return {};
    }
    return value;
}

// What begins at the next place that is not blank: one of {}[]:," or 0 for a number, t, f or n for a word, \0 for nothing.
char JsonReader::LookAhead()
{
    const auto isBlank = [](char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t'; };
    while (m_Position < m_Text.size() && isBlank(m_Text[m_Position]))
        ++m_Position;
    if (m_Position == m_Text.size())
        return '\0';
    const auto word = [&](std::string_view letters) { return m_Text.substr(m_Position).starts_with(letters) ? letters[0] : '\0'; };
    switch (const char next = m_Text[m_Position])
    {
    case '{':
    case '}':
    case '[':
    case ']':
    case ':':
    case ',':
    case '"':
        return next;
    case 't':
        return word("true");
    case 'f':
        return word("false");
    case 'n':
        return word("null");
    default:
        return next == '-' || (next >= '0' && next <= '9') ? '0' : '\0';
    }
}

// Passes over what LookAhead() has found; of a number and a text only their first character.
void JsonReader::Skip(char begun) { m_Position += begun == 'f' ? 5 : begun == 't' || begun == 'n' ? 4 : begun ? 1 : 0; }

// False, without moving, when no value begins here.
bool JsonReader::ReadValue(JsonValue& value)
{
    const char begun = LookAhead();
    switch (begun)
    {
    case '{':
    case '[':
        if (++m_Depth > DEPTH_LIMIT)
            throw sUnreadable();
        ++m_Position;
        begun == '{' ? ReadTable(value) : ReadList(value);
        --m_Depth;
        return true;
    case '"':
        if (std::string text; ReadText(text))
            value = std::move(text);
        else
            Break(value);
        return true;
    case '0':
        value = ReadNumber();
        return true;
    case 't':
    case 'f':
        value = begun == 't';
        Skip(begun);
        return true;
    case 'n':
        value = nullptr;
        Skip(begun);
        return true;
    default:
        return false;
    }
}

void JsonReader::Break(JsonValue& value)
{
    m_IsMalformed = true;
    value = nullptr;
}

void JsonReader::ReadTable(JsonValue& value)
{
    Hashtable& table = value.Become<Hashtable>();
    while (true)
    {
        const char begun = LookAhead();
        if (begun == ',' || begun == '}')
        {
            ++m_Position;
            if (begun == '}')
                return;
            continue;
        }
        std::string name;
        if (!begun || !ReadText(name))
            return Break(value);
        const char colon = LookAhead();
        Skip(colon);
        if (colon != ':' || !ReadValue(table[name]))
            return Break(value);
    }
}

void JsonReader::ReadList(JsonValue& value)
{
    ArrayList& list = value.Become<ArrayList>();
    while (true)
    {
        const char begun = LookAhead();
        if (begun == ',' || begun == ']')
        {
            ++m_Position;
            if (begun == ']')
                return;
            continue;
        }
        if (!ReadValue(list.emplace_back()))
            return Break(value);
    }
}

// From the opening quote, whatever stands for it, to behind the closing one. False when that is missing.
bool JsonReader::ReadText(std::string& text)
{
    ++m_Position;
    while (true)
    {
        const std::size_t end = m_Text.find_first_of("\"\\", m_Position);
        if (end == m_Text.npos)
        {
            m_Position = m_Text.size();
            return false;
        }
        text.append(m_Text, m_Position, end - m_Position);
        m_Position = end + 1;
        if (m_Text[end] == '"')
            return true;
        if (!ReadEscape(text))
            return false;
    }
}

// What follows a backslash. Unknown escapes leave nothing.
bool JsonReader::ReadEscape(std::string& text)
{
    if (m_Position == m_Text.size())
        return false;
    const char escape = m_Text[m_Position++];
    constexpr std::string_view NAMES = "\"\\/bfnrt", MEANINGS = "\"\\/\b\f\n\r\t";
    if (const auto known = NAMES.find(escape); known != NAMES.npos)
        text += MEANINGS[known];
    // The rest of a longer character goes with it.
    while ((escape & 0x80) && m_Position < m_Text.size() && (m_Text[m_Position] & 0xC0) == 0x80)
        ++m_Position;
    return escape != 'u' || ReadUnits(text);
}

// Four hexadecimal digits are half of a UTF-16 pair, or a whole character. What follows it may be the other half.
bool JsonReader::ReadUnits(std::string& text)
{
    std::u16string units;
    do
    {
        m_Position += units.empty() ? 0 : 2;
        if (m_Text.size() - m_Position < 4)
            return false;
        const std::string_view digits = Trim(m_Text.substr(m_Position, 4));
        std::uint16_t unit = 0;
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), unit, 16);
        if (error != std::errc() || end != digits.data() + digits.size())
            throw sUnreadable();
        m_Position += 4;
        units += char16_t(unit);
    } while (m_Text.substr(m_Position).starts_with("\\u"));
    text += ToText(units);
    return true;
}

double JsonReader::ReadNumber()
{
    const std::size_t end = std::min(m_Text.find_first_not_of("0123456789+-.eE", m_Position), m_Text.size());
    std::string_view run = m_Text.substr(m_Position, end - m_Position);
    // The sign may also stand behind.
    const bool isNegative = run.size() > 1 && run.ends_with('-') && !run.starts_with('-');
    if (isNegative || (run.ends_with('+') && !run.starts_with('-')))
        run.remove_suffix(1);
    const std::optional<double> number = ParseNumber(run);
    if (!number)
        throw sUnreadable();
    m_Position = end;
    return isNegative ? -*number : *number;
}
}
