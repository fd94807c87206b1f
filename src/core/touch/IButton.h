#pragma once

namespace game
{
// Something that can be pressed.
class IButton
{
public:
    // A finger is on it, also again after it had left; true accepts the press.
    virtual bool OnButtonDown() = 0;
    // The finger has left it, but is still down.
    virtual void OnButtonUp() = 0;
    // Lifted on it, or elsewhere.
    virtual void OnButtonFire() = 0;
    virtual void OnButtonCancel() = 0;

protected:
    ~IButton() = default;
};
}
