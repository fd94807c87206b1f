/*
 * Fills the tappable pictures of games and decides what a tap leads to. The Setup methods store
 * the metadata that OnIconClicked reads later, and SetupIcon draws it through the virtual
 * ShowIcon. A tap is reported first and then ends either in the question to the child or in
 * ButtonTapped. A logo replaces the drawing, while a banner adds a second picture and hands that
 * one to the question.
 */
#include "news/hub/widgets/UIIcon.h"

#include "news/hub/UserActivity.h"
#include "news/hub/interest/PemboNetworkHubUserInterestService.h"
#include "settings/gates/AgeGateTelemetry.h"

namespace game
{
ENGINE_FIELDS(UIIcon, m_IconImage, m_UserInterestSupported, m_AssetType, m_SplitTitle, m_AppNameLine1, m_AppNameLine2, m_SingleLineAppName)
ENGINE_FIELDS(UILogo)
ENGINE_FIELDS(UIBanner, m_BannerImage)

namespace
{
void Show(Ref<PUIText> text, const std::string& value)
{
    if (text)
        text->SetValue(value);
}
}

void UIIcon::OnCreate()
{
    if (const Ref<PUIButton> button = Owner()->GetBelow<PUIButton>(true))
        button->Released.AddOnce(this, &UIIcon::OnReleased);
}

void UIIcon::SetShown(bool isShown) const
{
    // The picture's parent is switched, so whatever else stands in that frame goes with it.
    // Without a picture or a parent nothing happens.
    if (const Ref<SceneObject> frame = m_IconImage ? m_IconImage->Owner()->Parent() : Ref<SceneObject>())
        frame->SetActive(isShown);
}

void UIIcon::SetupIcon(IconMetadata metadata)
{
    EnableUI();
    m_IconMetadata = std::move(metadata);
    ShowIcon();
}

void UIIcon::ShowIcon()
{
    m_IconImage->SetTexture(m_IconMetadata.IconTexture);
    if (!m_SplitTitle)
        return Show(m_SingleLineAppName, m_IconMetadata.AppNameLine1 + " " + m_IconMetadata.AppNameLine2);
    Show(m_AppNameLine1, m_IconMetadata.AppNameLine1);
    Show(m_AppNameLine2, m_IconMetadata.AppNameLine2);
}

void UIIcon::OnIconClicked()
{
    const IconMetadata& icon = m_IconMetadata;
    const AppMetadataRef app = PemboNetworkCreativesConfiguration::GetAppMetadata(icon.AppAcronym);
    // A tap needs somewhere to lead: a store key, or a catalogue entry with a URL. With neither it
    // isn't even reported.
    if (icon.StoreKey.empty() && (!app || app->Url.empty()))
        return;
    UserActivity::AddToHubTelemery("cross_promo_type", std::string(NameOf(m_AssetType)));
    UserActivity::CreativesTapped(icon.AppAcronym, icon.AppAssetName);
    UserActivity::AddToHubTelemery("app_name", icon.AppAcronym);
    AgeGateTelemetry::AddProperty("creative_name", icon.AppAssetName);
    // A store key alone is enough to get here, so app may be empty. The question takes the place
    // of the event: listeners of ButtonTapped don't hear of such a tap.
    if (m_UserInterestSupported && app && app->CheckUserInterest)
        PemboNetworkHubUserInterestService::PresentPopup(TappedPicture(), PemboNetworkHubUserInterestView::eLocation::Hub, m_AssetType);
    else
        ButtonTapped.Raise(icon);
}

// Others than icons

void UILogo::SetupLogo(IconMetadata metadata, Held<Texture> logo)
{
    // Has to come before SetupIcon, which calls ShowIcon and so already needs the new logo.
    m_LogoTexture = std::move(logo);
    SetupIcon(std::move(metadata));
}

// Doesn't call the base method, so no name is written beside a logo.
void UILogo::ShowIcon() { m_IconImage->SetTexture(m_LogoTexture); }

void UIBanner::SetupBanner(IconMetadata metadata, Held<Texture> banner)
{
    SetupIcon(std::move(metadata));
    // The icon itself was drawn by SetupIcon; the wide picture is also kept for TappedPicture.
    m_BannerImage->SetTexture(m_Banner = std::move(banner));
}
}
