/*
 * Passes a button's action and parameters to the flow manager when the button is released. A
 * configuration may replace the action, but not the parameters.
 */
#include "ui/toolkit/FlowButtonEffect.h"

#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PemboUIConfiguration.h"

namespace game
{
ENGINE_FIELDS(FlowButtonEffect, m_Action, m_Parameters)

void FlowButtonEffect::TriggerFlowAction(const std::string& action, const std::vector<SerializeableKeyValuePair>& parameters)
{
    if (action.empty() || FlowManager::IsInstanceNull())
        return;
    Parameters given;
    // Of two pairs with the same key the later one counts.
    for (const SerializeableKeyValuePair& pair : parameters)
        given[pair.Key] = pair.Value;
    FlowManager::Instance()->TriggerAction(action, given);
}

void FlowButtonEffect::OnButtonReleased(Ref<IPUIButton>) { TriggerFlowAction(m_Action, m_Parameters); }

void FlowButtonEffect::OnConfigurationUpdated(Ref<PemboUIConfiguration> configuration)
{
    const auto& all = configuration->GetButtonEffectsSettings();
    // An unknown identifier or an empty action leaves the button's own action in place.
    if (const auto found = all.find(m_ConfigID); found != all.end() && !found->second.FlowAction().empty())
        m_Action = found->second.FlowAction();
}
}
