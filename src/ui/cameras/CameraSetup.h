#pragma once

#include "engine/Engine.h"

namespace game
{
// Lets the child touch what the camera beside it sees.
class CameraSetup : public Component
{
    ENGINE_CLASS(CameraSetup, Component)

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    bool m_AddToTouchManager = false;
};
}
