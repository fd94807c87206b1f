/*
 * Splits an address into its parts and converts text to and from percent codes. Parse eats through
 * the text from left to right: Take removes a part but leaves the mark behind it, and that mark
 * tells which part comes next. Parse forgives characters that should have been coded, while
 * IsWellFormed goes over the kept original text and reports them. Letters and digits are compared
 * with fixed ASCII sets, so the language settings of the system play no role.
 */
#include "engine/net/Uri.h"

#include <algorithm>
#include <charconv>
#include <utility>

namespace engine
{
namespace
{
constexpr std::string_view LETTERS = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ", DIGITS = "0123456789",
                           HEX = "0123456789ABCDEFabcdef";

bool IsIn(std::string_view set, char character) { return set.find(character) != set.npos; }
bool IsUnreserved(char character) { return IsIn(LETTERS, character) || IsIn(DIGITS, character) || IsIn("-_.~", character); }
// Looks only at the beginning of the text. The size is tested first, so a "%" near the end reads
// nothing beyond it.
bool IsCode(std::string_view text) { return text.size() >= 3 && text[0] == '%' && IsIn(HEX, text[1]) && IsIn(HEX, text[2]); }

std::string Lower(std::string_view text)
{
    std::string lower(text);
    for (char& character : lower)
        if (character >= 'A' && character <= 'Z')
            character = char(character - 'A' + 'a');
    return lower;
}

// Takes what stands before one of these marks off the text.
std::string_view Take(std::string_view& text, std::string_view marks)
{
    // Without a mark the search gives npos, and all of the text is taken.
    const std::string_view taken = text.substr(0, text.find_first_of(marks));
    text.remove_prefix(taken.size());
    return taken;
}
}

std::optional<Uri> Uri::Parse(std::string_view text)
{
    Uri uri;
    uri.m_Text = text;
    const std::string_view scheme = Take(text, ":/?#");
    const bool isScheme =
        !scheme.empty() && IsIn(LETTERS, scheme[0]) &&
        std::all_of(scheme.begin(), scheme.end(), [](char c) { return IsIn(LETTERS, c) || IsIn(DIGITS, c) || IsIn("+-.", c); });
    // A scheme with nothing behind its colon is refused too.
    if (!isScheme || !text.starts_with(':') || text.size() == 1)
        return {};
    uri.m_Scheme = Lower(scheme);
    text.remove_prefix(1);

    if (text.starts_with("//"))
    {
        text.remove_prefix(2);
        std::string_view authority = Take(text, "/?#");
        // A name and a password before the host.
        authority.remove_prefix(authority.rfind('@') + 1);
        // An IPv6 host has colons of its own, so the search starts at its closing bracket: in
        // "[::1]:80" it finds the colon at 5. The minimum keeps the start within the text when
        // that bracket is absent. The brackets stay part of the host.
        const auto colon = authority.find(':', authority.starts_with('[') ? std::min(authority.find(']'), authority.size()) : 0);
        // A colon without a number, as in "host:", leaves the port at -1.
        if (colon != authority.npos && colon + 1 < authority.size())
        {
            const std::string_view port = authority.substr(colon + 1);
            const auto [end, error] = std::from_chars(port.data(), port.data() + port.size(), uri.m_Port);
            // The number must reach to the end, so "80a" is refused. A minus sign would be read,
            // hence the test for less than 0.
            if (error != std::errc() || end != port.data() + port.size() || uri.m_Port < 0 || uri.m_Port > 65535)
                return {};
        }
        uri.m_Host = Lower(authority.substr(0, colon));
        if (uri.m_Host.empty() && uri.m_Scheme != "file")
            return {};
    }
    uri.m_Path = Take(text, "?#");
    if (uri.m_Path.empty() && !uri.m_Host.empty())
        uri.m_Path = "/";
    if (text.starts_with('?'))
        uri.m_Query = Take(text, "#").substr(1);
    if (text.starts_with('#'))
        uri.m_Fragment = text.substr(1);
    return uri;
}

bool Uri::IsWellFormed() const
{
    const std::string_view text = m_Text;
    bool hasFragment = false;
    for (std::size_t i = 0; i < text.size(); ++i)
    {
        // Brackets only stand around the host.
        const bool isBracket = IsIn("[]", text[i]) && m_Host.starts_with('[') && i < text.find(']') + 1;
        if (text[i] == '#' && std::exchange(hasFragment, true))
            return false;
        // A "%" is in none of the sets and passes only at the start of a code. Its two digits then
        // pass by themselves.
        if (!IsUnreserved(text[i]) && !IsIn(":/?#@!$&'()*+,;=", text[i]) && !isBracket && !IsCode(text.substr(i)))
            return false;
    }
    return true;
}

std::string PercentEncode(std::string_view text)
{
    std::string encoded;
    for (const char character : text)
        if (IsUnreserved(character))
            encoded += character;
        else
            encoded += {'%', HEX[static_cast<unsigned char>(character) >> 4], HEX[character & 15]};
    return encoded;
}

std::string PercentDecode(std::string_view text)
{
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i)
    {
        unsigned char byte = static_cast<unsigned char>(text[i]);
        if (IsCode(text.substr(i)))
        {
            std::from_chars(&text[i + 1], &text[i + 1] + 2, byte, 16);
            // Together with the loop's own step this passes all three characters: "%41" gives "A".
            // The result isn't decoded again, so "%2541" gives "%41".
            i += 2;
        }
        decoded += char(byte);
    }
    return decoded;
}
}
