#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Text.h"

namespace game
{
// Chinese may break a line after any character, but no line begins with a comma, a full stop or a closing bracket: the character
// before it moves down, too.
class TextLineBreakFormatter
{
public:
    // By line breaks within the text.
    static void FormatText(Ref<Text> textToReformat);
    // Once through these lines of it. True when nothing had to be changed.
    static bool GenerateText(const std::vector<TextLayout::sLine>& lineInfo, const std::u32string& fullContent, Ref<Text> textToReformat);
    // The nearest character from there on backwards that may begin a line.
    static std::size_t FindNextMostValidIndex(std::size_t indexToSearchFrom, std::u32string_view fullContent);
};
}
