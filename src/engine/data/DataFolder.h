#pragma once

#include <filesystem>
#include <string_view>

namespace engine
{
// The folder in which the game keeps what must last: layouts, pictures, downloads. It exists, unless the disk refuses it.
std::filesystem::path DataFolder();
// The one around it, with the preferences too. Until it is set, a run has an empty one, which goes when the run ends: so
// tests never touch what a child has built.
const std::filesystem::path& DataRoot();
// Throws a FileError when another start of the game has it: each would write over what the other saves. One that can't be made is
// told in the log, and made by the first file that can be written.
void SetDataRoot(const std::filesystem::path& root);
// False as long as it could not be made: that nothing is saved has been told then.
bool HasDataRoot();

// Where the system wants a program of this name to keep its data.
std::filesystem::path UserDataRoot(std::string_view program);
// Where the user looks for pictures.
std::filesystem::path PicturesFolder();
}
