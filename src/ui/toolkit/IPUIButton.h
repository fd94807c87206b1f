#pragma once

#include "engine/Engine.h"

namespace game
{
// Whatever can be pressed on a canvas screen. Each event hands over the button itself.
class IPUIButton
{
public:
    virtual ~IPUIButton() = default;

    Event<Ref<IPUIButton>> Pressed, Released;
};
}
