#pragma once

#include "engine/render/GraphicsCard.h"

namespace engine
{
// Where the game's screen lies in a window: as large as it fits, in the middle.
struct ScreenPlace
{
    ScreenPlace() = default;
    ScreenPlace(int windowWidth, int windowHeight);

    // From a pixel of the window, counted from the upper left, to a point of the game's screen.
    Vector2 ToScreen(Vector2 pixel) const;

    int m_WindowHeight = 0;
    sPixelRect m_Pixels;
};
}
