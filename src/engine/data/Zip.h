#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>

namespace engine
{
class ZipError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// Reads the entries of a zip archive one after the other. Errors throw a ZipError that names the archive.
class ZipReader
{
public:
    explicit ZipReader(const std::filesystem::path& file);
    ~ZipReader();

    // Moves on to the next entry, at first to the first; false at the end. An entry whose path leads out of the archive's
    // own folder is left out with a warning.
    bool Next();

    // Its path in the archive, with "/" between folders.
    const std::string& Name() const { return m_Name; }
    bool IsFolder() const { return m_Name.ends_with('/'); }
    std::uint64_t Size() const { return m_Size; }
    // The next bytes of it, at most so many; empty at its end.
    std::string Read(std::size_t most);

private:
    struct sArchive;
    [[noreturn]] void Fail(const std::string& what) const;

    std::filesystem::path m_File;
    std::unique_ptr<sArchive> m_Archive;
    std::string m_Name;
    std::uint64_t m_Size = 0, m_Next = 0;
};
}
