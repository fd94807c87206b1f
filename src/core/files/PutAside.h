#pragma once

#include <filesystem>

namespace game
{
// Gives a damaged file another name, so that a new one can begin and somebody may still mend the old one. Answers that name.
// Throws engine::FileError when it can't.
std::filesystem::path PutAside(const std::filesystem::path& file);
}
