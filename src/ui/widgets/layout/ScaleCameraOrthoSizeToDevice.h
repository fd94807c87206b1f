#pragma once

#include "engine/Engine.h"

namespace engine
{
class Camera;
}

namespace game
{
// How much an orthographic camera sees on tablets and on phones. On the widest screens it keeps what it has.
class ScaleCameraOrthoSizeToDevice : public Component
{
    ENGINE_CLASS(ScaleCameraOrthoSizeToDevice, Component)

protected:
    void OnCreate() override;

private:
    Ref<Camera> m_CameraToScale;
    float m_4x3Size = 152, m_16x9Size = 189.5f;
};
}
