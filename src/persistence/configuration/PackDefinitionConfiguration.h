#pragma once

#include "persistence/configuration/FilterableConfiguration.h"
#include "persistence/configuration/Pack.h"

#include <functional>
#include <memory>

namespace game
{
// Says which packs there are and what is in them.
class PackDefinitionConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(PackDefinitionConfiguration, FilterableConfiguration)

public:
    using PackRef = std::shared_ptr<const Pack>;

    std::string Key() const override { return std::string(JSONFile::PACK_DEFINITION_FILE_KEY); }
    void LoadFromJsonFile(const JSONFile& document) override;

    // In the order of the document. A new document makes new ones.
    const std::vector<PackRef>& Packs() const { return m_Packs; }
    // None when there is no such pack.
    PackRef GetPack(std::string_view packName) const;
    // Those that an item belongs to, in the order in which they took it.
    std::vector<PackRef> GetPacksWith(std::string_view itemName) const;

    // Until the next document. A pack that changes is a new one; nothing happens without a pack of that name. Of an item that a pack lists
    // twice, the last is removed.
    void AddItem(std::string_view packName, const std::string& itemName);
    void RemoveItem(std::string_view packName, std::string_view itemName);
    // An item belongs to its new pack even if the old one doesn't list it.
    void MoveItemToPack(const std::string& itemName, std::string_view source, std::string_view destination);
    // "PACKS.COUNTRYSIDE[1]", as an outside platform calls it, is COUNTRYSIDE.
    static std::string TrimPackNameFromSwrve(std::string packName);

private:
    void Change(std::string_view packName, const std::function<void(std::vector<std::string>& items)>& change);

    std::vector<PackRef> m_Packs;
    // Names of packs.
    std::map<std::string, std::vector<std::string>, std::less<>> m_PacksByItem;
};
}
