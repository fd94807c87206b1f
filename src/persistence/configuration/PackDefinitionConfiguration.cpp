#include "persistence/configuration/PackDefinitionConfiguration.h"

namespace game
{
ENGINE_FIELDS(PackDefinitionConfiguration)

// {"PACKS": {"COUNTRYSIDE": ["COTTAGE_1", …], …}, "FREE_PACKS": ["COUNTRYSIDE"], "DISABLED_PACKS": []}
void PackDefinitionConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    m_Packs.clear();
    m_PacksByItem.clear();
    const Hashtable* const packs = document.Values().GetTable("PACKS");
    if (!packs)
        return;
    const auto free = document.Values().GetTexts("FREE_PACKS"), disabled = document.Values().GetTexts("DISABLED_PACKS");
    const auto isIn = [](const std::vector<std::string>& names, const std::string& name)
    { return std::ranges::find(names, name) != names.end(); };
    for (const auto& [name, items] : *packs)
    {
        const auto pack = std::make_shared<const Pack>(Pack{name, packs->GetTexts(name), isIn(free, name), isIn(disabled, name)});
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
