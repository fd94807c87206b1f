#pragma once

#include "build/android/AdaptiveIconSettings.h"

#include <filesystem>

namespace game::android
{
// The app's icon in all its sizes, into the project's folder of resources: in two layers, and whole for devices that know no layers. Throws
// std::runtime_error when one has no picture.
void WriteIcons(const std::vector<AdaptiveIcon>& icons, const std::filesystem::path& resources);
}
