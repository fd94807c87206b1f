#pragma once

#include "engine/base/Vector.h"
#include "engine/render/Screen.h"

#include <cmath>

namespace game
{
// How large the pictures of keys are on a screen.
struct IconResolution
{
    static constexpr int DEFAULT_RESOLUTION = 128;
    static constexpr float DEFAULT_DPI = 132;

    // By its dots per inch; 0 when nobody knows.
    static float ScreenScale(float dotsPerInch = engine::Screen::DOTS_PER_INCH)
    {
        return dotsPerInch > 0 ? std::floor(dotsPerInch / DEFAULT_DPI) : 1;
    }
    static engine::Vector3 GetButtonResolution(int standardResolution, float dotsPerInch = engine::Screen::DOTS_PER_INCH)
    {
        const float size = ScreenScale(dotsPerInch) * float(standardResolution / DEFAULT_RESOLUTION * DEFAULT_RESOLUTION);
        return {size, size, 1};
    }
};
}
