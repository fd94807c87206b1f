#pragma once

#include "engine/device/StayAwake.h"
#include "platform/video/PemboVideoPlayer.h"
#include "platform/video/VideoPlayerControls.h"
#include "ui/flow/View.h"

#include <optional>

namespace game
{
// Plays the film that it is opened with, and closes when that is over. The back key always skips; a film that can't be played is
// skipped too, so that nobody waits for it.
class VideoPlayerView : public View
{
    ENGINE_CLASS(VideoPlayerView, View)

public:
    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    virtual void Close();

private:
    void Play(Ref<VideoResource> resource);
    void Skip();
    void Pause() { m_Player->Pause(); }
    void Resume() { m_Player->Resume(); }
    void AddCallbacks(const VideoPlayerCallbacks& callbacks);
    void ConfigureControls(VideoResource& resource);
    void SetBackgroundColor(Colour colour);

    void OnPlaybackStarted(Ref<VideoResource> resource);
    void OnPlaybackCompleted(Ref<VideoResource> resource);
    void OnPlaybackSkipped(Ref<VideoResource> resource);
    void OnErrorReceived(Ref<VideoResource> resource, eVideoError);
    void OnSliderDragStarted();
    void OnSliderDragEnded();
    void OnSliderValueUpdated(float ratio);

    Ref<PemboVideoPlayer> m_Player;
    Ref<VideoResource> m_Resource;
    Ref<VideoPlayerControls> m_Controls;
    Ref<Camera> m_Camera;
    bool m_PlayOnViewLoaded = true;

    // Nobody touches the screen during a film.
    std::optional<StayAwake> m_StayAwake;
    bool m_IsOver = false, m_HasFailed = false, m_HasAskedToGo = false;
    // While a finger holds the slider the film stands still, and then goes on from there.
    bool m_IsDraggingSlider = false, m_WasPausedOnDragStart = false;
    float m_PlaybackRatio = 0;
};
}
