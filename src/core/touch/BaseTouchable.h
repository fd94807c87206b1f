#pragma once

#include "core/notifications/Subject.h"

namespace game
{
// Base of the widgets that stand in the world: buttons, toggles, scroll areas.
class BaseTouchable : public Subject
{
    ENGINE_CLASS(BaseTouchable, Subject)

public:
    // Whether it answers to fingers.
    bool IsActive() const { return m_IsActive; }
    // Nothing changes while the override is on.
    void SetActive(bool isActive)
    {
        if (!m_IsActiveStateOverride)
            m_IsActive = isActive;
    }
    bool m_IsActiveStateOverride = false;

    // Tell widgets apart, and groups of them. -1 for none.
    int m_ObjKey = -1;
    int m_GroupKey = -1;
    // For subclasses that ignore fingers for a while.
    bool m_IsTouchLocked = false;

private:
    bool m_IsActive = true;
};
}
