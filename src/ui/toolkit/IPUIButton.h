#pragma once

#include "engine/Engine.h"

namespace game
{
// Whatever can be pressed on a canvas screen. Each event hands over the button itself.
class IPUIButton
{
public:
    virtual ~IPUIButton() = default;

    Event<Ref<IPUIButton>> Pressed;
    // A tap, or the confirming key.
    Event<Ref<IPUIButton>> Released;
    // A finger or the keys have come to it, and have left it.
    Event<Ref<IPUIButton>> Selected, Deselected;
};

// All widgets of canvas screens.
class IPUIElement
{
public:
    virtual ~IPUIElement() = default;
};
}
