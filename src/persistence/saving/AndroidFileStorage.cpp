/*
 * Asks the device for its folders. A DeviceError is logged and becomes an empty path, so callers
 * test for that instead of catching.
 */
#include "persistence/saving/AndroidFileStorage.h"

#include "core/log/Depembo.h"
#include "engine/device/DeviceCalls.h"

namespace game
{
namespace
{
std::filesystem::path Ask(std::string_view type, std::string_view function)
{
    try
    {
        return DeviceCalls::Ask<std::string>(type, function);
    }
    catch (const DeviceError& error)
    {
        Depembo::LogException("AndroidFileStorage", error);
        return {};
    }
}
}

std::filesystem::path AndroidFileStorage::GetInternalFilesPath()
{
    const std::filesystem::path data = Ask("Activity", "dataDir");
    // An empty answer is passed on as it is; appending to it would give the relative path "files".
    return data.empty() ? data : data / "files";
}

std::filesystem::path AndroidFileStorage::GetExternalFilesPath()
{
    return Ask("com.SaveManager.AndroidFileStorage", "getExternalFilesDir");
}
}
