/*
 * Looks a caption up by its key and passes it to BoundedText, which fits it.
 */
#include "ui/widgets/text/LocalizedText.h"

#include "localization/GetLocalizedText.h"

namespace game
{
ENGINE_FIELDS(LocalizedText, m_DefaultText, m_LocalizedKey, m_RefreshTextOnStart)

void LocalizedText::OnStart()
{
    Super::OnStart();
    // Otherwise nothing is looked up until RefreshText is called.
    if (m_RefreshTextOnStart)
        RefreshText();
}

void LocalizedText::SetKey(const std::string& key)
{
    m_LocalizedKey = key;
    RefreshText();
}

void LocalizedText::RefreshText() { UpdateText(GetLocalizedText(m_LocalizedKey, m_DefaultText)); }
}
