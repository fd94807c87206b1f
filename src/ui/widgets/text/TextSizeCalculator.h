#pragma once

#include "engine/Engine.h"
#include "engine/text/TextMesh.h"

namespace game
{
// How much room texts take in a text mesh, in the units of its object, which may be scaled to nothing meanwhile.
class TextSizeCalculator
{
public:
    explicit TextSizeCalculator(Ref<TextMesh> textMesh) : m_TextMesh(textMesh) {}

    // Of its widest line. Marks such as <b> take none.
    float GetTextWidth(std::string_view text) const;
    // Of the text that it shows.
    float Width() const { return GetTextWidth(m_TextMesh->Text()); }
    float Height() const;

private:
    Ref<TextMesh> m_TextMesh;
};
}
