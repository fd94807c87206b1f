#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/time/Timer.h"

namespace game
{
class VehicleBase;

// Drives a vehicle freely along the track. Its speed builds up and dies down: with a handle it follows what is asked for, with taps
// each one is a push.
class Player : public SubjectObserver
{
    ENGINE_CLASS(Player, SubjectObserver)

public:
    enum class ePlayerDriveType
    {
        NONE,
        HANDLE,
        TAP,
    };

    ePlayerDriveType PlayerDriveType() const { return m_PlayerDriveType; }
    void SetPlayerDriveType(ePlayerDriveType type);
    Ref<VehicleBase> Vehicle() const { return m_Vehicle; }
    // Units a second; backwards it is negative, and so is the highest speed there.
    float CurrentVelocity() const { return m_CurrentVelocity; }
    void SetCurrentVelocity(float velocity) { m_CurrentVelocity = velocity; }
    float MaxForwardVelocity() const { return m_MaxForwardVelocity; }
    float MaxBackwardVelocity() const { return m_MaxBackwardVelocity; }
    void SetAcceleration(float acceleration) { m_Acceleration = acceleration; }
    // The speed asked for: 1 is as fast as can be, -1 the same backwards.
    void SetTargetVelocityRatio(float ratio);
    void OnTap();
    // Limits and changes of speed are as the scene has them, and it drives as fast as it can.
    void ResetToInitialMaxVelocity();
    // While somebody else asks for speeds.
    bool IsAutoPilotOn() const { return m_IsAutoPilotOn; }
    void SetIsAutoPilotOn(bool isOn) { m_IsAutoPilotOn = isOn; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void UpdateVelocity();
    void FollowHandle();
    void Move();

    ePlayerDriveType m_PlayerDriveType = ePlayerDriveType::HANDLE;
    Ref<VehicleBase> m_Vehicle;
    float m_MaxForwardVelocity = 30, m_MaxBackwardVelocity = -20;
    // Changes of speed in a second.
    float m_Acceleration = 25, m_Deceleration = 50, m_BackwardAcceleration = 25;
    float m_TapAcceleration = 400, m_TapDeceleration = 10;

    std::array<float*, 7> Tuning();
    std::array<float, 7> m_InitialTuning{};

    float m_TargetVelocityRatio = 0;
    float m_CurrentVelocity = 0;
    float m_TotalDistance = 0;
    bool m_IsAutoPilotOn = false;
    // After the last tap it rolls on for a while, then it becomes slower.
    Timer m_TapDecelerationStartTimer{0.5f};
    bool m_TapDecelerationActive = true;
};
}
