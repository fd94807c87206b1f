/*
 * Turns colliders that enter and leave a zone into events about a player. With a target vehicle
 * set, entering counts for that vehicle alone, and it stands for the first player. Without one,
 * FindPlayer decides, as it does for leaving in both cases.
 */
#include "game/freedrive/PlayerDetector.h"

#include "game/freedrive/Player.h"
#include "game/freedrive/PlayerManager.h"
#include "game/track/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(PlayerDetector, m_CanDetectOtherVehicles)

void PlayerDetector::OnTriggerEnter(Ref<Collider> other)
{
    // This may be empty, and then it does not match a target vehicle.
    const Ref<VehicleBase> vehicle = other->Owner()->GetAbove<VehicleBase>();
    const Ref<Player> player = !m_TargetVehicle             ? FindPlayer(other)
                               : vehicle == m_TargetVehicle ? PlayerManager::Instance()->FirstPlayer()
                                                            : Ref<Player>();
    if (player)
        m_OnPlayerEnter.Raise(player);
}

void PlayerDetector::OnTriggerExit(Ref<Collider> other)
{
    if (const Ref<Player> player = FindPlayer(other))
        m_OnPlayerExit.Raise(player);
}

// A Player on the collider's own object comes first. Otherwise a vehicle above it counts as the
// first player's if the flag allows it. FirstPlayer reads with at(0), so it throws when there are
// no players.
Ref<Player> PlayerDetector::FindPlayer(Ref<Collider> other) const
{
    if (const Ref<Player> player = other->Owner()->Get<Player>())
        return player;
    return m_CanDetectOtherVehicles && other->Owner()->GetAbove<VehicleBase>() ? PlayerManager::Instance()->FirstPlayer() : Ref<Player>();
}
}
