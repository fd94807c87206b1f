/*
 * Answers questions about packs from the configuration that Initialize makes and loads; the other
 * methods use it without a check, so Initialize comes first.
 */
#include "persistence/configuration/PackDefinition.h"

namespace game
{
using PackRef = PackDefinition::PackRef;

void PackDefinition::Initialize()
{
    m_Configuration = MakeAsset<PackDefinitionConfiguration>();
    m_Configuration->Load();
}

std::vector<PackRef> PackDefinition::GetFreePacks() const
{
    std::vector<PackRef> packs;
    std::ranges::copy_if(Packs(), std::back_inserter(packs), [](const PackRef& pack) { return pack->IsFree; });
    return packs;
}

bool PackDefinition::IsPackFree(std::string_view packName) const
{
    const PackRef pack = GetPack(packName);
    // A pack that doesn't exist isn't free.
    return pack && pack->IsFree;
}

std::vector<PackRef> PackDefinition::GetPacksForItem(std::string_view itemName) const
{
    std::vector<PackRef> packs = m_Configuration->GetPacksWith(itemName);
    // Asked for "COUNTRYSIDE", which no pack lists as an item, this gives the pack COUNTRYSIDE.
    // ContainsItem has no such fallback and says false for that name.
    if (const PackRef itself = packs.empty() ? GetPack(itemName) : nullptr)
        packs.push_back(itself);
    return packs;
}

PackRef PackDefinition::GetPackForItem(std::string_view itemName) const
{
    const auto packs = GetPacksForItem(itemName);
    return packs.empty() ? nullptr : packs.front();
}
}
