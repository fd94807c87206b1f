#pragma once

#include <string>

namespace game
{
// Where the game can run, numbered as stored data has them.
enum class RuntimePlatform
{
    MACOS_EDITOR = 0,
    MACOS_PLAYER = 1,
    WINDOWS_PLAYER = 2,
    WINDOWS_EDITOR = 7,
    IPHONE_PLAYER = 8,
    ANDROID = 11,
    LINUX_PLAYER = 13,
    TVOS = 31,
};

struct PlatformDirectoryResolver
{
    // The folder of a platform's asset bundles. The desktop uses those made for Android.
    static std::string GetPlatformName(RuntimePlatform platform = RuntimePlatform::ANDROID);
};
}
