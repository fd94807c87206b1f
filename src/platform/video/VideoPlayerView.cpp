/*
 * Plays one film on a screen of its own and leaves when it is over. OnViewLoaded takes the film
 * and the caller's callbacks from the parameters, sets up the controls and the background, and
 * starts the player. The player's events lead back here: completion and skipping both end in
 * Close, while an error only sets a flag that OnFrame later turns into a skip. The controls know
 * no player, so OnEnable ties their events to it.
 */
#include "platform/video/VideoPlayerView.h"

#include "platform/video/VideoPlayerViewTelemetry.h"
#include "ui/cameras/CameraManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(VideoPlayerView, m_Player, m_Resource, m_Controls, m_Camera, m_PlayOnViewLoaded)

void VideoPlayerView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    // Added before Play, so that events raised while the film is starting reach the caller too.
    if (const auto callbacks = parameters.Get<std::shared_ptr<VideoPlayerCallbacks>>("CALLBACKS"); callbacks && *callbacks)
        AddCallbacks(**callbacks);
    // A film in the parameters replaces the one set on the screen; without the key, the screen's
    // own is played.
    if (parameters.contains("RESOURCE"))
        m_Resource = parameters.Get("RESOURCE", Ref<VideoResource>());
    if (m_PlayOnViewLoaded)
        Play(m_Resource);
}

void VideoPlayerView::AddCallbacks(const VideoPlayerCallbacks& callbacks)
{
    const auto add = [this](auto& event, const auto& callback)
    {
        // Callbacks left unset are passed over, so a caller fills in only those it needs.
        if (callback)
            event.Add(m_Player, callback);
    };
    add(m_Player->ErrorReceived, callbacks.ErrorReceived);
    add(m_Player->FrameReady, callbacks.FrameReady);
    add(m_Player->FrameDropped, callbacks.FrameDropped);
    add(m_Player->PlaybackCompleted, callbacks.PlaybackCompleted);
    add(m_Player->PlaybackLooped, callbacks.PlaybackLooped);
    add(m_Player->PlaybackSkipped, callbacks.PlaybackSkipped);
    add(m_Player->PlaybackStarted, callbacks.PlaybackStarted);
    add(m_Player->PrepareCompleted, callbacks.PrepareCompleted);
    add(m_Player->SeekCompleted, callbacks.SeekCompleted);
}

void VideoPlayerView::Play(Ref<VideoResource> resource)
{
    // No film counts as a film that failed: the flag is set, and OnFrame skips once the view is
    // open.
    if (!resource)
        return OnErrorReceived({}, eVideoError::UNKNOWN);
    ConfigureControls(*resource);
    SetBackgroundColor(resource->m_BackgroundColor);
    m_Player->Play(resource);
}

void VideoPlayerView::ConfigureControls(VideoResource& resource)
{
    if (!m_Controls)
        return;
    using enum VideoResource::eUIControlFlags;
    // A film that can't be skipped loses the fullscreen and skip keys whatever its flags say; the
    // pause key and the slider don't depend on this.
    const bool isSkippable = resource.IsSkippable();
    m_Controls->m_IsFullscreenButtonEnabled = isSkippable && resource.HasControl(FullscreenButton);
    m_Controls->m_IsSkipButtonEnabled = isSkippable && resource.HasControl(SkipButton);
    m_Controls->m_IsPauseButtonEnabled = resource.HasControl(PauseButton);
    m_Controls->m_IsVideoSliderEnabled = resource.HasControl(Slider);
    m_Controls->m_AutoHideDelay = resource.m_UIControlsHideDelay;
    m_Controls->SetSkipButtonSprites({resource.m_SkipButtonSprite, resource.m_SkipButtonSpriteOnPress});
    m_Controls->SetPauseButtonSprites({resource.m_PauseButtonSprite, resource.m_PauseButtonSpriteOnPress});
    m_Controls->SetPlayButtonSprites({resource.m_PlayButtonSprite, resource.m_PlayButtonSpriteOnPress});
    if (const Ref<VideoPlayerSlider> slider = m_Controls->VideoSlider())
        slider->SetSprites(resource.m_SliderHandleSprite, resource.m_SliderBackgroundSprite, resource.m_SliderFillSprite);
    // Comes last, because Show reads the flags set above. If the film doesn't ask for this, the
    // controls wait for a tap on the fullscreen key.
    if (resource.m_IsUIVisibleOnPlaybackStart)
        m_Controls->Show(resource.m_UIControlsShowDelay);
}

void VideoPlayerView::SetBackgroundColor(Colour colour)
{
    // The screen's own camera comes first, then the one for the GUI, then the main one. The colour
    // goes to whichever is found, but the way of clearing is changed only on the screen's own.
    Ref<Camera> camera = m_Camera;
    if (!camera && !CameraManager::IsInstanceNull())
        camera = CameraManager::Instance()->GUICamera();
    if (!camera)
        camera = Camera::Main();
    if (camera)
        camera->SetBackground(colour);
    // Without a colour, the screen behind shows around the film.
    if (m_Camera && colour.a > 0)
        m_Camera->SetClear(eClear::COLOUR);
}

void VideoPlayerView::OnFrame()
{
    // While the flow is busy nothing below is done, so that no request falls into a change of
    // screens. Afterwards CLOSE goes out only once, though this runs every frame, because the
    // exchange sets m_HasAskedToGo as it reads it.
    if (FlowManager::Instance()->IsBusy())
        return;
    // Nobody has led on, so what was there before comes back.
    if (m_IsOver && !std::exchange(m_HasAskedToGo, true))
        FlowManager::Instance()->TriggerAction("CLOSE");
    // It can fail while this screen is still being opened, and nobody could lead on then.
    if (m_HasFailed && State() == eStateId::OPENED)
        return Skip();
    // During a drag the film's time is kept off the slider, or the handle would jump back from
    // under the finger.
    if (m_Controls && !m_IsDraggingSlider)
        m_Controls->SetSliderRatio(m_Player->NormalizedTime());
}

// Two skips in a row are one.
void VideoPlayerView::Skip()
{
    // Close sets m_IsOver, so a skip after the film's end or after an earlier skip has no effect.
    if (!m_IsOver)
        m_Player->Skip();
}

void VideoPlayerView::OnPlaybackStarted(Ref<VideoResource> resource)
{
    if (resource)
        VideoPlayerViewTelemetry::OnPlaybackStarted(resource->GetName());
}

void VideoPlayerView::OnPlaybackCompleted(Ref<VideoResource> resource)
{
    if (resource)
        VideoPlayerViewTelemetry::OnPlaybackCompleted(resource->GetName());
    Close();
}

void VideoPlayerView::OnPlaybackSkipped(Ref<VideoResource> resource)
{
    if (resource)
        VideoPlayerViewTelemetry::OnPlaybackSkipped(resource->GetName());
    Close();
}

void VideoPlayerView::OnErrorReceived(Ref<VideoResource> resource, eVideoError)
{
    // The film may be none, as when Play was given nothing. The skip itself is left to OnFrame.
    LogWarning("skipped " + (resource ? "the film " + resource->GetName() : std::string("a film that isn't there")));
    m_HasFailed = true;
}

void VideoPlayerView::Close()
{
    // Set even where no view is there to close, since Skip and OnFrame go by it.
    m_IsOver = true;
    if (!FlowManager::IsInstanceNull() && FlowManager::Instance()->CurrentView())
        CloseView({});
}

void VideoPlayerView::OnSliderDragStarted()
{
    m_IsDraggingSlider = true;
    m_Controls->PauseHideDelayTimer();
    // Starts from the film's own place, so a drag that ends without a move leads back there.
    m_PlaybackRatio = m_Player->NormalizedTime();
    // Must be asked before the pause below, which would make the answer yes in every case.
    m_WasPausedOnDragStart = m_Player->IsPaused();
    if (!m_WasPausedOnDragStart)
        m_Player->Pause();
}

void VideoPlayerView::OnSliderValueUpdated(float ratio)
{
    // A drag only remembers the place, and the film is moved once, when the finger lets go.
    // Otherwise the value is compared with the film's time: if OnFrame has written 0.4 and the
    // film is at 0.4, nothing happens, while a tap at 0.7 moves the film there.
    if (m_IsDraggingSlider)
        m_PlaybackRatio = ratio;
    // An arrow key or a tap has moved it, and not the film itself.
    else if (ratio != m_Player->NormalizedTime())
        m_Player->SetNormalizedTime(ratio);
}

void VideoPlayerView::OnSliderDragEnded()
{
    m_IsDraggingSlider = false;
    m_Controls->ResumeHideDelayTimer();
    // Moves the film before it resumes, so that it goes on from the new place. One that was paused
    // before the drag stays paused.
    m_Player->SetNormalizedTime(m_PlaybackRatio);
    if (!m_WasPausedOnDragStart)
        m_Player->Resume();
}

void VideoPlayerView::OnEnable()
{
    Super::OnEnable();
    if (m_Controls)
    {
        m_Controls->SkipAction.AddOnce(this, &VideoPlayerView::Skip);
        m_Controls->PauseAction.AddOnce(this, &VideoPlayerView::Pause);
        m_Controls->ResumeAction.AddOnce(this, &VideoPlayerView::Resume);
    }
    // Both the controls and their slider may be missing; the film then plays without them.
    if (const Ref<VideoPlayerSlider> slider = m_Controls ? m_Controls->VideoSlider() : Ref<VideoPlayerSlider>())
    {
        slider->DragEnded.AddOnce(this, &VideoPlayerView::OnSliderDragEnded);
        slider->DragStarted.AddOnce(this, &VideoPlayerView::OnSliderDragStarted);
        slider->ValueUpdated.AddOnce(this, &VideoPlayerView::OnSliderValueUpdated);
    }
    m_Player->PlaybackCompleted.AddOnce(this, &VideoPlayerView::OnPlaybackCompleted);
    m_Player->PlaybackSkipped.AddOnce(this, &VideoPlayerView::OnPlaybackSkipped);
    m_Player->PlaybackStarted.AddOnce(this, &VideoPlayerView::OnPlaybackStarted);
    m_Player->ErrorReceived.AddOnce(this, &VideoPlayerView::OnErrorReceived);
    // Leads to the same Skip as the key on the screen, so both ways out share its check for a film
    // that is over.
    FlowManager::HoldBackKey("film", this, Bind(this, &VideoPlayerView::Skip));
    m_StayAwake.emplace();
}

void VideoPlayerView::OnDisable()
{
    // Ends the hold here, not when the view is destroyed, as a disabled view may live on.
    m_StayAwake.reset();
    Super::OnDisable();
}
}
