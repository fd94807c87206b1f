#pragma once

#include "core/state/State.h"

namespace game
{
enum class eStateId
{
    FOLLOW_STATE,
    ZOOM_OUT_STATE,
    MOVE_TO_STATE,
    MOVE_TO_NO_LERP_STATE,
    PIGGY_BACK_STATE,
    DRAG_STATE,
};

// One way in which the free camera can behave.
class CameraState : public State
{
    ENGINE_CLASS(CameraState, State)

public:
    // The camera is carried by something; or it keeps its target in sight on its way.
    virtual bool IsCarried() const { return false; }
    virtual bool KeepsTargetInSight() const { return false; }

protected:
    void OnCreate() override;

private:
    eStateId m_CameraStateId = eStateId::FOLLOW_STATE;
};
}
