/*
 * Plays a film through NativeMoviePlayer as soon as its screen opens, and sets the camera's clear
 * colour before and after it. The film is the one kept in the field unless the load parameters
 * carry another. Loading and closing each change the colour only if the film's own flag for that
 * moment asks for it.
 */
#include "ui/widgets/movies/MovieView.h"

#include "engine/data/Dates.h"
#include "persistence/time/ValidatedTime.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/movies/NativeMoviePlayer.h"

namespace game
{
ENGINE_FIELDS(MovieView, m_VideoResource)

void MovieView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    if (parameters.contains(VIDEO_RESOURCE_KEY))
        m_VideoResource = parameters.Get(VIDEO_RESOURCE_KEY, Ref<MovieResource>());
    if (m_VideoResource && m_VideoResource->m_GLClearOnLoad)
        CameraManager::ClearColour() = m_VideoResource->m_ClearOnLoadColor;
}

void MovieView::OnViewOpened()
{
    Super::OnViewOpened();
    // NativeMoviePlayerView raises the view count on completion and not on a skip, so a film that
    // was only skipped still counts as first.
    if (m_VideoResource && m_VideoResource->ViewCount() < 1)
        PemboTelemetry::LogEvent("First" + m_VideoResource->m_VideoFileName, {{"date", DateText(ValidatedTime::UtcTime(), "yyyy-MM-dd")}});
    Play(m_VideoResource);
}

void MovieView::Play(Ref<MovieResource> resource)
{
    if (!resource)
        return LogError("VideoResource is null.");
    NativeMoviePlayer::Play(resource);
}

void MovieView::OnViewClosed()
{
    Super::OnViewClosed();
    if (m_VideoResource && m_VideoResource->m_GLClearOnClose)
        CameraManager::ClearColour() = m_VideoResource->m_ClearOnCloseColor;
}
}
