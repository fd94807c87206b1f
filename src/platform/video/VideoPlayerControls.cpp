/*
 * Shows and hides a film's keys and slider, and turns presses into events for whoever owns the
 * player. Two timers drive this: one delays the showing, the other hides the controls again. The
 * enabled flags are read when the controls are shown, so they must be set before Show.
 */
#include "platform/video/VideoPlayerControls.h"

namespace game
{
ENGINE_FIELDS(VideoPlayerControls, m_IsFullscreenButtonEnabled, m_IsSkipButtonEnabled, m_IsPauseButtonEnabled, m_IsVideoSliderEnabled,
              m_AutoHideDelay, m_FullscreenButton, m_SkipButton, m_PauseButton, m_VideoSlider)

void VideoPlayerControls::SetSkipButtonSprites(const sKeySprites& sprites) { ShowOn(m_SkipButton, sprites); }

void VideoPlayerControls::SetPauseButtonSprites(const sKeySprites& sprites)
{
    // Shown at once, whereas the play pictures are only stored until the first pause.
    m_Pause = sprites;
    ShowOn(m_PauseButton, m_Pause);
}

void VideoPlayerControls::ShowOn(Ref<VideoPlayerButton> button, const sKeySprites& sprites)
{
    if (!button)
        return;
    button->SetIdleSprite(sprites.m_Idle);
    button->SetPressedSprite(sprites.m_Pressed);
}

void VideoPlayerControls::SetSliderRatio(float ratio)
{
    if (m_VideoSlider)
        m_VideoSlider->SetValue(ratio);
}

void VideoPlayerControls::Show()
{
    m_AreControlsVisible = true;
    SetVisible(m_IsSkipButtonEnabled, m_IsPauseButtonEnabled, m_IsVideoSliderEnabled);
    // With no delay the hide timer isn't started, and the controls stay until something else hides
    // them.
    if (m_AutoHideDelay <= 0)
        return;
    m_HideDelayTimer.m_OnDone = [this] { Hide(); };
    m_HideDelayTimer.Start(m_AutoHideDelay);
}

void VideoPlayerControls::Show(float delay)
{
    if (delay <= 0)
        return Show();
    // Calls the Show without a delay, so it doesn't start this timer again.
    m_ShowDelayTimer.m_OnDone = [this] { Show(); };
    m_ShowDelayTimer.Start(delay);
}

void VideoPlayerControls::Hide()
{
    m_AreControlsVisible = false;
    SetVisible(false, false, false);
}

void VideoPlayerControls::SetVisible(bool skip, bool pause, bool slider)
{
    if (m_SkipButton)
        m_SkipButton->SetVisible(skip);
    if (m_PauseButton)
        m_PauseButton->SetVisible(pause);
    if (m_VideoSlider)
        m_VideoSlider->SetVisible(slider);
}

// The first tap brings the others, where there are any; the next one skips.
void VideoPlayerControls::OnFullscreenButton()
{
    // Where only the fullscreen key is enabled there is nothing to bring, so the first tap already
    // skips.
    if (!m_AreControlsVisible && ShouldShowControls())
    {
        // Otherwise the delayed showing would still come, and could bring back controls that have
        // hidden since.
        m_ShowDelayTimer.Stop();
        Show();
    }
    else if (m_IsFullscreenButtonEnabled)
        SkipAction.Raise();
}

void VideoPlayerControls::OnPauseButton()
{
    // m_IsPaused still holds the state before the press: if the film was paused, the key gets its
    // pause picture back and ResumeAction is raised. The flag turns last, as both choices need the
    // old value.
    ShowOn(m_PauseButton, m_IsPaused ? m_Pause : m_Play);
    (m_IsPaused ? ResumeAction : PauseAction).Raise();
    m_IsPaused = !m_IsPaused;
}

void VideoPlayerControls::OnEnable()
{
    if (m_FullscreenButton)
        m_FullscreenButton->Released.AddOnce(this, &VideoPlayerControls::OnFullscreenButton);
    if (m_SkipButton)
        m_SkipButton->Released.AddOnce(this, &VideoPlayerControls::OnSkipButton);
    if (m_PauseButton)
        m_PauseButton->Released.AddOnce(this, &VideoPlayerControls::OnPauseButton);
}

void VideoPlayerControls::OnDisable()
{
    if (m_FullscreenButton)
        m_FullscreenButton->Released.Remove(this, &VideoPlayerControls::OnFullscreenButton);
    if (m_SkipButton)
        m_SkipButton->Released.Remove(this, &VideoPlayerControls::OnSkipButton);
    if (m_PauseButton)
        m_PauseButton->Released.Remove(this, &VideoPlayerControls::OnPauseButton);
}

void VideoPlayerControls::OnFrame()
{
    // The hide timer goes first, so controls that the second timer brings in this frame start
    // counting towards hiding in the next one.
    m_HideDelayTimer.Update();
    m_ShowDelayTimer.Update();
}
}
