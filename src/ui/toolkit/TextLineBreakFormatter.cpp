/*
 * Puts line feeds into a text so that lines do not begin with certain punctuation marks.
 * FormatText lays the text out, has GenerateText insert the feeds, and lays it out again, since a
 * feed can shift all lines after it. It ends when a pass inserts nothing or the passes reach their
 * limit.
 */
#include "ui/toolkit/TextLineBreakFormatter.h"

#include "engine/canvas/CanvasLayout.h"
#include "engine/data/Characters.h"

namespace game
{
namespace
{
constexpr std::u32string_view AVOID_AT_START_OF_LINE = U"，,。！？：;」』］｝＞》〉－⋯）（、";

bool MayBeginALine(char32_t character) { return AVOID_AT_START_OF_LINE.find(character) == AVOID_AT_START_OF_LINE.npos; }
}

void TextLineBreakFormatter::FormatText(Ref<Text> textToReformat)
{
    if (!textToReformat)
        return LogWarning("Cannot find text to reformat.");
    CanvasLayout::Update();
    const Vector2 size = textToReformat->GetRect().Size();
    // Each pass settles one more line at least.
    for (std::size_t pass = 0, lines = 1; pass < lines; ++pass)
    {
        const TextLayout layout(textToReformat->GetText(), textToReformat->FontData().In(size));
        if (GenerateText(layout.Lines(), ToCharacters(textToReformat->GetText()), textToReformat))
            return;
        lines = layout.Lines().size() + 1;
    }
}

bool TextLineBreakFormatter::GenerateText(const std::vector<TextLayout::sLine>& lineInfo, const std::u32string& fullContent,
                                          Ref<Text> textToReformat)
{
    std::u32string text = fullContent;
    std::size_t shift = 0;
    for (std::size_t i = 1; i < lineInfo.size(); ++i)
    {
        // The layout counts characters without the feeds of this pass, so shift adds them: after
        // one feed, a line that began at 20 begins at 21.
        const std::size_t begin = lineInfo[i].m_FirstCharacter + shift, before = lineInfo[i - 1].m_FirstCharacter + shift;
        if (begin >= text.size() || MayBeginALine(text[begin]))
            continue;
        // If "ABCD" fills a line and a comma begins the next, the search starts at D and the feed
        // goes before it: "ABC", then "D" with the comma.
        const std::size_t at = FindNextMostValidIndex(begin - 1, text);
        // A line feed of the text itself stays, and the line above must keep something.
        if (text[begin - 1] == '\n' || at <= before)
            continue;
        text.insert(at, 1, '\n');
        ++shift;
    }
    textToReformat->SetText(ToText(text));
    return shift == 0;
}

std::size_t TextLineBreakFormatter::FindNextMostValidIndex(std::size_t indexToSearchFrom, std::u32string_view fullContent)
{
    // The index is tested before it is lowered, so 0 is looked at, too, and the unsigned value
    // does not wrap within the loop.
    for (std::size_t i = indexToSearchFrom + 1; i-- > 0;)
        if (MayBeginALine(fullContent[i]))
            return i;
    return indexToSearchFrom;
}
}
