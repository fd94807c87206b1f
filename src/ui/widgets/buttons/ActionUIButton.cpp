/*
 * Lets the base class fire first, then triggers the flow's action if a key is set.
 */
#include "ui/widgets/buttons/ActionUIButton.h"

#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(ActionUIButton, m_ActionKey)

void ActionUIButton::OnButtonFire()
{
    Super::OnButtonFire();
    if (!m_ActionKey.empty())
        FlowManager::Instance()->TriggerAction(m_ActionKey);
}
}
