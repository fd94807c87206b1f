#pragma once

#include <map>
#include <set>

union SDL_Event;
struct _SDL_GameController;

namespace engine
{
enum class eKey;

// Controllers steer like keys: the cross and the left stick are the arrows, A confirms, B leads back. They may be plugged in and out
// at any time.
class GameControllers
{
public:
    GameControllers();
    ~GameControllers();
    GameControllers(const GameControllers&) = delete;
    GameControllers& operator=(const GameControllers&) = delete;

    // Passes on what concerns them.
    void Handle(const SDL_Event& event);

private:
    void Open(int device);
    void Close(int id);
    void Lean(int axis, int value);
    void Press(eKey key, bool isDown);

    // By the number that events have.
    std::map<int, _SDL_GameController*> m_Open;
    std::set<eKey> m_Held;
    // Those among them that a stick holds.
    std::set<eKey> m_Leaning;
};
}
