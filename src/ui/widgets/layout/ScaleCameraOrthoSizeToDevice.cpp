/*
 * Sets the half height of the linked camera once, at creation, by the shape of the screen.
 */
#include "ui/widgets/layout/ScaleCameraOrthoSizeToDevice.h"

#include "engine/render/Camera.h"
#include "ui/widgets/layout/ScaleToDevice.h"

namespace game
{
ENGINE_FIELDS(ScaleCameraOrthoSizeToDevice, m_CameraToScale, m_4x3Size, m_16x9Size)

void ScaleCameraOrthoSizeToDevice::OnCreate()
{
    using enum ScaleToDevice::eScreenRatio;
    if (!m_CameraToScale)
        return LogError("Camera to scale is not linked!!!!");
    // Screens of 3:2 share the size for 4:3; those neither named here nor left alone get the one
    // for 16:9.
    const auto ratio = ScaleToDevice::ScreenRatio();
    if (ratio != iPhone_X)
        m_CameraToScale->SetHalfHeight(ratio == iPhone_3_2 || ratio == iPad_4_3 ? m_4x3Size : m_16x9Size);
}
}
