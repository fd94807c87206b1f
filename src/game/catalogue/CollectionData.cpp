#include "game/catalogue/CollectionData.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/log/Depembo.h"
#include "engine/base/PerRun.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/catalogue/tables/TrayItemData.h"

namespace game
{
using Global::TrayItemData;
using ePreset = eCollectionPreset;

namespace
{
// In the order of the trays.
using Trays = std::map<eGridObjectType, std::vector<std::string>>;
PerRun<Trays> s_Trays;

struct sShown
{
    ePreset m_Preset;
    std::vector<std::string_view> m_Items;
};
// clang-format off
const sShown PRESETS[] = {
    {ePreset::SIX_TILE_LOOP,
     {"EngineWashVertical", "FoundryVertical", "GrassHillTunnelVertical", "MerrowbyStationRoofTunnelVertical",
      "GreenSuspensionBridgeVertical", "IceWallVertical", "IceWorkshopVertical", "IglooTunnelVertical", "IceBridgeVertical",
      "TimberLogsVertical", "HollowLogTunnelVertical", "PileOfDeadLeavesVertical", "WoodenBridgeVertical", "WaterBalloonsVertical",
      "IceCreamStandVertical", "RainbowBridgeVertical", "PrehistoricRhinoVertical", "CrystalMineVertical",
      "TriceratopsSkullTunnelVertical", "CrudeStoneBridgeVertical", "RollingBridge", "PhoneBoothBoosterVertical", "PostOfficeVertical",
      "DeliveryBoxesVertical", "NightTimeSwitchVertical", "TrollBridgeVertical", "EnchantedForestVertical", "MagicToadstoolVertical",
      "BakeryVertical"}},
    {ePreset::EIGHT_TILE_LOOP,
     {"PaintWorkshopVertical", "WindmillVertical", "StandardBoostVertical", "ElectricLauncherBoosterVertical",
      "WarpspaceGateBoosterVertical", "FunHouse"}},
    {ePreset::SEVEN_TILE_STRAIGHT,
     {"SpookyCastleRampLeft"}},
    {ePreset::STUNT_TILE,
     {"StandardLoopHorizontal", "StandardSpinRail", "StandardMRail", "StandardWhirlRail", "GrassMountain", "FrozenLoop", "IceMountain",
      "SpookyMansion", "WaterslideLoop", "WhirlpoolTube", "GiantGeyserFalls", "DinoSpineRail", "Volcano", "SkyscraperDropRail",
      "MedievalCastle", "FloatingIslands", "FairyCornerHouse", "RollerCoaster1", "RollerCoaster2", "BalloonBridge", "ClassicCoaster3",
      "ClassicCoaster2"}},
    {ePreset::FIVE_TILE_STRAIGHT_JUMP,
     {"CliffJumpLeft", "FireHoopJumpLeft"}},
};
// clang-format on

ePreset PresetOf(std::string_view item)
{
    const auto lists = [&](const sShown& shown) { return std::ranges::find(shown.m_Items, item) != shown.m_Items.end(); };
    const sShown* const found = std::ranges::find_if(PRESETS, lists);
    return found == std::end(PRESETS) ? ePreset::NOT_FOUND : found->m_Preset;
}

// What is no name is left out.
std::vector<std::string> ReadTray(const char* key)
{
    std::vector<std::string> items;
    const ArrayList list = Global::Utilities::JsonUtilities::GetArrayListFromJson(TrayItemData::TRAYS_DEFINITION_PATH, key);
    for (const JsonValue& item : list)
        if (const std::string* const name = item.As<std::string>())
            items.push_back(*name);
    if (items.empty() || items.size() < list.size())
        Depembo::LogError(std::string("The tray \"") + key + "\" in \"" + TrayItemData::TRAYS_DEFINITION_PATH +
                          (items.empty() ? "\" is empty" : "\" holds something that is no name"));
    return items;
}
}

void CollectionData::Initialize(bool forceInit)
{
    if (!s_Trays->empty() && !forceInit)
        return;
    for (const auto& [type, key] : TrayItemData::TRAYS_DEFINITION_KEYS)
        (*s_Trays)[type] = ReadTray(key);
}

eGridObjectType CollectionData::GetTrayFromItem(std::string_view itemID)
{
    // One that lies in two trays counts for the later one.
    eGridObjectType found = eGridObjectType::NONE;
    for (const auto& [type, items] : *s_Trays)
        if (std::ranges::find(items, itemID) != items.end())
            found = type;
    return found;
}

std::string CollectionData::GetTemplatePathForItem(std::string_view itemID) { return GetTemplatePathFromTrayType(GetTrayFromItem(itemID)); }

std::string CollectionData::GetTemplatePathFromTrayType(eGridObjectType type)
{
    return TrayItemData::TRAYS_DEFINITION_KEYS.contains(type) ? TrayItemData::TRAY_ITEM_PATHS.at(type).TemplateFolderPath() : "";
}

ePreset CollectionData::GetPresetForObject(std::string& objectID)
{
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
