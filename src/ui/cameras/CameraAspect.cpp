/*
 * Divides width by height and sorts the results: 3 by 4 and 9 by 16 give 0.5625 and 0.75.
 */
#include "ui/cameras/CameraAspect.h"

namespace game
{
ENGINE_FIELDS(CameraAspect, m_ChangeOrthographicSize, m_ScreenSizeTallest, m_ScreenSizeWidest, m_FitTo, m_FixedCameraWidth)

std::pair<float, float> CameraAspect::Get() const
{
    return std::minmax({m_ScreenSizeTallest.x / m_ScreenSizeTallest.y, m_ScreenSizeWidest.x / m_ScreenSizeWidest.y});
}
}
