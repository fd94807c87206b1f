/*
 * A button effect that holds the name of a flow action and the values to send with it.
 */
#pragma once

#include "ui/toolkit/PUIButtonEffect.h"

namespace game
{
// Leads to another screen.
class FlowButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(FlowButtonEffect, PUIButtonEffect)

public:
    // What the other screen gets to know.
    struct SerializeableKeyValuePair
    {
        std::string Key, Value;
        ENGINE_RECORD(Key, Value)
    };

    // Empty leads nowhere.
    const std::string& Action() const { return m_Action; }
    // A configuration update that names an action replaces this one.
    void SetAction(std::string action) { m_Action = std::move(action); }
    // Static, so that code without such a button can use it too. Does nothing while there is no
    // flow manager.
    static void TriggerFlowAction(const std::string& action, const std::vector<SerializeableKeyValuePair>& parameters = {});

protected:
    void OnButtonReleased(Ref<IPUIButton> button) override;
    void OnConfigurationUpdated(Ref<PemboUIConfiguration> configuration) override;

private:
    std::string m_Action;
    std::vector<SerializeableKeyValuePair> m_Parameters;
};
}
