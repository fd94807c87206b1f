/*
 * Turns a press into a flow action, either at once or after an age gate has succeeded. Both ways
 * end in GoOn, which triggers m_ActionKey.
 */
#include "game/menu/view/InfoMenuButton.h"

#include "ads/AdvertisementHelper.h"
#include "settings/gates/AgeGateBuilder.h"
#include "settings/gates/AgeGateTelemetry.h"
#include "settings/screen/SettingsInitializer.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(InfoMenuButton, m_ActionKey, m_AgeGateChallengeType, m_ShowLeavingAgeGate, &InfoMenuButton::OnMoreAppsTapped,
              &InfoMenuButton::OnMoreAppsClosed)

void InfoMenuButton::OnButtonFire()
{
    Super::OnButtonFire();
    // The press still reaches the base class, but leads nowhere while an ad is being attempted or
    // the other apps are open.
    if (AdvertisementHelper::IsAttemptingToShowAd() || !m_IsMoreAppsNotOpened)
        return;
    const Ref<SettingsConfiguration> settings = SettingsInitializer::Configuration();
    // Without a configuration the gate is shown: it takes a loaded one that says no to skip it.
    if (settings && !settings->ShouldUseAgeGate())
        GoOn();
    else
        ShowAgeGate();
}

void InfoMenuButton::ShowAgeGate()
{
    AgeGateBuilder gate;
    gate.m_ChallengeType = m_AgeGateChallengeType;
    gate.m_ShowLeavingAgeGate = m_ShowLeavingAgeGate;
    gate.m_FlowParameters["AGE_GATE_FIRING_LOCATION"] = "SETTINGS";
    gate.Succeeded().Add(this, &InfoMenuButton::GoOn);
    AgeGateTelemetry::AddProperty("entry_point", "Settings");
    AgeGateTelemetry::AddProperty("app_name", "Settings");
    gate.ShowAgeGate();
}

void InfoMenuButton::GoOn()
{
    // Without a key or a flow manager the press ends here quietly.
    if (!m_ActionKey.empty() && !FlowManager::IsInstanceNull())
        FlowManager::Instance()->TriggerAction(m_ActionKey);
}
}
