#pragma once

#include "engine/scene/World.h"

namespace engine
{
// The device's eye is open as long as this is enabled, but never while the app is in the background.
class RoomSession : public Component
{
    ENGINE_CLASS(RoomSession, Component)

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnAppPause(bool isPaused) override;
};
}
