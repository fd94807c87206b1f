#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Button.h"

namespace game
{
class CameraContext;
class Player;
class TrackPath;

// Puts a player's vehicle on the track, has the camera follow it, and lets a button drive it.
class TestControls : public Component
{
    ENGINE_CLASS(TestControls, Component)

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void Accelerate();

    Ref<Player> m_Player;
    Ref<TrackPath> m_InitialTrackPath;
    Ref<CameraContext> m_CameraContext;
    Ref<Button> m_GoButton;
};
}
