#pragma once

#include "game/freedrive/CameraState.h"

namespace game
{
class DragState;

// Chases the player's vehicle, always from the same side. When it has caught up, a finger takes the camera away.
class FollowState : public CameraState
{
    ENGINE_CLASS(FollowState, CameraState)

public:
    // It comes to be so far away.
    void SetTargetDistance(float distance) { m_TargetDistance = distance; }

    void OnBegin() override;
    void OnEnd() override;
    void UpdateState() override;
    void LateUpdateState() override { AimAtTarget(); }

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void OnDragBegin();
    void AimAtTarget();

    // Without one it is the first player's vehicle.
    Ref<SceneObject> m_Target;
    Vector3 m_FollowRotation;
    float m_FollowDistance = 0;
    float m_FollowDistanceLerpVelocityMultiplier = 3;

    float m_TargetDistance = 0;
};
}
