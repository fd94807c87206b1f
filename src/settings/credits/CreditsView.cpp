/*
 * Starts the credits when the view has opened and closes it through the flow once they are over.
 */
#include "settings/credits/CreditsView.h"

#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(CreditsView, m_Credits)

void CreditsView::OnViewOpened()
{
    Super::OnViewOpened();
    m_Credits->StartCredits([] { FlowManager::Instance()->TriggerAction(FlowManager::FLOW_ACTION_CLOSE); });
}
}
