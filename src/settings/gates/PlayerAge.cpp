/*
 * Keeps the year of birth in the save and derives from it whether the player is below the adult
 * age, a flag that is saved beside it and renewed by UpdateUnderageStatus.
 */
#include "settings/gates/PlayerAge.h"

#include "engine/Engine.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
constexpr const char *YEAR_KEY = "BIRTHYEAR", *UNDERAGE_KEY = "UNDERAGE";

PerRun<int> s_AdulthoodAge([] { return 14; });
}

int& PlayerAge::AdulthoodAge() { return *s_AdulthoodAge; }

bool PlayerAge::IsUnderage()
{
    const int year = ToLocal(World::Current().GetClock().Utc()).tm_year + 1900;
    // Without a saved year the difference is 0, which is below 14. In 2024 a birth year of 2010
    // gives 14 and counts as grown up, whatever the month.
    return year - SaveManager::Instance()->Load(YEAR_KEY, year) < AdulthoodAge();
}

void PlayerAge::UpdateUnderageStatus() { SaveManager::Instance()->Save(UNDERAGE_KEY, IsUnderage()); }

bool PlayerAge::IsKnown() { return SaveManager::Instance()->ContainsKey(YEAR_KEY); }

void PlayerAge::SaveYearOfBirth(int year)
{
    SaveManager::Instance()->Save(YEAR_KEY, year);
    UpdateUnderageStatus();
}

void PlayerAge::Forget()
{
    for (const char* const key : {YEAR_KEY, UNDERAGE_KEY})
        SaveManager::Instance()->Remove(key);
}
}
