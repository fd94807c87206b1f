#pragma once

#include "ui/flow/View.h"
#include "ui/widgets/movies/MovieResource.h"

namespace game
{
// The screen on which the device shows a film. Its object is called "NativeMoviePlayer", and hears from the device and from the skip key
// how the film ends.
class NativeMoviePlayerView : public View
{
    ENGINE_CLASS(NativeMoviePlayerView, View)

public:
    static constexpr const char* VIDEO_RESOURCE_PARAMETER_KEY = "VIDEO_RESOURCE";
    static constexpr const char* CALLBACK_KEY = "OBSERVER_KEY";
    static constexpr const char* FLOW_SKIPPED_PARAMETER_KEY = "SKIPPED";
    static constexpr const char* ON_MOVIE_PLAYER_CLOSED = "ON_MOVIE_PLAYER_CLOSED";

    void OnViewLoaded(const Parameters& parameters) override;
    // What the action key does in place of what follows the film. It goes with the screen.
    static std::function<void()>& OnActionButtonFire();

protected:
    void OnEnable() override;
    void OnFrame() override;
    void OnAppPause(bool isPaused) override;
    void OnViewClosed() override;

private:
    void PlayVideoResource(Ref<MovieResource> resource);
    void OnMovieCompleted();
    void OnMovieSkipped();
    void OnActionFired();
    void End(bool isSkipped);

    Ref<SceneObject> m_EditorControls;

    Ref<MovieResource> m_VideoResource;
    std::function<void(std::string)> m_MovieActionCallback;
    bool m_SkippedOrCompleted = false;
    // After a pause of the app the film begins anew.
    bool m_RestartMovie = false;
    float m_RestartTimer = 0;
};
}
