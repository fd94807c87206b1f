/*
 * Tells the device which ways the screen may turn, forces it into an allowed one if it shows
 * another, and returns it to automatic turning after a short wait.
 */
#include "ui/cameras/OrientationSetup.h"

#include "engine/device/DeviceFacts.h"

namespace game
{
ENGINE_FIELDS(OrientationSetup, m_AllowedOrientation)

namespace
{
// Seconds until the screen may turn by itself again.
constexpr float TIMEOUT = 2;

// The screen turns into the first, unless the device is held another of them.
const std::vector<eOrientation>& WaysOf(OrientationSetup::eAllowed allowed)
{
    using enum eOrientation;
    // Indexed by the value of eAllowed, so the rows must stay in the order of that enum.
    static const std::array<std::vector<eOrientation>, 7> s_Ways{{
        {LANDSCAPE_LEFT, LANDSCAPE_RIGHT},
        {PORTRAIT, PORTRAIT_UPSIDE_DOWN},
        {LANDSCAPE_LEFT, LANDSCAPE_RIGHT, PORTRAIT, PORTRAIT_UPSIDE_DOWN},
        {LANDSCAPE_LEFT},
        {LANDSCAPE_RIGHT},
        {PORTRAIT},
        {PORTRAIT_UPSIDE_DOWN},
    }};
    return s_Ways[std::size_t(allowed)];
}
}

void OrientationSetup::SetAllowedOrientation(eAllowed allowedOrientation)
{
    m_AllowedOrientation = allowedOrientation;
    UpdateOrientation();
}

void OrientationSetup::UpdateOrientation()
{
    using enum eOrientation;
    const std::vector<eOrientation>& ways = WaysOf(m_AllowedOrientation);
    const auto allows = [&](eOrientation way) { return std::ranges::find(ways, way) != ways.end(); };
    sOrientation& orientation = Orientation();
    orientation.m_AllowsLandscapeLeft = allows(LANDSCAPE_LEFT);
    orientation.m_AllowsLandscapeRight = allows(LANDSCAPE_RIGHT);
    orientation.m_AllowsPortrait = allows(PORTRAIT);
    orientation.m_AllowsPortraitUpsideDown = allows(PORTRAIT_UPSIDE_DOWN);

    // While the screen turns by itself, the way the device is held stands for what is shown.
    const eOrientation shown = orientation.m_Screen == AUTO_ROTATION ? orientation.m_Device : orientation.m_Screen;
    if (m_AllowedOrientation == eAllowed::All || allows(shown))
        orientation.m_Screen = AUTO_ROTATION;
    else
        orientation.m_Screen = allows(orientation.m_Device) ? orientation.m_Device : ways.front();
    // Otherwise, after changes at 0 and 1.5 seconds, the first wait would end the second turn
    // after half a second.
    m_Timeout.Stop();
    m_Timeout = Start(AutoRotateTimeout());
}

Routine OrientationSetup::AutoRotateTimeout()
{
    co_yield Seconds(TIMEOUT);
    Orientation().m_Screen = eOrientation::AUTO_ROTATION;
}
}
