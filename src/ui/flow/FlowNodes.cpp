/*
 * Fills and searches the parameters and actions of the flow's nodes. A lookup answers a missing
 * key with null, and an addition under a key that is taken leaves the present entry alone and logs
 * it.
 */
#include "ui/flow/FlowNodes.h"

namespace game
{
namespace
{
const Value* Find(const Parameters& parameters, std::string_view key)
{
    const auto found = parameters.find(key);
    // Points into the map itself, so it is valid no longer than that entry.
    return found == parameters.end() ? nullptr : &found->second;
}
}

// The value comes from the member Key, since the argument has been moved from by now. Being first,
// it also withstands a later AddParameter("ACTION", ...).
ActionNode::ActionNode(std::string key, std::string view) : Key(std::move(key)), View(std::move(view)) { m_Parameters[ACTION_PARAM] = Key; }

const Value* ActionNode::GetParameter(std::string_view parameterKey) const { return Find(m_Parameters, parameterKey); }

void ActionNode::AddParameter(const std::string& parameterKey, Value value)
{
    if (!m_Parameters.try_emplace(parameterKey, std::move(value)).second)
        LogInfo("A parameter with the key " + parameterKey + " already exists in the action " + Key);
}

const ActionNode* ViewNode::GetAction(std::string_view actionKey) const
{
    const auto found = m_Actions.find(actionKey);
    return found == m_Actions.end() ? nullptr : found->second.get();
}

const Value* ViewNode::GetParameter(std::string_view parameterKey) const { return Find(m_Parameters, parameterKey); }

void ViewNode::AddAction(std::shared_ptr<const ActionNode> action)
{
    const std::string& actionKey = action->Key;
    // Order decides: of two actions with the key "CLOSE", the one added second is dropped.
    if (!m_Actions.try_emplace(actionKey, action).second)
        LogInfo("An action with the key " + actionKey + " already exists in the view " + Key);
}

void ViewNode::AddParameter(const std::string& parameterKey, Value value)
{
    if (!m_Parameters.try_emplace(parameterKey, std::move(value)).second)
        LogInfo("A parameter with the key " + parameterKey + " already exists in the view " + Key);
}
}
