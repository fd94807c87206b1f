/*
 * Prepares and lays out the parts of the card, either all games as icons or one game at large.
 * CacheAd comes first: the single view picks an asset, asks for its download and raises an event
 * once the outcome is known. CreateLayout then fills in icon, logo, keys and picture or film, and
 * tells UserActivity what is shown. Taps are recorded there too before they are passed on.
 */
#include "news/hub/card/MorePemboView.h"

#include "engine/canvas/CanvasLayout.h"
#include "news/catalogue/PemboNetworkContentProvider.h"
#include "news/hub/UserActivity.h"
#include "settings/gates/AgeGateTelemetry.h"

namespace game
{
ENGINE_FIELDS(MorePemboView)
ENGINE_FIELDS(MorePemboHubIcons, m_Template, m_IconsContainer)
ENGINE_FIELDS(MorePemboSingleView, m_UIIcon, m_AppLogo, m_DownloadButton, m_TapableButton)
ENGINE_FIELDS(MorePemboImagePopupView, m_StaticImage)

using AppMetadata = PemboNetworkCreativesConfiguration::AppMetadata;

namespace
{
// Shared by all views, so the request can still be asked for when the view that made it is gone.
PerRun<Held<CachedDownloadRequest>> s_LastDownloadRequest;

// The icon drawn for a game, and what a tap on it tells.
IconMetadata IconOf(AppMetadata& app, int position)
{
    // Chosen once for both uses, so that the name reported and the texture drawn belong to the
    // same picture.
    const std::string uri = AppMetadata::SetWeightSelectedURI(app.IconURIInfo);
    return {app.AppNameLine1, app.AppNameLine2, app.StoreKey, app.Name, uri, PemboNetworkContentProvider::Instance()->GetTextureForUri(uri),
            position};
}
}

Ref<CachedDownloadRequest> MorePemboView::LastDownloadRequest() { return *s_LastDownloadRequest; }
void MorePemboView::SetLastDownloadRequest(Ref<CachedDownloadRequest> request) { *s_LastDownloadRequest = request; }

// All of them. Their icons are there before any card is shown.

void MorePemboHubIcons::CacheAd(CachedAdRef ad)
{
    MorePemboView::CacheAd(std::move(ad));
    // Nothing is awaited here, so success is raised within the call, and a listener has to be
    // attached before it.
    OnCachedAdSuccess.Raise();
}

void MorePemboHubIcons::CreateLayout(CachedAdRef ad)
{
    // Codes without metadata take no number: with A, X and B, and X unknown, A is 1 and B is 2.
    int position = 0;
    if (ad && ad->CurrentServingRequest)
        for (const std::string& code : ad->CurrentServingRequest->Apps)
            if (const AppMetadataRef app = PemboNetworkCreativesConfiguration::GetAppMetadata(code))
                AddIcon(*app, ++position);
    // More than there is room for are shown smaller.
    const Ref<RectTransform> room = RectOf(m_IconsContainer);
    // Icons were just added, so the layout is renewed before its height is measured.
    CanvasLayout::Rebuild(room);
    // A need of 400 with 300 given makes the scale 0.75, in both directions so that icons keep
    // their shape. Fewer icons are not enlarged.
    if (const float height = CanvasLayout::PreferredSize(room, eAxis::VERTICAL), given = room->SizeDelta().y; height > given)
        m_IconsContainer->SetLocalScale({given / height, given / height, 1});
}

// One without a picture is left out, and its number with it.
void MorePemboHubIcons::AddIcon(AppMetadata& app, int position)
{
    const IconMetadata metadata = IconOf(app, position);
    // Left before anything is made, so a game without a picture isn't reported as displayed
    // either.
    if (!metadata.IconTexture)
        return;
    const Ref<UIIcon> icon = Instantiate(m_Template, m_IconsContainer);
    icon->ButtonTapped.Add(this, &MorePemboHubIcons::OnButtonClicked);
    icon->SetupIcon(metadata);
    UserActivity::CreativesDisplayed(app.Name, metadata.AppAssetName, false);
}

// One of them

void MorePemboSingleView::OnCreate()
{
    MorePemboView::OnCreate();
    // Either button may be missing. Both hand the tap to the icon, so there is one path for all
    // taps.
    for (const Ref<PUIButton>& key : {m_TapableButton, m_DownloadButton ? m_DownloadButton->Get<PUIButton>() : Ref<PUIButton>()})
        if (key)
            key->Released.AddOnce(this, &MorePemboSingleView::OnReleased);
}

void MorePemboSingleView::OnDestroy()
{
    // A download may still be under way, and its events must not reach a view that is gone.
    StopListening();
    MorePemboView::OnDestroy();
}

void MorePemboSingleView::CacheAd(CachedAdRef ad)
{
    // The ad is moved into m_CachedAd, so the member is read from here on and not the parameter.
    MorePemboView::CacheAd(std::move(ad));
    // An ad without a game, or without a fitting asset, leaves the name and address empty and
    // gives way without a download.
    m_AssetName = m_CachedAd->App ? AppMetadata::SetWeightSelectedURI(CreativesOf(*m_CachedAd->App)) : "";
    m_AwaitedUri = m_AssetName.empty() ? "" : URIExtensions::BuildAssetURI(m_AssetName);
    if (m_AwaitedUri.empty())
        return GiveWay();
    const Ref<PemboNetworkContentProvider> provider = PemboNetworkContentProvider::Instance();
    // Both listeners are attached before the download is asked for, so an answer within that call
    // isn't missed.
    provider->DownloadCompleted.AddOnce(this, &MorePemboSingleView::OnDownloadCompleted);
    provider->DownloadFailed.AddOnce(this, &MorePemboSingleView::OnDownloadFailed);
    provider->Download({m_AwaitedUri});
}

void MorePemboSingleView::StopListening()
{
    if (PemboNetworkContentProvider::IsInstanceNull())
        return;
    const Ref<PemboNetworkContentProvider> provider = PemboNetworkContentProvider::Instance();
    provider->DownloadCompleted.Remove(this, &MorePemboSingleView::OnDownloadCompleted);
    provider->DownloadFailed.Remove(this, &MorePemboSingleView::OnDownloadFailed);
}

void MorePemboSingleView::OnDownloadCompleted(Ref<CachedDownloadRequest> request)
{
    // Another file's request leaves the listeners in place, so that the awaited one is still
    // heard.
    if (request->RemoteUri() != m_AwaitedUri)
        return;
    // Comes before the events below: a handler may start the next CacheAd, and detaching after
    // that would cut off the new download.
    StopListening();
    if (!request->LoadedFromCache())
        SetLastDownloadRequest(request);
    // A file that arrived but can't be used counts like a failed download.
    if (TakeFile(*m_CachedAd, m_AssetName, request->LocalUri()))
        OnCachedAdSuccess.Raise();
    else
        GiveWay();
}

void MorePemboSingleView::OnDownloadFailed(Ref<CachedDownloadRequest> request)
{
    if (request->RemoteUri() != m_AwaitedUri)
        return;
    StopListening();
    GiveWay();
}

// To the next game; when all have had their turn, to none.
void MorePemboSingleView::GiveWay()
{
    const HubCampaignRef campaign = m_CachedAd->CurrentServingRequest;
    if (campaign)
        campaign->SaveAppCyclePosition();
    // The position has just been moved on, so 0 means that the list has come round. Under NoCycle
    // it is put to 0 each time, so the first failure already raises ClearCache.
    if (campaign && campaign->AppIndex() == 0)
        ClearCache.Raise();
    else
        OnCachedAdFailed.Raise();
}

void MorePemboSingleView::CreateLayout(CachedAdRef ad)
{
    if (!ad || !ad->App)
        return;
    AppMetadata& app = *ad->App;
    m_UIIcon->ButtonTapped.AddOnce(this, &MorePemboSingleView::OnButtonClicked);
    ShowNames(app);
    // The turn passes on when the game is laid out, so the next card can begin with another one.
    if (ad->CurrentServingRequest)
        ad->CurrentServingRequest->SaveAppCyclePosition();
    ShowKeys(app);
    ShowCreative(*ad);
    // The name was chosen in CacheAd, which must have run for this same ad.
    UserActivity::CreativesDisplayed(app.Name, m_AssetName, IsVideo());
}

void MorePemboSingleView::ShowNames(AppMetadata& app) const
{
    const IconMetadata icon = IconOf(app, 1);
    m_UIIcon->SetupIcon(icon);
    // A page of its own needs no icon of the store.
    if (!icon.IconTexture || !app.Url.empty())
        m_UIIcon->DisableUI();
    const std::string uri = AppMetadata::SetWeightSelectedURI(app.LogoURIInfo);
    const Held<Texture> logo = PemboNetworkContentProvider::Instance()->GetTextureForUri(uri);
    if (!logo || !m_AppLogo || !icon.IconTexture)
        return;
    // A copy of the icon's data, so a tap on the logo still names the same game; only the asset
    // name differs.
    IconMetadata metadata = icon;
    metadata.AppAssetName = uri;
    m_AppLogo->SetupLogo(std::move(metadata), logo);
}

// Without a place in a store there is no key, and only a page of its own can be tapped for.
void MorePemboSingleView::ShowKeys(const AppMetadata& app) const
{
    const bool hasStore = !app.StoreKey.empty(), hasPage = !app.Url.empty();
    if (m_DownloadButton && !hasStore)
        m_DownloadButton->SetActive(false);
    if (m_TapableButton && m_DownloadButton)
    {
        // A game with a page but no store loses its key, yet its picture can still be tapped. With
        // neither, the picture is disabled too.
        m_TapableButton->SetEnabled(hasStore || hasPage);
        m_UIIcon->ToggleTouch(hasPage);
    }
}

void MorePemboSingleView::OnButtonClicked(IconMetadata icon)
{
    // Recorded before the base raises ButtonTapped, so that a listener which sends an event finds
    // this tap in it.
    UserActivity::CreativesTapped(icon.AppAcronym, m_AssetName);
    AgeGateTelemetry::AddProperty("creative_name", m_AssetName);
    UserActivity::AddToHubTelemery("app_name", icon.AppAcronym);
    MorePemboView::OnButtonClicked(std::move(icon));
}

bool MorePemboImagePopupView::TakeFile(CachedAd& ad, const std::string& assetName, const std::filesystem::path& file)
{
    // The texture is looked up by asset name, not by file; without one the result is false and the
    // view gives way.
    ad.Image = {file, PemboNetworkContentProvider::Instance()->GetTextureForUri(assetName), true};
    return bool(ad.Image.Texture);
}
}
