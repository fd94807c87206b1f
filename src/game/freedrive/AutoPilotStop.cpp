/*
 * Ignores colliders whose owner has no Player; otherwise zeroes both speed and target before
 * raising the event.
 */
#include "game/freedrive/AutoPilotStop.h"

#include "game/freedrive/Player.h"

namespace game
{
ENGINE_FIELDS(AutoPilotStop)

void AutoPilotStop::OnTriggerEnter(Ref<Collider> other)
{
    const Ref<Player> player = other->Owner()->Get<Player>();
    if (!player)
        return;
    player->SetCurrentVelocity(0);
    player->SetTargetVelocityRatio(0);
    m_OnPlayerStop.Raise(player);
}
}
