#pragma once

#include <cstdint>
#include <string>

namespace game
{
// What the device answers about itself.
class Utils
{
public:
    static std::string GetDeviceName();
    // In a folder that the maker's games share on this device.
    static bool HasInternalFile(const std::string& folderName, const std::string& fileName);
    // In bytes.
    static std::int64_t GetAvailableFreeSpace();
};
}
