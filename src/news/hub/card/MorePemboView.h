#pragma once

#include "core/notifications/SubjectObserver.h"
#include "news/catalogue/CachedDownloadRequest.h"
#include "news/hub/widgets/UIIcon.h"

namespace game
{
// One part of the card with the maker's other games. It gets its pictures ready first, and lays them out when the card is shown.
class MorePemboView : public SubjectObserver
{
    ENGINE_CLASS(MorePemboView, SubjectObserver)

public:
    // A game was tapped.
    Event<IconMetadata> ButtonTapped;
    // How the preparation went. The third: none of the games can be had, so the card gives up.
    Event<> OnCachedAdSuccess, OnCachedAdFailed, ClearCache;
    // The last picture or film that really came from afar; none in a run without any.
    static Ref<CachedDownloadRequest> LastDownloadRequest();

    const CachedAdRef& CachedAdvertisement() const { return m_CachedAd; }
    virtual void CacheAd(CachedAdRef ad) { m_CachedAd = std::move(ad); }
    virtual void CreateLayout(CachedAdRef) {}

    // Seconds without a close key.
    virtual int CloseButtonTimer() const { return 0; }
    // Nothing of the game is to be seen behind it.
    virtual bool ShouldTurnOffInGameCameras() const { return false; }
    // The game is shown without the maker's headline.
    virtual bool ShouldTurnOffPemboBranding() const { return false; }

protected:
    static void SetLastDownloadRequest(Ref<CachedDownloadRequest> request);
    virtual void OnButtonClicked(IconMetadata icon) { ButtonTapped.Raise(icon); }

    CachedAdRef m_CachedAd;
};

// All the games at once.
class MorePemboHubIcons : public MorePemboView
{
    ENGINE_CLASS(MorePemboHubIcons, MorePemboView)

public:
    void CacheAd(CachedAdRef ad) override;
    void CreateLayout(CachedAdRef ad) override;

private:
    void AddIcon(PemboNetworkCreativesConfiguration::AppMetadata& app, int position);

    Ref<UIIcon> m_Template;
    Ref<SceneObject> m_IconsContainer;
};

// One game, with a large picture or film that can be tapped as its key can.
class MorePemboSingleView : public MorePemboView
{
    ENGINE_CLASS(MorePemboSingleView, MorePemboView)

public:
    void CacheAd(CachedAdRef ad) override;
    void CreateLayout(CachedAdRef ad) override;
    bool ShouldTurnOffPemboBranding() const override { return m_CachedAd && m_CachedAd->App && m_CachedAd->App->HidePemboBranding; }

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnButtonClicked(IconMetadata icon) override;

    // Which of the game's pictures or films it shows.
    virtual ConfigURIs& CreativesOf(PemboNetworkCreativesConfiguration::AppMetadata& app) const = 0;
    // False when the file can't be read.
    virtual bool TakeFile(CachedAd& ad, const std::string& assetName, const std::filesystem::path& file) = 0;
    virtual void ShowCreative(const CachedAd& ad) = 0;
    virtual bool IsVideo() const { return false; }

    Ref<UIIcon> m_UIIcon;
    Ref<UILogo> m_AppLogo;
    Ref<SceneObject> m_DownloadButton;
    Ref<PUIButton> m_TapableButton;

private:
    void OnDownloadCompleted(Ref<CachedDownloadRequest> request);
    void OnDownloadFailed(Ref<CachedDownloadRequest> request);
    void StopListening();
    void GiveWay();
    void ShowNames(PemboNetworkCreativesConfiguration::AppMetadata& app) const;
    void ShowKeys(const PemboNetworkCreativesConfiguration::AppMetadata& app) const;
    void OnReleased(Ref<IPUIButton>) { m_UIIcon->OnIconClicked(); }

    // Its picture or film: the name, and the address that it is waiting for.
    std::string m_AssetName, m_AwaitedUri;
};

class MorePemboImagePopupView : public MorePemboSingleView
{
    ENGINE_CLASS(MorePemboImagePopupView, MorePemboSingleView)

protected:
    ConfigURIs& CreativesOf(PemboNetworkCreativesConfiguration::AppMetadata& app) const override { return app.ImageURIInfo; }
    bool TakeFile(CachedAd& ad, const std::string& assetName, const std::filesystem::path& file) override;
    void ShowCreative(const CachedAd& ad) override { m_StaticImage->SetTexture(ad.Image.Texture); }

private:
    Ref<PUIImage> m_StaticImage;
};
}
