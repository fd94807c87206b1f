#pragma once

namespace game
{
// Switches the view in greys on and off, for all screens. For debug buttons.
class GrayscaleContrastRendering
{
public:
    static constexpr const char* CAMERA_TEMPLATE_PATH = "Templates/GrayscaleContrastCamera";

    static void Toggle();
    static void Activate();
    static void Deactivate();
};
}
