#include "ui/toolkit/PUITextContent.h"

#include <sstream>

namespace game
{
ENGINE_FIELDS(PUITextContent, m_Paragraph)

void PUITextContent::SetContent(const std::string& content)
{
    for (const Ref<PUIText>& old : std::exchange(m_Shown, {}))
        if (old)
            DestroyNow(old->Owner());
    if (!m_Paragraph)
        return;
    m_Paragraph->Owner()->SetActive(false);
    std::istringstream lines(content);
    for (std::string line; std::getline(lines, line);)
    {
        const Ref<PUIText> paragraph = Instantiate(m_Paragraph, Owner());
        paragraph->Owner()->SetActive(true);
        // An empty line still takes its height.
        paragraph->SetValue(line.empty() ? " " : line);
        m_Shown.push_back(paragraph);
    }
}
}
