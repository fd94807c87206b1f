#pragma once

#include "core/time/Timer.h"
#include "platform/video/VideoPlayerWidgets.h"

namespace game
{
// The controls of a film. A tap brings them, and after a while they go again. They know no player: whoever has one hears what is
// wanted of it.
class VideoPlayerControls : public Component
{
    ENGINE_CLASS(VideoPlayerControls, Component)

public:
    Event<> SkipAction, PauseAction, ResumeAction;

    // What is offered from the next time on that they come.
    bool m_IsFullscreenButtonEnabled = false, m_IsSkipButtonEnabled = false, m_IsPauseButtonEnabled = false, m_IsVideoSliderEnabled = false;
    // Seconds until they go by themselves; 0 for never.
    float m_AutoHideDelay = 3;

    // The second is shown while the key is pressed. One without a picture changes nothing.
    struct sKeySprites
    {
        sSprite m_Idle, m_Pressed;
    };
    void SetSkipButtonSprites(const sKeySprites& sprites);
    void SetPauseButtonSprites(const sKeySprites& sprites);
    // The same key while the film is paused.
    void SetPlayButtonSprites(const sKeySprites& sprites) { m_Play = sprites; }

    Ref<VideoPlayerSlider> VideoSlider() const { return m_VideoSlider; }
    void SetSliderRatio(float ratio);

    void Show();
    void Show(float delay);
    void Hide();
    // While a finger is on the slider they stay.
    void PauseHideDelayTimer() { m_HideDelayTimer.Pause(); }
    void ResumeHideDelayTimer() { m_HideDelayTimer.Resume(); }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    bool ShouldShowControls() const { return m_IsSkipButtonEnabled || m_IsPauseButtonEnabled || m_IsVideoSliderEnabled; }
    void SetVisible(bool skip, bool pause, bool slider);
    static void ShowOn(Ref<VideoPlayerButton> button, const sKeySprites& sprites);
    void OnFullscreenButton();
    void OnSkipButton() { SkipAction.Raise(); }
    void OnPauseButton();

    Ref<VideoPlayerButton> m_FullscreenButton, m_SkipButton, m_PauseButton;
    Ref<VideoPlayerSlider> m_VideoSlider;

    sKeySprites m_Pause, m_Play;
    Timer m_HideDelayTimer, m_ShowDelayTimer;
    bool m_AreControlsVisible = false, m_IsPaused = false;
};
}
