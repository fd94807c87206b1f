/*
 * Swings its object with the motion of the car. In each late frame Measure compares the car's pose
 * with the stored one and gives a lean and a nod to aim for; two damped springs then follow these,
 * and their angles become the object's rotation. Off the track both aims are 0, so it swings back
 * upright.
 */
#include "game/trains/looks/TrainSway.h"

#include "game/trains/driving/BasicTrain.h"

namespace game
{
ENGINE_FIELDS(TrainSway, m_Train)

void TrainSway::sSpring::Follow(float target, float seconds)
{
    constexpr float STIFFNESS = 130, DAMPING = 13;
    // The speed changes first and the angle then uses the new speed, which keeps the spring
    // steadier than the other order.
    m_Speed += ((target - m_Angle) * STIFFNESS - m_Speed * DAMPING) * seconds;
    m_Angle += m_Speed * seconds;
}

void TrainSway::OnLateFrame()
{
    // Longer frames would set the springs dancing.
    constexpr float LONGEST_FRAME = 0.05f;
    const float seconds = std::min(FrameTime(), LONGEST_FRAME);
    // Measure divides by the frame time, so a frame without length must end here.
    if (seconds <= 0)
        return;
    float lean = 0, nod = 0;
    Measure(lean, nod);
    m_Lean.Follow(lean, seconds);
    m_Nod.Follow(nod, seconds);
    Owner()->SetLocalAngles({m_Nod.m_Angle, 0, m_Lean.m_Angle});
}

// In degrees: to the side for how fast it turns, and back for how fast it gets faster.
void TrainSway::Measure(float& lean, float& nod)
{
    constexpr float LEAN = 0.025f, MOST_LEAN = 7, NOD = 0.7f, MOST_NOD = 5;
    const sPose last = std::exchange(m_Pose, {m_Train->Owner()->Position(), m_Train->Owner()->Rotation()});
    // The first frame on a track only stores the pose: a step from wherever the car was before
    // would look like a huge speed.
    const bool isOnTrack = m_Train->CurrentTrackPath() && std::exchange(m_IsKnown, true);
    if (!isOnTrack)
    {
        m_IsKnown = bool(m_Train->CurrentTrackPath());
        m_Speed = 0;
        return;
    }
    const Quaternion back = last.m_Rotation.Inverse();
    const float speed = (back * (m_Pose.m_Position - last.m_Position)).z / FrameTime();
    const Vector3 ahead = back * (m_Pose.m_Rotation * Vector3{0, 0, 1});
    const float turning = Vector2::SignedAngle({ahead.x, ahead.z}, {0, 1}) / FrameTime();
    // Turning at 100 degrees a second leans it by 2.5 degrees; from 280 on it stays at 7.
    lean = std::clamp(-turning * LEAN, -MOST_LEAN, MOST_LEAN);
    nod = std::clamp(-(speed - std::exchange(m_Speed, speed)) / FrameTime() * NOD, -MOST_NOD, MOST_NOD);
}
}
