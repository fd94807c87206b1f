/*
 * Scales the game's screen to fit a window, centres it, and leads points of the window back to the
 * screen.
 */
#include "window/ScreenPlace.h"

#include "engine/render/Screen.h"

#include <algorithm>

namespace engine
{
ScreenPlace::ScreenPlace(int windowWidth, int windowHeight) : m_WindowHeight(windowHeight)
{
    const float scale = std::min(float(windowWidth) / float(Screen::Width()), float(windowHeight) / float(Screen::HEIGHT));
    // Rounding may go a pixel beyond the window, and a tiny window would leave nothing, so both
    // are held off.
    const auto fit = [&](int size, int room) { return std::clamp(int(std::lround(float(size) * scale)), 1, std::max(room, 1)); };
    const int width = fit(Screen::Width(), windowWidth), height = fit(Screen::HEIGHT, windowHeight);
    m_Pixels = {(windowWidth - width) / 2, (windowHeight - height) / 2, width, height};
}

Vector2 ScreenPlace::ToScreen(Vector2 pixel) const
{
    // The screen counts from the bottom: in a window 800 high with 40 left below, pixel 760
    // becomes 0.
    const Vector2 inside{pixel.x - float(m_Pixels.m_X), float(m_WindowHeight) - pixel.y - float(m_Pixels.m_Y)};
    return inside * Vector2{float(Screen::Width()), float(Screen::HEIGHT)} / Vector2{float(m_Pixels.m_Width), float(m_Pixels.m_Height)};
}
}
