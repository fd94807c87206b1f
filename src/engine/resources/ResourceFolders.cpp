/*
 * Finds the folder of packaged resources once, at first use, and looks files up in the list that
 * begins with it.
 */
#include "engine/resources/ResourceFolders.h"

namespace engine
{
namespace
{
// In a folder around the program: in the project's own, or where it is installed.
std::filesystem::path FindPackaged()
{
    std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe");
    // Goes up from the program's folder and ends after the root, which has no relative path. The
    // nearest match wins.
    while (folder.has_relative_path())
    {
        folder = folder.parent_path();
        for (const char* name : {"resources", "share/railtots/resources"})
            if (std::filesystem::is_directory(folder / name))
                return folder / name;
    }
    // Relative to the working directory, as a last resort.
    return "resources";
}
}

std::vector<std::filesystem::path>& ResourceFolders()
{
    static std::vector<std::filesystem::path> s_Folders{FindPackaged()};
    return s_Folders;
}

std::filesystem::path PackagedFile(const std::string& path)
{
    // Earlier folders win when several have the file; an empty path means that none has.
    for (const std::filesystem::path& folder : ResourceFolders())
        if (const auto file = folder / path; std::filesystem::is_regular_file(file))
            return file;
    return {};
}
}
