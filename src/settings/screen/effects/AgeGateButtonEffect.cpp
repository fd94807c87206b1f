/*
 * Puts an age gate between a button and what it does. On release the preconditions are asked
 * first, and if they fail nothing more happens. Then either the success step runs at once or the
 * gate opens, and its events decide which step follows.
 */
#include "settings/screen/effects/AgeGateButtonEffect.h"

#include "settings/gates/AgeGateBuilder.h"
#include "ui/toolkit/PemboUIConfiguration.h"

namespace game
{
ENGINE_FIELDS(AgeGateButtonEffect, m_ChallengeType, m_ShowLeavingAgeGate, m_UseAgeGate)

void AgeGateButtonEffect::SetConfiguration(Ref<SettingsConfiguration> configuration)
{
    // Null is ignored, and the earlier configuration stays.
    if (configuration)
        m_Configuration = configuration;
}

void AgeGateButtonEffect::OnConfigurationUpdated(Ref<PemboUIConfiguration> configuration)
{
    Super::OnConfigurationUpdated(configuration);
    const auto& settings = configuration->GetButtonEffectsSettings();
    // Without an entry for m_ConfigID the flag is left alone.
    if (const auto found = settings.find(m_ConfigID); found != settings.end())
        found->second.UseAgeGate(m_UseAgeGate);
}

void AgeGateButtonEffect::OnButtonReleased(Ref<IPUIButton> button)
{
    Super::OnButtonReleased(button);
    if (!ArePreconditionsSatisfied())
        return;
    if (!m_UseAgeGate)
        return OnAgeGateSuccess();
    // The builder ends with this method, so the answers are bound to this effect.
    AgeGateBuilder gate;
    gate.m_ChallengeType = m_ChallengeType;
    gate.m_ShowLeavingAgeGate = m_ShowLeavingAgeGate;
    gate.Succeeded().Add(this, &AgeGateButtonEffect::Succeed);
    gate.Failed().Add(this, &AgeGateButtonEffect::Fail);
    gate.Cancelled().Add(this, &AgeGateButtonEffect::Cancel);
    gate.ShowAgeGate();
}
}
