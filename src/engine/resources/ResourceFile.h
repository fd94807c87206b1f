#pragma once

#include <filesystem>
#include <string>

namespace engine
{
// A file that a resource is made of. Copies are the same file; an asset may keep one, let go of its contents while nobody
// uses it, and read them again later.
class ResourceFile
{
public:
    ResourceFile(const std::filesystem::path& folder, const std::filesystem::path& file);

    // Without extension and with "/", as the game names it: "Audio/Pop".
    const std::string& Path() const { return m_Path; }
    // Its last part.
    std::string_view Name() const { return std::string_view(m_Path).substr(m_Path.rfind('/') + 1); }
    // In lower case, without the point.
    const std::string& Extension() const { return m_Extension; }
    // Where it lies, for libraries that open files themselves, and for messages.
    const std::filesystem::path& Place() const { return m_Place; }

    // Its contents, read anew each time. Throws a FileError.
    std::string Bytes() const;

private:
    std::string m_Path, m_Extension;
    std::filesystem::path m_Place;
};
}
