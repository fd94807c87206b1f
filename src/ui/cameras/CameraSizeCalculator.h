#pragma once

#include "engine/render/Camera.h"
#include "ui/cameras/CameraAspect.h"

namespace game
{
// Fits cameras to the screen: on one that is wider than the game is made for, bars appear at the sides, on one that is taller,
// above and below.
class CameraSizeCalculator
{
public:
    static constexpr const char* CAMERA_ASPECT_PATH = "Templates/Cameras/CameraAspect";

    // Limits of its own in place of the app's.
    explicit CameraSizeCalculator(Ref<CameraAspect> limits = {}) : m_AspectLimits(limits) {}

    // For the screen as it is now. Without limits nothing is ever fitted.
    void CalculateAspect();
    void ApplyAspect(Ref<Camera> camera) const;

private:
    void LeaveBarsAtTheSides(Vector2 screen);
    void LeaveBarsAboveAndBelow(Vector2 screen);

    Ref<CameraAspect> m_AspectLimits;
    // None where a fit leaves it alone.
    std::optional<float> m_OrthographicSize;
    float m_AspectRatio = 1;
    Rect m_ViewPort{0, 0, 1, 1};
};
}
