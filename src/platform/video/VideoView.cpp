/*
 * Plays one film when its screen opens and triggers a flow action once the film has ended or was
 * skipped. Loading and closing can each clear the screen to a colour that the film's resource
 * names.
 */
#include "platform/video/VideoView.h"

#include "engine/render/Screen.h"
#include "platform/video/PemboVideoPlayer.h"
#include "platform/video/VideoPlayerViewFlow.h"

namespace game
{
ENGINE_FIELDS(VideoView, m_Resource)

void VideoView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    // The present value is the default, so a missing parameter leaves it as it was.
    m_FlowActionOnClosed = parameters.Get("FLOW_ACTION_ON_CLOSED", m_FlowActionOnClosed);
    if (m_Resource && m_Resource->m_GLClearOnLoad)
        Screen::Clear(m_Resource->m_ClearOnLoadColor);
}

void VideoView::OnViewOpened()
{
    Super::OnViewOpened();
    // With no film no callback would ever come, so the flow is led on at once.
    if (!m_Resource)
        return TriggerFlowActionOnClosed();
    const auto callbacks = std::make_shared<VideoPlayerCallbacks>();
    callbacks->PlaybackCompleted = Bind(this, &VideoView::OnVideoCompleted);
    callbacks->PlaybackSkipped = Bind(this, &VideoView::OnVideoSkipped);
    PemboVideoPlayer::TriggerVideoView(m_Resource, callbacks);
}

void VideoView::OnViewClosed()
{
    Super::OnViewClosed();
    if (m_Resource && m_Resource->m_GLClearOnClose)
        Screen::Clear(m_Resource->m_ClearOnCloseColor);
}

void VideoView::TriggerFlowActionOnClosed()
{
    if (!m_FlowActionOnClosed.empty())
        VideoPlayerViewFlow::TriggerAction(m_FlowActionOnClosed);
}
}
