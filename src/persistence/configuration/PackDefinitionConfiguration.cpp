#include "persistence/configuration/PackDefinitionConfiguration.h"

namespace game
{
ENGINE_FIELDS(PackDefinitionConfiguration)

namespace
{
// What is no text, or no list at all, is left out.
std::vector<std::string> TextsOf(const JsonValue* value)
{
    std::vector<std::string> texts;
    if (const ArrayList* const list = value ? value->As<ArrayList>() : nullptr)
        for (const JsonValue& element : *list)
            if (const std::string* const text = element.As<std::string>(); text && !text->empty())
                texts.push_back(*text);
    return texts;
}
}

// {"PACKS": {"COUNTRYSIDE": ["COTTAGE_1", …], …}, "FREE_PACKS": ["COUNTRYSIDE"], "DISABLED_PACKS": []}
void PackDefinitionConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    m_Packs.clear();
    m_PacksByItem.clear();
    const JsonValue* const member = document.Values().Find("PACKS");
    const Hashtable* const packs = member ? member->As<Hashtable>() : nullptr;
    if (!packs)
        return;
    const auto free = TextsOf(document.Values().Find("FREE_PACKS")), disabled = TextsOf(document.Values().Find("DISABLED_PACKS"));
    const auto isIn = [](const std::vector<std::string>& names, const std::string& name)
    { return std::ranges::find(names, name) != names.end(); };
    for (const auto& [name, items] : *packs)
    {
        const auto pack = std::make_shared<const Pack>(Pack{name, TextsOf(&items), isIn(free, name), isIn(disabled, name)});
        m_Packs.push_back(pack);
        for (const std::string& item : pack->Items)
            m_PacksByItem[item].push_back(pack);
    }
}

const std::vector<PackDefinitionConfiguration::PackRef>& PackDefinitionConfiguration::GetPacksWith(std::string_view itemName) const
{
    static const std::vector<PackRef> s_None;
    const auto found = m_PacksByItem.find(itemName);
    return found == m_PacksByItem.end() ? s_None : found->second;
}
}
