#pragma once

#include <filesystem>
#include <string_view>

namespace engine
{
// The folder in which the game keeps what must last: layouts, pictures, downloads. It exists.
std::filesystem::path DataFolder();
// The one around it, with the preferences too. Until it is set, a run has an empty one, which goes when the run ends: so
// tests never touch what a child has built.
const std::filesystem::path& DataRoot();
// Throws a FileError when another start of the game has it: each would write over what the other saves.
void SetDataRoot(const std::filesystem::path& root);

// Where the system wants a program of this name to keep its data.
std::filesystem::path UserDataRoot(std::string_view program);
// Where the user looks for pictures.
std::filesystem::path PicturesFolder();
}
