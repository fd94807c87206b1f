/*
 * Keeps the server's answers as files, with version, key, country and region all part of the path.
 * GetFilePath is the one place that builds it, so reading, writing and deleting agree, and a
 * change of location leads to another file. Errors of the disk are logged in Attempt and go no
 * further: a failed read looks like a missing file, and both give an empty text.
 */
#include "persistence/dataserver/DataServerClientCache.h"

#include "core/log/Depembo.h"
#include "engine/data/Bytes.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceFacts.h"

namespace game
{
namespace
{
constexpr std::string_view DEBUG_TAG = "DataServerClientCache";
constexpr const char* CACHE_FILE_EXTENSION = ".json";
// Megabytes up to which a full disk is the likely reason of a failure.
constexpr std::int64_t MIN_REQUIRED_DISK_SPACE = 5;
constexpr std::size_t LONGEST_NAME = 200;

// Names of regions come from outside. Whatever could lead to another folder, or that no file system takes, is coded.
std::string PathElement(std::string_view name)
{
    // The percent sign is coded as well, so that a coded name cannot equal a plain one: "100%"
    // becomes "100%25".
    constexpr std::string_view UNFIT = "/\\:*?\"<>|%";
    const bool isOnlyDots = name.find_first_not_of(". ") == name.npos;
    std::string element;
    // Without the cast, bytes above 127 would be negative where char is signed, and names in UTF-8
    // would be coded as if they were control characters.
    for (const char character : name)
        if (isOnlyDots || static_cast<unsigned char>(character) < ' ' || UNFIT.find(character) != UNFIT.npos)
            element += '%' + ToHex({&character, 1});
        else
            element += character;
    // Coding makes one character into three, so 70 slashes give 210 and exceed the limit. The hash
    // is taken of the uncoded name and has a fixed length.
    return element.size() <= LONGEST_NAME ? element : ToHex(Sha256(name));
}

// Logs standard exceptions and returns normally, so what the call had set before failing remains.
template <class Call>
void Attempt(const char* what, Call call)
{
    try
    {
        call();
    }
    catch (const std::exception& error)
    {
        Depembo::LogError(DEBUG_TAG, what + std::string(": ") + error.what());
    }
}
}

DataServerClientCache::DataServerClientCache(std::filesystem::path path, DataServerClientLocale& locale)
    : m_Path(std::move(path)), m_Locale(locale)
{
    if (m_Path.empty())
        throw std::invalid_argument("Path cannot be null/empty.");
    // A failure here is just logged, so the cache exists even without its folder.
    Create(m_Path);
}

void DataServerClientCache::Create(const std::filesystem::path& path)
{
    try
    {
        CreateFolder(path);
    }
    catch (const FileError& error)
    {
        std::string message = "Could not create new directory. " + std::string(error.what());
        // Measuring may fail too, and has its own Attempt so that the first message is still
        // logged.
        Attempt("Unable to measure the disk",
                [&]
                {
                    // The shift turns bytes into whole megabytes, rounded down: 5.9 counts as 5
                    // and is still mentioned.
                    if (const std::int64_t megabytes = FreeSpace(path) >> 20; megabytes <= MIN_REQUIRED_DISK_SPACE)
                        message += " Available disk space: " + std::to_string(megabytes) + " MB";
                });
        Depembo::LogError(DEBUG_TAG, message);
    }
}

std::filesystem::path DataServerClientCache::GetFolder(const std::string& key) const
{
    return m_Path / PathElement(AppFacts().m_Version) / PathElement(key);
}

std::filesystem::path DataServerClientCache::GetFilePath(const std::string& key) const
{
    if (key.empty())
        return {};
    const auto folder = GetFolder(key) / PathElement(m_Locale.CountryCode()) / PathElement(m_Locale.RegionCode());
    return (folder / PathElement(key)).replace_extension(CACHE_FILE_EXTENSION);
}

// Directly under the root, without version or location. Such files are not read any more, just
// removed when their key is written or deleted.
std::filesystem::path DataServerClientCache::GetLegacyFilePath(const std::string& key) const { return m_Path / PathElement(key); }

std::string DataServerClientCache::Read(const std::string& key) const
{
    std::string content;
    Attempt("Unable to read config from disk",
            [&]
            {
                if (const auto file = GetFilePath(key); FileExists(file))
                    content = ReadFile(file);
            });
    return content;
}

// A missing file reads as empty, so empty content for a new key creates no file.
void DataServerClientCache::Write(const std::string& key, const std::string& content)
{
    // A server may send everything at each start, and the game would stand still while the disk takes it all.
    if (Read(key) == content)
        return;
    Attempt("Unable to save config to disk",
            [&]
            {
                if (const auto legacy = GetLegacyFilePath(key); FileExists(legacy))
                    DeleteFile(legacy);
                WriteFile(GetFilePath(key), content);
            });
}

// Takes away the file for the present country and region; those for other places stay.
void DataServerClientCache::Delete(const std::string& key)
{
    if (key.empty())
        return LogError("Unable to delete config from disk. Key: " + key);
    Attempt("Unable to delete config from disk",
            [&]
            {
                if (const auto legacy = GetLegacyFilePath(key); FileExists(legacy))
                    DeleteFile(legacy);
                DeleteFile(GetFilePath(key));
            });
}

void DataServerClientCache::Delete()
{
    // The root folder goes too, with the files of all versions.
    Attempt("Unable to delete the configurations on disk", [&] { DeleteFolder(m_Path); });
}

std::vector<std::filesystem::path> DataServerClientCache::GetAllFilePaths(const std::string& key) const
{
    std::vector<std::filesystem::path> files;
    // An empty key would lead to the folder of the whole version and list the files of all other
    // keys.
    if (!key.empty())
        Attempt("Unable to look for configs on disk", [&] { files = ListFiles(GetFolder(key), std::string("*") + CACHE_FILE_EXTENSION); });
    return files;
}

std::vector<std::string> DataServerClientCache::GetUsedCountryCodes(const std::string& key) const
{
    std::vector<std::string> codes;
    // One entry for each file, so a country may appear more than once.
    for (const std::filesystem::path& file : GetAllFilePaths(key))
        codes.push_back(file.parent_path().parent_path().filename());
    return codes;
}
}
