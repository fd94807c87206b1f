/*
 * Sorts a width and a height into a shape, by thresholds for the folders and by exact hundredths
 * for the name.
 */
#include "device/PemboNetworkHardwareSettings.h"

namespace game
{
using ePlayerAspect = PemboNetworkHardwareSettings::ePlayerAspect;

ePlayerAspect PemboNetworkHardwareSettings::PlayerAspect(int width, int height)
{
    const bool isPortrait = IsPortrait(width, height);
    const float ratio = isPortrait ? float(height) / float(width) : float(width) / float(height);
    // Checked from long to square: 2400 by 1080 is 2.22 and gives _2x1, 1280 by 800 is 1.6 and
    // falls through to _4x3.
    if (ratio >= 2.0f)
        return isPortrait ? ePlayerAspect::_1x2 : ePlayerAspect::_2x1;
    if (ratio >= 1.77f)
        return isPortrait ? ePlayerAspect::_9x16 : ePlayerAspect::_16x9;
    return isPortrait ? ePlayerAspect::_3x4 : ePlayerAspect::_4x3;
}

std::string PemboNetworkHardwareSettings::GetAspectRatio(int width, int height)
{
    constexpr std::pair<int, const char*> NAMES[] = {{211, "19:9"},   {200, "2:1"},   {177, "16:9"},
                                                     {172, "160:93"}, {160, "16:10"}, {133, "4:3"}};
    // In hundredths, cut off.
    const int ratio = std::max(width, height) * 100 / std::min(width, height);
    // 3040 by 1440 gives 211 and so "19:9", while 2340 by 1080 gives 216, which is "Others".
    for (const auto& [hundredths, name] : NAMES)
        if (ratio == hundredths)
            return name;
    return "Others";
}
}
