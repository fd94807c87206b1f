#pragma once

#include "engine/render/Screen.h"

namespace game
{
// The shape of the screen, as the templates of the card and reports name it.
struct PemboNetworkHardwareSettings
{
    // Spelled as the folders are.
    enum class ePlayerAspect
    {
        None,
        _4x3,
        _2x1,
        _16x9,
        _3x4,
        _1x2,
        _9x16,
    };

    static bool IsPortrait(int width = engine::Screen::Width(), int height = engine::Screen::HEIGHT) { return width < height; }
    // The nearest of these.
    static ePlayerAspect PlayerAspect(int width = engine::Screen::Width(), int height = engine::Screen::HEIGHT);
    // Exactly, such as "16:9"; "Others" for one without a name.
    static std::string GetAspectRatio(int width = engine::Screen::Width(), int height = engine::Screen::HEIGHT);
};
}
