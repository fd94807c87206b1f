#include "engine/resources/ResourceFile.h"

#include "engine/data/Characters.h"
#include "engine/data/Files.h"
#include "engine/data/Zip.h"

namespace engine
{
ResourceFile::ResourceFile(std::filesystem::path container, const std::filesystem::path& path)
    : m_Container(std::move(container)), m_File(path.generic_string()),
      m_Path(std::filesystem::path(path).replace_extension().generic_string()), m_Extension(ToLower(path.extension().string()))
{
    m_Extension.erase(0, 1);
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
            for (std::string piece = archive.Read(1 << 20); !piece.empty(); piece = archive.Read(1 << 20))
                bytes += piece;
            return bytes;
        }
    throw ZipError(m_Container.string() + " has no " + m_File + " any more");
}
}
