/*
 * Cuts a text into parts that each look one way, with the marks as parts of their own that are not
 * shown. FindTextParts goes from one opening bracket to the next and asks Apply what the text
 * looks like after a mark. A stack holds the look before each open mark, and the closing mark
 * brings it back.
 */
#include "engine/text/RichText.h"

#include "engine/data/Characters.h"

#include <algorithm>
#include <charconv>

namespace engine
{
namespace
{
// Counts both brackets. It also keeps the search short after a bracket that opens no mark.
constexpr std::size_t LONGEST_MARK = 32;
constexpr float LARGEST_SIZE = 1000;

constexpr std::pair<std::string_view, Colour32> COLOURS[] = {
    {"aqua", {0, 255, 255}},    {"black", {0, 0, 0}},           {"blue", {0, 0, 255}},       {"brown", {165, 42, 42}},
    {"cyan", {0, 255, 255}},    {"darkblue", {0, 0, 160}},      {"fuchsia", {255, 0, 255}},  {"green", {0, 128, 0}},
    {"grey", {128, 128, 128}},  {"lightblue", {173, 216, 230}}, {"lime", {0, 255, 0}},       {"magenta", {255, 0, 255}},
    {"maroon", {128, 0, 0}},    {"navy", {0, 0, 128}},          {"olive", {128, 128, 0}},    {"orange", {255, 165, 0}},
    {"purple", {128, 0, 128}},  {"red", {255, 0, 0}},           {"silver", {192, 192, 192}}, {"teal", {0, 128, 128}},
    {"white", {255, 255, 255}}, {"yellow", {255, 255, 0}},
};

std::optional<Colour> FindColour(std::string_view name)
{
    // Names must match the table exactly, in small letters.
    if (name.starts_with('#'))
        return Colour::Parse(name);
    for (const auto& [known, colour] : COLOURS)
        if (known == name)
            return colour;
    return {};
}

// Works because the styles count as bits: bold is 1, italic 2, and both together 3.
eFontStyle With(eFontStyle style, eFontStyle more) { return eFontStyle(int(style) | int(more)); }

// What the text looks like after a mark, or none when this is no such mark.
std::optional<sTextPart> Apply(sTextPart part, std::string_view name, std::string_view value)
{
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
        value = value.substr(1, value.size() - 2);
    if (name == "b" && value.empty())
        part.m_Style = With(part.m_Style, eFontStyle::BOLD);
    else if (name == "i" && value.empty())
        part.m_Style = With(part.m_Style, eFontStyle::ITALIC);
    else if (name == "size")
    {
        // Written so that a value that is not a number is refused too. So is 0, which would mean
        // the text's own size.
        if (std::from_chars(value.data(), value.data() + value.size(), part.m_Size).ec != std::errc() ||
            !(part.m_Size > 0 && part.m_Size <= LARGEST_SIZE))
            return {};
    }
    else if (name == "color")
    {
        if (const auto colour = FindColour(value))
            part.m_Colour = colour;
        else
            return {};
    }
    else
        return {};
    return part;
}
}

std::vector<sTextPart> FindTextParts(std::u32string_view text, eFontStyle style, bool isRich)
{
    std::vector<sTextPart> parts{{.m_Style = style}};
    if (!isRich)
        return parts;

    // The open marks, and what the text looked like before each.
    std::vector<std::pair<std::string, sTextPart>> open;
    sTextPart now = parts[0];
    // A bracket that begins no mark adds no part and so stays visible in the one around it.
    for (std::size_t at = text.find(U'<'); at != text.npos; at = text.find(U'<', at + 1))
    {
        const std::size_t end = text.substr(at, LONGEST_MARK).find(U'>');
        if (end == text.npos)
            continue;
        const std::string mark = ToText(text.substr(at + 1, end - 1));
        // Closes just the innermost mark. If b and then i are open, an end of b is shown as text
        // until i has ended.
        if (!open.empty() && mark == "/" + open.back().first)
        {
            // The whole look returns, so a size within a size goes back to the outer one.
            now = open.back().second;
            open.pop_back();
        }
        else
        {
            const auto equals = std::min(mark.find('='), mark.size());
            const std::string name = mark.substr(0, equals);
            const auto next = Apply(now, name, equals < mark.size() ? std::string_view(mark).substr(equals + 1) : "");
            // An opening mark counts if its end follows anywhere later; how the marks between them
            // nest is not looked at here.
            if (!next || text.find(ToCharacters("</" + name + ">"), at) == text.npos)
                continue;
            open.emplace_back(name, now);
            now = *next;
        }
        // For the letter a, a b mark, the letter c and the closing mark, parts begin at 0, 1, 4, 5
        // and 9. The last one is empty.
        parts.push_back({.m_Begin = at, .m_IsMark = true});
        now.m_Begin = at + end + 1;
        parts.push_back(now);
    }
    return parts;
}
}
