#pragma once

#include "ui/toolkit/PUIText.h"

namespace game
{
// A long text that is laid out below its object, a paragraph to a line.
class PUITextContent : public Component
{
    ENGINE_CLASS(PUITextContent, Component)

public:
    // The empty text clears it.
    void SetContent(const std::string& content);

private:
    // What the paragraphs look like; it is not shown itself.
    Ref<PUIText> m_Paragraph;
    std::vector<Ref<PUIText>> m_Shown;
};
}
