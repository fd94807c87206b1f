/*
 * Sets the player's vehicle at the beginning of a chosen track path on creation. After that
 * nothing drives it until the button calls Accelerate.
 */
#include "game/trains/freedrive/TestControls.h"

#include "game/track/TrackPath.h"
#include "game/trains/driving/VehicleBase.h"
#include "game/trains/freedrive/Player.h"

namespace game
{
ENGINE_FIELDS(TestControls, m_Player, m_InitialTrackPath, &TestControls::Accelerate)

void TestControls::OnCreate() { m_Player->Vehicle()->InitPosition(m_InitialTrackPath, {}); }

// Listed among the fields above so that a button can be bound to it.
void TestControls::Accelerate()
{
    m_Player->SetAcceleration(90);
    m_Player->SetTargetVelocityRatio(1);
}
}
