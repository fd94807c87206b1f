#pragma once

#include "core/touch/ITouchHandler.h"

namespace game
{
// Something that acts as soon as a finger goes down on it.
class ITappable
{
public:
    // False lets the finger through to what lies behind.
    virtual bool OnTapped(const TouchEvent& event) = 0;

protected:
    ~ITappable() = default;
};
}
