#pragma once

#include "core/singletons/Singleton.h"

namespace game
{
// What one pack of the game gives: items that are there from the start, and items that are won. By their ids, such as
// "STANDARD_LOOP_VERTICAL".
struct FreeAndBaggedLists
{
    std::vector<std::string> Free, Bagged;
    ENGINE_RECORD(Free, Bagged)
};

// Knows what the child owns. An item counts as owned once its asset name, such as "StandardLoopVertical", is saved as such.
class WinnableObjectManager : public Singleton<WinnableObjectManager>
{
public:
    static constexpr const char* JSON_PATH = "Configs/FreeAndEarnableItems";

    void Initialize() override;

    // Gives the child the pieces to begin with, and counts anew.
    void LoadWinnableItems();
    // By their asset names.
    const std::vector<std::string>& FreeAndUnlockedItems() const { return m_FreeAndUnlockedItems; }
    // Of those that had to be won.
    int NumberOfUnlockedItems() const;

    // Whether nothing is left to be won. The answer is saved.
    bool UpdateIsGameFinished();
    bool IsGameFinished() const;

    void ResetAllWinnableItemData();

private:
    std::map<std::string, FreeAndBaggedLists> m_Packs;
    std::vector<std::string> m_FreeAndUnlockedItems;
};
}
