/*
 * Draws a game's looping film into a texture that the screen image shows, and keeps the content
 * hidden until a ready film is handed over.
 */
#include "news/hub/card/PemboNetworkVideoPlayer.h"

#include "core/log/Depembo.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkVideoPlayer, m_Content, m_Screen, m_Target, m_Player)

void PemboNetworkVideoPlayer::OnCreate() { m_Content->SetActive(false); }

void PemboNetworkVideoPlayer::ShowVideoAd(const CachedAd& ad)
{
    // As large as the films are.
    constexpr int WIDTH = 1280, HEIGHT = 720;
    // Tested before anything is switched on, so a film that isn't ready leaves the content as it
    // was.
    if (!ad.Video.IsReady)
        return Depembo::LogError("No video or ad available");
    m_Content->SetActive(true);
    // The target needs its texture first, as the screen takes it from there.
    m_Target->SetTargetTexture(Texture::MakeTarget(WIDTH, HEIGHT, 1));
    m_Screen->SetTexture(m_Target->TargetTexture());
    m_Film = MakeAsset<VideoResource>();
    m_Film->m_Source = eVideoSource::URL;
    m_Film->m_Url = ad.Video.Path;
    m_Film->m_IsLooping = true;
    m_Player->Play(m_Film);
}

void PemboNetworkVideoPlayer::Pause()
{
    if (m_Player->VideoPlaying())
        m_Player->Pause();
}

void PemboNetworkVideoPlayer::Resume()
{
    if (m_Player->IsPaused())
        m_Player->Resume();
}

void PemboNetworkVideoPlayer::ClosePlayer()
{
    StopVideoPlayback();
    m_Content->SetActive(false);
}
}
