#pragma once

#include <filesystem>

namespace game
{
// Where the device lets the game keep files. What it doesn't say is an empty path, with an error in the log.
class AndroidFileStorage
{
public:
    static std::filesystem::path GetInternalFilesPath();
    // On a memory card; empty without one.
    static std::filesystem::path GetExternalFilesPath();
};
}
