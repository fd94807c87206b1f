#pragma once

#include "engine/base/Vector.h"

namespace game
{
// The screen in the units of the camera that sees the controls, and of all canvases with a camera of that size. Its middle is 0.
struct ScreenUtility
{
    static float ScreenHeight() { return Size().y; }
    static float ScreenWidth() { return Size().x; }
    static engine::Vector2 Size();
    // Up to so far beyond its edges, or below 0 so far within them.
    static bool IsPointOnScreen(engine::Vector2 point, float edgeBuffer = 0);
};
}
