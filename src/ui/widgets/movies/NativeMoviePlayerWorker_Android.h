#pragma once

#include "ui/widgets/movies/MovieResource.h"

namespace game
{
// Speaks with the device's player. What it was told counts for all films until it is told something else.
class NativeMoviePlayerWorker_Android
{
public:
    // As the device numbers them.
    enum class MoviePlayerVariables
    {
        SkipEnabled,
        SkipToggleEnabled,
        SkipVisible,
        SkipOnException,
        UseFullscreenTransparentSkipButton,
        ActionEnabled,
        ActionToggleEnabled,
        ActionVisible,
        NativeControlsEnabled,
        NativeControlsToggleEnabled,
        NativeControlsVisible,
        LoadFromDocuments,
        UseSeparateAudioFile,
        UseSkipButton,
    };

    static void Set(MoviePlayerVariables variable, bool value);
    static void SetSkipDelay(float seconds);
    static void SetVolume(float volume);
    // Counts from the next film on.
    static void SetScaleType(eMovieScale scale);
    // What the resource says of controls and skipping.
    static void PushSettings(const MovieResource& resource);

    // The object hears how it ends. The sound may be empty.
    static void Play(const std::string& videoPath, const std::string& audioPath, const std::string& objectName);
    static void PlayURL(const std::string& url, const std::string& objectName);
    static bool AssetExists(const std::string& path);

    // The device does these by itself.
    static void Close() {}
    static void Pause() {}
    static void Resume() {}
    static void Resize() {}
};
}
