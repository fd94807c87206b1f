#pragma once

#include "news/hub/CachedAd.h"
#include "platform/video/PemboVideoPlayer.h"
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
    Ref<RenderTextureVideoTarget> m_Target;
    Ref<PemboVideoPlayer> m_Player;
    Held<VideoResource> m_Film;
};
}
