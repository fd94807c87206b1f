#pragma once

#include "news/hub/card/MorePemboView.h"
#include "news/hub/card/PemboNetworkVideoPlayer.h"

namespace game
{
// One game with its film, which stands still whenever something else is looked at.
class MorePemboVideoPopupView : public MorePemboSingleView
{
    ENGINE_CLASS(MorePemboVideoPopupView, MorePemboSingleView)

public:
    void CreateLayout(CachedAdRef ad) override;
    bool ShouldTurnOffInGameCameras() const override { return true; }
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnStart() override;
    ConfigURIs& CreativesOf(PemboNetworkCreativesConfiguration::AppMetadata& app) const override { return app.VideoURIInfo; }
    bool TakeFile(CachedAd& ad, const std::string& assetName, const std::filesystem::path& file) override;
    void ShowCreative(const CachedAd& ad) override { m_VideoPlayer->ShowVideoAd(ad); }
    bool IsVideo() const override { return true; }

private:
    void OnStoreViewOpened(bool isOpened);
    void Pause() { m_VideoPlayer->Pause(); }
    void Resume() { m_VideoPlayer->Resume(); }

    Ref<PemboNetworkVideoPlayer> m_VideoPlayer;
};

// It can't be closed for some seconds.
class MorePemboVideoTriggerView : public MorePemboVideoPopupView
{
    ENGINE_CLASS(MorePemboVideoTriggerView, MorePemboVideoPopupView)

public:
    int CloseButtonTimer() const override { return m_CachedAd ? m_CachedAd->AdEntry.CloseButtonTimer : 0; }
};

// On upright screens there is less above the game, and its name can be tapped too.
class MorePemboPortraitImagePopupView : public MorePemboImagePopupView
{
    ENGINE_CLASS(MorePemboPortraitImagePopupView, MorePemboImagePopupView)

public:
    static constexpr float CONTENT_SCREEN_OFF_POSITION = -308;

    void CreateLayout(CachedAdRef ad) override;
};

class MorePemboPortraitVideoView : public MorePemboVideoTriggerView
{
    ENGINE_CLASS(MorePemboPortraitVideoView, MorePemboVideoTriggerView)

public:
    static constexpr float CONTENT_SCREEN_OFF_POSITION = -268;

    void CreateLayout(CachedAdRef ad) override;
};
}
