#include "news/hub/card/PemboNetworkVideoPlayer.h"

#include "core/log/Depembo.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkVideoPlayer, m_Content, m_Screen, m_Player)

void PemboNetworkVideoPlayer::OnCreate() { m_Content->SetActive(false); }

void PemboNetworkVideoPlayer::ShowVideoAd(const CachedAd& ad)
{
    // As large as the films are.
    constexpr int WIDTH = 1280, HEIGHT = 720;
    if (!ad.Video.IsReady)
        return Depembo::LogError("No video or ad available");
    m_Content->SetActive(true);
    VideoPlayer& player = *m_Player;
    player.m_Source = eVideoSource::URL;
    player.m_Url = ad.Video.Path;
    player.m_IsLooping = true;
    player.m_Place = eVideoPlace::TEXTURE;
    player.m_Target = Texture::MakeTarget(WIDTH, HEIGHT, 1);
    m_Screen->SetTexture(player.m_Target);
    player.Play();
}

void PemboNetworkVideoPlayer::Pause()
{
    if (m_Player->IsPlaying())
        m_Player->Pause();
}

void PemboNetworkVideoPlayer::Resume()
{
    if (m_Player->IsPaused())
        m_Player->Play();
}

void PemboNetworkVideoPlayer::ClosePlayer()
{
    StopVideoPlayback();
    m_Content->SetActive(false);
}
}
