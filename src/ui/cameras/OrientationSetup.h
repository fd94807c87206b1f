#pragma once

#include "engine/Engine.h"

namespace game
{
// Which ways the screen may turn.
class OrientationSetup : public Component
{
    ENGINE_CLASS(OrientationSetup, Component)

public:
    enum class eAllowed
    {
        LandscapeBoth,
        PortraitBoth,
        All,
        LandscapeLeft,
        LandscapeRight,
        Portrait,
        PortraitUpsideDown,
    };

    void SetAllowedOrientation(eAllowed allowedOrientation);
    // Turns the screen if it has to. Shortly after that it follows the device again.
    void UpdateOrientation();

protected:
    void OnCreate() override { UpdateOrientation(); }

private:
    Routine AutoRotateTimeout();

    eAllowed m_AllowedOrientation = eAllowed::LandscapeBoth;
    StartedRoutine m_Timeout;
};
}
