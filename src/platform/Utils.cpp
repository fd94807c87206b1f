#include "platform/Utils.h"

#include "engine/device/DeviceCalls.h"

namespace game
{
namespace
{
constexpr std::string_view UTILS = "com.NativeUtilities.Utils.Utils";
}

std::string Utils::GetDeviceName() { return engine::DeviceCalls::Ask<std::string>(UTILS, "GetDeviceName"); }

bool Utils::HasInternalFile(const std::string& folderName, const std::string& fileName)
{
    return engine::DeviceCalls::Ask<bool>(UTILS, "HasInternalFile", {folderName, fileName});
}

std::int64_t Utils::GetAvailableFreeSpace() { return engine::DeviceCalls::Ask<std::int64_t>(UTILS, "GetDeviceFreeSpace"); }
}
