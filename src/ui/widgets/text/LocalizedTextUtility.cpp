/*
 * Fills lines word by word until the next word would reach the width, as the caller's function
 * measures it. FormatMultiline cuts the text at its own line feeds first, because SplitLines takes
 * a line feed for a mere space.
 */
#include "ui/widgets/text/LocalizedTextUtility.h"

#include "engine/data/Characters.h"

#include <algorithm>

namespace game
{
namespace
{
constexpr char32_t ZERO_WIDTH_SPACE = 0x200B;
constexpr std::u32string_view NEVER_FIRST = U"!?,.:;)]}…、。，．・：；？！）」』】〉》〕］｝";

bool IsBreak(char32_t character) { return character == ZERO_WIDTH_SPACE || engine::IsWhiteSpace(character); }
}

std::vector<std::string> SplitLines(std::string_view text, float lineWidth, const TextWidth& widthOf)
{
    std::vector<std::string> lines;
    std::string line;
    float width = 0;
    const std::u32string characters = engine::ToCharacters(text);
    for (std::size_t i = 0, end; i < characters.size(); i = end)
    {
        const auto isBreak = [&](std::size_t place) { return IsBreak(characters[place]); };
        for (end = i; end < characters.size() && !isBreak(end); ++end)
            ;
        std::u32string_view word(characters.data() + i, end - i);
        // Several in a row count once.
        bool hasSpace = false;
        for (; end < characters.size() && isBreak(end); ++end)
            hasSpace |= characters[end] != ZERO_WIDTH_SPACE;
        // Happens only when the text begins with breaks; later ones are eaten behind their word.
        if (word.empty())
            continue;

        const std::string_view space = hasSpace ? " " : "";
        std::string piece = engine::ToText(word).append(space);
        // Reaching the width is enough: at width 10, a line of 6 and a piece of 4 part. The space
        // behind the word counts, and the first word goes in whatever its width.
        if (!line.empty() && width + widthOf(piece) >= lineWidth)
        {
            // Leading marks go to the line that ends, even past its width. If nothing else is left
            // of the word, the next line is still empty.
            for (; !word.empty() && NEVER_FIRST.find(word.front()) != NEVER_FIRST.npos; word.remove_prefix(1))
                engine::AppendCharacter(line, word.front());
            piece = word.empty() ? std::string() : engine::ToText(word).append(space);
            lines.emplace_back(engine::Trim(line));
            line.clear();
            width = 0;
        }
        line += piece;
        width += widthOf(piece);
    }
    if (!engine::Trim(line).empty())
        lines.emplace_back(engine::Trim(line));
    return lines;
}

std::string FormatMultiline(std::string_view text, float lineWidth, const TextWidth& widthOf)
{
    std::string formatted;
    while (true)
    {
        // Without a feed this is the text's size, which ends the loop. A text that ends in a feed
        // goes round once more with nothing left, so that feed stays.
        const std::size_t feed = std::min(text.find('\n'), text.size());
        const std::vector<std::string> lines = SplitLines(text.substr(0, feed), lineWidth, widthOf);
        for (std::size_t i = 0; i < lines.size(); ++i)
            formatted.append(i > 0 ? "\n" : "").append(lines[i]);
        if (feed == text.size())
            return formatted;
        formatted += '\n';
        text.remove_prefix(feed + 1);
    }
}
}
