/*
 * Decides where data is kept and locks that folder, so that two running games don't share it. The
 * root is at first a temporary folder, deleted when Root goes or gets another path. SetDataRoot
 * replaces it with a lasting one, claims that and then clears up unfinished files. The user's own
 * folders are worked out from environment variables.
 */
#include "engine/data/DataFolder.h"

#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/data/Files.h"

#include <fcntl.h>
#include <stdlib.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <regex>
#include <utility>

namespace engine
{
namespace fs = std::filesystem;

namespace
{
class Root
{
public:
    Root()
    {
        std::string path = fs::temp_directory_path() / "run-XXXXXX";
        // Writes the real name over the six X in path, and creates the folder for this user alone.
        if (!mkdtemp(path.data()))
            throw FileError("cannot create the folder", path);
        m_Path = path;
    }
    ~Root() { Forget(); }

    const fs::path& Path() const { return m_Path; }
    bool IsOwn() const { return m_IsOwn; }
    void Set(const fs::path& path)
    {
        // Must come before the new path is stored, since it deletes m_Path while the folder is its
        // own. With m_IsOwn off, the new folder is never deleted here.
        Forget();
        m_Path = fs::absolute(path);
        m_IsOwn = false;
        if (!Claim())
            throw FileError("the game is already being played with", m_Path, std::make_error_code(std::errc::device_or_resource_busy));
    }
    // False when somebody else has it. One that doesn't exist yet is claimed later.
    bool Claim()
    {
        // A temporary folder needs no lock, and one already opened must not be opened again, or
        // the first descriptor would be lost.
        if (m_IsOwn || m_Claim >= 0)
            return true;
        m_Claim = open(m_Path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
        // Only EWOULDBLOCK means that another holds it. A folder that can't be opened leaves
        // m_Claim below 0, so a later call tries again.
        return m_Claim < 0 || flock(m_Claim, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
    }

private:
    void Forget()
    {
        std::error_code ignored;
        if (m_IsOwn)
            fs::remove_all(m_Path, ignored);
        // Closing the descriptor also gives up the lock.
        if (m_Claim >= 0)
            close(std::exchange(m_Claim, -1));
    }

    fs::path m_Path;
    bool m_IsOwn = true;
    // The folder, opened and locked.
    int m_Claim = -1;
};

PerRun<Root> s_Root;

// Relative ones are to be ignored.
fs::path FromEnvironment(const char* name)
{
    const char* const value = getenv(name);
    return value && value[0] == '/' ? value : "";
}

fs::path Home()
{
    const fs::path home = FromEnvironment("HOME");
    return home.empty() ? fs::current_path() : home;
}
}

const fs::path& DataRoot() { return s_Root->Path(); }

void SetDataRoot(const fs::path& root)
{
    std::error_code ignored;
    // Asked before CreateFolder, after which the folder would exist in any case.
    const bool isNew = !fs::is_directory(root, ignored);
    try
    {
        CreateFolder(root);
        // Others on this machine have nothing to do there. Any other folder of the user may hold more than the game.
        if (isNew || root == UserDataRoot(root.filename().string()))
            fs::permissions(root, fs::perms::owner_all, ignored);
    }
    catch (const FileError& error)
    {
        LogWarning(std::string("Nothing can be saved now; the game plays on and saves as soon as it can: ") + error.what());
    }
    // Outside the try blocks, so the caller gets the error when another game has the folder,
    // before its unfinished files are touched.
    s_Root->Set(root);
    // Now that nobody else writes there.
    try
    {
        if (HasDataRoot())
            DeleteUnfinishedFiles(root);
    }
    catch (const FileError& error)
    {
        LogWarning(error.what());
    }
}

bool HasDataRoot()
{
    std::error_code ignored;
    return fs::is_directory(DataRoot(), ignored);
}

fs::path DataFolder()
{
    const fs::path folder = DataRoot() / "files";
    std::error_code ignored;
    // True only if something was created. The root may have come into being just now, so its lock
    // is taken here.
    if (fs::create_directories(folder, ignored))
        s_Root->Claim();
    return folder;
}

fs::path UserDataRoot(std::string_view program)
{
    const fs::path data = FromEnvironment("XDG_DATA_HOME");
    return (data.empty() ? Home() / ".local/share" : data) / program;
}

fs::path PicturesFolder()
{
    // Pictures of a temporary root stay inside it and go with it.
    if (s_Root->IsOwn())
        return DataRoot() / "Pictures";
    // The desktop keeps the names of the user's folders in a file that a shell could read.
    fs::path settings = FromEnvironment("XDG_CONFIG_HOME");
    settings = (settings.empty() ? Home() / ".config" : settings) / "user-dirs.dirs";
    const std::string text = FileExists(settings) ? ReadText(settings) : "";
    static const std::regex s_Line("(?:^|\n)XDG_PICTURES_DIR=\"(\\$HOME)?(/[^\"\n]*)\"");
    std::smatch found;
    if (!std::regex_search(text, found, s_Line))
        return Home() / "Pictures";
    // The first group is $HOME, if it was there, and the second the rest: "$HOME/Images" gives the
    // home folder with /Images, while "/data/Images" stays as it is.
    return (found[1].matched ? Home().string() : "") + found[2].str();
}
}
