#pragma once

#include <filesystem>
#include <string>

namespace engine
{
// A file that a resource is made of, in a folder or in a zip archive. Copies are the same file; an asset may keep one, let go of its
// contents while nobody uses it, and read them again later.
class ResourceFile
{
public:
    // The path leads from the folder or archive to the file.
    ResourceFile(std::filesystem::path container, const std::filesystem::path& path);

    // Without extension and with "/", as the game names it: "Audio/Pop".
    const std::string& Path() const { return m_Path; }
    // Its last part.
    std::string_view Name() const { return std::string_view(m_Path).substr(m_Path.rfind('/') + 1); }
    // In lower case, without the point.
    const std::string& Extension() const { return m_Extension; }
    // Where it lies, for messages. Only what is in a folder can be opened there.
    std::filesystem::path Place() const { return m_Container / m_File; }

    // Its contents, read anew each time. Throws a FileError or a ZipError.
    std::string Bytes() const;

private:
    std::filesystem::path m_Container;
    std::string m_File, m_Path, m_Extension;
};
}
