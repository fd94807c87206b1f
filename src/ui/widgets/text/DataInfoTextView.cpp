/*
 * Turns numbers into text; for floats std::to_chars picks the shortest digits that read back as
 * the same value.
 */
#include "ui/widgets/text/DataInfoTextView.h"

#include <charconv>

namespace game
{
ENGINE_FIELDS(DataInfoTextView, m_TextMesh)

std::string DataInfoTextView::FormatData(int data) const { return std::to_string(data); }

// "0.5", in no more digits than it takes.
std::string DataInfoTextView::FormatData(float data) const
{
    char text[32];
    return {text, std::to_chars(text, text + sizeof(text), data).ptr};
}
}
