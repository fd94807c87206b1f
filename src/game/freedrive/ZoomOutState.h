#pragma once

#include "game/freedrive/CameraState.h"

namespace game
{
// Shows everything from a fixed place.
class ZoomOutState : public CameraState
{
    ENGINE_CLASS(ZoomOutState, CameraState)

public:
    void OnBegin() override;

private:
    Ref<SceneObject> m_ZoomOutPosition, m_ZoomOutLookAtTarget;
};
}
