#pragma once

#include "core/touch/BlockingComponent.h"

namespace game
{
// Keeps fingers from all that lies behind its object, or comes later by its priority.
class TouchBlocker : public Component
{
    ENGINE_CLASS(TouchBlocker, Component)

protected:
    void OnStart() override { m_BlockingComponent.RegisterTouchComponent(m_Priority); }
    void OnDestroy() override { m_BlockingComponent.UnregisterTouchComponent(); }

    eTouchPriority m_Priority = eTouchPriority::INTERFACE6;
    BlockingComponent m_BlockingComponent{this};
};
}
