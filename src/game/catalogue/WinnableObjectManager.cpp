#include "game/catalogue/WinnableObjectManager.h"

#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "engine/data/JsonRecord.h"
#include "engine/resources/TextAsset.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
constexpr const char* IS_GAME_FINISHED_SAVE_KEY = "IsGameFinished";

constexpr const char* STARTER_ITEMS[] = {"StandardBoostVertical", "MerrowbyStationRoofTunnelVertical", "StandardSpinRail"};

// Engines that no pack has, and no blueprint asks for.
constexpr const char* NON_BLUEPRINT_ITEMS[] = {
    "COGWORT_NEON",    "COGWORT_ELECTRIC",   "COGWORT_AQUATIC", "COGWORT_SPACE",   "KAZUMO_HERO",     "KAZUMO_PATCHWORK",
    "KAZUMO_ELECTRIC", "KAZUMO_ANIMAL",      "OBRAK_HERO",      "OBRAK_GRAFFITI",  "OBRAK_NIGHTTIME", "OBRAK_AQUATIC",
    "ZINNA_ROBOT",     "ZINNA_CONSTRUCTION", "ZINNA_ANIMAL",    "ZINNA_NIGHTTIME",
};

bool IsUnlocked(const std::string& id) { return SaveManager::Instance()->Load(EnumToAssetName(id), false); }
}

void WinnableObjectManager::Initialize()
{
    const auto text = Load<TextAsset>(JSON_PATH);
    if (!text)
        return LogError("There is no list of items \"" + std::string(JSON_PATH) + "\", so nothing can be won");
    m_Packs = FromJson<std::map<std::string, FreeAndBaggedLists>>(text->Text());
}

void WinnableObjectManager::LoadWinnableItems()
{
    for (const char* const item : STARTER_ITEMS)
        SaveManager::Instance()->Save(item, true);
    m_FreeAndUnlockedItems.clear();
    for (const auto& [name, pack] : m_Packs)
    {
        for (const std::string& id : pack.Free)
            AddIfNewAndValid(m_FreeAndUnlockedItems, EnumToAssetName(id));
        for (const std::string& id : pack.Bagged)
            if (IsUnlocked(id))
                AddIfNewAndValid(m_FreeAndUnlockedItems, EnumToAssetName(id));
    }
}

int WinnableObjectManager::NumberOfUnlockedItems() const
{
    int count = int(std::ranges::count_if(NON_BLUEPRINT_ITEMS, IsUnlocked));
    for (const auto& [name, pack] : m_Packs)
        count += int(std::ranges::count_if(pack.Bagged, IsUnlocked));
    return count;
}

bool WinnableObjectManager::UpdateIsGameFinished()
{
    const bool isFinished =
        std::ranges::all_of(NON_BLUEPRINT_ITEMS, IsUnlocked) &&
        std::ranges::all_of(m_Packs, [](const auto& pack) { return std::ranges::all_of(pack.second.Bagged, IsUnlocked); });
    SaveManager::Instance()->Save(IS_GAME_FINISHED_SAVE_KEY, isFinished);
    return isFinished;
}

bool WinnableObjectManager::IsGameFinished() const { return SaveManager::Instance()->Load(IS_GAME_FINISHED_SAVE_KEY, false); }

void WinnableObjectManager::ResetAllWinnableItemData()
{
    for (const auto& [name, pack] : m_Packs)
        for (const std::string& id : pack.Bagged)
            SaveManager::Instance()->Save(EnumToAssetName(id), false);
    SaveManager::Instance()->Save(IS_GAME_FINISHED_SAVE_KEY, false);
    LoadWinnableItems();
}
}
