#pragma once

#include "engine/Engine.h"
#include "engine/physics/Collider.h"

namespace game
{
class Player;
class VehicleBase;

// A zone that notices a player's vehicle.
class PlayerDetector : public Component
{
    ENGINE_CLASS(PlayerDetector, Component)

public:
    // Add handlers with AddOnce.
    Event<Ref<Player>> m_OnPlayerEnter, m_OnPlayerExit;

    // Only this one counts when it comes.
    void SetTargetVehicle(Ref<VehicleBase> vehicle) { m_TargetVehicle = vehicle; }

protected:
    void OnTriggerEnter(Ref<Collider> other) override;
    void OnTriggerExit(Ref<Collider> other) override;

private:
    Ref<Player> FindPlayer(Ref<Collider> other) const;

    // Any vehicle counts as the first player's.
    bool m_CanDetectOtherVehicles = false;

    Ref<VehicleBase> m_TargetVehicle;
};
}
