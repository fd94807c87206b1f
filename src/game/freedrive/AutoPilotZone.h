#pragma once

#include "game/freedrive/PlayerDetector.h"

namespace game
{
// Brings a vehicle to a stop at a station. From either side it first passes a gate, where it becomes slow, and then a detector, where
// it stands. One arrival, and the zone is switched off.
class AutoPilotZone : public Component
{
    ENGINE_CLASS(AutoPilotZone, Component)

public:
    enum class eGateName
    {
        NONE,
        GATE1,
        GATE2,
    };

    // Add handlers with AddOnce.
    Event<Ref<Player>> m_OnPlayerArrived;
    Event<> m_OnPlayerHitSlowGate;

    // Waits for a vehicle.
    void ActivateSlowGate();
    void DeactivateSlowGate() { SetActive({m_SlowDetector1, m_SlowDetector2}, false); }
    void DeactivateArrivalZone() { SetActive({m_StopDetector1, m_StopDetector2}, false); }
    // Only this one is stopped.
    void SetTargetVehicle(Ref<VehicleBase> vehicle);
    // The player has the say again, and keeps the speed that was asked for last.
    void StopAutomaticMouvement(Ref<Player> player);
    // Through which somebody has come since it was switched on.
    eGateName EnterFromGate() const { return m_GateEntered; }

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    // Seconds.
    static constexpr float TIME_TO_SLOW = 0.8f;

    static void SetActive(std::initializer_list<Ref<PlayerDetector>> detectors, bool isActive);
    void OnSlowGate1Enter(Ref<Player> player) { EnterGate(player, eGateName::GATE1); }
    void OnSlowGate2Enter(Ref<Player> player) { EnterGate(player, eGateName::GATE2); }
    void EnterGate(Ref<Player> player, eGateName gate);
    void StopPlayer(Ref<Player> player);

    // The speed with which it arrives, as a part of the highest.
    float m_SlowVelocityRatio = 0.2f;
    Ref<PlayerDetector> m_SlowDetector1, m_SlowDetector2, m_StopDetector1, m_StopDetector2;
    bool m_DeactivateOnStart = true;
    // A gate counts only for vehicles that head where it looks.
    bool m_CheckDirection = false;

    eGateName m_GateEntered = eGateName::NONE;
    // While it becomes slow.
    Ref<Player> m_Player;
    float m_StartVelocityRatio = 1;
    float m_CurrentTime = 0;
};
}
