#pragma once

#include "build/android/Plugin.h"

namespace game::android
{
// What the system must know of the app: all that its plugins ask for, in one document.
XmlElement MakeManifest(const std::vector<Plugin>& plugins, bool hasIcons);
}
