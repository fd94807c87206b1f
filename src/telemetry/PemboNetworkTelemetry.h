#pragma once

#include "engine/device/DeviceFacts.h"

namespace game
{
// How the game came onto the device, and how it is started.
class PemboNetworkTelemetry
{
public:
    // Only the first start after an installation counts.
    static void LogInstall() {}
    static void Launch() {}
    static bool GetIsLandscape()
    {
        const engine::eOrientation screen = engine::Orientation().m_Screen;
        return screen == engine::eOrientation::LANDSCAPE_LEFT || screen == engine::eOrientation::LANDSCAPE_RIGHT;
    }
};

// A return after long absence counts as a start.
class ResumeLaunch
{
public:
    static void Init() {}
};
}
