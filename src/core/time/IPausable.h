#pragma once

namespace game
{
// Something that stands still while the game is paused.
class IPausable
{
public:
    virtual void OnPause() = 0;
    virtual void OnResume() = 0;

protected:
    ~IPausable() = default;
};
}
