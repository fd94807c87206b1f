#pragma once

#include "engine/Engine.h"

namespace game
{
// What is quietly heard all the time on a screen without music, below everything else.
class ScreenAmbience : public Component
{
    ENGINE_CLASS(ScreenAmbience, Component)

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    // The path below "Audio/SFX" of a clip that repeats.
    std::string m_Sound;
    float m_Volume = 1;
};
}
