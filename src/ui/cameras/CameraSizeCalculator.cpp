/*
 * CalculateAspect works out an aspect, a viewport and perhaps a half height for the screen, and
 * ApplyAspect copies them onto a camera, so calculating comes first.
 */
#include "ui/cameras/CameraSizeCalculator.h"

#include "engine/render/Screen.h"

namespace game
{
void CameraSizeCalculator::CalculateAspect()
{
    if (!m_AspectLimits)
        m_AspectLimits = Load<CameraAspect>(CAMERA_ASPECT_PATH);
    m_OrthographicSize.reset();
    if (!m_AspectLimits)
        return;
    m_ViewPort = {0, 0, 1, 1};
    const Vector2 screen{float(Screen::Width()), float(Screen::HEIGHT)};
    const float shape = screen.x / screen.y;
    const auto [tallest, widest] = m_AspectLimits->Get();
    m_AspectRatio = std::clamp(shape, tallest, widest);
    // Between the limits either way gives a full viewport, and the choice just decides whether the
    // half height may change.
    if (m_AspectLimits->FitTo() == eDimension::WIDTH ? shape > widest : shape >= tallest)
        LeaveBarsAtTheSides(screen);
    else
        LeaveBarsAboveAndBelow(screen);
}

void CameraSizeCalculator::LeaveBarsAtTheSides(Vector2 screen)
{
    // Shape 1 with a limit of 0.75 gives a width of 0.75 and an x of 0.125.
    m_ViewPort.width = m_AspectRatio * screen.y / screen.x;
    m_ViewPort.x = (1 - m_ViewPort.width) / 2;
}

void CameraSizeCalculator::LeaveBarsAboveAndBelow(Vector2 screen)
{
    // 768 units at an aspect of 0.75 are 1024 high, so the half height is 512.
    if (m_AspectLimits->ChangeOrthographicSize())
        m_OrthographicSize = m_AspectLimits->FixedCameraWidth() / m_AspectRatio / 2;
    m_ViewPort.height = screen.x / m_AspectRatio / screen.y;
    m_ViewPort.y = (1 - m_ViewPort.height) / 2;
}

void CameraSizeCalculator::ApplyAspect(Ref<Camera> camera) const
{
    if (!m_AspectLimits)
        return;
    if (m_OrthographicSize)
        camera->SetHalfHeight(*m_OrthographicSize);
    camera->SetAspect(m_AspectRatio);
    camera->SetViewport(m_ViewPort);
}
}
