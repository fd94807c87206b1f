#pragma once

#include "settings/gates/AgeGate.h"
#include "ui/toolkit/PUIStyleResource.h"

namespace game
{
// Asks for a grown-up before what is not for children:
//
//     AgeGateBuilder gate;
//     gate.m_FlowParameters["AGE_GATE_FIRING_LOCATION"] = std::string("SETTINGS");
//     gate.Succeeded().Add(this, &SettingsKey::OpenSettings);
//     gate.ShowAgeGate();
//
// The handlers live as long as the question does.
class AgeGateBuilder
{
public:
    // DEFAULT leaves the choice to the place and the configuration.
    AgeGate::eChallengeType m_ChallengeType = AgeGate::eChallengeType::DEFAULT;
    Ref<PUIStyleResource> m_Style;
    // The answer to the question for the year of birth is kept.
    bool m_SaveBirthYear = false;
    bool m_ShowCloseButton = true;
    bool m_ShowChallengeMessage = true;
    bool m_ShowTitle = true;
    // Says whether an answer was right.
    bool m_ShowResultMessage = true;
    // Says where the way leads.
    bool m_ShowLeavingAgeGate = true;
    // A tap beside the card closes it.
    bool m_FullScreenCloseButtonEnabled = true;
    int m_MaxAttempts = 2;
    std::string m_FlowAction = "GO_TO_AGE_GATE";
    std::string m_NoteMessage = "AGEGATE_LEAVING_APP";
    // Next to what the builder says itself, and before it.
    Parameters m_FlowParameters;

    // What one kind of question needs. What is added later arrives too.
    Parameters& ChallengeParameters() { return *m_ChallengeParameters; }

    Event<>& Opened() { return m_Events->m_Opened; }
    Event<>& Succeeded() { return m_Events->m_Succeeded; }
    Event<>& Failed() { return m_Events->m_Failed; }
    Event<>& Cancelled() { return m_Events->m_Cancelled; }
    // After one of the three above. Whoever comes only when the gate has been asked for doesn't hear of it.
    Event<AgeGate::eResult>& Closed() { return m_Closed; }

    Parameters CreateFlowParameters() const;
    void ShowAgeGate() const { ShowAgeGate(CreateFlowParameters()); }
    void ShowAgeGate(const Parameters& parameters) const;

private:
    struct sEvents
    {
        Event<> m_Opened, m_Succeeded, m_Failed, m_Cancelled;

        void Report(AgeGate::eResult result);
    };

    std::shared_ptr<sEvents> m_Events = std::make_shared<sEvents>();
    Event<AgeGate::eResult> m_Closed;
    std::shared_ptr<Parameters> m_ChallengeParameters = std::make_shared<Parameters>();
};
}
