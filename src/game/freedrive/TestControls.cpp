#include "game/freedrive/TestControls.h"

#include "game/freedrive/CameraContext.h"
#include "game/freedrive/Player.h"
#include "game/track/TrackPath.h"
#include "game/track/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(TestControls, m_Player, m_InitialTrackPath, m_CameraContext, m_GoButton)

void TestControls::OnCreate() { m_Player->Vehicle()->InitPosition(m_InitialTrackPath, {}); }

void TestControls::OnStart()
{
    m_CameraContext->SetCurrentState("FOLLOW_STATE");
    m_GoButton->Clicked.Add(this, &TestControls::Accelerate);
}

void TestControls::Accelerate()
{
    constexpr float ONE_TILE = 1;
    m_Player->SetAcceleration(90);
    // Out of a siding it goes backwards.
    const auto ahead = m_Player->Vehicle()->GetAheadPosition(ONE_TILE);
    m_Player->SetTargetVelocityRatio(ahead && ahead->m_IsEnd ? -1 : 1);
    // The finger on the button has touched the landscape, too, which let the camera go.
    m_CameraContext->SetCurrentState("FOLLOW_STATE");
}
}
