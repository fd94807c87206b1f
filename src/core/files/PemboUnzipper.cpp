/*
 * Unpacks an archive in a routine that Unzip starts and that gives way to the next frame between
 * entries and during long ones. Extract asks FindPlace where each entry belongs and copies it
 * there in pieces. Only when all are through does it delete the archive and raise the event. The
 * listeners are kept outside the component, so Clear has to drop them.
 */
#include "core/files/PemboUnzipper.h"

#include "engine/data/Files.h"
#include "engine/data/Zip.h"

#include <fstream>

namespace game
{
ENGINE_FIELDS(PemboUnzipper, m_DataWriteBufferSize, m_NumTimesToWriteBeforeYielding)

namespace
{
PerRun<Event<std::string, std::string>> s_OnUnzipComplete;

// Some systems put one beside the files.
constexpr const char* GARBAGE_FOLDER = "__MACOSX";

// Where an entry goes. None for one that is left out.
std::optional<std::filesystem::path> FindPlace(const std::filesystem::path& target, std::string_view entry)
{
    // For the target "level", "level/a.txt" becomes "a.txt", and the entry "level/" becomes empty
    // and is left out.
    const std::string top = target.filename().string() + "/";
    if (entry.starts_with(top))
        entry.remove_prefix(top.size());
    // Only the folders are looked at: ".git/config" is left out, "a/.name" is not.
    if (entry.empty() || PemboUnzipper::ContainsHiddenFolders(std::filesystem::path(entry).parent_path()))
        return {};
    try
    {
        return PathWithin(target, entry);
    }
    catch (const FileError& error)
    {
        LogWarning(error.what());
        return {};
    }
}
}

Event<std::string, std::string>& PemboUnzipper::onUnzipComplete() { return *s_OnUnzipComplete; }

void PemboUnzipper::Initialize()
{
    if (!IsInstanceNull())
        return LogWarning("-- Cannot create more than 1 instance of PemboUnzipper");
    Super::Initialize();
}

void PemboUnzipper::Clear()
{
    onUnzipComplete().Clear();
    Super::Clear();
}

void PemboUnzipper::Unzip(const std::filesystem::path& archive, const std::string& id) { Start(Extract(archive, id)); }

// The parameters are copies, since the routine runs on after Unzip has returned.
Routine PemboUnzipper::Extract(std::filesystem::path archive, std::string id)
{
    const std::filesystem::path target = std::filesystem::absolute(archive).replace_extension();
    CreateFolder(target);
    ZipReader reader(archive);
    while (reader.Next())
    {
        co_yield NextFrame();
        const std::optional<std::filesystem::path> place = FindPlace(target, reader.Name());
        if (!place)
            continue;
        if (reader.IsFolder())
        {
            CreateFolder(*place);
            continue;
        }
        FileWriter file(*place);
        int left = m_NumTimesToWriteBeforeYielding;
        for (std::string piece = reader.Read(m_DataWriteBufferSize); !piece.empty(); piece = reader.Read(m_DataWriteBufferSize))
        {
            // With 4, four pieces are written and the fifth waits for the next frame.
            if (--left < 0)
            {
                left = m_NumTimesToWriteBeforeYielding;
                co_yield NextFrame();
            }
            file.Write(piece);
        }
        file.Finish();
    }
    // Its name has no leading dot, so FindPlace lets it through and it is removed here.
    DeleteFolder(target / GARBAGE_FOLDER);
    DeleteFile(archive);
    onUnzipComplete().Raise(archive.string(), id);
}

bool PemboUnzipper::IsZipFile(const std::filesystem::path& file)
{
    std::ifstream in(file, std::ios::binary);
    // A missing or empty file gives end of file, which is no 'P', so the answer is false.
    return in.get() == 'P' && in.get() == 'K';
}

bool PemboUnzipper::ContainsHiddenFolders(const std::filesystem::path& path)
{
    return std::ranges::any_of(path, [](const std::filesystem::path& part) { return part.string().starts_with('.'); });
}
}
