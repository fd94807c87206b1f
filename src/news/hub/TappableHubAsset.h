#pragma once

namespace game
{
struct TappableHubAsset
{
    // What of a game was tapped: its picture, icon, film, screenshot, banner or name. Spelled as reports have it.
    enum class eType
    {
        None,
        Img,
        Ico,
        Vid,
        Scr,
        Ban,
        Log,
    };
};
}
