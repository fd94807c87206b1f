/*
 * Keeps the packs in the order of the document, and beside them an index from each item to the
 * names of its packs. LoadFromJsonFile builds both anew, and the methods that change items must
 * keep both in step. Packs are shared and constant: a change puts a new one in the old one's
 * place, and whoever holds the old one still sees its old items. The index has names and not
 * pointers, so such a replacement doesn't touch it.
 */
#include "persistence/configuration/PackDefinitionConfiguration.h"

#include "core/extensions/StringExtensions.h"

namespace game
{
ENGINE_FIELDS(PackDefinitionConfiguration)

// {"PACKS": {"COUNTRYSIDE": ["COTTAGE_1", …], …}, "FREE_PACKS": ["COUNTRYSIDE"], "DISABLED_PACKS": []}
void PackDefinitionConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    // Cleared first, since this runs for each document; one without "PACKS" leaves no packs at
    // all.
    m_Packs.clear();
    m_PacksByItem.clear();
    const Hashtable* const packs = document.Values().GetTable("PACKS");
    if (!packs)
        return;
    // A name here that "PACKS" lacks has no effect: the flags are set only on the packs made
    // below.
    const auto free = document.Values().GetTexts("FREE_PACKS"), disabled = document.Values().GetTexts("DISABLED_PACKS");
    const auto isIn = [](const std::vector<std::string>& names, const std::string& name)
    { return std::ranges::find(names, name) != names.end(); };
    for (const auto& [name, items] : *packs)
    {
        m_Packs.push_back(std::make_shared<const Pack>(Pack{name, packs->GetTexts(name), isIn(free, name), isIn(disabled, name)}));
        // An item listed twice puts the pack's name into the index twice. RemoveItem takes one
        // from each side, so the counts stay level.
        for (const std::string& item : m_Packs.back()->Items)
            m_PacksByItem[item].push_back(name);
    }
}

PackDefinitionConfiguration::PackRef PackDefinitionConfiguration::GetPack(std::string_view packName) const
{
    const auto found = std::ranges::find(m_Packs, packName, [](const PackRef& pack) -> std::string_view { return pack->Name; });
    return found == m_Packs.end() ? nullptr : *found;
}

std::vector<PackDefinitionConfiguration::PackRef> PackDefinitionConfiguration::GetPacksWith(std::string_view itemName) const
{
    std::vector<PackRef> packs;
    // Names enter the index only for packs that exist, so GetPack finds each of them and no null
    // gets into the result.
    if (const auto found = m_PacksByItem.find(itemName); found != m_PacksByItem.end())
        std::ranges::transform(found->second, std::back_inserter(packs), [this](const std::string& name) { return GetPack(name); });
    return packs;
}

// Changes

void PackDefinitionConfiguration::Change(std::string_view packName, const std::function<void(std::vector<std::string>&)>& change)
{
    for (PackRef& pack : m_Packs)
        if (pack->Name == packName)
        {
            // Changed as a copy and put back at the same position, so the order of the packs
            // stays.
            Pack changed = *pack;
            change(changed.Items);
            pack = std::make_shared<const Pack>(std::move(changed));
        }
}

void PackDefinitionConfiguration::AddItem(std::string_view packName, const std::string& itemName)
{
    // Change would quietly do nothing for an unknown pack, but the index would then name a pack
    // that doesn't exist.
    if (!GetPack(packName))
        return;
    Change(packName, [&](std::vector<std::string>& items) { items.push_back(itemName); });
    m_PacksByItem[itemName].emplace_back(packName);
}

void PackDefinitionConfiguration::RemoveItem(std::string_view packName, std::string_view itemName)
{
    const auto owners = m_PacksByItem.find(itemName);
    if (owners == m_PacksByItem.end())
        return;
    const auto removeLast = [](std::vector<std::string>& names, std::string_view name)
    {
        // The base of a reverse iterator lies one element further on, so it is advanced first. In
        // {A, B, A}, the search for A stops at index 2, and the base after the step is index 2
        // again.
        if (const auto last = std::ranges::find(names.rbegin(), names.rend(), name); last != names.rend())
            names.erase(std::next(last).base());
    };
    Change(packName, [&](std::vector<std::string>& items) { removeLast(items, itemName); });
    // The item's entry stays even when its list is now empty, so MoveItemToPack still knows the
    // item.
    removeLast(owners->second, packName);
}

void PackDefinitionConfiguration::MoveItemToPack(const std::string& itemName, std::string_view source, std::string_view destination)
{
    // Holds the pack as it was before RemoveItem replaces it, so the question below is whether the
    // old pack listed the item. If it did, the new pack lists it too; if not, only the index
    // changes.
    const PackRef from = GetPack(source);
    if (!from || !GetPack(destination) || !m_PacksByItem.contains(itemName))
        return;
    RemoveItem(source, itemName);
    if (from->Contains(itemName))
        AddItem(destination, itemName);
    else
        m_PacksByItem[itemName].emplace_back(destination);
}

std::string PackDefinitionConfiguration::TrimPackNameFromSwrve(std::string packName)
{
    packName = ReplaceAll(packName, "PACKS.", "");
    // Without a bracket find gives npos, and substr then takes the whole name.
    return packName.substr(0, packName.find('['));
}
}
