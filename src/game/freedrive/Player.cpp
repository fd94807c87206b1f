/*
 * Turns a wanted ratio or single taps into a speed, and moves the vehicle by it frame after frame.
 * OnFrame first updates the speed, then moves the vehicle, then lets the tap timer run. With a
 * handle the speed approaches its target; with taps it is pushed up, held until the timer is done
 * and then falls to zero. With neither, it stays as it was last set.
 */
#include "game/freedrive/Player.h"

#include "game/track/VehicleBase.h"

namespace game
{
ENGINE_FIELDS(Player, m_PlayerDriveType, m_Vehicle, m_MaxForwardVelocity, m_MaxBackwardVelocity, m_Acceleration, m_Deceleration,
              m_BackwardAcceleration, m_TapAcceleration, m_TapDeceleration, &Player::OnTap, &Player::SetTargetVelocityRatio)

void Player::OnStart()
{
    Super::OnStart();
    // This has to happen before anybody changes the numbers, since ResetToInitialMaxVelocity
    // brings back what is recorded here.
    std::ranges::transform(Tuning(), m_InitialTuning.begin(), [](const float* number) { return *number; });
    m_TapDecelerationStartTimer.m_IsHandlingPauseManager = true;
    m_TapDecelerationStartTimer.m_OnDone = [this] { m_TapDecelerationActive = true; };
}

// The order ties each number to its slot in m_InitialTuning. Another number needs a larger size
// here and there alike.
std::array<float*, 7> Player::Tuning()
{
    return {&m_MaxForwardVelocity,   &m_MaxBackwardVelocity, &m_Acceleration,   &m_Deceleration,
            &m_BackwardAcceleration, &m_TapAcceleration,     &m_TapDeceleration};
}

// The current speed and the drive type are left alone, so with a handle the vehicle gathers speed
// as usual.
void Player::ResetToInitialMaxVelocity()
{
    for (std::size_t i = 0; i < m_InitialTuning.size(); ++i)
        *Tuning()[i] = m_InitialTuning[i];
    SetTargetVelocityRatio(1);
    m_TapDecelerationActive = false;
}

void Player::SetPlayerDriveType(ePlayerDriveType type)
{
    m_PlayerDriveType = type;
    m_TapDecelerationActive = false;
    // Stopped, the timer cannot switch on the slowing for a drive type without taps. For taps it
    // is started only if it is not yet started, so setting the same type again does not prolong
    // the wait.
    if (type != ePlayerDriveType::TAP)
        m_TapDecelerationStartTimer.Stop();
    else if (!m_TapDecelerationStartTimer.IsStarted())
        m_TapDecelerationStartTimer.Start();
}

// A ratio of 1.5 counts as 1, which keeps the target within the two limits.
void Player::SetTargetVelocityRatio(float ratio) { m_TargetVelocityRatio = std::clamp(ratio, -1.0f, 1.0f); }

void Player::OnTap()
{
    if (m_PlayerDriveType != ePlayerDriveType::TAP)
        return;
    m_TapDecelerationActive = false;
    m_TapDecelerationStartTimer.Start();
    // The push depends on the length of the frame. With 400 and a frame of 0.02 seconds it is 8,
    // so 10 becomes 18, while 25 would become 33 and is held at 30.
    m_CurrentVelocity = std::min(m_CurrentVelocity + m_TapAcceleration * FrameTime(), m_MaxForwardVelocity);
}

void Player::OnFrame()
{
    if (!m_Vehicle)
        return;
    UpdateVelocity();
    if (m_CurrentVelocity != 0)
        Move();
    // Runs after the speed has been updated, so slowing that it switches on begins with the next
    // frame.
    m_TapDecelerationStartTimer.Update();
}

// The tap branch ends at zero, and a speed below zero goes there at once.
void Player::UpdateVelocity()
{
    if (m_PlayerDriveType == ePlayerDriveType::HANDLE)
        FollowHandle();
    else if (m_PlayerDriveType == ePlayerDriveType::TAP && m_TapDecelerationActive)
        m_CurrentVelocity = std::max(m_CurrentVelocity - m_TapDeceleration * FrameTime(), 0.0f);
}

void Player::FollowHandle()
{
    // The backward limit is negative, hence the minus: with -20 and a ratio of -0.5 the target is
    // -10.
    const float target =
        m_TargetVelocityRatio >= 0 ? m_MaxForwardVelocity * m_TargetVelocityRatio : -m_MaxBackwardVelocity * m_TargetVelocityRatio;
    // The vehicle's direction decides, not the sign of the target. From a stand while still facing
    // forwards, the first step backwards uses the deceleration of 50, a change of 1 in 0.02
    // seconds; once turned round it uses 25, a change of 0.5.
    const float slowDown = m_Vehicle->IsGoingBackwards() ? m_BackwardAcceleration : m_Deceleration;
    m_CurrentVelocity = MoveTowards(m_CurrentVelocity, target, (m_CurrentVelocity < target ? m_Acceleration : slowDown) * FrameTime());
    // Standing, it keeps its direction.
    if (m_CurrentVelocity != 0 && m_Vehicle->IsGoingBackwards() != (m_CurrentVelocity < 0))
        m_Vehicle->SetGoingBackwards(m_CurrentVelocity < 0);
}

void Player::Move()
{
    float distance = m_CurrentVelocity * FrameTime();
    const float reached = m_TotalDistance + distance;
    // Back at its beginning it counts anew.
    if (reached < 0)
        distance = reached;
    // The sum is held at zero or above.
    m_TotalDistance = std::max(reached, 0.0f);
    m_Vehicle->MoveBy(distance);
}
}
