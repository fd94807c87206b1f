#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// How captions of the 3D screens are broken into lines, whatever the language.

namespace game
{
using TextWidth = std::function<float(std::string_view)>;

// Lines end between words, or where a language without spaces marks that they may (U+200B). Marks such as a full stop never begin one.
// A word that is wider stands alone.
std::vector<std::string> SplitLines(std::string_view text, float lineWidth, const TextWidth& widthOf);
// The same as one text. Its own line feeds stay.
std::string FormatMultiline(std::string_view text, float lineWidth, const TextWidth& widthOf);
}
