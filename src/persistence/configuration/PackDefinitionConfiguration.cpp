#include "persistence/configuration/PackDefinitionConfiguration.h"

#include "core/extensions/StringExtensions.h"

namespace game
{
ENGINE_FIELDS(PackDefinitionConfiguration)

// {"PACKS": {"COUNTRYSIDE": ["COTTAGE_1", …], …}, "FREE_PACKS": ["COUNTRYSIDE"], "DISABLED_PACKS": []}
void PackDefinitionConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    m_Packs.clear();
    FindItems();
    const Hashtable* const packs = document.Values().GetTable("PACKS");
    if (!packs)
        return;
    const auto free = document.Values().GetTexts("FREE_PACKS"), disabled = document.Values().GetTexts("DISABLED_PACKS");
    const auto isIn = [](const std::vector<std::string>& names, const std::string& name)
    { return std::ranges::find(names, name) != names.end(); };
    for (const auto& [name, items] : *packs)
        m_Packs.push_back(std::make_shared<const Pack>(Pack{name, packs->GetTexts(name), isIn(free, name), isIn(disabled, name)}));
    FindItems();
}

void PackDefinitionConfiguration::FindItems()
{
    m_PacksByItem.clear();
    for (const PackRef& pack : m_Packs)
        for (const std::string& item : pack->Items)
            m_PacksByItem[item].push_back(pack);
}

void PackDefinitionConfiguration::Change(std::string_view packName, const std::function<void(std::vector<std::string>&)>& change)
{
    for (PackRef& pack : m_Packs)
        if (pack->Name == packName)
        {
            Pack changed = *pack;
            change(changed.Items);
            pack = std::make_shared<const Pack>(std::move(changed));
        }
    FindItems();
}

void PackDefinitionConfiguration::AddItem(std::string_view packName, const std::string& itemName)
{
    Change(packName, [&](std::vector<std::string>& items) { items.push_back(itemName); });
}

void PackDefinitionConfiguration::RemoveItem(std::string_view packName, std::string_view itemName)
{
    Change(packName, [&](std::vector<std::string>& items) { std::erase(items, itemName); });
}

void PackDefinitionConfiguration::MoveItemToPack(const std::string& itemName, std::string_view source, std::string_view destination)
{
    const auto named = [](std::string_view name) { return [name](const PackRef& pack) { return pack->Name == name; }; };
    const auto from = std::ranges::find_if(m_Packs, named(source));
    if (from == m_Packs.end() || !(*from)->Contains(itemName) || std::ranges::none_of(m_Packs, named(destination)))
        return;
    RemoveItem(source, itemName);
    AddItem(destination, itemName);
}

std::string PackDefinitionConfiguration::TrimPackNameFromSwrve(std::string packName)
{
    packName = ReplaceAll(packName, "PACKS.", "");
    return packName.substr(0, packName.find('['));
}

const std::vector<PackDefinitionConfiguration::PackRef>& PackDefinitionConfiguration::GetPacksWith(std::string_view itemName) const
{
    static const std::vector<PackRef> s_None;
    const auto found = m_PacksByItem.find(itemName);
    return found == m_PacksByItem.end() ? s_None : found->second;
}
}
