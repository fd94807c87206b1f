/*
 * Maps a platform to the folder name of its asset bundles; the editor and the player of one system
 * share a name.
 */
#include "core/files/PlatformDirectoryResolver.h"

#include "engine/base/Enum.h"

namespace game
{
std::string PlatformDirectoryResolver::GetPlatformName(RuntimePlatform platform)
{
    switch (platform)
    {
    case RuntimePlatform::ANDROID:
        return "Android";
    case RuntimePlatform::IPHONE_PLAYER:
        return "iOS";
    case RuntimePlatform::MACOS_EDITOR:
    case RuntimePlatform::MACOS_PLAYER:
        return "OSX";
    case RuntimePlatform::TVOS:
        return "tvOS";
    case RuntimePlatform::WINDOWS_EDITOR:
    case RuntimePlatform::WINDOWS_PLAYER:
        return "Windows";
    default:
        // LINUX_PLAYER comes here and gets the name that the enumeration has for it.
        return std::string(engine::NameOf(platform));
    }
}
}
