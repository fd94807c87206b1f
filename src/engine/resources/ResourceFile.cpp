#include "engine/resources/ResourceFile.h"

#include "engine/data/Files.h"

#include <algorithm>

namespace engine
{
ResourceFile::ResourceFile(const std::filesystem::path& folder, const std::filesystem::path& file) : m_Place(file)
{
    std::filesystem::path path = file.lexically_relative(folder);
    m_Extension = path.extension().string();
    m_Extension.erase(0, 1);
    std::ranges::transform(m_Extension, m_Extension.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    m_Path = path.replace_extension().generic_string();
}

std::string ResourceFile::Bytes() const { return ReadFile(m_Place); }
}
