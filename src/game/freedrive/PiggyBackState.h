/*
 * A camera state for riding along on an object: its target is set beforehand, handed to the camera
 * manager at the beginning and withdrawn at the end.
 */
#pragma once

#include "game/freedrive/CameraState.h"
#include "game/freedrive/CameraTarget.h"

namespace game
{
// Rides along on something that moves.
class PiggyBackState : public CameraState
{
    ENGINE_CLASS(PiggyBackState, CameraState)

public:
    // Before it begins.
    void SetCameraTarget(const CameraTarget& target) { m_CameraTarget = target; }

    bool IsCarried() const override { return true; }
    void OnBegin() override;
    void OnEnd() override;

private:
    // Read when the state begins, so a target that is set later counts from the next beginning.
    CameraTarget m_CameraTarget;
};
}
