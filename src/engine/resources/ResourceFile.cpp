/*
 * Splits a resource's path into name and extension, and reads its contents from a folder or an
 * archive.
 */
#include "engine/resources/ResourceFile.h"

#include "engine/data/Characters.h"
#include "engine/data/Files.h"
#include "engine/data/Zip.h"

namespace engine
{
// There are thousands at each start, and a path is taken apart more quickly as a text.
ResourceFile::ResourceFile(std::filesystem::path container, const std::filesystem::path& path)
    : m_Container(std::move(container)), m_File(path.generic_string())
{
    // Without a "/", rfind gives npos, and adding 1 makes it 0. "Audio/Pop.PNG" has its name at 6
    // and its point at 9, which gives "Audio/Pop" and "png". A point that begins the name starts
    // no extension.
    const std::size_t name = m_File.rfind('/') + 1, point = m_File.rfind('.');
    const bool hasExtension = point != std::string::npos && point > name;
    m_Path = m_File.substr(0, hasExtension ? point : std::string::npos);
    if (hasExtension)
        m_Extension = ToLower(m_File.substr(point + 1));
}

std::string ResourceFile::Bytes() const
{
    if (std::filesystem::is_directory(m_Container))
        return ReadFile(Place());
    ZipReader archive(m_Container);
    while (archive.Next())
        if (archive.Name() == m_File)
        {
            std::string bytes;
            // Read in pieces of at most 1 MiB; an empty piece is the end.
            for (std::string piece = archive.Read(1 << 20); !piece.empty(); piece = archive.Read(1 << 20))
                bytes += piece;
            return bytes;
        }
    throw ZipError(m_Container.string() + " has no " + m_File + " any more");
}
}
