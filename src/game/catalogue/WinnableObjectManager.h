#pragma once

#include "core/singletons/Singleton.h"
#include "game/catalogue/GameEnums.h"
#include "game/catalogue/OwnedItems.h"

namespace game
{
// What one pack of the game gives: items that are there from the start, and items that are won. By their ids, such as
// "STANDARD_LOOP_VERTICAL".
struct FreeAndBaggedLists
{
    std::vector<std::string> Free, Bagged;
    ENGINE_RECORD(Free, Bagged)
};

// Knows what the child owns, and decides what the surprise bag gives next: what one blueprint needs after the other, chosen
// level by level among all worlds, and in the end the skins that belong to no blueprint.
//
// An item counts as unlocked once its asset name, such as "StandardLoopVertical", is saved as such. Lists are kept by these names.
class WinnableObjectManager : public Singleton<WinnableObjectManager>
{
public:
    static constexpr const char* JSON_PATH = "Configs/FreeAndEarnableItems";

    // The child has won something, or begins with it.
    Event<> m_OnGiven;

    WinnableObjectManager();
    void Initialize() override;

    // Gives the child the pieces to begin with, and gathers anew what it owns.
    void LoadWinnableItems();
    // The same, and saves all free items as unlocked.
    void RefreshAndReload();

    // What is free or won.
    const std::vector<std::string>& FreeAndUnlockedItems() const { return OwnedItems(); }
    bool IsRewarded(std::string_view itemId) const;
    // Saves a prize, with all its parts, or all parts of what it is a part of.
    void Give(const std::string& itemId);
    // The engine of the tutorial: the same one, however often that is played. Its name.
    std::string GiveTutorialPrize();
    // What can still be won in packs.
    std::vector<std::string> BaggedItems() const;
    // Of those that had to be won. The parts of one item count together.
    int NumberOfUnlockedItems() const;
    // Puts a won item on the list, once. Takes its id too.
    void AddUnlockedItem(const std::string& itemName);

    // Some items have several parts, which are won together: from a part to its group, and from a group to its parts.
    const std::map<std::string, std::string, std::less<>>& Exceptions() const { return m_Exceptions; }
    const std::map<std::string, std::vector<std::string>, std::less<>>& AssetToExceptions() const { return m_AssetToExceptions; }

    // Whether anything is left to be won. When asked to, it also decides what the next bag holds; that stays the same until it is won.
    bool FindNextWinnableObject(bool setWinnableItem);
    // The skin that a completed blueprint gives. The next bag holds it.
    std::string FindNextBlueprintReward(const std::string& blueprintId);
    // Goes on after an item was won and shown. Tells which blueprint has all that it needs now, if one has.
    void ProgressToNextWinnableObjectIndex(const std::function<void(const std::string& blueprintId)>& onBlueprintUnlocked);

    // What the next bag holds, by its asset name.
    const std::string& WinnableItem() const { return m_WinnableItem; }
    void SetWinnableItem(std::string item) { m_WinnableItem = std::move(item); }
    eRewardType RewardType() const { return m_RewardType; }
    void SetRewardType(eRewardType type) { m_RewardType = type; }
    // Whether the bag on its way to the collection is the prize of a completed blueprint.
    bool IsWinningBlueprintReward() const { return m_IsWinningBlueprintReward; }
    void SetIsWinningBlueprintReward(bool isWinning) { m_IsWinningBlueprintReward = isWinning; }
    // The blueprint that is being filled, and the place in the list of what it needs.
    const std::string& NextBlueprintToUnlock() const { return m_NextBlueprintToUnlock; }

    // Whether nothing is left to be won. The answer is saved.
    bool UpdateIsGameFinished();
    bool IsGameFinished() const;

    void ResetAllWinnableItemData();

    // For developers, who want to see a later stage of the game: nothing in the game itself calls these. Each saves what it gives.

    // None for a name that is none of a pack.
    FreeAndBaggedLists GetAllPackItems(std::string_view packName) const;
    // All that the next booklet of a pack needs.
    void UnlockNextBluprint(std::string_view packId);
    // All that comes out of bags.
    void UnlockAllWinnableItems();

private:
    void FreeCountryside();
    void KeepAsWon(const std::string& itemId);
    void UnlockBluePrint(std::string_view blueprintId);
    void SaveStarterItems();
    void InitializeFreeItems();
    // The parts of an item that is named as a whole; else the item itself.
    std::vector<std::string> PartsOf(std::string_view itemId) const;
    std::vector<std::string> GetFreeAndUnlockedItems() const;
    bool IsWon(const std::string& id) const;
    bool TryIncreasingNextWinnableObjectIndex();
    bool FindNextBluePrintToUnlock();
    void LoadProgress();
    void SaveProgress();

    // By the names of the packs, in their order.
    std::vector<std::pair<std::string, FreeAndBaggedLists>> m_FreeAndPackagedDefinitions;
    std::map<std::string, std::string, std::less<>> m_Exceptions;
    std::map<std::string, std::vector<std::string>, std::less<>> m_AssetToExceptions;

    eRewardType m_RewardType = eRewardType::NONE;
    std::string m_WinnableItem;
    bool m_IsWinningBlueprintReward = false;
    std::string m_NextBlueprintToUnlock;
    int m_NextWinnableObjectIndex = 0;
};
}
