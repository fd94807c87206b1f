#pragma once

#include "engine/Engine.h"

namespace game
{
// Swells and shrinks for ever: the light on a lake, the bubbles in a swamp. All that breathe alike do it together, so that many
// tiles of water are one lake.
class Breathing : public Component
{
    ENGINE_CLASS(Breathing, Component)

protected:
    void OnFrame() override;

private:
    float m_Seconds = 3;
    float m_Smallest = 0.85f, m_Largest = 1.05f;
};
}
