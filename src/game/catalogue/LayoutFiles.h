#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace game
{
// The files in which layouts are kept. Ids come from saved games and clouds: one that could lead out of the folder is refused, and has
// no file.
class LayoutFiles
{
public:
    static bool IsIdSafe(std::string_view id);
    // Throws std::invalid_argument for a refused id.
    static std::filesystem::path GetCustomFilePath(std::string_view id);
    // Packaged layouts count as well, unless only files are asked about.
    static bool DoesBuilderModeIdExist(std::string_view builderModeId, bool customFileOnly);
    static void DeleteSaveFile(std::string_view builderModeId);
    // The child's own layouts, in the order of the menu. One whose file the list doesn't know comes last.
    static std::vector<std::string> LoadSavedBuilderModeIds();
    static void SaveBuilderModeIds(const std::vector<std::string>& ids);

    // The texts of layouts for which the disk had no room, by id. They count as files.
    using Texts = std::map<std::string, std::string, std::less<>>;
    static Texts& Unwritten();
    // As many of them as there is room for by now.
    static void WriteUnwritten();
};
}
