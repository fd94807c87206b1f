#pragma once

#include <atomic>

union SDL_Event;

namespace engine
{
// The device that the game is heard from. When there is none, or it is unplugged, the game goes on in silence until one
// is plugged in.
class Speaker
{
public:
    Speaker();
    ~Speaker();
    Speaker(const Speaker&) = delete;

    // Between frames: takes to another device when something has been plugged in or out.
    void Update();
    bool IsOpen() const { return m_Device != 0; }

private:
    void Open();
    void Close();

    unsigned m_Device = 0;
    std::atomic<bool> m_IsNews = true;
};
}
