/*
 * Decides what the child can win next and records what has been won. A win is a true flag in the
 * SaveManager under the item's asset name, while packs and blueprints speak in ids, so
 * EnumToAssetName stands between them. Initialize comes first, for it reads the pack lists that
 * the others walk. FindNextWinnableObject then chooses an item, Give records it, and
 * ProgressToNextWinnableObjectIndex moves the place in the blueprint on. Things made of several
 * parts are saved part by part, with two maps leading from whole to parts and back.
 */
#include "game/catalogue/WinnableObjectManager.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/EnumExtensions.h"
#include "core/extensions/ListExtensions.h"
#include "core/json/PackagedRecord.h"
#include "core/log/Depembo.h"
#include "engine/base/Random.h"
#include "engine/data/Characters.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/tables/Blueprints.h"
#include "game/catalogue/tables/FTUXData.h"
#include "game/catalogue/tables/GridObjectData.h"
#include "persistence/configuration/ConfigurationManager.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
using Global::Blueprints;

namespace
{
constexpr const char* IS_GAME_FINISHED_SAVE_KEY = "IsGameFinished";
constexpr std::string_view COUNTRYSIDE = "COUNTRYSIDE";

// content/look/toybox.py reads this table, too.
constexpr const char* STARTER_ITEMS[] = {"StandardBoostVertical", "MerrowbyStationRoofTunnelVertical", "StandardSpinRail"};

std::string TutorialPrize() { return EnumToAssetName(NameOf(eEngineId::CHUFFO_SPOOKY)); }

// A name that was not saved yet counts as not won.
bool IsSaved(const std::string& assetName) { return SaveManager::Instance()->Load(assetName, false); }
}

// Turns the table of wholes round, so that a part leads to its whole. What is put in here is a key
// of the other map, so the lookups with at() further down find their entry.
WinnableObjectManager::WinnableObjectManager() : m_AssetToExceptions(Global::GridObjectData::Get().WHOLES)
{
    for (const auto& [name, parts] : m_AssetToExceptions)
        for (const std::string& part : parts)
            m_Exceptions[part] = name;
}

void WinnableObjectManager::Initialize()
{
    // Read before anything is given: Give reckons whether the game is finished, and that looks
    // through these lists.
    m_FreeAndPackagedDefinitions = ReadPackaged<decltype(m_FreeAndPackagedDefinitions)>(JSON_PATH, "nothing can be won");
    // Comes before the free items are saved, so that what it takes out of the bags is saved with
    // them.
    FreeCountryside();
    InitializeFreeItems();
    SaveStarterItems();
    if (IsSaved(GameConstants::FTUX_COMPLETED_KEY) && !IsSaved(TutorialPrize()))
        Give(TutorialPrize());
}

// The settings from outside can make all of the countryside free.
void WinnableObjectManager::FreeCountryside()
{
    using eSpeed = eProgressionSpeedConfigurationType;
    const std::string name = ConfigurationManager::Instance()->GetStringValue(GameConstants::PROGRESSION_SPEED_OPTION, "A");
    const auto speed = MemberNamed<eSpeed>(name, true);
    if (!speed)
        Depembo::LogWarning("Nobody knows how fast \"" + name + "\" is, so things are won at the usual pace");
    // An unknown name gives an empty optional, which also differs from NONE, so the bags stay as
    // they are.
    if (speed != eSpeed::NONE)
        return;
    // The exchange empties the bag while the loop walks the old list, so that what becomes free
    // can't also be won.
    for (auto& [pack, items] : m_FreeAndPackagedDefinitions)
        if (pack == COUNTRYSIDE)
            for (const std::string& id : std::exchange(items.Bagged, {}))
                AddIfNewAndValid(items.Free, id);
}

void WinnableObjectManager::SaveStarterItems()
{
    for (const char* const item : STARTER_ITEMS)
        Give(item);
}

void WinnableObjectManager::InitializeFreeItems()
{
    for (const auto& [name, pack] : m_FreeAndPackagedDefinitions)
        for (const std::string& id : pack.Free)
            SaveManager::Instance()->Save(EnumToAssetName(id), true);
    SaveManager::Instance()->Save();
}

void WinnableObjectManager::LoadWinnableItems()
{
    // The old list goes first, since giving the starter items already asks what is won, and
    // IsRewarded believes this list as well as the saves.
    OwnedItems().clear();
    SaveStarterItems();
    // Gathered before it is kept, or the old list would count as won.
    OwnedItems() = GetFreeAndUnlockedItems();
}

void WinnableObjectManager::RefreshAndReload()
{
    LoadWinnableItems();
    InitializeFreeItems();
}

// What the child owns

std::vector<std::string> WinnableObjectManager::PartsOf(std::string_view itemId) const
{
    // A plain item or a single part comes back as a list of itself, so callers needn't tell the
    // cases apart.
    return GetValue(m_AssetToExceptions, itemId, {std::string(itemId)});
}

bool WinnableObjectManager::IsRewarded(std::string_view itemId) const
{
    // For a plain item either the list or the save will do. A whole goes by the saves alone, and
    // one saved part is enough, be it one of three.
    const std::vector<std::string>& owned = OwnedItems();
    if (!m_AssetToExceptions.contains(itemId) && std::ranges::find(owned, itemId) != owned.end())
        return true;
    return std::ranges::any_of(PartsOf(itemId), [](const std::string& part) { return !part.empty() && IsSaved(part); });
}

// By its id.
bool WinnableObjectManager::IsWon(const std::string& id) const { return IsRewarded(EnumToAssetName(id)); }

void WinnableObjectManager::KeepAsWon(const std::string& itemId)
{
    // A part leads to its whole first, then to all the parts of that: if W consists of P and Q,
    // winning P saves both P and Q.
    for (const std::string& part : PartsOf(GetValue(m_Exceptions, itemId, itemId)))
        SaveManager::Instance()->Save(part, true);
}

void WinnableObjectManager::Give(const std::string& itemId)
{
    // An empty name records nothing, but the finished flag is reckoned anew and the listeners are
    // told all the same.
    if (!itemId.empty())
        KeepAsWon(itemId);
    UpdateIsGameFinished();
    m_OnGiven.Raise();
}

std::string WinnableObjectManager::GiveTutorialPrize()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    std::string prize = saves->Load(GameConstants::FTUX_UNLOCKED_SKIN_Key, "");
    // The saved name shows that the prize was given, so later calls give nothing and answer with
    // the same name.
    if (prize.empty())
    {
        prize = TutorialPrize();
        Give(prize);
        saves->Save(GameConstants::FTUX_UNLOCKED_SKIN_Key, prize);
    }
    *Global::FTUXData::m_UnlockedTrainName = prize;
    return prize;
}

std::vector<std::string> WinnableObjectManager::GetFreeAndUnlockedItems() const
{
    std::vector<std::string> items;
    for (const auto& [name, pack] : m_FreeAndPackagedDefinitions)
    {
        for (const std::string& id : pack.Free)
            AddIfNewAndValid(items, EnumToAssetName(id));
        for (const std::string& id : pack.Bagged)
            if (IsWon(id))
                AddIfNewAndValid(items, EnumToAssetName(id));
    }
    return items;
}

std::vector<std::string> WinnableObjectManager::BaggedItems() const
{
    std::vector<std::string> items;
    for (const auto& [name, pack] : m_FreeAndPackagedDefinitions)
        for (const std::string& id : pack.Bagged)
            if (!IsWon(id))
                AddIfNewAndValid(items, EnumToAssetName(id));
    return items;
}

int WinnableObjectManager::NumberOfUnlockedItems() const
{
    const auto isSaved = [](const std::string& id) { return IsSaved(EnumToAssetName(id)); };
    int count = 0;
    // Each part is a fraction of its item.
    float parts = 0;
    // Three saved parts of a whole of three add about 1 and count as one item; one of them adds
    // 0.33 and counts for nothing.
    for (const auto& [name, pack] : m_FreeAndPackagedDefinitions)
        for (const std::string& id : pack.Bagged)
            if (const std::string item = EnumToAssetName(id); IsSaved(item))
            {
                const auto group = m_Exceptions.find(item);
                if (group == m_Exceptions.end())
                    ++count;
                else
                    parts += 1 / float(m_AssetToExceptions.at(group->second).size());
            }
    // Rounding takes up the error of the float sum. In the usual mode a half goes to the even
    // number: 0.5 gives 0, 1.5 gives 2.
    count += int(std::nearbyint(parts));
    // A blueprint counts by its engine skin, not by its needs.
    count += int(std::ranges::count_if(Blueprints::BlueprintIds(),
                                       [&](const std::string& id) { return isSaved(Blueprints::TrainSkinPerBluePrint(id)); }));
    return count + int(std::ranges::count_if(Blueprints::NonBlueprintItems(), isSaved));
}

void WinnableObjectManager::AddUnlockedItem(const std::string& itemName)
{
    // Takes both ways of writing: an underscore or a lack of small letters means an id, as in
    // CHUFFO_SPOOKY, while BigTop is used as it is.
    const bool isId = itemName.find('_') != std::string::npos || itemName == ToUpper(itemName);
    const std::string item = isId ? EnumToAssetName(itemName) : itemName;
    // Wins nothing itself: an item that isn't recorded as won yet is passed over.
    if (IsRewarded(item))
        AddIfNewAndValid(OwnedItems(), item);
}

void WinnableObjectManager::LoadProgress()
{
    // A blueprint known in memory counts, and the saves aren't read over it.
    if (!m_NextBlueprintToUnlock.empty())
        return;
    m_NextBlueprintToUnlock = SaveManager::Instance()->Load(GameConstants::NEXT_BLUEPRINT_TO_UNLOCK_SAVE_KEY, "");
    m_NextWinnableObjectIndex = SaveManager::Instance()->Load(GameConstants::CURRENT_WINNABLE_OBJECT_INDEX, 0);
    // Saved games of other versions may speak of other blueprints.
    const int count = int(Blueprints::BlueprintsRequirements(m_NextBlueprintToUnlock).size());
    // The index must point at a need: of four needs 0 to 3 pass, and 4 sends blueprint and index
    // back to the start. A blueprint without needs fails, too.
    if (m_NextWinnableObjectIndex >= 0 && m_NextWinnableObjectIndex < count)
        return;
    m_NextBlueprintToUnlock.clear();
    m_NextWinnableObjectIndex = 0;
}

void WinnableObjectManager::SaveProgress()
{
    SaveManager::Instance()->Save(GameConstants::CURRENT_WINNABLE_OBJECT_INDEX, m_NextWinnableObjectIndex);
    SaveManager::Instance()->Save(GameConstants::NEXT_BLUEPRINT_TO_UNLOCK_SAVE_KEY, m_NextBlueprintToUnlock);
}

bool WinnableObjectManager::FindNextWinnableObject(bool setWinnableItem)
{
    LoadProgress();
    // A mere question doesn't leave a finished blueprint behind. Yet without a current blueprint
    // it, too, picks one below and saves that choice.
    if (setWinnableItem && TryIncreasingNextWinnableObjectIndex())
    {
        m_NextBlueprintToUnlock.clear();
        m_NextWinnableObjectIndex = 0;
    }
    const auto isWon = [this](const char* item) { return IsWon(item); };
    // Holds an id in every branch; the bags are listed by asset name, so their first is turned
    // back into one.
    std::string next;
    if (!m_NextBlueprintToUnlock.empty() || FindNextBluePrintToUnlock())
        next = Blueprints::BlueprintsRequirements(m_NextBlueprintToUnlock)[m_NextWinnableObjectIndex];
    else if (const auto left = std::ranges::find_if_not(Blueprints::NonBlueprintItems(), isWon);
             left != Blueprints::NonBlueprintItems().end())
        next = *left;
    // In the end what nobody asks for, such as toys that are new in the game.
    else if (const std::vector<std::string> others = BaggedItems(); !others.empty())
        next = AssetNameToEnum(others.front());
    // With nothing left the former item and reward type stay set, so the answer has to be heeded.
    if (!next.empty() && setWinnableItem)
    {
        m_WinnableItem = EnumToAssetName(next);
        m_RewardType = MemberNamed<eEngineId>(next) ? eRewardType::TRAIN_SKIN : eRewardType::TOY_TRACK;
    }
    return !next.empty();
}

// Passes by what has been won already. True when nothing is left: then the place stays at the last.
bool WinnableObjectManager::TryIncreasingNextWinnableObjectIndex()
{
    const auto needs = Blueprints::BlueprintsRequirements(m_NextBlueprintToUnlock);
    const int last = int(needs.size()) - 1;
    // Stops at the last need, so the index stays valid. With four needs and the first two won it
    // goes from 0 to 2; without needs last is -1 and the loop doesn't start.
    while (m_NextWinnableObjectIndex < last && IsWon(needs[m_NextWinnableObjectIndex]))
        ++m_NextWinnableObjectIndex;
    if (needs.empty() || !IsWon(needs[m_NextWinnableObjectIndex]))
        return false;
    // A need may count as won through a saved part or the owned list alone. Here its own name is
    // saved and listed, too; the last need is left out.
    for (const char* const need : needs.first(last))
    {
        const std::string item = EnumToAssetName(need);
        if (!IsSaved(item))
            SaveManager::Instance()->Save(item, true);
        AddIfNewAndValid(OwnedItems(), item);
    }
    return true;
}

bool WinnableObjectManager::FindNextBluePrintToUnlock()
{
    m_NextBlueprintToUnlock.clear();
    // The lowest level with an open blueprint decides. With level 1 done and two open in level 2,
    // one of those two is drawn and level 3 isn't looked at.
    for (int level = 1; level <= Blueprints::MAX_LEVEL_BY_PACK && m_NextBlueprintToUnlock.empty(); ++level)
    {
        std::vector<std::string> open = Blueprints::BlueprintsOfLevel(level);
        std::erase_if(open, Blueprints::BlueprintRequirementsCompleted);
        if (!open.empty())
            m_NextBlueprintToUnlock = open[GlobalRandom().Int(0, int(open.size()))];
    }
    m_NextWinnableObjectIndex = 0;
    // Some needs of a new blueprint may be won already, so the place moves on before it is saved.
    TryIncreasingNextWinnableObjectIndex();
    SaveProgress();
    return !m_NextBlueprintToUnlock.empty();
}

void WinnableObjectManager::ProgressToNextWinnableObjectIndex(const std::function<void(const std::string&)>& onBlueprintUnlocked)
{
    if (TryIncreasingNextWinnableObjectIndex())
    {
        // Emptied before the callback runs, so the callback may already look for the next
        // blueprint. The check below then keeps the index of that choice, and goes back to 0 if
        // there is none.
        const std::string completed = std::exchange(m_NextBlueprintToUnlock, {});
        if (onBlueprintUnlocked)
            onBlueprintUnlocked(completed);
    }
    if (m_NextBlueprintToUnlock.empty())
        m_NextWinnableObjectIndex = 0;
    SaveProgress();
}

std::string WinnableObjectManager::FindNextBlueprintReward(const std::string& blueprintId)
{
    // Sets the item and its type but gives nothing; recording the win is left to Give.
    m_WinnableItem = EnumToAssetName(Blueprints::TrainSkinPerBluePrint(blueprintId));
    m_RewardType = eRewardType::TRAIN_SKIN;
    return m_WinnableItem;
}

bool WinnableObjectManager::UpdateIsGameFinished()
{
    // Stricter than IsWon: for a need that is part of a whole, all the parts of that whole must be
    // saved.
    const auto isComplete = [&](const std::string& id)
    {
        const std::string item = EnumToAssetName(id);
        const auto group = m_Exceptions.find(item);
        return group == m_Exceptions.end() ? IsSaved(item) : std::ranges::all_of(m_AssetToExceptions.at(group->second), IsSaved);
    };
    const auto isWon = [this](const char* item) { return IsWon(item); };
    const bool isFinished = std::ranges::all_of(Blueprints::NonBlueprintItems(), isWon) &&
                            std::ranges::all_of(Blueprints::BlueprintIds(), [&](const std::string& id)
                                                { return std::ranges::all_of(Blueprints::BlueprintsRequirements(id), isComplete); }) &&
                            BaggedItems().empty();
    // Saved either way, so a finished game becomes unfinished again when something new is in the
    // bags.
    SaveManager::Instance()->Save(IS_GAME_FINISHED_SAVE_KEY, isFinished);
    return isFinished;
}

// Answers with the last result of UpdateIsGameFinished and reckons nothing itself.
bool WinnableObjectManager::IsGameFinished() const { return SaveManager::Instance()->Load(IS_GAME_FINISHED_SAVE_KEY, false); }

void WinnableObjectManager::ResetAllWinnableItemData()
{
    // The flags go down before the owned list is gathered anew. Starter and free items are saved
    // after that, so one that is also in a bag comes back.
    for (const auto& [name, pack] : m_FreeAndPackagedDefinitions)
        for (const std::string& id : pack.Bagged)
            SaveManager::Instance()->Save(EnumToAssetName(id), false);
    m_NextBlueprintToUnlock.clear();
    m_NextWinnableObjectIndex = 0;
    SaveProgress();
    SaveManager::Instance()->Save(IS_GAME_FINISHED_SAVE_KEY, false);
    LoadWinnableItems();
    InitializeFreeItems();
}

// For developers

FreeAndBaggedLists WinnableObjectManager::GetAllPackItems(std::string_view packName) const
{
    const auto pack = std::ranges::find(m_FreeAndPackagedDefinitions, packName, &std::pair<std::string, FreeAndBaggedLists>::first);
    // An unknown pack gives empty lists.
    return pack == m_FreeAndPackagedDefinitions.end() ? FreeAndBaggedLists() : pack->second;
}

void WinnableObjectManager::UnlockBluePrint(std::string_view blueprintId)
{
    // KeepAsWon tells no listeners and leaves the finished flag alone, unlike Give.
    for (const char* const need : Blueprints::BlueprintsRequirements(blueprintId))
        KeepAsWon(EnumToAssetName(need));
    InitializeFreeItems();
}

void WinnableObjectManager::UnlockNextBluprint(std::string_view packId)
{
    // With level 2 reached, the id asked for is that of level 3.
    UnlockBluePrint(Blueprints::MakeId(packId, Blueprints::CurrentBlueprintLevel(packId) + 1));
}

void WinnableObjectManager::UnlockAllWinnableItems()
{
    for (const std::string& id : Blueprints::BlueprintIds())
        UnlockBluePrint(id);
    // The needs of the current blueprint are saved by now, so this steps past it and saves the
    // place; nobody is told.
    ProgressToNextWinnableObjectIndex({});
    for (const char* const item : Blueprints::NonBlueprintItems())
        KeepAsWon(EnumToAssetName(item));
    // Asked for after the loops above, so it holds what they left over. It is a list of its own,
    // which winning doesn't change under the loop.
    for (const std::string& item : BaggedItems())
        KeepAsWon(item);
    UpdateIsGameFinished();
}
}
