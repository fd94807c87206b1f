/*
 * Once the scene starts, sets each player's vehicle on the track path it already has, from where
 * its object stands. The list may hold no empty players.
 */
#include "game/trains/freedrive/PlayerManager.h"

#include "game/trains/driving/VehicleBase.h"
#include "game/trains/freedrive/Player.h"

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
