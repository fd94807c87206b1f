#pragma once

#include "core/touch/ITouchHandler.h"

namespace game
{
// Something that follows a finger.
class ITouchable
{
public:
    // True claims the finger.
    virtual bool OnTouchBegan(const TouchEvent& event) = 0;
    virtual void OnTouchMoved(const TouchEvent& event) = 0;
    // Also when it is cancelled, as the phase tells.
    virtual void OnTouchEnded(const TouchEvent& event) = 0;

protected:
    ~ITouchable() = default;
};
}
