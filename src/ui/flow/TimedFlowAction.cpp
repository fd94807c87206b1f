#include "ui/flow/TimedFlowAction.h"

#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(TimedFlowAction, m_Action, m_Seconds)

Routine TimedFlowAction::LeadOn()
{
    co_yield Seconds(m_Seconds);
    // Unless the child has been faster, or has opened something above.
    if (FlowManager::Instance()->CurrentView() == CurrentView() && !FlowManager::Instance()->IsBusy())
        FlowManager::Instance()->TriggerAction(m_Action);
}
}
