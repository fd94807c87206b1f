/*
 * Reads the item names of each tray from JSON into one shared map, and answers from it in which
 * tray an item lies and where its template is. Initialize has to come first, as an unfilled map
 * makes every item look unknown. Presets come from a separate table and do not need the trays.
 */
#include "game/catalogue/CollectionData.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/log/Depembo.h"
#include "engine/base/PerRun.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/catalogue/tables/GridObjectData.h"
#include "game/catalogue/tables/TrayItemData.h"

namespace game
{
using Global::GridObjectData;
using Global::TrayItemData;
using ePreset = eCollectionPreset;

namespace
{
// In the order of the trays.
using Trays = std::map<eGridObjectType, std::vector<std::string>>;
PerRun<Trays> s_Trays;

// An item without an entry yields NOT_FOUND, which GetPresetForObject relies on to pass over
// parts.
ePreset PresetOf(std::string_view item) { return GetValue(GridObjectData::Get().PRESETS, item, ePreset::NOT_FOUND); }

// What is no name is left out.
std::vector<std::string> ReadTray(const char* key)
{
    std::vector<std::string> items;
    const ArrayList list = Global::Utilities::JsonUtilities::GetArrayListFromJson(TrayItemData::TRAYS_DEFINITION_PATH, key);
    for (const JsonValue& item : list)
        if (const std::string* const name = item.As<std::string>())
            items.push_back(*name);
    // Errors are only logged, and the names that could be read are still used: of five entries
    // with one number among them, four remain.
    if (items.empty() || items.size() < list.size())
        Depembo::LogError(std::string("The tray \"") + key + "\" in \"" + TrayItemData::TRAYS_DEFINITION_PATH +
                          (items.empty() ? "\" is empty" : "\" holds something that is no name"));
    return items;
}
}

void CollectionData::Initialize(bool forceInit)
{
    // Even a tray that was read as empty leaves an entry, so a failed read is not tried again
    // unless forced.
    if (!s_Trays->empty() && !forceInit)
        return;
    for (const auto& [type, key] : TrayItemData::TRAYS_DEFINITION_KEYS)
        (*s_Trays)[type] = ReadTray(key);
}

eGridObjectType CollectionData::GetTrayFromItem(std::string_view itemID)
{
    // One that lies in two trays counts for the later one.
    eGridObjectType found = eGridObjectType::NONE;
    // There is no early exit, and the map runs in enum order: an item in both TRACK and TOY ends
    // as TOY.
    for (const auto& [type, items] : *s_Trays)
        if (std::ranges::find(items, itemID) != items.end())
            found = type;
    return found;
}

std::string CollectionData::GetTemplatePathForItem(std::string_view itemID) { return GetTemplatePathFromTrayType(GetTrayFromItem(itemID)); }

std::string CollectionData::GetTemplatePathFromTrayType(eGridObjectType type)
{
    // The check is made on the keys but the path is read from the other table, so a tray added to
    // one needs an entry in both.
    return TrayItemData::TRAYS_DEFINITION_KEYS.contains(type) ? TrayItemData::TRAY_ITEM_PATHS.at(type).TemplateFolderPath() : "";
}

ePreset CollectionData::GetPresetForObject(std::string& objectID)
{
    // An item that belongs to a group is looked up by that group, any other by its own name. The
    // first part with a preset overwrites the caller's string: if parts P and Q are listed and
    // only Q has one, objectID becomes Q. If none has, the string stays and its own preset is
    // returned, possibly NOT_FOUND.
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    const std::string group = GetValue(items->Exceptions(), objectID, objectID);
    for (const std::string& part : GetValue(items->AssetToExceptions(), group))
        if (PresetOf(part) != ePreset::NOT_FOUND)
        {
            objectID = part;
            break;
        }
    return PresetOf(objectID);
}
}
