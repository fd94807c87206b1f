#pragma once

#include "engine/Engine.h"

namespace game
{
// The music of a screen. It repeats, and goes on where the next screen has the same.
class ScreenMusic : public Component
{
    ENGINE_CLASS(ScreenMusic, Component)

public:
    // Again, after something else was heard.
    void Play();

protected:
    void OnStart() override { Play(); }

private:
    // The path below "Audio/Music".
    std::string m_Music;
};
}
