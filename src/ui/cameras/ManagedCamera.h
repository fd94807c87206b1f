#pragma once

#include "engine/Engine.h"

namespace game
{
// Makes the camera beside it known to the whole app, under a name.
class ManagedCamera : public Component
{
    ENGINE_CLASS(ManagedCamera, Component)

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    std::string m_CameraName;
    // Not when another had the name before; that one keeps it.
    bool m_IsRegistered = false;
};
}
