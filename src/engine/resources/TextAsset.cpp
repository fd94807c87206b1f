/*
 * Registers a loader for a list of file endings that puts the whole file, byte for byte, into one
 * string, except for a UTF-8 byte-order mark at its start.
 */
#include "engine/resources/TextAsset.h"

#include "engine/resources/Resources.h"

namespace engine
{
ENGINE_FIELDS(TextAsset, m_Text)

const bool TextAsset::s_IsRegistered = RegisterLoader<TextAsset>({"txt", "json", "xml", "csv", "pdf", "html", "css"}, &TextAsset::Read);

Held<TextAsset> TextAsset::Read(const ResourceFile& file)
{
    Held<TextAsset> text = MakeAsset<TextAsset>();
    text->m_Text = file.Bytes();
    // Some programs put a byte-order mark before a text.
    if (text->m_Text.starts_with("\xEF\xBB\xBF"))
        text->m_Text.erase(0, 3);
    return text;
}
}
