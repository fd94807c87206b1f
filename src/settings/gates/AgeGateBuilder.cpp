/*
 * Turns the builder's settings into the parameters of a flow action and hands them to the flow
 * manager. The answer comes back through CLOSED_ACTION, which raises one of three events and then
 * the closed one. The actions hold the events and not the builder, so the builder may be gone
 * before the gate closes.
 */
#include "settings/gates/AgeGateBuilder.h"

#include "ui/flow/FlowManager.h"

namespace game
{
void AgeGateBuilder::sEvents::Report(AgeGate::eResult result)
{
    if (result == AgeGate::eResult::SUCCESS)
        m_Succeeded.Raise();
    else if (result == AgeGate::eResult::FAILED)
        m_Failed.Raise();
    else
        m_Cancelled.Raise();
}

Parameters AgeGateBuilder::CreateFlowParameters() const
{
    const auto report = [events = m_Events, closed = m_Closed](AgeGate::eResult result)
    {
        events->Report(result);
        closed.Raise(result);
    };
    Parameters parameters = m_FlowParameters;
    // Merging keeps keys that are already there, so a MAX_ATTEMPTS of 5 among the flow parameters
    // wins over a 2 in m_MaxAttempts.
    parameters.merge(Parameters{
        {"STYLE", m_Style},
        {"OPENED_ACTION", std::function<void()>([events = m_Events] { events->m_Opened.Raise(); })},
        {"CLOSED_ACTION", std::function<void(AgeGate::eResult)>(report)},
        {"MAX_ATTEMPTS", m_MaxAttempts},
        {"SAVE_BIRTHYEAR", m_SaveBirthYear},
        {"SHOW_CHALLENGE_MESSAGE", m_ShowChallengeMessage},
        {"SHOW_TITLE", m_ShowTitle},
        // The key of the close key, in spite of its name.
        {"SHOW_CLOSE_MESSAGE", m_ShowCloseButton},
        {"SHOW_RESULT_MESSAGE", m_ShowResultMessage},
        {"SHOW_NOTE_MESSAGE", m_ShowLeavingAgeGate},
        {"FULL_SCREEN_CLOSE_BUTTON", m_FullScreenCloseButtonEnabled},
        {"CHALLENGE_PARAMETERS", m_ChallengeParameters},
        {"NOTE_MESSAGE", m_NoteMessage},
    });
    // DEFAULT adds no key, which leaves the choice open.
    if (m_ChallengeType != AgeGate::eChallengeType::DEFAULT)
        parameters.try_emplace("CHALLENGE_TYPE", m_ChallengeType);
    return parameters;
}

void AgeGateBuilder::ShowAgeGate(const Parameters& parameters) const
{
    if (!m_FlowAction.empty())
        FlowManager::Instance()->TriggerAction(m_FlowAction, parameters);
}
}
