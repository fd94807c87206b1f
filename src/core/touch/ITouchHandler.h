#pragma once

#include "engine/Engine.h"
#include "engine/input/Input.h"

namespace game
{
// One finger in one frame. Hints and the tutorial make some up, so nobody looks the finger up on the device.
using TouchEvent = sTouch;

// Receives the fingers that it has claimed.
class ITouchHandler
{
public:
    // A new finger is on offer; true claims it.
    virtual bool FingerBegin(const TouchEvent& event) = 0;
    virtual void FingerMove(const TouchEvent& event) = 0;
    virtual void FingerEnd(const TouchEvent& event) = 0;
    virtual void FingerCancel(const TouchEvent& event) = 0;
    // Its collider is the one to be touched.
    virtual Ref<SceneObject> Owner() const = 0;

protected:
    ~ITouchHandler() = default;
};
}
