/*
 * Takes a tap on a game's icon through to its page in the store. A tap is announced and reported
 * first; then the child may be asked whether the game is interesting, and after that LeadOn
 * chooses between the store and the gate for grown-ups. Passing the gate opens the store and may
 * spare the next taps the question. The game's code comes from the list entry that the icon hangs
 * on, and its details are looked up in the drawer's configuration at each step, because new rules
 * can arrive in between.
 */
#include "news/drawer/CrossPromoItem.h"

#include "core/extensions/StringExtensions.h"
#include "localization/StoreLocalization.h"
#include "news/DrawerUserActivity.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/PemboNetworkConfiguration.h"
#include "news/drawer/CrossPromoDrawer.h"
#include "news/hub/interest/PemboNetworkHubUserInterestService.h"
#include "settings/gates/AgeGateBuilder.h"
#include "settings/gates/AgeGateTelemetry.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/player/PemboNetworkUser.h"
#include "ui/widgets/lists/ItemContainer.h"

namespace game
{
ENGINE_FIELDS(CrossPromoItem, m_Button, m_Image, m_Highlight)

void CrossPromoItem::OnCreate()
{
    if (m_Button)
        m_Button->ButtonFiredResponse.Add(this, &CrossPromoItem::OnButtonFired);
    // The entry is looked up only here, so the icon must already hang in its place when it is
    // created. If none is found, App() stays empty.
    const Ref<SceneObject> parent = Owner()->Parent();
    m_ParentScrollDataItem = parent->Get<ScrollDataItem>();
    // In sight, it hangs below a place of the row.
    if (const Ref<ItemContainer> place = parent->Get<ItemContainer>(); !m_ParentScrollDataItem && place)
        m_ParentScrollDataItem = place->GetScrollDataItem();
}

void CrossPromoItem::SetTextures(Held<Texture> icon, Held<Texture> mask, Held<Texture> highlight)
{
    m_AgeGateImage = icon;
    const auto set = [](Ref<Renderer> renderer, const char* name, const Held<Texture>& texture)
    {
        // A missing texture leaves the material as it was, and a prefab without a highlight is
        // fine too.
        if (renderer && texture)
            renderer->OwnMaterial()->SetTexture(name, texture);
    };
    set(m_Image, "_MainTex", icon);
    set(m_Image, "_SrcTex", mask);
    set(m_Highlight, "_MainTex", highlight);
}

// Taps

void CrossPromoItem::OnButtonFired()
{
    const Ref<CrossPromoDrawer> drawer = CrossPromoDrawer::Instance();
    const CrossPromoRules& rules = drawer->Rules();
    // With this rule a tap before the icon has come is dropped entirely: no event, no report, no
    // store.
    if (rules.DisableAppButtonUntilLoaded && !m_AgeGateImage)
        return;
    ButtonFired.Raise(App());
    const CrossPromoAppData* const app = drawer->Configuration()->Find(App());
    // Without an entry in the configuration there is nothing to report, but the tap still goes on
    // to LeadOn.
    if (app)
        ReportTap(*app);
    const AppMetadataRef metadata = app ? app->AppMetadata() : nullptr;
    if (!metadata || !metadata->CheckUserInterest)
        return LeadOn();
    // A game that is only thought about has no page in a store. Others lead on once the child has answered: two questions at once are one
    // too many.
    PemboNetworkHubUserInterestService::PresentPopup(m_AgeGateImage, PemboNetworkHubUserInterestView::eLocation::Drawer,
                                                     TappableHubAsset::eType::Ico,
                                                     m_StoreKey.empty() ? std::function<void()>() : Bind(this, &CrossPromoItem::LeadOn));
}

void CrossPromoItem::LeadOn()
{
    const Ref<CrossPromoDrawer> drawer = CrossPromoDrawer::Instance();
    // The store needs only the store key, so here even a game that has left the configuration
    // still opens its page.
    if (!drawer->Rules().ShowAgeGate || drawer->SuppressExitGate())
        OpenProductPage(eStoreLoading::OPEN_STORE);
    // A game that new rules have taken out a moment ago leads nowhere where grown-ups must be asked.
    else if (const CrossPromoAppData* const app = drawer->Configuration()->Find(App()))
        ShowGate(*app);
}

void CrossPromoItem::ReportTap(const CrossPromoAppData& app) const
{
    DrawerUserActivity::AddTelemetry("app_name", app.AppAcronym);
    DrawerUserActivity::AddTelemetry("app_name_details", app.TrayIconImagePath);
    PemboTelemetry::LogEvent("TapIconCrossPromoDrawer", {{"app", app.AppAcronym}});
    DrawerUserActivity::IconTapped(app.AppAcronym, app.TrayIconImagePath);
}

// The gate

void CrossPromoItem::ShowGate(const CrossPromoAppData& app)
{
    const Ref<CrossPromoDrawer> drawer = CrossPromoDrawer::Instance();
    // May be null; the gate then gets an empty name.
    const AppMetadataRef metadata = app.AppMetadata();
    AgeGateBuilder gate;
    gate.m_ChallengeType = AgeGate::eChallengeType::EXIT_SHAPE_IMAGE;
    gate.m_FlowParameters["AGE_GATE_FIRING_LOCATION"] = drawer->CurrentLocationName();
    Parameters& question = gate.ChallengeParameters();
    if (drawer->Rules().ShowAgeGateImage)
        question["IMAGE_SHAPE_GATE"] = m_AgeGateImage;
    question["MESSAGE_DISPLAY_DELAY_DURATION"] = drawer->Rules().AgeGateMessageDisplayDelay;
    question["APP_NAME"] = metadata ? metadata->EndCardText : "";
    // Both handlers must be in place before ShowAgeGate, or an early result would be lost.
    gate.Succeeded().Add(this, &CrossPromoItem::AgeGateSucceeded);
    gate.Closed().Add(this, &CrossPromoItem::OnAgeGateClosed);

    for (const auto& [key, value] : {std::pair<const char*, std::string>{"entry_point", "Drawer"},
                                     {"entry_point_details", drawer->CurrentLocationName()},
                                     {"creative_name", app.TrayIconImagePath},
                                     {"app_name", app.AppAcronym},
                                     {"hub_type", "Drawer"}})
        AgeGateTelemetry::AddProperty(key, value);
    // Runs until OnAgeGateClosed, which reports the time together with the reason.
    m_AgeGateDurationTracker.Begin();
    AgeGateTelemetry::OpenExitGate();
    gate.ShowAgeGate();
}

void CrossPromoItem::AgeGateSucceeded()
{
    OpenProductPage(eStoreLoading::OPEN_STORE);
    // This only takes over the SuppressExitGate rule: if it is off, the next tap meets the gate
    // again. The permission ends when the drawer is disabled.
    CrossPromoDrawer::Instance()->ShouldSuppressExitGate();
}

void CrossPromoItem::OnAgeGateClosed(AgeGate::eResult result)
{
    // Both properties have to be added before CloseExitGate, which reports the closing.
    AgeGateTelemetry::AddProperty("close_reason", std::string(NameOf(result)));
    // The cast drops fractions, so 4.7 is told as 4.
    AgeGateTelemetry::AddProperty("duration", std::to_string(std::int64_t(m_AgeGateDurationTracker.End())));
    AgeGateTelemetry::CloseExitGate();
}

// The store

void CrossPromoItem::OpenProductPage(eStoreLoading loading)
{
    // The parts are joined in a fixed order. With the prefix "P", the tiers "A" and "B" and the
    // screen "LandingPage" the token is "P_A_B_Ico_Dra_LandingPage". "Ico_Dra" brings an
    // underscore of its own, so it counts as two pieces when the token is split.
    const std::string token = Join(std::vector{PemboNetworkConfiguration::CampaignTokenPrefix(), PemboNetworkUser::PlayerTierByLocale(),
                                               PemboNetworkService::User()->PlayerSpendingTier(), std::string("Ico_Dra"),
                                               CrossPromoDrawer::Instance()->CurrentLocationName()},
                                   "_");
    // Preloading isn't a prompt, so it leaves no trace in the player's activity.
    if (loading != eStoreLoading::PRELOAD_STORE)
    {
        DrawerUserActivity::PromptStore(token);
        DrawerUserActivity::OpenPNPromptDrawer();
    }
    PemboNetworkService::Distributer()->Open(loading, m_StoreKey,
                                             {{"utm_campaign", token}, {"utm_medium", "Ico"}, {"utm_source", "Drawer"}});
}

Vector3 CrossPromoItem::GetButtonResolution()
{
    // Follows the current rules, so the size can change once the data server has answered.
    return IconResolution::GetButtonResolution(CrossPromoDrawer::Instance()->Rules().StandardImageResolution);
}

std::string CrossPromoItem::GetStoreRegionCode() { return ToLower(StoreLocalization::GetLocale().CountryCode()); }
}
