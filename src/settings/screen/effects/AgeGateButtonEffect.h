/*
 * Serves as the base for buttons that may need an age gate. A subclass puts its deed into
 * OnAgeGateSuccess and can refuse beforehand through ArePreconditionsSatisfied.
 */
#pragma once

#include "settings/gates/AgeGate.h"
#include "settings/screen/ISettingsConfigurable.h"
#include "ui/toolkit/PUIButtonEffect.h"

namespace game
{
// Does something that grown-ups have to allow.
class AgeGateButtonEffect : public PUIButtonEffect, public ISettingsConfigurable
{
    ENGINE_CLASS(AgeGateButtonEffect, PUIButtonEffect)

public:
    void SetConfiguration(Ref<SettingsConfiguration> configuration) override;

protected:
    void OnButtonReleased(Ref<IPUIButton> button) override;
    void OnConfigurationUpdated(Ref<PemboUIConfiguration> configuration) override;

    // What would be in vain needs no gate.
    virtual bool ArePreconditionsSatisfied() { return true; }
    // Also runs straight from the button when m_UseAgeGate is off, so it does not prove that a
    // gate was passed.
    virtual void OnAgeGateSuccess() {}
    virtual void OnAgeGateFailure() {}
    virtual void OnAgeGateCancellation() {}

    // Null until a first configuration has been set, so check it before use.
    Ref<SettingsConfiguration> Configuration() const { return m_Configuration; }
    void SetUseAgeGate(bool useAgeGate) { m_UseAgeGate = useAgeGate; }

private:
    // Targets for the events of the gate; each passes on to the virtual step, where a subclass's
    // override runs.
    void Succeed() { OnAgeGateSuccess(); }
    void Fail() { OnAgeGateFailure(); }
    void Cancel() { OnAgeGateCancellation(); }

    AgeGate::eChallengeType m_ChallengeType = AgeGate::eChallengeType::DEFAULT;
    bool m_ShowLeavingAgeGate = true;
    bool m_UseAgeGate = true;
    Ref<SettingsConfiguration> m_Configuration;
};
}
