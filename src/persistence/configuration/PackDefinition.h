#pragma once

#include "core/singletons/Singleton.h"
#include "persistence/configuration/PackDefinitionConfiguration.h"

namespace game
{
// Answers which packs there are and to which an item belongs:
//
//     if (const auto pack = PackDefinition::Instance()->GetPackForItem("COTTAGE_1"))
class PackDefinition : public Singleton<PackDefinition>
{
public:
    using PackRef = PackDefinitionConfiguration::PackRef;

    void Initialize() override;
    Ref<PackDefinitionConfiguration> Configuration() const { return m_Configuration; }

    // In the order in which they are defined.
    const std::vector<PackRef>& Packs() const { return m_Configuration->Packs(); }
    std::vector<PackRef> GetFreePacks() const;
    // None when there is no such pack.
    PackRef GetPack(std::string_view packName) const { return m_Configuration->GetPack(packName); }
    bool Contains(std::string_view packName) const { return bool(GetPack(packName)); }
    bool IsPackFree(std::string_view packName) const;

    // A pack can stand for itself, when no pack lists an item of this name.
    std::vector<PackRef> GetPacksForItem(std::string_view itemName) const;
    // The first of them; none when it is unknown.
    PackRef GetPackForItem(std::string_view itemName) const;
    // Whether any pack lists it.
    bool ContainsItem(std::string_view itemName) const
    {
        return std::ranges::any_of(Packs(), [&](const PackRef& pack) { return pack->Contains(itemName); });
    }

private:
    Held<PackDefinitionConfiguration> m_Configuration;
};
}
