/*
 * Asks whether a child likes a game and passes the answer on. Loading reads the flow parameters
 * and raises PopupImageReceived, from which the picture components of the matching kind take the
 * tapped texture. Yes or no starts the Thank routine, which shows the thanks, reports the answer
 * and, after a pause, asks the flow to close. Closing gives the touches back and then calls
 * whoever opened the question.
 */
#include "news/hub/interest/PemboNetworkHubUserInterestView.h"

#include "core/extensions/DelegateExtensions.h"
#include "localization/GetLocalizedText.h"
#include "news/DrawerUserActivity.h"
#include "news/hub/PemboNetworkHubAdService.h"
#include "news/hub/UserActivity.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubUserInterestView, m_YesButton, m_NoButton, m_ParticleSystem, m_Payoff, m_PayOffText)
ENGINE_FIELDS(UIUserInterestAsset, m_UserInterestView, m_TargetImage, m_AssetType)

void PemboNetworkHubUserInterestView::OnViewLoaded(const Parameters& parameters)
{
    PUIView::OnViewLoaded(parameters);
    m_Location = parameters.Get(LOCATION, eLocation::Hub);
    m_OnClosed = parameters.Get(ON_CLOSED, std::function<void()>());
    // The picture components subscribe in OnEnable, so they have to be enabled before this is
    // raised.
    PopupImageReceived.Raise({parameters.Get(APP_ICON_IMAGE, Ref<Texture>()), parameters.Get(APP_MASK_IMAGE, Ref<Texture>()),
                              parameters.Get(ASSET_TYPE, TappableHubAsset::eType::None)});
    if (m_YesButton)
        m_YesButton->Released.AddOnce(this, &PemboNetworkHubUserInterestView::OnYes);
    if (m_NoButton)
        m_NoButton->Released.AddOnce(this, &PemboNetworkHubUserInterestView::OnNo);
}

// Another answer within the thanks counts in place of the first.

void PemboNetworkHubUserInterestView::OnYes(Ref<IPUIButton>)
{
    // Ends a Thank that still waits after an earlier tap, as its close would cut this one short.
    // With a no at 0 seconds and a yes at 2, the view closes at 4.5 instead of 2.5.
    StopRoutines();
    Start(Thank("like", GetLocalizedText("USER_INTEREST_YES", "You're awesome, thanks for the feedback!")));
    if (m_ParticleSystem)
        m_ParticleSystem->Play();
}

void PemboNetworkHubUserInterestView::OnNo(Ref<IPUIButton>)
{
    StopRoutines();
    Start(Thank("dislike", GetLocalizedText("USER_INTEREST_NO", "Your feedback is much appreciated!")));
}

Routine PemboNetworkHubUserInterestView::Thank(std::string answer, std::string thanks)
{
    constexpr float WAIT_TIME_TO_CLOSE = 2.5f;
    m_PayOffText->SetValue(thanks);
    // Both functions take a key and a value, so the place decides only which report gets the
    // answer.
    const auto tell = m_Location == eLocation::Drawer ? &DrawerUserActivity::AddTelemetry : &UserActivity::AddToHubTelemery;
    tell("early_concept_response", answer);
    m_Payoff->SetActive(true);
    co_yield Seconds(WAIT_TIME_TO_CLOSE);
    FlowManager::Instance()->TriggerAction(FlowManager::FLOW_ACTION_CLOSE);
}

// Whichever way it closes, the card below goes on, and its film as after a gate that nobody has passed.
void PemboNetworkHubUserInterestView::OnViewClosed()
{
    PUIView::OnViewClosed();
    PemboNetworkHubAdService::EnabledHubTouches();
    PemboNetworkHubAdService::OnAgeGateClosed().Raise();
    // PresentPopup's callback is optional, so this may be empty.
    SafeInvoke(m_OnClosed);
}

// The pictures

void UIUserInterestAsset::OnEnable()
{
    if (m_UserInterestView)
        m_UserInterestView->PopupImageReceived.AddOnce(this, &UIUserInterestAsset::SetImage);
}

void UIUserInterestAsset::OnDisable()
{
    if (m_UserInterestView)
        m_UserInterestView->PopupImageReceived.Remove(this, &UIUserInterestAsset::SetImage);
}

void UIUserInterestAsset::SetImage(PemboNetworkHubUserInterestView::PopUpAsset asset)
{
    // Pictures for several kinds can stand on one card: those of another kind stay as they are,
    // and only the fitting ones are filled and switched on.
    if (!m_TargetImage || asset.Type != m_AssetType)
        return;
    m_TargetImage->SetTexture(asset.Image);
    if (const Ref<Material> shown = m_TargetImage->GetMaterial(); shown && asset.Mask)
    {
        // The mask goes into a copy, because other pictures may be drawn with the same material.
        const Held<Material> own = shown->Copy();
        own->SetTexture("_SrcTex", asset.Mask);
        m_TargetImage->SetMaterial(own);
    }
    // Comes last, so that the picture appears with its texture and mask already in place.
    m_TargetImage->Owner()->SetActive(true);
}
}
