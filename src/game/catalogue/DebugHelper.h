#pragma once

#include "engine/base/Rect.h"
#include "engine/render/Screen.h"

namespace game
{
// For keys that developers put over the screen for a while. Their places are written for a screen of one size, and fit any other. The
// game as it is has none.
struct DebugHelper
{
    static constexpr engine::Vector2 DEBUG_SCREEN_SIZE_REFERENCE{1024, 768};

    static engine::Rect GetScaledGUIRect(float x, float y, float width, float height)
    {
        const float across = float(engine::Screen::Width()) / DEBUG_SCREEN_SIZE_REFERENCE.x;
        const float up = float(engine::Screen::HEIGHT) / DEBUG_SCREEN_SIZE_REFERENCE.y;
        return {x * across, y * up, width * across, height * up};
    }
    // The size of their letters.
    static int DebugButtonStyle() { return int(12 * float(engine::Screen::Width()) / DEBUG_SCREEN_SIZE_REFERENCE.x); }
};
}
