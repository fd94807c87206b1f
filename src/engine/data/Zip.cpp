/*
 * Walks through a zip archive with libzip, one entry at a time. Next closes the entry that was
 * being read and steps to the following one whose path stays inside. Read opens that entry only
 * when its bytes are first wanted, and goes on from where the last call ended, so it needs a Next
 * that returned true before it.
 */
#include "engine/data/Zip.h"

#include "engine/base/Log.h"
#include "engine/data/Files.h"

#include <zip.h>

namespace engine
{
namespace
{
bool IsInside(const std::string& name)
{
    try
    {
        PathWithin("", name);
        return true;
    }
    catch (const FileError&)
    {
        return false;
    }
}
}

struct ZipReader::sArchive
{
    ~sArchive()
    {
        // The entry is closed before the archive it belongs to, and zip_discard writes nothing
        // back.
        if (m_Entry)
            zip_fclose(m_Entry);
        if (m_Zip)
            zip_discard(m_Zip);
    }

    zip_t* m_Zip = nullptr;
    zip_file_t* m_Entry = nullptr;
};

ZipReader::ZipReader(const std::filesystem::path& file) : m_File(file), m_Archive(std::make_unique<sArchive>())
{
    int error = 0;
    m_Archive->m_Zip = zip_open(file.c_str(), ZIP_RDONLY, &error);
    if (m_Archive->m_Zip)
        return;
    zip_error_t reason;
    zip_error_init_with_code(&reason, error);
    const std::string text = zip_error_strerror(&reason);
    zip_error_fini(&reason);
    Fail(text);
}

ZipReader::~ZipReader() = default;

void ZipReader::Fail(const std::string& what) const
{
    throw ZipError(m_File.string() + (m_Name.empty() ? "" : ", " + m_Name) + ": " + what);
}

bool ZipReader::Next()
{
    if (m_Archive->m_Entry)
        zip_fclose(std::exchange(m_Archive->m_Entry, nullptr));
    while (m_Next < std::uint64_t(zip_get_num_entries(m_Archive->m_Zip, 0)))
    {
        zip_stat_t facts;
        // From here on m_Next is one past the current entry, which is why Read opens m_Next - 1.
        if (zip_stat_index(m_Archive->m_Zip, m_Next++, 0, &facts) < 0)
            Fail(zip_strerror(m_Archive->m_Zip));
        m_Name = facts.name;
        m_Size = facts.size;
        if (IsInside(m_Name))
            return true;
        LogWarning(m_File.string() + ": left out \"" + m_Name + "\", which leads out of the folder");
    }
    // Fail adds the entry's name when there is one, and past the end there is none.
    m_Name.clear();
    return false;
}

std::string ZipReader::Read(std::size_t most)
{
    if (IsFolder())
        return "";
    if (!m_Archive->m_Entry)
        m_Archive->m_Entry = zip_fopen_index(m_Archive->m_Zip, m_Next - 1, 0);
    if (!m_Archive->m_Entry)
        Fail(zip_strerror(m_Archive->m_Zip));
    std::string data(most, '\0');
    const zip_int64_t size = zip_fread(m_Archive->m_Entry, data.data(), data.size());
    if (size < 0)
        Fail(zip_file_strerror(m_Archive->m_Entry));
    // zip_fread may give fewer bytes than asked, and gives 0 at the end, which leaves the data
    // empty.
    data.resize(std::size_t(size));
    return data;
}
}
