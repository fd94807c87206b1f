#pragma once

#include "engine/Engine.h"

namespace game
{
enum class eDimension
{
    WIDTH,
    HEIGHT,
};

// Which shapes of screens the game fills. On others it leaves bars.
class CameraAspect : public Asset
{
    ENGINE_CLASS(CameraAspect, Asset)

public:
    static constexpr float DEFAULT_CAMERA_WIDTH = 768;

    // Width by height, the smaller first.
    std::pair<float, float> Get() const;
    // What a fit keeps.
    eDimension FitTo() const { return m_FitTo; }
    // Whether cameras show so many units from side to side, wherever the screen's height allows it.
    bool ChangeOrthographicSize() const { return m_ChangeOrthographicSize; }
    float FixedCameraWidth() const { return m_FixedCameraWidth; }

private:
    bool m_ChangeOrthographicSize = true;
    Vector2 m_ScreenSizeTallest{1, 1}, m_ScreenSizeWidest{1, 1};
    eDimension m_FitTo = eDimension::WIDTH;
    float m_FixedCameraWidth = DEFAULT_CAMERA_WIDTH;
};
}
