#pragma once

#include "core/notifications/SubjectObserver.h"
#include "news/hub/CachedAd.h"
#include "news/hub/TappableHubAsset.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/PUIImage.h"

namespace game
{
// What can be tapped on the card to get to a game: the picture of one, with its name.
class UIIcon : public Component
{
    ENGINE_CLASS(UIIcon, Component)

public:
    using IconMetadata = game::IconMetadata;

    // A tap that leads to a store.
    Event<IconMetadata> ButtonTapped;

    void SetupIcon(IconMetadata metadata);
    // Shows or hides it, with all that stands around the picture.
    void EnableUI() const { SetShown(true); }
    void DisableUI() const { SetShown(false); }
    void ToggleTouch(bool takesTouches) const { m_IconImage->SetTakesTouches(takesTouches); }

    void OnIconClicked();

protected:
    void OnCreate() override;
    virtual void ShowIcon();
    // What a question about the game shows.
    virtual Held<Texture> TappedPicture() const { return m_IconMetadata.IconTexture; }

    // Its button is beside it, or around it.
    Ref<PUIImage> m_IconImage;

private:
    void SetShown(bool isShown) const;
    void OnReleased(Ref<IPUIButton>) { OnIconClicked(); }

    // Asks the child whether it would like the game, where the catalogue wants to know.
    bool m_UserInterestSupported = true;
    TappableHubAsset::eType m_AssetType = TappableHubAsset::eType::Ico;
    // The name in two lines, or in one.
    bool m_SplitTitle = true;
    Ref<PUIText> m_AppNameLine1, m_AppNameLine2, m_SingleLineAppName;

    IconMetadata m_IconMetadata;
};

// The name of a game as a picture.
class UILogo : public UIIcon
{
    ENGINE_CLASS(UILogo, UIIcon)

public:
    void SetupLogo(IconMetadata metadata, Held<Texture> logo);

protected:
    void ShowIcon() override;

private:
    Held<Texture> m_LogoTexture;
};

// A game's icon beside a wide picture of it.
class UIBanner : public UIIcon
{
    ENGINE_CLASS(UIBanner, UIIcon)

public:
    void SetupBanner(IconMetadata metadata, Held<Texture> banner);

protected:
    Held<Texture> TappedPicture() const override { return m_Banner; }

private:
    Ref<PUIImage> m_BannerImage;
    Held<Texture> m_Banner;
};
}
