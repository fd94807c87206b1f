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

PackRef PackDefinition::GetPack(std::string_view packName) const
{
    const auto found = std::ranges::find(Packs(), packName, [](const PackRef& pack) -> std::string_view { return pack->Name; });
    return found == Packs().end() ? nullptr : *found;
}

bool PackDefinition::IsPackFree(std::string_view packName) const
{
    const PackRef pack = GetPack(packName);
    return pack && pack->IsFree;
}

std::vector<PackRef> PackDefinition::GetPacksForItem(std::string_view itemName) const
{
    if (ContainsItem(itemName))
        return m_Configuration->GetPacksWith(itemName);
    const PackRef itself = GetPack(itemName);
    return itself ? std::vector{itself} : std::vector<PackRef>();
}

PackRef PackDefinition::GetPackForItem(std::string_view itemName) const
{
    const auto packs = GetPacksForItem(itemName);
    return packs.empty() ? nullptr : packs.front();
}
}
