/*
 * Counts gears in three numbers that last for a run: collected, confirmed and needed. The
 * confirmed number is what Save writes, so a game that ends between the last gear and its prize
 * resumes one gear short.
 */
#include "game/catalogue/GearCount.h"

#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
struct sCount
{
    int m_Collected = 0, m_Confirmed = 0, m_Needed = GameConstants::GEARS_NEEDED;
};
PerRun<sCount> s_Count;
}

int GearCount::Collected() { return s_Count->m_Collected; }
int GearCount::Confirmed() { return s_Count->m_Confirmed; }
int GearCount::Needed() { return s_Count->m_Needed; }

void GearCount::Add()
{
    ++s_Count->m_Collected;
    // With 5 needed, the fourth gear gives 4 collected and 4 confirmed; the fifth gives 5
    // collected and leaves 4 confirmed.
    if (s_Count->m_Collected < s_Count->m_Needed)
        s_Count->m_Confirmed = s_Count->m_Collected;
}

void GearCount::Set(int count) { s_Count->m_Collected = s_Count->m_Confirmed = count; }

void GearCount::Reset()
{
    Set(0);
    SaveManager::Instance()->Save(GameConstants::GEAR_COLLECTED_SAVE_KEY, 0);
}

void GearCount::StartAnew()
{
    *s_Count = {};
    Save();
}

void GearCount::Load()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    s_Count->m_Needed = saves->Load(GameConstants::GEAR_NEEDED_SAVE_KEY, GameConstants::GEARS_NEEDED);
    const int saved = saves->Load(GameConstants::GEAR_COLLECTED_SAVE_KEY, 0);
    // The needed number has to be loaded before this. A saved 5 of 5 becomes 4, and the smaller
    // number is written back.
    Set(std::min(saved, s_Count->m_Needed - 1));
    if (saved != Collected())
        saves->Save(GameConstants::GEAR_COLLECTED_SAVE_KEY, Collected());
}

void GearCount::Save()
{
    SaveManager::Instance()->Save(GameConstants::GEAR_COLLECTED_SAVE_KEY, Confirmed());
    SaveManager::Instance()->Save(GameConstants::GEAR_NEEDED_SAVE_KEY, Needed());
}
}
