/*
 * At the start, puts the vehicle of each listed player on its current path, at the position its
 * object has in the scene. Every entry needs a vehicle.
 */
#include "game/freedrive/PlayerManager.h"

#include "game/freedrive/Player.h"
#include "game/track/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(PlayerManager, m_Players)

void PlayerManager::OnStart()
{
    Super::OnStart();
    for (const Ref<Player>& player : m_Players)
        player->Vehicle()->InitPosition(player->Vehicle()->CurrentTrackPath(), player->Vehicle()->Owner()->Position());
}
}
