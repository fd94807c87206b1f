/*
 * Puts a touch component's handler into the touch manager's map and takes it out again, as long as
 * there is a manager.
 */
#include "core/touch/BaseTouchComponent.h"

#include "core/touch/TouchManager.h"

namespace game
{
void BaseTouchComponent::RegisterTouchComponent(eTouchPriority priority)
{
    m_TouchHandler.m_Priority = priority;
    if (!TouchManager::IsInstanceNull())
        TouchManager::Instance()->AddTouchHandler(&m_TouchHandler);
}

void BaseTouchComponent::UnregisterTouchComponent()
{
    if (!TouchManager::IsInstanceNull())
        TouchManager::Instance()->RemoveTouchHandler(&m_TouchHandler);
}
}
