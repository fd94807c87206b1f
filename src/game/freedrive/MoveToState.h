#pragma once

#include "game/freedrive/CameraState.h"
#include "game/freedrive/CameraTarget.h"

namespace game
{
// Flies to a place, such as a point of interest, and stays there.
class MoveToState : public CameraState
{
    ENGINE_CLASS(MoveToState, CameraState)

public:
    const CameraTarget& GetCameraTarget() const { return m_CameraTarget; }
    // Before it begins.
    void SetCameraTarget(const CameraTarget& target) { m_CameraTarget = target; }

    void OnBegin() override;

private:
    CameraTarget m_CameraTarget;
};

// The same, and looks at its target all the way.
class MoveToNoLerpState : public MoveToState
{
    ENGINE_CLASS(MoveToNoLerpState, MoveToState)

public:
    bool KeepsTargetInSight() const override { return true; }
    void OnBegin() override;
    void OnEnd() override;
};
}
