/*
 * Runs one film on the device from loading to closing. Loading takes the film and the callback
 * from the parameters, sends the settings and starts playback; the device or the skip key then
 * calls back by method name. Completion and skipping both pass through End, which triggers the
 * flow action that follows the film. m_SkippedOrCompleted lets only the first of them through and
 * also stops a restart after the app returns. Closing tells the callback and forgets the action
 * key's function.
 */
#include "ui/widgets/movies/NativeMoviePlayerView.h"

#include "audio/AudioManager.h"
#include "device/HardwareManager.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/movies/NativeMoviePlayer.h"
#include "ui/widgets/movies/NativeMoviePlayerWorker_Android.h"

namespace game
{
// The device calls these by their names.
ENGINE_FIELDS(NativeMoviePlayerView, m_EditorControls, &NativeMoviePlayerView::OnMovieCompleted, &NativeMoviePlayerView::OnMovieSkipped,
              &NativeMoviePlayerView::OnActionFired)

namespace
{
PerRun<std::function<void()>> s_OnActionButtonFire;
}

std::function<void()>& NativeMoviePlayerView::OnActionButtonFire() { return *s_OnActionButtonFire; }

void NativeMoviePlayerView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    // The present callback is the default, so parameters without one leave it as it is.
    m_MovieActionCallback = parameters.Get(CALLBACK_KEY, m_MovieActionCallback);
    const Ref<MovieResource> resource = parameters.Get(VIDEO_RESOURCE_PARAMETER_KEY, Ref<MovieResource>());
    if (!resource)
    {
        LogError(parameters.contains(VIDEO_RESOURCE_PARAMETER_KEY) ? "VideoResource is invalid."
                                                                   : "You must pass a VideoResource using VIDEO_RESOURCE_PARAMETER_KEY!");
        // On a new screen m_VideoResource stays null, and OnFrame closes the screen once it has
        // opened.
        return;
    }
    if (m_EditorControls)
        m_EditorControls->SetActive(false);
    NativeMoviePlayer::SetVolume(resource->Volume());
    PlayVideoResource(resource);
}

void NativeMoviePlayerView::PlayVideoResource(Ref<MovieResource> resource)
{
    m_VideoResource = resource;
    // Settings and scale must precede the worker's Play, which sends the stored scale and starts
    // the film.
    NativeMoviePlayerWorker_Android::PushSettings(*resource);
    NativeMoviePlayer::SetScaleType(resource->ScaleFor(HardwareManager::Instance()->ScreenRatio()));
    const Ref<LocalVideoResource> local = Cast<LocalVideoResource>(resource);
    if (!local)
        return LogError("Unsupported VideoResource type.");
    std::string sound;
    // With the music muted the film may bring a different sound. If it names none, the usual audio
    // path is taken after all.
    if (!AudioManager::IsInstanceNull() && AudioManager::Instance()->IsMusicMuted())
        sound = local->GetMutedAudioPath();
    if (sound.empty())
        sound = local->AudioFilePath();
    NativeMoviePlayerWorker_Android::Play(local->VideoFilePath(), sound, Owner()->Name());
}

void NativeMoviePlayerView::OnFrame()
{
    // There is nothing to show.
    if (!m_VideoResource && !m_SkippedOrCompleted && State() == eStateId::OPENED && !FlowManager::Instance()->IsBusy())
    {
        // Set before the action, so that "CLOSE" is triggered once and not on every further frame.
        m_SkippedOrCompleted = true;
        FlowManager::Instance()->TriggerAction("CLOSE");
    }
    if (!m_VideoResource || !m_RestartMovie)
        return;
    m_RestartTimer -= FrameTime();
    if (m_RestartTimer > 0)
        return;
    m_RestartMovie = false;
    // If the film ended or was skipped during the wait, it does not start again.
    if (!m_SkippedOrCompleted)
        PlayVideoResource(m_VideoResource);
}

void NativeMoviePlayerView::OnAppPause(bool isPaused)
{
    if (isPaused)
        return;
    m_RestartMovie = true;
    // One second passes in OnFrame before the film is played anew. Another return of the app
    // within that time starts the second afresh.
    m_RestartTimer = 1;
}

void NativeMoviePlayerView::OnMovieCompleted()
{
    if (!m_VideoResource)
        return LogError("Reached OnMovieCompleted() but m_VideoResource is null. This should never happen!");
    if (m_SkippedOrCompleted)
        return;
    // Counted after the check above, so a repeated message does not count the film twice.
    m_VideoResource->SetViewCount(m_VideoResource->ViewCount() + 1);
    End(false);
    NativeMoviePlayerTelemetry::OnPlaybackCompleted(m_VideoResource->m_VideoFileName);
}

void NativeMoviePlayerView::OnMovieSkipped()
{
    if (!m_VideoResource)
        return LogError("Reached OnMovieSkipped() but m_VideoResource is null. This should never happen!");
    if (m_SkippedOrCompleted)
        return;
    End(true);
    NativeMoviePlayerTelemetry::OnPlaybackSkipped(m_VideoResource->m_VideoFileName);
}

void NativeMoviePlayerView::End(bool isSkipped)
{
    // The flag and the skip result are set before the action is triggered, so whatever the action
    // starts already finds them.
    m_SkippedOrCompleted = true;
    NativeMoviePlayer::LastMovieSkipped() = isSkipped;
    FlowManager::Instance()->TriggerAction(m_VideoResource->m_OnSkipOrCompleteAction,
                                           Parameters().Add(FLOW_SKIPPED_PARAMETER_KEY, isSkipped));
}

void NativeMoviePlayerView::OnActionFired()
{
    // A given action replaces the one of the film. It runs from a copy, because closing the screen
    // empties the original.
    if (const auto action = OnActionButtonFire())
        return action();
    if (m_VideoResource)
        FlowManager::Instance()->TriggerAction(m_VideoResource->m_OnSkipOrCompleteAction,
                                               Parameters().Add(FLOW_SKIPPED_PARAMETER_KEY, true));
}

// Whatever the film allows, the back key leads out of it.
void NativeMoviePlayerView::OnEnable()
{
    Super::OnEnable();
    // The back key does not pass through the skip key's timer, so it works during the delay too.
    // Once the film has ended, OnMovieSkipped ignores it.
    FlowManager::HoldBackKey("movie", this, Bind(this, &NativeMoviePlayerView::OnMovieSkipped));
}

void NativeMoviePlayerView::OnViewClosed()
{
    Super::OnViewClosed();
    // Taken out of the field before the call, so a second closing does not report again.
    if (const auto callback = std::exchange(m_MovieActionCallback, nullptr))
        callback(ON_MOVIE_PLAYER_CLOSED);
    // The function is shared by all film screens; left in place, it would act for the next film as
    // well.
    OnActionButtonFire() = nullptr;
}
}
