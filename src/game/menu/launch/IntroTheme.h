#pragma once

#include "game/catalogue/GameEnums.h"

#include <span>
#include <string_view>

namespace game
{
// A little world that opens the game. Each start shows the next one.
struct IntroTheme
{
    eTheme m_Theme;
    // Its layout, and the pack whose sounds are heard.
    const char *m_MapId, *m_Pack;
    // So many seconds the camera follows the engine before it shows the whole.
    float m_FollowSeconds;
    // One of them flies in.
    std::span<const std::string_view> m_Engines;

    // That of this start; the next start shows the next one, even when this one is cut short.
    static const IntroTheme& TakeNext();
    // The first engine of all is Chuffo.
    std::string_view PickEngine() const;
};
}
