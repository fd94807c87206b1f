#pragma once

#include "engine/Engine.h"

namespace game
{
class Player;
class TrackPath;

// Puts a player's vehicle on the track and lets a button drive it.
class TestControls : public Component
{
    ENGINE_CLASS(TestControls, Component)

public:
    // For the button.
    void Accelerate();

protected:
    void OnCreate() override;

private:
    Ref<Player> m_Player;
    Ref<TrackPath> m_InitialTrackPath;
};
}
