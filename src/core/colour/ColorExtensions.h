#pragma once

#include "engine/base/Colour.h"

#include <string>
#include <string_view>

namespace game
{
// Variations of colours, and their forms as text. An amount of 0 changes nothing, 1 goes all the way.
struct ColorExtensions
{
    // Grey, as bright as the colour looks.
    static engine::Colour ToLuminosity(engine::Colour color);
    static engine::Colour Lighten(engine::Colour color, float amount);
    static engine::Colour Darken(engine::Colour color, float amount);
    static engine::Colour Saturate(engine::Colour color, float amount);
    static engine::Colour Desaturate(engine::Colour color, float amount);
    static constexpr engine::Colour Invert(engine::Colour color, bool includeAlpha)
    {
        return {1 - color.r, 1 - color.g, 1 - color.b, includeAlpha ? 1 - color.a : color.a};
    }

    // "RGBA(1.000, 0.500, 0.000, 1.000)". White, with a warning, for anything else.
    static engine::Colour Parse(std::string_view colorString);
    // "FF8000". Clear, with an error, for anything else.
    static engine::Colour FromHex(std::string_view hex, float alpha);
    static std::string ToHex(engine::Colour color);
};
}
