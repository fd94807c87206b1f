#pragma once

#include "engine/video/VideoPlayer.h"
#include "news/hub/CachedAd.h"
#include "ui/toolkit/PUIImage.h"

namespace game
{
// Plays the film of a game on the card, again and again.
class PemboNetworkVideoPlayer : public Component
{
    ENGINE_CLASS(PemboNetworkVideoPlayer, Component)

public:
    void ShowVideoAd(const CachedAd& ad);
    // Only what was playing goes on.
    void Pause();
    void Resume();
    void StopVideoPlayback() { m_Player->Stop(); }
    void ClosePlayer();

protected:
    void OnCreate() override;

private:
    // What the film is seen on, hidden until there is one.
    Ref<SceneObject> m_Content;
    Ref<PUIImage> m_Screen;
    Ref<VideoPlayer> m_Player;
};
}
