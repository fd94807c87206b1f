#pragma once

#include "engine/Engine.h"

namespace game
{
// The music of a screen. It repeats, and goes on where the next screen has the same.
class ScreenMusic : public Component
{
    ENGINE_CLASS(ScreenMusic, Component)

protected:
    void OnStart() override;

private:
    // The path below "Audio/Music".
    std::string m_Music;
};
}
