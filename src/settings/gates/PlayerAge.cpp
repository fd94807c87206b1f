#include "settings/gates/PlayerAge.h"

#include "engine/Engine.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
PerRun<int> s_AdulthoodAge([] { return 14; });
}

int& PlayerAge::AdulthoodAge() { return *s_AdulthoodAge; }

bool PlayerAge::IsUnderage()
{
    const int year = ToLocal(World::Current().GetClock().Utc()).tm_year + 1900;
    return year - SaveManager::Instance()->Load("BIRTHYEAR", year) < AdulthoodAge();
}

void PlayerAge::UpdateUnderageStatus() { SaveManager::Instance()->Save("UNDERAGE", IsUnderage()); }
}
