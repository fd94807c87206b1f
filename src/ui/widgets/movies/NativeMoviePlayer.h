#pragma once

#include "core/singletons/SingletonComponent.h"
#include "ui/widgets/movies/MovieResource.h"

namespace game
{
// Shows films through the device's own player, on a screen of their own.
class NativeMoviePlayer : public SingletonComponent<NativeMoviePlayer>
{
    ENGINE_CLASS(NativeMoviePlayer, SingletonComponent<NativeMoviePlayer>)

public:
    // The folder of the packaged films, and the name of the object that hears of them.
    static constexpr const char* MODULE_KEY = "NativeMoviePlayer";
    static constexpr const char* FLOW_ACTION_PLAY_MOVIE_ACTION_KEY = "PLAY_MOVIE";

    // The callback hears "ON_MOVIE_PLAYER_CLOSED".
    static void Play(Ref<MovieResource> resource, std::function<void(std::string)> movieEventCallback = {});
    // With what follows the film, if that is wanted.
    static void Stop(bool triggerFlow);
    static void Pause();
    static void Resume();
    static void Resize();
    static void SetScaleType(eMovieScale scale);
    static void SetVolume(float volume);
    // Its screen is the present one.
    static bool IsPlaying();
    // Whether the last film was left before its end.
    static bool& LastMovieSkipped();
};

// Reports how the two films of the start are watched.
class NativeMoviePlayerTelemetry
{
public:
    static void OnPlaybackStarted(const std::string& filename);
    static void OnPlaybackCompleted(const std::string& filename);
    static void OnPlaybackSkipped(const std::string& filename);
};
}
