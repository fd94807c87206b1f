/*
 * Leads a player through an arrival in two stages. Passing a slow gate arms the stop detector of
 * the same side and starts a short ramp, which OnPhysicsStep carries out by lowering the target
 * speed; reaching the detector ends everything and raises the arrival. Afterwards all detectors
 * are off until ActivateSlowGate is called again.
 */
#include "game/freedrive/AutoPilotZone.h"

#include "game/freedrive/Player.h"
#include "game/track/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(AutoPilotZone, m_SlowVelocityRatio, m_SlowDetector1, m_SlowDetector2, m_StopDetector1, m_StopDetector2, m_DeactivateOnStart,
              m_CheckDirection, &AutoPilotZone::ActivateSlowGate)

void AutoPilotZone::OnStart()
{
    if (m_DeactivateOnStart)
        DeactivateSlowGate();
    DeactivateArrivalZone();
    m_SlowDetector1->m_OnPlayerEnter.AddOnce(this, &AutoPilotZone::OnSlowGate1Enter);
    m_SlowDetector2->m_OnPlayerEnter.AddOnce(this, &AutoPilotZone::OnSlowGate2Enter);
    for (const Ref<PlayerDetector>& stop : {m_StopDetector1, m_StopDetector2})
        stop->m_OnPlayerEnter.AddOnce(this, &AutoPilotZone::StopPlayer);
}

void AutoPilotZone::SetActive(std::initializer_list<Ref<PlayerDetector>> detectors, bool isActive)
{
    for (const Ref<PlayerDetector>& detector : detectors)
        detector->Owner()->SetActive(isActive);
}

void AutoPilotZone::SetTargetVehicle(Ref<VehicleBase> vehicle)
{
    m_StopDetector1->SetTargetVehicle(vehicle);
    m_StopDetector2->SetTargetVehicle(vehicle);
}

void AutoPilotZone::ActivateSlowGate()
{
    SetActive({m_SlowDetector1, m_SlowDetector2}, true);
    m_GateEntered = eGateName::NONE;
}

void AutoPilotZone::EnterGate(Ref<Player> player, eGateName gate)
{
    const bool isFirst = gate == eGateName::GATE1;
    const Ref<PlayerDetector> slow = isFirst ? m_SlowDetector1 : m_SlowDetector2, stop = isFirst ? m_StopDetector1 : m_StopDetector2;
    // Only a heading of more than 90 degrees away from the gate's is turned down. The gates stay
    // on then, so a later vehicle can still use them.
    if (m_CheckDirection && Vector3::Dot(player->Vehicle()->Owner()->Forward(), slow->Owner()->Forward()) < 0)
        return;
    m_GateEntered = gate;
    // With both gates off, the one on the far side can't start the ramp again as the vehicle
    // leaves through it. Only the detector that belongs to this gate is armed.
    DeactivateSlowGate();
    DeactivateArrivalZone();
    SetActive({stop}, true);

    // It becomes slow from the speed that it has. Backwards that is negative, and stays so.
    const float velocity = player->CurrentVelocity();
    m_Player = player;
    m_StartVelocityRatio = velocity >= 0 ? velocity / player->MaxForwardVelocity() : -velocity / player->MaxBackwardVelocity();
    m_CurrentTime = 0;
    m_OnPlayerHitSlowGate.Raise();
}

void AutoPilotZone::OnPhysicsStep()
{
    constexpr float STEP = 0.02f;
    if (!m_Player)
        return;
    m_CurrentTime += STEP;
    if (m_CurrentTime >= TIME_TO_SLOW)
    {
        // The ramp is over, but the autopilot stays on and the last ratio holds until the player
        // is stopped or set free.
        m_Player = nullptr;
        return;
    }
    // The slow ratio takes the sign of the start, so the ramp never passes through zero: from 1 to
    // 0.2 it is at 0.6 after 0.4 seconds, and from -0.5 it goes to -0.2.
    const float slow = std::copysign(m_SlowVelocityRatio, m_StartVelocityRatio);
    m_Player->SetIsAutoPilotOn(true);
    m_Player->SetTargetVelocityRatio(Lerp(m_StartVelocityRatio, slow, m_CurrentTime / TIME_TO_SLOW));
}

void AutoPilotZone::StopAutomaticMouvement(Ref<Player> player)
{
    // Without this the next physics step of a running ramp would switch the autopilot on again.
    m_Player = nullptr;
    player->SetIsAutoPilotOn(false);
}

void AutoPilotZone::StopPlayer(Ref<Player> player)
{
    m_Player = nullptr;
    player->SetTargetVelocityRatio(0);
    player->SetCurrentVelocity(0);
    player->SetIsAutoPilotOn(false);
    DeactivateSlowGate();
    DeactivateArrivalZone();
    // Raised last, so that a handler can activate the gates again without having them switched off
    // behind it. EnterFromGate still tells the gate here.
    m_OnPlayerArrived.Raise(player);
}
}
