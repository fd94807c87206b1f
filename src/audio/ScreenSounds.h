#pragma once

#include "engine/Engine.h"

namespace game
{
// What a screen sounds like: its music, which goes on where the next screen has the same, and what it says to the child when it is
// seen for the first time.
class ScreenSounds : public Component
{
    ENGINE_CLASS(ScreenSounds, Component)

protected:
    void OnStart() override;

private:
    Routine Greet();

    // Paths below "Audio/Music" and "Audio/VO". An empty one leaves everything as it is.
    std::string m_Music, m_Greeting;
};
}
