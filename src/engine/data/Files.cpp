/*
 * Reads, writes, moves and lists files, and turns failures of the system into a FileError.
 * WriteFile and CopyFile go through FileWriter, which fills a part file beside the target, flushes
 * it and renames it over the target, so that a reader finds either the old content or the new.
 * AppendToFile works on the file itself. After a rename or a new folder, KeepNames flushes the
 * folder that holds the name. Part files of a killed run are found again by their names in
 * DeleteUnfinishedFiles.
 */
#include "engine/data/Files.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <utility>

namespace engine
{
namespace fs = std::filesystem;

namespace
{
// The system may take less than it was given: of 10000 bytes it may write 4096, and the next round
// goes on with the other 5904. An interrupted call has written nothing and is repeated.
void WriteAll(int opened, std::string_view data, const fs::path& file)
{
    while (!data.empty())
    {
        const ssize_t written = write(opened, data.data(), data.size());
        if (written < 0 && errno == EINTR)
            continue;
        if (written < 0)
            throw FileError("cannot write", file);
        data.remove_prefix(std::size_t(written));
    }
}

void CreateFolderOf(const fs::path& file)
{
    // A bare name such as "a.json" has no folder part, and CreateFolder would throw for an empty
    // path.
    if (file.has_parent_path())
        CreateFolder(file.parent_path());
}

// A new name is as safe as the folder that holds it. Not every file system has that, and then nothing more can be done.
void KeepNames(const fs::path& folder)
{
    // The parent of a bare name is empty, which stands for the current folder.
    const int opened = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (opened < 0)
        return;
    fsync(opened);
    close(opened);
}

// Closes the file on each way out, also when something throws. A FileError has read `errno` before
// this runs, so closing can't change the reason.
struct sOpened
{
    ~sOpened() { close(m_File); }
    const int m_File;
};

// A file that is still to be written has no space of its own yet; its nearest folder has.
fs::space_info Space(fs::path place)
{
    // Only an absolute path can be climbed up to the root. If just /data exists, /data/a/b.json is
    // answered for /data.
    place = fs::absolute(place);
    std::error_code error;
    while (!fs::exists(place, error) && place.has_relative_path())
        place = place.parent_path();
    const fs::space_info space = fs::space(place, error);
    if (error)
        throw FileError("cannot ask for the free space", place, error);
    return space;
}
}

// Takes `errno` as it is now, so no other call may come between the failure and the throw.
FileError::FileError(std::string_view what, const fs::path& file) : FileError(what, file, std::error_code(errno, std::generic_category()))
{
}

FileError::FileError(std::string_view what, const fs::path& file, const std::error_code& reason)
    : std::runtime_error(std::string(what) + " " + file.string() + ": " + reason.message())
{
}

bool FileExists(const fs::path& file)
{
    // What can't be looked at counts as absent.
    std::error_code ignored;
    return fs::is_regular_file(file, ignored);
}

std::string ReadFile(const fs::path& file)
{
    const sOpened opened{open(file.c_str(), O_RDONLY | O_CLOEXEC)};
    struct stat facts = {};
    if (opened.m_File < 0 || fstat(opened.m_File, &facts) < 0)
        throw FileError("cannot read", file);

    // One more, in which the end shows without another copy.
    std::string data(std::size_t(std::max<off_t>(facts.st_size, 0)) + 1, '\0');
    std::size_t size = 0;
    // It may grow meanwhile, and some tell no size.
    while (true)
    {
        // A file of 100 bytes gets a buffer of 101: the first read can fill 100, and the next has
        // room for one byte and returns 0 at the end. Only a full buffer grows.
        if (size == data.size())
            data.resize(size + 4096);
        const ssize_t got = read(opened.m_File, data.data() + size, data.size() - size);
        if (got < 0 && errno == EINTR)
            continue;
        if (got < 0)
            throw FileError("cannot read", file);
        if (got == 0)
            break;
        size += std::size_t(got);
    }
    // Cuts off the spare byte, and more if the file has shrunk since it was measured.
    data.resize(size);
    return data;
}

std::string ReadText(const fs::path& file)
{
    std::string text = ReadFile(file);
    if (text.starts_with("\xEF\xBB\xBF"))
        text.erase(0, 3);
    return text;
}

void WriteFile(const fs::path& file, std::string_view data)
{
    FileWriter writer(file);
    writer.Write(data);
    writer.Finish();
}

void AppendToFile(const fs::path& file, std::string_view data)
{
    CreateFolderOf(file);
    // O_APPEND puts each write at the end as it is then, also when another process appends. If a
    // later write fails, what was written before it stays in the file.
    const sOpened opened{open(file.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0644)};
    if (opened.m_File < 0)
        throw FileError("cannot write", file);
    WriteAll(opened.m_File, data, file);
}

// Holds the whole content in memory. The copy gets the permissions that FileWriter sets, not those
// of the source.
void CopyFile(const fs::path& from, const fs::path& to) { WriteFile(to, ReadFile(from)); }

void MoveFile(const fs::path& from, const fs::path& to)
{
    CreateFolderOf(to);
    std::error_code error;
    fs::rename(from, to, error);
    // A rename can't cross file systems. Then the copy is finished before the source goes, so a
    // failure in between leaves two files rather than none.
    if (error == std::errc::cross_device_link)
    {
        CopyFile(from, to);
        DeleteFile(from);
    }
    else if (error)
        throw FileError("cannot move to " + to.string(), from, error);
    KeepNames(to.parent_path());
}

void DeleteFile(const fs::path& file)
{
    // ENOTDIR means that a part of the path is itself a file, so nothing can exist below it.
    if (unlink(file.c_str()) < 0 && errno != ENOENT && errno != ENOTDIR)
        throw FileError("cannot delete", file);
}

void CreateFolder(const fs::path& folder)
{
    std::error_code error;
    if (fs::is_directory(folder, error))
        return;
    // Climbs until a folder exists, then makes the missing ones from the top down: with /a there,
    // /a/b/c makes b first and c after it. If another process makes one meanwhile,
    // create_directory reports no error.
    if (folder.has_relative_path() && folder.has_parent_path())
        CreateFolder(folder.parent_path());
    fs::create_directory(folder, error);
    if (error)
        throw FileError("cannot create the folder", folder, error);
    KeepNames(folder.parent_path());
}

void DeleteFolder(const fs::path& folder)
{
    std::error_code error;
    fs::remove_all(folder, error);
    if (error)
        throw FileError("cannot delete the folder", folder, error);
}

std::vector<fs::path> ListFiles(const fs::path& folder, const std::string& pattern, bool withSubfolders)
{
    std::vector<fs::path> files;
    std::error_code error;
    const auto last = fs::recursive_directory_iterator();
    // A failed step ends the loop and leaves its reason in `error`, which is looked at below.
    for (auto entry = fs::recursive_directory_iterator(folder, error); !error && entry != last; entry.increment(error))
    {
        // Must be said anew for each entry, before the step that would go down into it.
        if (!withSubfolders)
            entry.disable_recursion_pending();
        std::error_code ignored;
        if (entry->is_regular_file(ignored) && fnmatch(pattern.c_str(), entry->path().filename().c_str(), 0) == 0)
            files.push_back(entry->path());
    }
    if (error && error != std::errc::no_such_file_or_directory)
        throw FileError("cannot list the folder", folder, error);
    // A folder gives its entries in no particular order.
    std::sort(files.begin(), files.end());
    return files;
}

void DeleteUnfinishedFiles(const fs::path& folder)
{
    // The six question marks stand for the characters that mkostemps puts in place of the X's, as
    // in "save.json.a1B2c3.part".
    for (const fs::path& file : ListFiles(folder, "*.??????.part"))
        DeleteFile(file);
}

std::int64_t FreeSpace(const fs::path& place) { return std::int64_t(Space(place).available); }
std::int64_t TotalSpace(const fs::path& place) { return std::int64_t(Space(place).capacity); }

fs::path PathWithin(const fs::path& folder, std::string_view path)
{
    // Normalizing leaves a ".." that leads out at the front, so the first piece tells enough:
    // "a/../b" is "b" and passes, "a/../../b" is "../b" and is refused. A zero character is
    // refused because the system would end the name there.
    const fs::path inner = fs::path(path).lexically_normal();
    if (inner.is_absolute() || (!inner.empty() && *inner.begin() == "..") || path.find('\0') != path.npos)
        throw FileError("refused a path that leads out of " + folder.string() + ":", path,
                        std::make_error_code(std::errc::permission_denied));
    return folder / inner;
}

FileWriter::FileWriter(fs::path file) : m_File(std::move(file))
{
    CreateFolderOf(m_File);
    // A name of its own: two may write the same file at a time.
    m_PartName = m_File.string() + ".XXXXXX.part";
    // The 5 is the length of ".part", which follows the X's. Lying in the target's folder, the
    // file can be renamed without crossing file systems.
    m_Part = mkostemps(m_PartName.data(), 5, O_CLOEXEC);
    if (m_Part < 0)
        throw FileError("cannot write", m_File);
    // mkostemps makes files that their owner alone can read.
    fchmod(m_Part, 0644);
}

FileWriter::~FileWriter()
{
    // -1 says that Finish has renamed the part file. Otherwise it is given up, and the target
    // stays untouched.
    if (m_Part < 0)
        return;
    close(m_Part);
    unlink(m_PartName.c_str());
}

void FileWriter::Write(std::string_view data) { WriteAll(m_Part, data, m_File); }

void FileWriter::Finish()
{
    // Its bytes must be on the disk before its name is.
    if (fsync(m_Part) < 0 || rename(m_PartName.c_str(), m_File.c_str()) < 0)
        throw FileError("cannot write", m_File);
    // Done after the rename, so that a failure before it still lets the destructor remove the part
    // file. A later Write of any bytes or a second Finish throws, as there is no open file any
    // more.
    close(std::exchange(m_Part, -1));
    KeepNames(m_File.parent_path());
}
}
