#pragma once

#include "engine/render/ParticleSystem.h"
#include "news/hub/TappableHubAsset.h"
#include "ui/dialogs/PUIView.h"
#include "ui/toolkit/PUIButton.h"
#include "ui/toolkit/PUIImage.h"

namespace game
{
// Asks the child whether a game that is still being thought about sounds nice, and thanks for the answer.
class PemboNetworkHubUserInterestView : public PUIView
{
    ENGINE_CLASS(PemboNetworkHubUserInterestView, PUIView)

public:
    // Flow parameters.
    static constexpr const char* APP_ICON_IMAGE = "APP_ICON_IMAGE";
    static constexpr const char* APP_MASK_IMAGE = "APP_MASK_IMAGE";
    static constexpr const char* LOCATION = "Location";
    static constexpr const char* ASSET_TYPE = "AssetType";
    static constexpr const char* ON_CLOSED = "OnClosed";

    // From where it was opened.
    enum class eLocation
    {
        Hub,
        Drawer,
    };
    // What was tapped.
    struct PopUpAsset
    {
        Held<Texture> Image, Mask;
        TappableHubAsset::eType Type = TappableHubAsset::eType::None;
    };

    Event<PopUpAsset> PopupImageReceived;

    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnViewClosed() override;

private:
    void OnYes(Ref<IPUIButton>);
    void OnNo(Ref<IPUIButton>);
    Routine Thank(std::string answer, std::string thanks);

    Ref<PUIButton> m_YesButton, m_NoButton;
    Ref<ParticleSystem> m_ParticleSystem;
    Ref<SceneObject> m_Payoff;
    Ref<PUIText> m_PayOffText;
    eLocation m_Location = eLocation::Hub;
    std::function<void()> m_OnClosed;
};

// A picture of that card, which shows what was tapped when it is of its kind.
class UIUserInterestAsset : public Component
{
    ENGINE_CLASS(UIUserInterestAsset, Component)

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetImage(PemboNetworkHubUserInterestView::PopUpAsset asset);

    Ref<PemboNetworkHubUserInterestView> m_UserInterestView;
    Ref<PUIImage> m_TargetImage;
    TappableHubAsset::eType m_AssetType = TappableHubAsset::eType::Ico;
};
}
