#pragma once

#include <filesystem>
#include <vector>

namespace engine
{
// The folders whose files can be loaded by path; where two hold the same path, the later one counts. At first it is the
// game's own "resources", found beside or above the program.
std::vector<std::filesystem::path>& ResourceFolders();
// A packaged file by its path among them, for those who want the file itself. Empty when there is none.
std::filesystem::path PackagedFile(const std::string& path);
}
