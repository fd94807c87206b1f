#pragma once

#include <string_view>

namespace game
{
// Reports how the two films of the start are watched, by their names in any case. Others are nobody's concern.
class VideoPlayerViewTelemetry
{
public:
    static void OnPlaybackStarted(std::string_view name);
    static void OnPlaybackCompleted(std::string_view name);
    static void OnPlaybackSkipped(std::string_view name);
};
}
