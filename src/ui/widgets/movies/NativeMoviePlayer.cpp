/*
 * Starts and stops films by way of the flow. Play remembers the film and triggers the action that
 * carries film and callback to NativeMoviePlayerView, which has the device play it. Stop goes back
 * to the remembered film to find the action that follows it. The smaller controls pass straight on
 * to the device worker.
 */
#include "ui/widgets/movies/NativeMoviePlayer.h"

#include "telemetry/PemboTelemetry.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/movies/NativeMoviePlayerView.h"
#include "ui/widgets/movies/NativeMoviePlayerWorker_Android.h"

namespace game
{
ENGINE_FIELDS(NativeMoviePlayer)

using Worker = NativeMoviePlayerWorker_Android;

namespace
{
PerRun<Ref<MovieResource>> s_Resource;
PerRun<bool> s_WasSkipped;

// Only by exactly these names.
void Log(const std::string& filename, const std::string& step, const TelemetryParameters& parameters)
{
    // "Intro" with the step "Started" gives "Intro.Game_Started"; a film of another name reports
    // nothing.
    if (filename == "PemboSplashScreen")
        PemboTelemetry::LogEvent("Intro.Pembo_" + step, parameters);
    else if (filename == "Intro")
        PemboTelemetry::LogEvent("Intro.Game_" + step, parameters);
}
}

void NativeMoviePlayer::Play(Ref<MovieResource> resource, std::function<void(std::string)> movieEventCallback)
{
    *s_Resource = resource;
    FlowManager::Instance()->TriggerAction(FLOW_ACTION_PLAY_MOVIE_ACTION_KEY,
                                           Parameters()
                                               .Add(NativeMoviePlayerView::VIDEO_RESOURCE_PARAMETER_KEY, resource)
                                               .Add(NativeMoviePlayerView::CALLBACK_KEY, std::move(movieEventCallback)));
    // The file name is read without a check, so the caller must pass a film, as MovieView::Play
    // makes sure.
    NativeMoviePlayerTelemetry::OnPlaybackStarted(resource->m_VideoFileName);
}

void NativeMoviePlayer::Stop(bool triggerFlow)
{
    Worker::Close();
    const Ref<MovieResource> resource = *s_Resource;
    // An empty action means that nothing follows the film. The action goes out with the film's
    // loading mode, and without the skipped parameter that NativeMoviePlayerView::End adds.
    if (triggerFlow && resource && !resource->m_OnSkipOrCompleteAction.empty())
        FlowManager::Instance()->TriggerAction(resource->m_OnSkipOrCompleteAction, {}, {}, resource->m_LoadingMode);
}

void NativeMoviePlayer::Pause() { Worker::Pause(); }
void NativeMoviePlayer::Resume() { Worker::Resume(); }
void NativeMoviePlayer::Resize() { Worker::Resize(); }
void NativeMoviePlayer::SetScaleType(eMovieScale scale) { Worker::SetScaleType(scale); }
void NativeMoviePlayer::SetVolume(float volume) { Worker::SetVolume(volume); }
bool& NativeMoviePlayer::LastMovieSkipped() { return *s_WasSkipped; }

bool NativeMoviePlayer::IsPlaying()
{
    // This asks about the screen and not the device, so it stays true after the film has ended
    // until another view is current.
    return !FlowManager::IsInstanceNull() && Cast<NativeMoviePlayerView>(FlowManager::Instance()->CurrentView());
}

void NativeMoviePlayerTelemetry::OnPlaybackStarted(const std::string& filename) { Log(filename, "Started", {}); }
void NativeMoviePlayerTelemetry::OnPlaybackCompleted(const std::string& filename)
{
    Log(filename, "Completed", {{"result", "not skipped"}});
}
// A skip is a "Completed" event too; the result tells the two apart.
void NativeMoviePlayerTelemetry::OnPlaybackSkipped(const std::string& filename) { Log(filename, "Completed", {{"result", "skipped"}}); }
}
