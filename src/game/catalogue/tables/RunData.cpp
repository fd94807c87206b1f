/*
 * Keeps two flags for the run, one backed by the save and one in memory alone. The saved one is
 * loaded when first asked for, and each change is written to memory and save together.
 */
#include "game/catalogue/tables/RunData.h"

#include "game/catalogue/GameConstants.h"
#include "persistence/saving/SaveManager.h"

namespace game::Global
{
namespace
{
PerRun<std::optional<bool>> s_CanSpawnARChest;
PerRun<bool> s_IsPlayingGearCollectionSequence;
}

bool ARHelper::CanSpawnARChest()
{
    // An empty optional means not loaded yet, which a plain bool could not tell from a stored
    // false.
    if (!*s_CanSpawnARChest)
        *s_CanSpawnARChest = SaveManager::Instance()->Load(GameConstants::CAN_SPAWN_AR_CHEST_KEY, true);
    return **s_CanSpawnARChest;
}
void ARHelper::SetCanSpawnARChest(bool canSpawn)
{
    *s_CanSpawnARChest = canSpawn;
    SaveManager::Instance()->Save(GameConstants::CAN_SPAWN_AR_CHEST_KEY, canSpawn);
}

bool GearPayoffHelper::IsPlayingGearCollectionSequence() { return *s_IsPlayingGearCollectionSequence; }
void GearPayoffHelper::SetIsPlayingGearCollectionSequence(bool isPlaying) { *s_IsPlayingGearCollectionSequence = isPlaying; }
}
